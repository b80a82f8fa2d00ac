using ATT;

namespace Ostra;

/// <summary>
/// This part asks new players the questions that must be answered before the game begins. The answers are saved, so each is asked only once.
/// </summary>
public sealed partial class OstraApplicationStarter
{
    static bool IsOverSixteen => Settings.GetInt(SettingKeys.IsAgeOverSixteen) == 1;

    static async Task AskFirstQuestionsAsync(CancellationToken token)
    {
        if (Settings.GetInt(SettingKeys.IsConfirmAge) == 0) await ConfirmAgeAsync(token);
        if (!AccountAPI.IsAgreedServiceTerms()) await ConfirmServiceTermsAsync(token);
        if (!AccountAPI.IsAgreedServiceTerms())
        {
            Runner.ResetInitialize();
            SceneNavigator.ChangeScene(new TitleSceneContext());
            throw new OperationCanceledException("the player has not agreed to the terms");
        }
        await StartAnalyticsAsync(token);
        if (Settings.GetInt(SettingKeys.IsConfirmDataHandling) == 0)
            await (IsOverSixteen
                ? NoticeAsync("opting-out-popup-title", "opting-out-popup-content-android", token)
                : NoticeAsync("how-we-handle-your-data-popup-title", "how-we-handle-your-data-popup-content", token));
        if (IsOverSixteen) await RequestTrackingPermissionAsync(token);
    }

    /// <summary>Has the system ask whether advertisers may track the player, where that is required.</summary>
    static async Task RequestTrackingPermissionAsync(CancellationToken token)
    {
        if (!AttPopupSettings.IsAttPopupEnabled) return;
        AttManager.I.SetMasterData(AttPopupSettings.CreateAttMasterData());
        var answered = AttManager.I.AttPopupAsObservable.FirstAsync(token);
        AttManager.I.ShowAttPopup();
        await answered;
    }

    static Task ConfirmAgeAsync(CancellationToken token) => AskAsync<CommonPopup>(popup =>
    {
        popup.NeedsTap = true;
        popup.Setup(LocalizedText.Get("confirm-age-popup-title"), LocalizedText.Get("confirm-age-popup-content"),
            LocalizedText.Get("const-button-yes"), LocalizedText.Get("const-button-no"));
        popup.YesButtonInput.OnClickOnce.Subscribe(_ => Answer(true)).AddTo(popup);
        popup.CloseButtonInput.OnClickOnce.Subscribe(_ => Answer(false)).AddTo(popup);

        void Answer(bool isOverSixteen)
        {
            Settings.Set(SettingKeys.IsAgeOverSixteen, isOverSixteen ? 1 : 0);
            Settings.Set(SettingKeys.IsConfirmAge, 1);
            popup.HideImmediately();
        }
    }, token);

    static Task ConfirmServiceTermsAsync(CancellationToken token) => AskAsync<ServiceTermsPopup>(popup =>
    {
        popup.Setup();
        popup.YesButtonInput.OnClickOnce.Subscribe(_ => AccountAPI.AgreeServiceTerms()).AddTo(popup);
    }, token);

    static Task NoticeAsync(string title, string content, CancellationToken token) => AskAsync<CommonPopup>(popup =>
    {
        popup.Setup(LocalizedText.Get(title), LocalizedText.Get(content), LocalizedText.Get("const-button-yes"));
        popup.YesButtonInput.OnClickOnce.Subscribe(_ => Settings.Set(SettingKeys.IsConfirmDataHandling, 1)).AddTo(popup);
    }, token);

    /// <summary>Shows a popup until it is closed, without the loading indicator over it.</summary>
    static async Task AskAsync<T>(Action<T> setup, CancellationToken token) where T : BasePopup
    {
        await LoadingScreen.HideAsync(CancellationToken.None, LoadingScreenKind.Indicator);
        var popup = AppServices.PopupProvider.Provide<T>();
        var closed = popup.OnClose.FirstAsync(token);
        setup(popup);
        await closed;
        await LoadingScreen.ShowAsync(LoadingScreenKind.Indicator, token);
    }
}
