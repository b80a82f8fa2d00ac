using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Hideout;

/// <summary>The controls over a visited room: its owner, a like, a friend request, the next visit, and the way back.</summary>
public sealed class SocialTravelRootView : SocialPanel
{
    CommonButton _backButton = null!, _friendRequestButton = null!, _likeRequestButton = null!;
    Text _userNameView = null!;
    Node _boostIcon = null!;
    Node _hearts = null!;
    SocialUser _visitedUser = null!;
    readonly Subject<Unit> _onLiked = new();

    public Observable<Unit> OnLiked => _onLiked;

    protected override string TextPrefix => "social-travel-root-view-";
    protected override string ErrorTitle => "social-travel-root-view-show-travel-error-popup-title";

    public override void Setup()
    {
        base.Setup();
        _backButton.WhenTapped(OnBack, SoundCatalogue.Se.Close);
        _likeRequestButton.WhenTapped(() => Node.Run(OnLikeRequest), SoundCatalogue.Se.Root + "se_iine");
        _friendRequestButton.WhenTapped(OnFriendRequest, SoundCatalogue.Se.Collect);
    }

    public void Show(SocialUser host)
    {
        _visitedUser = host;
        _userNameView.Value = host.Nickname;
        _boostIcon.Active = host.IsFriend;
        _friendRequestButton.SetInteractable(!host.IsFriend);
        _likeRequestButton.SetInteractable(!host.SentLikeToday);
        // Fetch the lists of players again next time, as this visit may change them.
        SocialActions.ClearFriendUserStatus();
    }

    static async void OnBack()
    {
        try
        {
            SocialActions.ClearFriendUserStatus();
            if (HideoutTravelSceneStarter.Instance is { } visit) await visit.UnLoadScene();
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
        }
    }

    async Task OnLikeRequest()
    {
        var host = _visitedUser;
        _likeRequestButton.SetInteractable(false);
        var isSent = await AskAsync(token => SocialActions.SendLike(host.UserId, token),
            LocalizedText.Get("social-travel-root-view-on-like-request-error-title"),
            LocalizedText.Get("social-travel-root-view-on-like-request-error-description"));
        if (isSent)
        {
            _hearts.Active = false;
            _hearts.Active = true;
            _onLiked.OnNext(Unit.Default);
        }
        else if (host == _visitedUser) _likeRequestButton.SetInteractable(true);
    }

    void OnFriendRequest()
    {
        _gestures.BlockMode = GestureBlockMode.All;
        var popup = AppServices.PopupProvider.Provide<FriendConfirmPopup>();
        popup.OnClose.Subscribe(_ => Node.Run(RefreshFriendsAsync)).AddTo(this);
        var host = _visitedUser;
        FriendStore.Instance.FriendRequestSent.Subscribe(_ => _friendRequestButton.SetInteractable(false)).AddTo(popup);
        popup.Setup(FriendConfirmMode.SendFriendRequest,
            new(host.Nickname, TimeUtility.SecondsSince(host.LastLoginAt), host.UserId, host.Thumbnail, host.Level, host.Title,
                host.DeckPower, host.HighestDeckPower, FriendPopupMode.Confirm));
    }

    async Task RefreshFriendsAsync()
    {
        try
        {
            await FriendActions.RefreshFriendListAsync(Node.Life);
        }
        finally
        {
            _gestures.Free();
        }
    }
}
