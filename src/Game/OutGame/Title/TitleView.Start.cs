using System.Globalization;
using Drovlet;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Title;

/// <summary>
/// This part leads from the tap to the next scene: language, start of the game, new assets, the place where the player stopped.
/// </summary>
public sealed partial class TitleView
{
    const int Megabyte = 1 << 20;
    static readonly TimeSpan NoticeDelay = TimeSpan.FromSeconds(.5);
    bool _isStarting;

    void SetupStart(LocalizationStore locale)
    {
        // Accept every tap, not only the first: after a failed start the player is still here.
        Look.Start.SetSeEnabled(false);
        Look.Start.OnClick.Where(_ => !_isStarting).Subscribe(_ =>
        {
            SetStarting(true);
            AudioMixerOperator.PlaySe(SoundCatalogue.Se.Root + (Look.SeTapToStartName is "" ? "se_taptostart" : Look.SeTapToStartName));
            EventBus.Instance.Publish(new AnnounceLocaleAction());
            if (!locale.IsLocaleSelected)
                AppServices.PopupProvider.Provide<LanguageChoicePopup>().Setup(showFooter: false, reloadScene: false);
        }).AddTo(this);

        locale.LocaleChanged.Subscribe(change =>
        {
            if (change.IsFirstSelection) ConfirmLanguage(change.Locale);
            else Node.Run(StartTitleFlow);
        }).AddTo(this);
    }

    void SetStarting(bool isStarting)
    {
        _isStarting = isStarting;
        Look.ShowInvitation(!isStarting);
    }

    void ConfirmLanguage(Language language)
    {
        // The title was created before the player could choose a language.
        Look.Node.RefreshLabels();
        var popup = Notices.Tell(LocalizedText.Get("literal-language-choice", language), LocalizedText.Get("language_choice_complete", language),
            LocalizedText.Get("literal-ok", language));
        popup.YesButtonInput.OnClickOnce.Subscribe(_ =>
        {
            popup.HideImmediately();
            Node.Run(StartTitleFlow);
        });
    }

    async Task StartTitleFlow()
    {
        var screen = LoadingScreen.Instance;
        await screen.ShowAsync(LoadingScreenKind.Indicator, Node.Life);
        try
        {
            await OstraApplicationStarter.Runner.InitializeOnceAsync(Node.Life);
            Node.Life.ThrowIfCancellationRequested();
            await GoToNextScene();
        }
        // If the player has left the title meanwhile, or is leaving it, the loading screen belongs to the next scene.
        catch when (!Node.Life.IsCancellationRequested && !screen.IsBetweenScenes)
        {
            // The player has been told about the failure, and can try again with another tap.
            await screen.HideAllAsync(CancellationToken.None);
            SetStarting(false);
            throw;
        }
    }

    async Task GoToNextScene()
    {
        if (await CheckResourcesAsync() is not { } diff) return;
        var tutorial = TutorialStore.Instance;
        tutorial.Initialize();
        var isTutorialComplete = tutorial.Step.CurrentValue == TutorialStep.Complete;
        TitleStore.SaveBootSettings(isTutorialComplete);
        if (isTutorialComplete) BackUpService.StartBackup();
        if (ShouldShowAssetsDLRewardInfoPopup()) await ShowAssetsDLRewardInfoPopup();

        if (diff.HasDownload)
        {
            await AskForDownloadAsync(diff.DownloadSize);
            if (!isTutorialComplete) EventBus.Instance.Publish(new StartRemoteBundleDownloadAction(diff));
        }
        // Everything may be here already, if the device was used with another account before.
        else if (diff.IsLocalContentPresent) StatusAPI.SetIsFirstBundleDownLoad(true);
        else if (!await DownloadQuietlyAsync(diff)) return;

        if (!isTutorialComplete && tutorial.Step.CurrentValue == TutorialStep.None)
            EventBus.Instance.Publish(new AdvanceTutorialStepAction());
        await LoadingScreen.Instance.HideAllAsync(CancellationToken.None);
        if (!isTutorialComplete && !TutorialStore.IsOpeningStoryWatched) SceneNavigator.ChangeScene(new OpeningStorySceneContext());
        else if (diff.HasDownload && (isTutorialComplete || tutorial.Step.CurrentValue > TutorialStep.TutorialStage))
            SceneNavigator.ChangeScene(new ResourceDownloadSceneContext(diff, isTutorialComplete ? SceneNames.OutGameMap : SceneNames.OutGameTutorialMap));
        else SceneNavigator.ChangeScene(new MapSceneContext(), isTutorialComplete ? SceneNames.OutGameMap : SceneNames.OutGameTutorialMap);
    }

    /// <returns>Null after a failure, whose popup leads back to the title.</returns>
    async Task<DownloadCheckResult?> CheckResourcesAsync()
    {
        try
        {
            var store = RemoteBundleDownloadStore.Instance;
            EventBus.Instance.Publish(new CheckRemoteBundleAction());
            return await WithCheckNotice(store.CheckCompleted.LastAsync(Node.Life));
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            await FailAsync(LocalizedText.Get("title-view-error-popup-title"), LocalizedText.Get("title-view-error-popup-description"));
            return null;
        }
    }

    /// <summary>Downloads missing manifests and catalogues without asking, as they are small. Returns false after a failure.</summary>
    async Task<bool> DownloadQuietlyAsync(DownloadCheckResult diff)
    {
        try
        {
            EventBus.Instance.Publish(new StartRemoteBundleDownloadAction(diff));
            await WithCheckNotice(RemoteBundleDownloadStore.Instance.Progress.LastOrDefaultAsync(cancellationToken: Node.Life));
            return true;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            await FailAsync("", DownloadFailureText(failure));
            return false;
        }
    }

    public static string DownloadFailureText(Exception failure) => LocalizedText.Get(
        failure.Message.Contains("Disk full. Path", StringComparison.Ordinal)
            ? "resource-download-root-view-error-popup-content-capacity-exceed" : "resource-download-root-view-error-popup-content");

    async Task FailAsync(string title, string content)
    {
        await LoadingScreen.Instance.HideAllAsync(CancellationToken.None);
        ErrorPopupUtility.ShowGoToTitlePopup(title, content);
    }

    async Task AskForDownloadAsync(long size)
    {
        await LoadingScreen.Instance.HideAllAsync(CancellationToken.None);
        await Notices.Tell(PopupTexts.Confirm, CommonTexts.Format("opening_ab_dl_phase_1", SizeText(size)), LocalizedText.Get("const-button-yes"))
            .OnClose.FirstAsync(Node.Life);
    }

    /// <summary>Formats a size in megabytes: rounded down, and with two decimals below one megabyte.</summary>
    static string SizeText(long size) =>
        string.Create(CultureInfo.InvariantCulture, $"{(size < Megabyte ? size * 100 / Megabyte / 100f : size / Megabyte)}MB");

    /// <summary>Shows a notice if the check takes longer than `NoticeDelay`. Most checks are so fast that it couldn't be read.</summary>
    async Task<T> WithCheckNotice<T>(Task<T> check)
    {
        if (await Task.WhenAny(check, Task.Delay(NoticeDelay, Time.Real)) == check) return await check;
        var notice = ShowResourceCheckPopup();
        // The loading indicator would cover the text.
        await LoadingScreen.Instance.HideAsync(CancellationToken.None, LoadingScreenKind.Indicator);
        try
        {
            return await check;
        }
        finally
        {
            notice.HideImmediately();
            await LoadingScreen.Instance.ShowAsync(LoadingScreenKind.Indicator, Node.Life);
        }
    }

    static CommonPopup ShowResourceCheckPopup()
    {
        var popup = AppServices.PopupProvider.Provide<CommonPopup>();
        popup.Setup("", LocalizedText.Get("title-view-resource-check-popup-description"));
        return popup;
    }

    static string RewardInfoVersion => CommonTexts.GetText("rdl_reward_info_popup_show_version");

    static bool ShouldShowAssetsDLRewardInfoPopup()
    {
        var end = CommonTexts.GetText("rdl_reward_info_popup_end_date");
        var hasEnd = !string.IsNullOrWhiteSpace(end) && end != AppConstants.UnsetText;
        if (hasEnd && !TimeUtility.IsBefore(end)) return false;
        return AppVersionCheck.IsAtLeast(RewardInfoVersion, AppVersionCheck.Current)
            && Settings.GetText(SettingKeys.LastShownDownloadRewardVersion) != RewardInfoVersion;
    }

    async Task ShowAssetsDLRewardInfoPopup()
    {
        Settings.Set(SettingKeys.LastShownDownloadRewardVersion, RewardInfoVersion);
        await LoadingScreen.Instance.HideAllAsync(CancellationToken.None);
        var popup = AppServices.PopupProvider.Provide<AssetsDLRewardInfoPopup>();
        popup.SetUp();
        popup.CloseButtonInput.OnClickOnce.Subscribe(_ => popup.Hide()).AddTo(popup);
        await popup.OnClose.FirstAsync(Node.Life);
    }
}
