using Kestrune;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Hideout;

/// <summary>The controls over a room, the player's own or another's: a button that hides all others, and one for visits.</summary>
public abstract class SocialPanel : SimpleViewBase
{
    protected HideoutGestureHandler _gestures = null!;
    HideoutCameraOperator _hideoutCameraOperator = null!;
    CommonButton _visitButton = null!, _fullViewMode = null!;
    Image _fullViewModeView = null!;
    Sprite _showFullSprite = null!, _hideFullSprite = null!;
    /// <summary>The controls that a full view hides.</summary>
    [States("Show", "Hide")]
    ClipPlayer _rest = null!;
    bool _isFullView;

    /// <summary>The prefix of its text keys.</summary>
    protected abstract string TextPrefix { get; }
    protected abstract string ErrorTitle { get; }

    static HideoutSocialStore Social => HideoutSocialStore.Instance;

    public override void Setup()
    {
        _visitButton.WhenTapped(() => Node.Run(OnVisit));
        _fullViewMode.WhenTapped(ToggleFullViewMode);
        _fullViewModeView.Sprite = _hideFullSprite;
    }

    protected void LeaveFullView()
    {
        if (_isFullView) ToggleFullViewMode();
    }

    void ToggleFullViewMode()
    {
        _isFullView = !_isFullView;
        _fullViewModeView.Sprite = _isFullView ? _showFullSprite : _hideFullSprite;
        var clip = _isFullView ? "Hide" : "Show";
        _rest.Play(clip);
        _hideoutCameraOperator.ChangeFullView(_isFullView);
        EventBus.Instance.Publish(new PlayFooterAnimationAction(clip));
    }

    async Task OnVisit()
    {
        _gestures.BlockMode = GestureBlockMode.All;
        var isAnswered = await AskAsync(SocialActions.UpdateTrendAndFriendUserStatus);
        _gestures.Free();
        if (!isAnswered) return;
        var popup = AppServices.PopupProvider.Provide<SocialVisitTargetSelectPopup>();
        popup.Setup(Social.FriendUsers.CurrentValue ?? [], Social.TrendUsers.CurrentValue ?? []);
        BindVisit(popup, popup.SelectVisitUser, popup.OnOpenProfile);
        popup.YesButtonInput.OnClickOnce.Subscribe(_ => Node.Run(VisitRecommendUser)).AddTo(popup);
        if (HideoutServices.IsAtHome)
            popup.OnShowAnimeEnd.Take(1).Subscribe(_ => TutorialStore.Instance.ShowTutorialIfNew(TutorialType.SocialHideOut)).AddTo(popup);
    }

    /// <summary>Closes a list of players when one is selected, and visits that player.</summary>
    protected void BindVisit(BasePopup list, Observable<SocialUser> selected, Observable<Unit> profileOpened)
    {
        _gestures.BlockWhileOpen(list);
        profileOpened.Subscribe(_ => list.Hide()).AddTo(list);
        selected.Take(1).WithSe(SoundCatalogue.Se.Select).Subscribe(host =>
        {
            list.Hide();
            Node.Run(() => HideoutVisit.GoAsync(host));
        }).AddTo(list);
    }

    async Task VisitRecommendUser()
    {
        if (await AskAsync(SocialActions.UpdateRecommendUsers)) await VisitByUserId(Social.RecommendUser.CurrentValue);
    }

    async Task VisitByUserId(string? userId)
    {
        if (string.IsNullOrEmpty(userId))
        {
            ShowErrorPopup("hideout-travel-target-is-empty-error-popup-message", 12001);
            return;
        }
        OtherUserInformationModel host;
        try
        {
            host = await LoadingScreen.Instance.CoverAsync(() => GameApi.Instance.FetchOtherUserInformation(userId, Node.Life));
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Exception(failure);
            ShowErrorPopup("hideout-travel-target-fail-fetch-detail-error-popup-message", userId, 12002);
            return;
        }
        await HideoutVisit.GoAsync(new(host, host.FriendParamStatus == FriendParamStatusType.Friend, host.IsLiked));
    }

    void ShowErrorPopup(string text, params object[] values) =>
        Notices.TellWithClose(LocalizedText.Get(ErrorTitle), LocalizedText.Format(TextPrefix + text, values));

    /// <returns>False after a failure. The player has been told.</returns>
    protected async Task<bool> AskAsync(Func<CancellationToken, Task> ask, string? title = null, string? text = null)
    {
        try
        {
            await LoadingScreen.Instance.CoverAsync(() => ask(Node.Life));
            return true;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            await HideoutErrorHandler.ShowErrorAsync(failure, title ?? ErrorPopupTexts.DefaultErrorTitle,
                text ?? ExceptionTexts.DefaultExceptionMessage);
            return false;
        }
    }
}
