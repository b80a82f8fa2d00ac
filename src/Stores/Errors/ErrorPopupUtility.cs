using Ostra.Stores;
using Shared.UI;
using Shared.Utility;
using SharedOutGame.Tallis;

namespace Ostra;

/// <summary>
/// Shows failures as popups, which lead back to the title or quit the game if necessary. There is only one such popup at a time:
/// a new one replaces the old one. If the disk is full or write-protected, the popup says so, whatever has failed because of it.
/// </summary>
public static class ErrorPopupUtility
{
    public static CommonPopup? CurrentPopup { get; private set; }

    public static void ShowGoToTitlePopup(string title, string content, Exception? cause = null) =>
        OpenFailure(title, content, LocalizedText.Get("error-popup-back-to-title-button"), cause).YesButtonInput.OnClickOnce.Subscribe(_ => GoToTitle());

    public static void ShowClosePopup(string title, string content, Exception? cause = null) =>
        OpenFailure(title, content, PopupTexts.Close, cause);

    /// <param name="agreed">Called when the player agrees.</param>
    public static void ShowQuestion(string title, string content, string yesLabel, Action agreed)
    {
        var popup = Provide<CommonPopup>();
        popup.Setup(title, content, yesLabel, PopupTexts.Close);
        popup.YesButtonInput.OnClickOnce.Subscribe(_ => agreed());
    }

    /// <summary>Tells the player that a new day has begun, and leads to the title.</summary>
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

    /// <summary>Shows a failure, unless it was shown already: several layers can pass it on.</summary>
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
    /// Shows a popup if an unhandled exception was caused by a full or write-protected disk.
    /// The screen may be stuck, so the popup leads to the title. Does nothing for other exceptions, or if an error popup is open.
    /// </summary>
    public static void ShowDiskError(Exception failure)
    {
        if (CurrentPopup.IsAlive() || !IsDiskFullOrReadOnly(failure)) return;
        Open(LocalizedText.Get("no-room-popup-title"), LocalizedText.Get("no-room-popup-content"),
            LocalizedText.Get("error-popup-back-to-title-button"))
            .YesButtonInput.OnClickOnce.Subscribe(_ => GoToTitle());
    }

    public static bool IsDiskFullOrReadOnly(Exception failure) => failure switch
    {
        SqliteException refused => refused.IsDiskFullOrReadOnly,
        UnauthorizedAccessException => true,
        IOException => !Files.CanWrite(),
        _ => failure.InnerException is { } cause && IsDiskFullOrReadOnly(cause),
    };

    static CommonPopup? Show(IGameException failure, string labels)
    {
        if (failure.IsShown) return null;
        var popup = OpenFailure(failure.Title, failure.Message, failure.FollowUp switch
        {
            FollowUpAction.Through => PopupTexts.Close,
            FollowUpAction.GotoTitle => LocalizedText.Get(labels + "go-to-title-button"),
            FollowUpAction.ApplicationQuit => LocalizedText.Get(labels + "application-quit-button"),
            _ => throw new ArgumentOutOfRangeException(nameof(failure), failure.FollowUp, "unknown follow-up action"),
        }, failure as Exception);
        failure.IsShown = true;
        switch (failure.FollowUp)
        {
            case FollowUpAction.GotoTitle:
                popup.YesButtonInput.OnClickOnce.Subscribe(_ => GoToTitle());
                break;
            case FollowUpAction.ApplicationQuit:
                popup.YesButtonInput.OnClickDefendChattering.Subscribe(_ => App.Quit()).AddTo(popup);
                // The close button has no label and isn't shown: only Escape presses it.
                popup.TakesEscape = true;
                popup.CloseButtonInput.OnClickOnce.Subscribe(_ => GoToTitle());
                break;
        }
        return popup;
    }

    /// <param name="cause">
    /// Also checked for a full or read-only disk, because the player's database file can be write-protected while its folder isn't.
    /// </param>
    static CommonPopup OpenFailure(string title, string content, string yesLabel, Exception? cause = null)
    {
        var isDiskError = !Files.CanWrite() || cause is not null && IsDiskFullOrReadOnly(cause);
        return isDiskError ? Open(LocalizedText.Get("no-room-popup-title"), LocalizedText.Get("no-room-popup-content"), yesLabel)
            : Open(title, content, yesLabel);
    }

    static CommonPopup Open(string title, string content, string label)
    {
        var popup = Provide<CommonPopup>();
        // A button that only closes the popup looks the same everywhere.
        if (label == PopupTexts.Close) popup.Setup(title, content, close: label);
        else popup.Setup(title, content, label);
        return popup;
    }

    /// <summary>Closes the popup, because its message is no longer relevant.</summary>
    public static void Dismiss()
    {
        if (CurrentPopup.IsAlive()) CurrentPopup!.HideImmediately();
    }

    static T Provide<T>() where T : CommonPopup
    {
        Dismiss();
        // A question may have stopped the game's time, which would freeze this popup too.
        Time.Scale = 1;
        var popup = AppServices.ErrorPopupProvider.Provide<T>();
        CurrentPopup = popup;
        return popup;
    }

    /// <summary>Completes when the popup is gone, for whatever reason.</summary>
    static Task Closed(CommonPopup popup)
    {
        var gone = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        popup.Node.Life.Register(gone.SetResult);
        return gone.Task;
    }

    /// <summary>
    /// Returns to the title, where the game is initialized again. The reset waits until the button is
    /// pressed, because a scene that is starting behind the popup needs the game to be initialized.
    /// </summary>
    static void GoToTitle()
    {
        AppServices.Start?.ResetInitialize();
        SceneNavigator.ChangeScene(new TitleSceneContext());
    }
}
