using Ostra.Stores;
using Shared.Utility.Resource.Provider;

namespace Ostra;

/// <summary>This part opens the player's own data and the master data.</summary>
public sealed partial class OstraApplicationStarter
{
    async Task SetUpLocalDataAsync(CancellationToken token, bool isForDeletion)
    {
        await SetUpDatabaseAsync(token, isForDeletion);
        Step("BackUpAgentSetup", SetUpBackUpAgent);
        Step("InitializePlayerAPI", PlayerInitializer.Run);
        try
        {
            await MasterDataUpdater.UpdateAsync(token);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            // The game doesn't start with missing or outdated master data. On the title screen, the player can try again.
            StartupErrorLog.WriteInitializeError("SyncMasterData", failure);
            await ErrorPopupUtility.ShowPopupAsync(
                LocalizedText.Get("master-update-error-popup-title"), LocalizedText.Get("master-update-error-popup-description"),
                PopupTexts.Close, failure);
            throw new OperationCanceledException("no master data", failure);
        }
    }

    static void SetUpDatabase()
    {
        new DatabaseStatusLog().WriteStatus();
        if (RecordStore.HasInstance) RecordStore.Instance.Release();
        RecordStore.Instance.Setup(new GameDatabaseContext());
        DataContainers.Instance.PlayerData.LoadAll();
    }

    static void SetUpBackUpAgent()
    {
        BackUpService.Agent?.Dispose();
        BackUpService.Agent = new BackUpAgent(new BackUpSettings(App.Name), new CloudUploader());
    }

    static void Step(string stage, Action step)
    {
        try
        {
            step();
        }
        catch (Exception failure)
        {
            StartupErrorLog.WriteInitializeError(stage, failure);
            ErrorPopupUtility.ShowClosePopup(LocalizedText.Get("unknown-error-popup-title"),
                LocalizedText.Get("unknown-error-popup-description"), failure);
            throw;
        }
    }

    /// <summary>Sets everything up again after a downloaded database has replaced the one on this device.</summary>
    void ResetLocalData()
    {
        Settings.DeleteAll();
        ResourceLoader.DeleteHideoutLocationPictures();
        Step("DBSetup", SetUpDatabase);
        Step("BackUpAgentSetup", SetUpBackUpAgent);
        Step("InitializePlayerAPI", PlayerInitializer.Run);
        // Apply this player's volume settings to the title screen.
        OptionStore.Instance.Initialize();
        OptionStore.Instance.Save();
        AppVersionMasterAPI.ForgetGameVersion();
        VersionAPI.ResetBundleVersion();
        DataMigrationAPI.CreateDefault();
        DataMigrationAPI.SetLimitReleaseAt(TimeUtility.Now + DataMigrationService.MigrationInterval);
        if (Locator.Instance.Resolve<IResourceProvider>() is OstraResourceProvider resources)
        {
            resources.Loader.DeleteLocalBundles();
            resources.Initialize();
        }
        Runner.ResetInitialize();
    }
}
