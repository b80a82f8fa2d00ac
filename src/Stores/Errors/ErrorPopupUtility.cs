using Ostra.Stores;
using Shared.UI;
using Shared.Utility;
using SharedOutGame.Tallis;

namespace Ostra;

/// <summary>
/// The one place where a failure becomes a popup, and leads back to the title or out of the game where it must. There is
/// only one such popup at a time: a new one takes the place of the old one. A disk without room makes anything fail; then that is told.
/// </summary>
public static class ErrorPopupUtility
{
    public static CommonPopup? CurrentPopup { get; private set; }

    public static void ShowGoToTitlePopup(string title, string content, Exception? cause = null) =>
        OpenFailure(title, content, LocalizedText.Get("error-popup-back-to-title-button"), cause).YesButtonInput.OnClickOnce.Subscribe(_ => GoToTitle());

    public static void ShowClosePopup(string title, string content, Exception? cause = null) =>
        OpenFailure(title, content, PopupTexts.Close, cause);

    /// <param name="agreed">What the first of its two keys does.</param>
    public static void ShowQuestion(string title, string content, string yesLabel, Action agreed)
    {
        var popup = Provide<CommonPopup>();
        popup.Setup(title, content, yesLabel, PopupTexts.Close);
        popup.YesButtonInput.OnClickOnce.Subscribe(_ => agreed());
    }

    /// <summary>A new day has begun.</summary>
    public static void ShowDateUpdatePopup() =>
        Open(LocalizedText.Get("update-date-popup-title"), LocalizedText.Get("update-date-popup-content"), LocalizedText.Get("update-date-popup-button"))
            .YesButtonInput.OnClickOnce.Subscribe(_ => GoToTitle());

    public static void ShowBannedUserPopup(string userId)
    {
        var title = CommonTexts.GetText("banned_user_popup_title", LocalizedText.Get("banned-user-popup-title"));
        var content = CommonTexts.GetText("banned_user_popup_content", LocalizedText.Get("banned-user-popup-content"));
        Open(title, $"{content}\nuser_id:{userId}",
            LocalizedText.Get("banned-user-popup-button")).YesButtonInput.OnClickOnce.Subscribe(_ => GoToTitle());
    }

    /// <summary>Ends when the popup is closed, or another one has taken its place.</summary>
    public static Task ShowPopupAsync(string title, string content, string yesLabel) => Closed(OpenFailure(title, content, yesLabel));

    /// <inheritdoc cref="ShowPopupAsync(string, string, string)"/>
    public static Task ShowPopupAsync(string title, string content, string yesLabel, Exception cause) =>
        Closed(OpenFailure(title, content, yesLabel, cause));

    /// <summary>Shows a failure, however many layers pass it on, once.</summary>
    public static void ShowGameException(IGameException failure) =>
        Show(failure, "error-popup-utility-show-error-popup-");

    /// <inheritdoc cref="ShowGameException"/>
    public static Task ShowGameExceptionAsync(IGameException failure) =>
        Show(failure, "error-popup-utility-show-error-popup-async-") is { } popup ? Closed(popup) : Task.CompletedTask;

    public static void ShowNeedUpdatePopup()
    {
        var popup = Provide<InfoPopup>();
        popup.SetupUpdate();
        popup.YesButtonInput.OnClickOnce.Subscribe(_ =>
        {
            RecordStore.Instance.Close();
            App.Open(AppVersionMasterAPI.GetForceUpdateLink());
            GoToTitle();
        });
    }

    public static void ShowMaintenancePopup(MaintenanceInterruption interruption)
    {
        var popup = Provide<InfoPopup>();
        popup.SetupMaintenance(interruption.MaintenanceWording);
        popup.TwitterButtonInput.OnClickDefendChattering.Subscribe(_ => InfoPages.Open(Deployment.Get("news.address"))).AddTo(popup);
        popup.CloseButtonInput.OnClickOnce.Subscribe(_ => GoToTitle());
    }

    /// <summary>
    /// When something has failed for want of room, and nobody has dealt with it: the screen may be stuck half way, and the way on leads
    /// over the title. Other failures are left alone.
    /// </summary>
    public static void TellMissingRoom(Exception failure)
    {
        if (CurrentPopup.IsAlive() || !IsForWantOfRoom(failure)) return;
        Open(LocalizedText.Get("no-room-popup-title"), LocalizedText.Get("no-room-popup-content"),
            LocalizedText.Get("error-popup-back-to-title-button"))
            .YesButtonInput.OnClickOnce.Subscribe(_ => GoToTitle());
    }

    public static bool IsForWantOfRoom(Exception failure) => failure switch
    {
        SqliteException refused => refused.IsWithoutRoom,
        UnauthorizedAccessException => true,
        IOException => !Files.CanWrite(),
        _ => failure.InnerException is { } cause && IsForWantOfRoom(cause),
    };

    static CommonPopup? Show(IGameException failure, string labels)
    {
        if (failure.IsShown) return null;
        var popup = OpenFailure(failure.Title, failure.Message, failure.FollowUp switch
        {
            FollowUpAction.Through => PopupTexts.Close,
            FollowUpAction.GotoTitle => LocalizedText.Get(labels + "go-to-title-button"),
            FollowUpAction.ApplicationQuit => LocalizedText.Get(labels + "application-quit-button"),
            _ => throw new ArgumentOutOfRangeException(nameof(failure), failure.FollowUp, "no such way on"),
        }, failure as Exception);
        failure.IsShown = true;
        switch (failure.FollowUp)
        {
            case FollowUpAction.GotoTitle:
                popup.YesButtonInput.OnClickOnce.Subscribe(_ => GoToTitle());
                break;
            case FollowUpAction.ApplicationQuit:
                popup.YesButtonInput.OnClickDefendChattering.Subscribe(_ => App.Quit()).AddTo(popup);
                // It has no label and no place, only Escape.
                popup.TakesEscape = true;
                popup.CloseButtonInput.OnClickOnce.Subscribe(_ => GoToTitle());
                break;
        }
        return popup;
    }

    /// <param name="cause">The folder may take new files while the player's own is write-protected.</param>
    static CommonPopup OpenFailure(string title, string content, string yesLabel, Exception? cause = null) =>
        Files.CanWrite() && (cause is null || !IsForWantOfRoom(cause)) ? Open(title, content, yesLabel)
            : Open(LocalizedText.Get("no-room-popup-title"), LocalizedText.Get("no-room-popup-content"), yesLabel);

    static CommonPopup Open(string title, string content, string label)
    {
        var popup = Provide<CommonPopup>();
        // A key that only closes looks the same everywhere.
        if (label == PopupTexts.Close) popup.Setup(title, content, close: label);
        else popup.Setup(title, content, label);
        return popup;
    }

    /// <summary>What it tells doesn't matter any more.</summary>
    public static void Dismiss()
    {
        if (CurrentPopup.IsAlive()) CurrentPopup!.HideImmediately();
    }

    static T Provide<T>() where T : CommonPopup
    {
        Dismiss();
        // A question may have made the world stand still, and this popup with it.
        Time.Scale = 1;
        var popup = AppServices.ErrorPopupProvider.Provide<T>();
        CurrentPopup = popup;
        return popup;
    }

    /// <summary>However it goes, also with everything else.</summary>
    static Task Closed(CommonPopup popup)
    {
        var gone = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        popup.Node.Life.Register(gone.SetResult);
        return gone.Task;
    }

    /// <summary>
    /// The title runs the way into the game anew. It begins with the press: a scene that starts under the popup needs the present one.
    /// </summary>
    static void GoToTitle()
    {
        AppServices.Start?.ResetInitialize();
        SceneNavigator.ChangeScene(new TitleSceneContext());
    }
}
