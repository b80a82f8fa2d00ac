using Ostra.Stores;
using Ostra.UI;

namespace Ostra.OutGame.Hideout;

/// <summary>What lies over the room while the player only looks: what others think of it, and the ways to more.</summary>
public sealed class HideoutUIRootView : SimpleViewBase
{
    CommonButton _pictureBook = null!, _visitButton = null!, _fullViewMode = null!;
    Image _fullViewModeView = null!;
    Sprite _showFullSprite = null!, _hideFullSprite = null!;
    Text _likes = null!, _gifts = null!;
    /// <summary>All that a full view hides.</summary>
    [States("Show", "Hide")]
    ClipPlayer _rest = null!;
    HideoutGestureHandler _gestures = null!;
    bool _isFullView;

    public override void Setup()
    {
        HideoutSocialStore.Instance.LikeRewardState.Subscribe(state =>
        {
            _likes.Value = $"{state?.Status.LikeCountUntilNow ?? 0:N0}";
            _gifts.Value = $"{state?.ReceivableCount ?? 0}";
        }).AddTo(this);
        _pictureBook.OnClickDefendChattering.Subscribe(_ => OpenPictureBook()).AddTo(this);
        _visitButton.OnClickDefendChattering.Subscribe(_ => Doors.IsOpen(SceneNames.HideoutTravel)).AddTo(this);
        _fullViewMode.OnClickDefendChattering.Subscribe(_ => ToggleFullViewMode()).AddTo(this);
        _fullViewModeView.Sprite = _hideFullSprite;
    }

    void OpenPictureBook()
    {
        var book = AppServices.PopupProvider.Provide<HideoutPictureBookPopup>();
        book.Setup(HideoutRewardStore.Instance.UnlockedActions.CurrentValue.OrderBy(action => action.ActionId));
        book.OnSelect.Subscribe(action => AppServices.PopupProvider.Provide<HideoutPictureBookDetailPopup>().SetUp(action)).AddTo(this);
        _gestures.BlockMode = GestureBlockMode.All;
        book.OnClose.Subscribe(_ => _gestures.BlockMode = GestureBlockMode.None).AddTo(this);
    }

    void ToggleFullViewMode()
    {
        _isFullView = !_isFullView;
        _fullViewModeView.Sprite = _isFullView ? _showFullSprite : _hideFullSprite;
        var clip = _isFullView ? "Hide" : "Show";
        _rest.Play(clip);
        EventBus.Instance.Publish(new PlayFooterAnimationAction(clip));
    }
}
