using Ostra.Stores;

namespace Ostra.OutGame.Hideout;

/// <summary>The controls over the player's own room: likes and gifts, the picture book of moves, photos, and visits to others.</summary>
public sealed class HideoutUIRootView : SocialPanel
{
    CommonButton _pictureBook = null!, _photo = null!, _likeStateButton = null!;
    ScreenShotCameraView _screenShotCameraView = null!;
    LikeGaugeView _gauge = null!;
    Text _giftCounterView = null!;
    Node _giftCountNotiView = null!;

    protected override string TextPrefix => "social-root-view-";
    protected override string ErrorTitle => "social-root-view-show-error-popup-title";

    public override void Setup()
    {
        base.Setup();
        // A visit can begin while the other controls are hidden, through the profile of a guest.
        EventBus.Instance.Register<HideoutResumedMessage>(_ => LeaveFullView());
        HideoutSocialStore.Instance.LikeRewardState.Subscribe(ShowLikeRewardState).AddTo(this);
        _pictureBook.WhenTapped(OpenPictureBook);
        _photo.WhenTapped(TakePhoto);
        _likeStateButton.WhenTapped(OpenRecentlyLikedUsers);
    }

    void ShowLikeRewardState(LikeRewardState? state)
    {
        _gauge.Show(state);
        _giftCounterView.Value = $"{state?.ReceivableCount ?? 0}";
        _giftCountNotiView.Active = state?.ReceivableCount > 0;
    }

    void OpenRecentlyLikedUsers()
    {
        var social = HideoutSocialStore.Instance;
        var popup = AppServices.PopupProvider.Provide<SocialRecentlyLikedUsersPopup>();
        popup.Setup(social.ReceivedLikeInformation.CurrentValue?.LikedUsers ?? [], social.LikeRewardState.CurrentValue);
        BindVisit(popup, popup.SelectVisitUser, popup.OnOpenProfile);
        popup.OnSelectDetail.Subscribe(_ => AppServices.PopupProvider.Provide<SocialGiftDetailPopup>()
            .Setup(HideoutSocialLotteryAPI.GetCurrentLottery()?.DetailId ?? 1)).AddTo(popup);
        popup.OnHelperButton.Subscribe(_ => AppServices.PopupProvider.Provide<SocialGiftHelpPopup>()
            .Setup(HideoutSocialLotteryAPI.GetCurrentLottery()?.HelpId ?? 1, social.LikeRewardState.CurrentValue?.Status)).AddTo(popup);
    }

    void OpenPictureBook()
    {
        var book = AppServices.PopupProvider.Provide<HideoutPictureBookPopup>();
        book.Setup(HideoutRewardStore.Instance.UnlockedActions.CurrentValue.OrderBy(action => action.ActionId));
        book.OnSelect.Subscribe(action => AppServices.PopupProvider.Provide<HideoutPictureBookDetailPopup>().SetUp(action)).AddTo(this);
        _gestures.BlockWhileOpen(book);
    }

    void TakePhoto()
    {
        var popup = AppServices.PopupProvider.Provide<HideoutSharePopup>();
        popup.Setup(_screenShotCameraView);
        _gestures.BlockWhileOpen(popup);
    }
}
