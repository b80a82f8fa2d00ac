using System.Globalization;
using Ostra.InGame;
using Ostra.OutGame.Lottery;
using Ostra.Stores;
using Shared.Audio;
using Shared.Utility.Resource.Provider;
using ZQ.AWS;
using ZQ.Lumenfold;

namespace Ostra;

/// <summary>
/// Starts the game in two steps. <see cref="LaunchAsync"/> sets up what all scenes need: popups, sound and resources. <see
/// cref="InitializeAsync"/> opens the player's data, checks for maintenance and updates, asks the first questions and signs in.
/// </summary>
public sealed partial class OstraApplicationStarter : ISharedSetup
{
    /// <summary>Runs each of the two steps only once, until it is reset. Scenes wait for it before they show anything.</summary>
    public static SharedSetupRunner<OstraApplicationStarter> Runner => SharedSetupRunner<OstraApplicationStarter>.Instance;

    static LoadingScreen LoadingScreen => LoadingScreen.Instance;

    static OstraApplicationStarter() => TextTables.LanguageChanged.Subscribe(UseCulture);

    public Task LaunchAsync(CancellationToken token)
    {
        UseCulture(TextTables.Language);

        var locator = Locator.Instance;
        SceneConnectProvider.Instance.SetValidator(new SceneConnectValidator());
        locator.Register<ISceneConnectProvider>(SceneConnectProvider.Instance);
        locator.Register<IAudioMixerOperator>(AudioMixerOperator.Instance);
        locator.Register<IPopupProvider>(PopupProvider.Instance);
        locator.Register<IErrorPopupProvider>(ErrorPopupProvider.Instance);
        locator.Register<ITapEffectHost>(TapEffectHost.Instance);
        locator.Register<ILoadingScreen>(LoadingScreen);
        locator.Register<ISharedSetupRunner>(Runner);
        EventBus.Listeners = AllStores.Listen;
        RecordStore.RolledBack = AllStores.Recount;
        EventBus.ExceptionHandler = new GameExceptionHandler(ErrorPopupUtility.ShowGameException);
        EventBus.DefaultExceptionConverter = new UnknownErrorConverter();

        BaseViewSetting.RegisterReader();
        var resources = new OstraResourceProvider(OstraResourceProvider.Sources, isSimulation: false, BackendConnection.Http);
        resources.Initialize();
        locator.Register<IResourceProvider>(resources);

        AudioMixerOperator.Instance.Setup(SoundCatalogue.Mixer.InGame, new DebugLogAudioMixerOperatorView(),
        [
            new(SoundCatalogue.Group.Se.Root,
                [SoundCatalogue.Group.Se.Pool1, SoundCatalogue.Group.Se.Pool2, SoundCatalogue.Group.Se.Pool3,
                    SoundCatalogue.Group.Se.Pool4, SoundCatalogue.Group.Se.Pool5]),
        ]);
        PopupProvider.Instance.Setup(AppConstants.ReferenceResolution, AppConstants.PopupCanvasCameraDepth);
        ErrorPopupProvider.Instance.Setup(AppConstants.ReferenceResolution, AppConstants.ErrorPopupCanvasCameraDepth);
        LoadingScreen.Setup(AppConstants.ReferenceResolution, AppConstants.LoadingCameraDepth);
        SetUpServices();
        StartDebugger();
        return Task.CompletedTask;
    }

    /// <summary>
    /// Uses the same culture for all players, whatever their system's, so that numbers look alike. Instead of ja-JP, any that writes
    /// 1,000.5 would do. Only French gets spaces between the thousands, as a comma would look like a decimal point.
    /// </summary>
    static void UseCulture(Language language)
    {
        var culture = new CultureInfo("ja-JP", useUserOverride: false);
        if (language == Language.French) culture.NumberFormat.NumberGroupSeparator = "\u00A0";
        CultureInfo.DefaultThreadCurrentCulture = culture;
        CultureInfo.DefaultThreadCurrentUICulture = culture;
    }

    /// <summary>Does nothing in release builds.</summary>
    static partial void StartDebugger();

    public async Task InitializeAsync(CancellationToken token, bool isSkipInputName)
    {
        var isWaiting = LoadingScreen.IsIndicatorRequested;
        try
        {
            await RunStepsAsync(token, isSkipInputName);
            await HideIndicatorAsync(isWaiting);
        }
        catch (Exception failure)
        {
            await HideIndicatorAsync(isWaiting);
            if (failure is OperationCanceledException) throw;
            StartupErrorLog.WriteInitializeError("Initialize", failure);
            // Make sure that the player sees an error message.
            if (failure is IGameException known) ErrorPopupUtility.ShowGameException(known);
            else if (!ErrorPopupUtility.CurrentPopup.IsAlive())
                ErrorPopupUtility.ShowClosePopup(LocalizedText.Get("unknown-error-popup-title"),
                    LocalizedText.Get("unknown-error-popup-description"), failure);
            throw;
        }
    }

    /// <summary>The order matters: steps use what earlier ones have set up.</summary>
    async Task RunStepsAsync(CancellationToken token, bool isSkipInputName)
    {
        await SetUpLocalDataAsync(token, isForDeletion: isSkipInputName);

        AwsClient.SetUp(CloudStorageClientSettings.Config);
        DataMigrationService.Setup(CloudStoragePaths.Settings, AccountAPI.GetDisplayableUserId());
        TallisHelper.Initialize();
        if (await TallisHelper.ValidateInterruptionOnStartAsync(token)) throw new OperationCanceledException("Initialize application was interrupted");
        await TallisHelper.UpdateInAppDateAsync(token);
        Try("LivedDays", LivedDays.BeginToday);
        Try("MasterChanges", CatchUpWithMasterData);

        // Players who only start the game to delete their data aren't asked to agree to anything.
        if (!isSkipInputName) await AskFirstQuestionsAsync(token);
        await RewardedVideoAd.InitializeAsync(token);

        GameApi.Instance.Setup(BackendConnection.Settings(), new ApiErrorHandler(), LoadingScreen);
        await SignIn.RunAsync(token);
        var userId = AccountAPI.GetDisplayableUserId();
        Settings.Set(SettingKeys.TitleDisplayUserId, userId);

        Try("LoginBonus", SetUpLoginBonus);
        Try("Lottery", LotteryModel.SetUp);
        LotteryGameAdapter.ResultScreen = WinnerAnnouncementPopup.ShowAsync;
        PushMessagingStarter.Start(userId);
        DataMigrationService.Setup(CloudStoragePaths.Settings, userId, ResetLocalData);
        if (!isSkipInputName) await AskNameAsync(token);
        EventBus.Instance.Publish(new ReloadProfileAction());
        await MigrationStartupCheck.RunAsync(ErrorPopupUtility.ShowPopupAsync);

        Try("StageSettlement", AbnormalEndCompensation.CompensateAtStart);
        Try("TrainingBoost", EndTrainingBoost);
        Try("Notifications", LocalNotifications.AppealOnce);
        await ApplyDataFixesAsync(token);
        Try("ScoreMigration", RaidAPI.MigrateBigScores);
        Try("MapMigration", StatusMapAPI.MigrateFromStatus);
        Try("StartedCountries", StatusMapAPI.MarkStartedCountries);
    }

    /// <summary>
    /// Hides the loading indicator that the questions leave behind. If it was already
    /// showing before them, the caller still needs it: it keeps the player from tapping.
    /// </summary>
    static Task HideIndicatorAsync(bool isWaiting) =>
        isWaiting ? Task.CompletedTask : LoadingScreen.HideAsync(CancellationToken.None, LoadingScreenKind.Indicator);

    /// <summary>Runs a step that the game can do without today. A failure is logged for support, and the next start tries again.</summary>
    static void Try(string stage, Action step)
    {
        try
        {
            step();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            StartupErrorLog.WriteInitializeError(stage, failure);
        }
    }

    /// <summary>Brings the player's data up to date with new master data or a new version of the game.</summary>
    static void CatchUpWithMasterData()
    {
        EventBus.Instance.Publish(new CleanLimitConditionalsAction());
        if (VersionAPI.IsAppUpdated())
        {
            VersionAPI.MarkAppVersionSeen();
            ReviewPrompt.OnAppUpdated();
        }
        HideoutAPI.GrantMissingActions();
        HideoutAPI.GrantInitialFurniture();
    }

    static void EndTrainingBoost()
    {
        if (StatusAPI.GetStatus() is { IsTrainingBoost: true } status
            && TimeUtility.HasDayChangedSince(TimeUtility.ParseToSeconds(status.BuyTrainingBoostDate))) StatusAPI.ClearTrainingBoost();
    }
}
