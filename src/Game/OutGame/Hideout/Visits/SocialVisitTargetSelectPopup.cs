using Ostra.Stores;

namespace Ostra.OutGame.Hideout;

/// <summary>Lets the player choose whom to visit: a friend, a popular player, or a random one.</summary>
public sealed class SocialVisitTargetSelectPopup : BasePopup
{
    TabStrip _tabs = null!;
    SocialVisitTargetSelectController _controller = null!;
    Node _friendSuggestion = null!;
    CommonButton _randomVisitButton = null!, _closeButton = null!;

    public override IButtonInput YesButtonInput => _randomVisitButton;
    public override IButtonInput CloseButtonInput => _closeButton;
    public Observable<SocialUser> SelectVisitUser => _controller.SelectVisitUser;
    public Observable<Unit> OnOpenProfile => _controller.OnOpenProfile;

    protected override void OnCreate() => TakesEnter = true;

    public void Setup(IReadOnlyList<SocialUser> friends, IReadOnlyList<SocialUser> popular)
    {
        _tabs.Opened.Subscribe(Open).AddTo(this);
        // Players without friends start with the list of popular players.
        var first = friends.Count > 0 ? 0 : 1;
        _tabs.Open(first);
        Open(first);
        Setup(useDefaultButtonSE: true);

        void Open(int tab)
        {
            _controller.Open(tab == 0 ? friends : popular);
            _friendSuggestion.Active = tab == 0 && friends.Count == 0;
        }
    }
}

/// <summary>A list of players whose hideouts can be visited.</summary>
public sealed class SocialVisitTargetSelectController
    : SelectableScrollListView.AnimationController<SocialUser, SocialVisitTargetSelectCellView>
{
    float _cellSize = 122;
    readonly Subject<Unit> _openProfileRequested = new();

    protected override float CellViewSize => _cellSize;
    public Observable<SocialUser> SelectVisitUser => OnSelectDefendChattering.Select(selected => selected.Data);
    public Observable<Unit> OnOpenProfile => _openProfileRequested;

    protected override void BindEvent(SocialVisitTargetSelectCellView cell)
    {
        base.BindEvent(cell);
        cell.OnOpenProfile.Subscribe(_openProfileRequested.OnNext).AddTo(cell);
    }
}

public sealed class SocialVisitTargetSelectCellView
    : SelectableScrollListView.AnimationCellView<SocialUser, SocialVisitTargetSelectCellView>
{
    Text _name = null!, _level = null!, _deckPower = null!, _lastLogin = null!;
    Image _title = null!, _deckRank = null!;
    Node _likedIcon = null!, _friendIcon = null!;
    OtherUserIconThumbView _thumbView = null!;

    public Observable<Unit> OnOpenProfile => _thumbView.OnOpenProfile;

    // A tap on the portrait counts as a tap on the row.
    protected override void OnCreate() => _thumbView.OnTap.Subscribe(_ => _input.Click()).AddTo(this);

    public override void SetData(SocialUser? user)
    {
        base.SetData(user);
        if (user is null) return;
        _name.Value = user.Nickname;
        _level.Value = LocalizedText.Get("literal-level-prefix") + user.Level;
        _deckPower.Value = $"{user.DeckPower:N0}";
        PaintedName.ShowEmblem(_title, user.Title);
        _deckRank.Sprite = ResourceLoader.LoadTeamRankThumbnailForPoints(user.HighestDeckPower);
        _lastLogin.Value = LocalizedText.Format("social-visit-target-select-cell-view-last-login",
            TimeUtility.RemainingTimeText(TimeUtility.SecondsSince(user.LastLoginAt)));
        _likedIcon.Active = user.SentLikeToday;
        _friendIcon.Active = user.IsFriend;
        _thumbView.Setup(ThumbnailKey.Parse(user.Thumbnail), user.UserId);
    }
}
