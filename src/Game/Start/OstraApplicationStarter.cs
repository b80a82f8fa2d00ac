using System.Globalization;
using Ostra.Data;
using Ostra.InGame;
using Ostra.Stores;
using Ostra.UI;
using Shared.Audio;
using Shared.UI;
using Shared.Utility;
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

    public Task LaunchAsync(CancellationToken token)
    {
        var culture = CultureInfo.GetCultureInfo("ja-JP");
        (CultureInfo.DefaultThreadCurrentCulture, CultureInfo.DefaultThreadCurrentUICulture) = (culture, culture);

        var locator = Locator.Instance;
        SceneConnectProvider.Instance.SetValidator(new SceneConnectValidator());
        locator.Register<ISceneConnectProvider>(SceneConnectProvider.Instance);
        locator.Register<IAudioMixerOperator>(AudioMixerOperator.Instance);
        locator.Register<IPopupProvider>(PopupProvider.Instance);
        locator.Register<IErrorPopupProvider>(ErrorPopupProvider.Instance);
        locator.Register<ITapEffectHost>(TapEffectHost.Instance);
        locator.Register<ILoadingScreen>(LoadingScreen);
        locator.Register<ISharedSetupRunner>(Runner);
        EventBus.ExceptionHandler = new GameExceptionHandler(ErrorPopupUtility.ShowGameException);
        EventBus.DefaultExceptionConverter = new UnknownErrorConverter();

        BaseViewSetting.RegisterReader();
        var resources = new OstraResourceProvider(OstraResourceProvider.Sources, isSimulation: false, BackendConnection.Http);
        resources.Initialize();
        locator.Register<IResourceProvider>(resources);

        AudioMixerOperator.Instance.Setup(SoundCatalogue.Mixer.InGame, new DebugLogAudioMixerOperatorView(),
        [
            new(SoundCatalogue.Group.Se.Root,
                [SoundCatalogue.Group.Se.Pool1, SoundCatalogue.Group.Se.Pool2, SoundCatalogue.Group.Se.Pool3, SoundCatalogue.Group.Se.Pool4, SoundCatalogue.Group.Se.Pool5]),
        ]);
        PopupProvider.Instance.Setup(AppConstants.ReferenceResolution, AppConstants.PopupCanvasCameraDepth);
        ErrorPopupProvider.Instance.Setup(AppConstants.ReferenceResolution, AppConstants.ErrorPopupCanvasCameraDepth);
        LoadingScreen.Setup(AppConstants.ReferenceResolution, AppConstants.LoadingCameraDepth);
        SetUpServices();
        return Task.CompletedTask;
    }

    public async Task InitializeAsync(CancellationToken token, bool isSkipInputName)
    {
        await SetUpLocalDataAsync(token);

        AwsClient.SetUp(CloudStorageClientSettings.Config);
        DataMigrationService.Setup(CloudStoragePaths.Settings, AccountAPI.GetDisplayableUserId());
        TallisHelper.Initialize();
        if (await TallisHelper.ValidateInterruptionOnStartAsync(token)) throw new OperationCanceledException("Initialize application was interrupted");
        await TallisHelper.UpdateInAppDateAsync(token);
        DeckStore.Instance.RegisterStartupActions();
        EventBus.Instance.Publish(new CleanLimitConditionalsAction());
        CatchUpWithMasterData();

        await AskFirstQuestionsAsync(token);

        GameApi.Instance.Setup(BackendConnection.Settings(), new ApiErrorHandler(), LoadingScreen);
        var isNew = AccountAPI.GetUserId() is "";
        await GameApi.Instance.LoginWithRetryAsync(new LoginRetryErrorHandler(ErrorPopupUtility.ShowPopupAsync), token);

        var userId = AccountAPI.GetDisplayableUserId();
        Settings.Set(SettingKeys.TitleDisplayUserId, userId);
        SetUpLoginBonus();
        DataMigrationService.Setup(CloudStoragePaths.Settings, userId, ResetLocalData);
        await MigrationStartupCheck.RunAsync(ErrorPopupUtility.ShowPopupAsync);
        if (isNew) await IntroduceAsync(token);
        if (!isSkipInputName) await AskNameAsync(token);

        AbnormalEndCompensation.CompensateAtStart();
        if (StatusAPI.GetStatus() is { IsTrainingBoost: true } status && TimeUtility.HasDayChangedSince(TimeUtility.ParseToSeconds(status.BuyTrainingBoostDate))) StatusAPI.ClearTrainingBoost();
        await ApplyDataFixesAsync(token);
        LocalNotifications.AppealOnce();
        RaidMasterAPI.MigrateBigScores();
        StatusMapAPI.MigrateFromStatus();
        await LoadingScreen.HideAsync(CancellationToken.None, LoadingScreenKind.Indicator);
    }

    /// <summary>What new master data brings for players who were there before it.</summary>
    static void CatchUpWithMasterData()
    {
        if (VersionAPI.IsAppUpdated())
        {
            VersionAPI.MarkAppVersionSeen();
            ReviewPrompt.OnAppUpdated();
        }
        HideoutAPI.GrantMissingActions();
        HideoutAPI.GrantInitialFurniture();
    }
}
