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
/// Brings the game from a cold start to where play can begin. Launching sets up what every scene draws and sounds with;
/// initialising opens the player's data, passes the session gate, asks the first questions and signs in.
/// </summary>
public sealed partial class OstraApplicationStarter : ISharedSetup
{
    /// <summary>One for the process; scenes await it before they show anything.</summary>
    public static SharedSetupRunner<OstraApplicationStarter> Runner => SharedSetupRunner<OstraApplicationStarter>.Instance;

    static LoadingScreen LoadingScreen => LoadingScreen.Instance;

    static OstraApplicationStarter() => Tables.LanguageChanged.Subscribe(UseCulture);

    public Task LaunchAsync(CancellationToken token)
    {
        UseCulture(Tables.Language);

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

    /// <summary>One for all players, whatever their system has; any with 1,000.5 would do. In French the comma would begin the decimals.</summary>
    static void UseCulture(Language language)
    {
        var culture = new CultureInfo("ja-JP", useUserOverride: false);
        if (language == Language.French) culture.NumberFormat.NumberGroupSeparator = "\u00A0";
        CultureInfo.DefaultThreadCurrentCulture = culture;
        CultureInfo.DefaultThreadCurrentUICulture = culture;
    }

    /// <summary>Players' builds have none.</summary>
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
            // Nobody is left before the title without a word.
            if (failure is IGameException told) ErrorPopupUtility.ShowGameException(told);
            else if (!ErrorPopupUtility.CurrentPopup.IsAlive())
                ErrorPopupUtility.ShowClosePopup(LocalizedText.Get("unknown-error-popup-title"),
                    LocalizedText.Get("unknown-error-popup-description"), failure);
            throw;
        }
    }

    /// <summary>The order counts: each step may use what the ones before have made ready.</summary>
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

        // Whoever only comes to delete everything agrees to nothing any more.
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
    }

    /// <summary>
    /// Each question leaves the wheel behind it, for the steps that follow. Whoever waited under one before has more to do, and nothing
    /// must be tapped until then.
    /// </summary>
    static Task HideIndicatorAsync(bool isWaiting) =>
        isWaiting ? Task.CompletedTask : LoadingScreen.HideAsync(CancellationToken.None, LoadingScreenKind.Indicator);

    /// <summary>
    /// For what the game can do without today: players get in all the same, the next start tries again, and support finds the reason.
    /// </summary>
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

    /// <summary>What new master data brings for players who were there before it.</summary>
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
