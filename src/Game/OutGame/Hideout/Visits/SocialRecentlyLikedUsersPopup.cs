using Ostra.Stores;

namespace Ostra.OutGame.Hideout;

/// <summary>Who has liked the player's hideout, and how far it is to the next gift.</summary>
public sealed class SocialRecentlyLikedUsersPopup : BasePopup
{
    SocialVisitTargetSelectController _likedUserSelectController = null!;
    LikeGaugeView _gauge = null!;
    CommonButton _backButton = null!, _detailButton = null!, _helperButton = null!;
    Node _likeEmptyView = null!;

    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => _backButton;
    public Observable<SocialUser> SelectVisitUser => _likedUserSelectController.SelectVisitUser;
    public Observable<Unit> OnOpenProfile => _likedUserSelectController.OnOpenProfile;
    public Observable<Unit> OnSelectDetail => _detailButton.OnClickDefendChattering;
    public Observable<Unit> OnHelperButton => _helperButton.OnClickDefendChattering;

    public void Setup(IReadOnlyList<SocialUser> users, LikeRewardState? state)
    {
        _gauge.Show(state);
        _likedUserSelectController.Open(users);
        _likeEmptyView.Active = users.Count == 0;
        Setup(useDefaultButtonSE: true);
    }
}

/// <summary>Shows the progress to the next gift, or that today's limit is reached.</summary>
public sealed class LikeGaugeView : Component
{
    Node _normalGaugeView = null!, _limitedGaugeView = null!;
    Text _gaugeValueView = null!, _likeCounterView = null!;
    Image _gaugeView = null!;

    public void Show(LikeRewardState? state)
    {
        Node.Active = state is not null;
        if (state?.Status is not { } status) return;
        var needed = status.LikeCountOfTodayNeededForGift;
        var progress = status.LikeCountToday - status.ReceivedCountToday * needed;
        _normalGaugeView.Active = status.ReceivedCountToday < status.ReceiveLimitToday;
        _limitedGaugeView.Active = !_normalGaugeView.Active;
        _gaugeValueView.Value = $"{progress}/{needed}";
        _gaugeView.Fill = needed > 0 ? (float)progress / needed : 0;
        _likeCounterView.Value = $"{status.LikeCountUntilNow:N0}";
    }
}
