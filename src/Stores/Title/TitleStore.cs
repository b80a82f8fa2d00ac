using Kestrune;
using Shared.Utility;
using ZQ.AWS;
using ZQ.Lumenfold;

namespace Ostra.Stores;

public sealed record ClearCacheAction;
public sealed record DeleteUserDataAction;
public sealed record OpenDataMigrationAction : IAsyncAction;
public sealed record ContactSupportAction : IAsyncAction;

public enum UserDataDeleteError { UnknownError = 0, CommunicationError = 1 }

/// <summary>The actions of the title screen's menu, and what the title screen of the next start needs to know.</summary>
public sealed class TitleStore : LazySingleton<TitleStore>, IStore
{
    const string StartErrorLog = "InitializeError.log";
    bool _isBusy;

    public Signal<Unit> StartFlowFinished { get; } = new();
    public Signal<Unit> CacheCleared { get; } = new();
    public Signal<Exception> CacheClearFailed { get; } = new();
    public Signal<Unit> UserDataDeleted { get; } = new();
    public Signal<UserDataDeleteError> UserDataDeleteFailed { get; } = new();

    public static string LimitedEditionTitle => BootSettings.LimitedEditionTitle;
    public static bool IsTutorialCompleted => Settings.GetInt(SettingKeys.IsTutorialCompleted) == 1;

    /// <summary>
    /// Whether the title screen is decorated for an event. Only for players who have completed the tutorial. The period is stored as "start,end".
    /// </summary>
    public static bool IsBootEventActive
    {
        get
        {
            if (!IsTutorialCompleted || Settings.GetInt(SettingKeys.IsEnableBootEvent) != 1) return false;
            return Settings.GetText(SettingKeys.BootEventDate).Split(',') is [var start, var end] && TimeUtility.IsWithinPeriod(start, end);
        }
    }

    public void RegisterActions(EventBus bus)
    {
        bus.Register<ClearCacheAction>(OnClearCache);
        bus.Register<DeleteUserDataAction>(OnDeleteUserData);
        bus.RegisterAsync<OpenDataMigrationAction>(OnOpenDataMigrationAsync);
        bus.RegisterAsync<ContactSupportAction>(OnContactSupportAsync);
    }

    public static void SaveBootSettings(bool isTutorialCompleted) =>
        BootSettings.Refresh(isTutorialCompleted, LimitedEditionAPI.GetCurrentEdition());

    /// <summary>Tries to start the game. If that fails, for example without a connection, the caller can continue all the same.</summary>
    public async Task RunStartFlowOnce()
    {
        if (await TryStartAsync(isSkipInputName: false)) StartFlowFinished.Publish();
    }

    async void OnClearCache(ClearCacheAction action)
    {
        if (!Begin()) return;
        try
        {
            if (File.Exists(Database.FilePath))
            {
                await RunStartFlowOnce();
                AppVersionMasterAPI.ForgetGameVersion();
                VersionAPI.ResetBundleVersion();
            }
            if (AppServices.ResourceProvider is OstraResourceProvider { Loader: var loader })
            {
                loader.DeleteLocalBundles();
                loader.Initialize();
            }
            _isBusy = false;
            CacheCleared.Publish();
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
            _isBusy = false;
            CacheClearFailed.Publish(failure);
        }
    }

    async void OnDeleteUserData(DeleteUserDataAction action)
    {
        if (!Begin()) return;
        await ShowIndicatorAsync();
        UserDataDeleteError? error;
        try
        {
            (error, var isOurs) = await DeleteAccountAsync();
            if (error is null) await DeleteLocalDataAsync(isOurs);
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
            error = UserDataDeleteError.UnknownError;
        }
        await HideIndicatorAsync();
        _isBusy = false;
        if (error is { } reason) UserDataDeleteFailed.Publish(reason);
        else UserDataDeleted.Publish();
    }

    /// <summary>Deletes the account on the backend. If this device has never had one, there is nothing to do.</summary>
    /// <returns>The error or null, and whether the account on the backend still belongs to this player.</returns>
    static async Task<(UserDataDeleteError? Error, bool IsOurs)> DeleteAccountAsync()
    {
        const string all = "1";
        if (Settings.GetText(SettingKeys.TitleDisplayUserId, AppConstants.UnsetText) == AppConstants.UnsetText) return (null, true);
        if (await FailToStartAsync(isSkipInputName: true) is { } startFailure)
        {
            if (startFailure is not BackendErrorException { ErrorType: ErrorType.LoginTokenError }) return (UserDataDeleteError.UnknownError, false);
            // If the backend refuses the login, the account has moved to another device and is safe
            // there. Close the popup that says so, because the player is only deleting their data here.
            ErrorPopupUtility.Dismiss();
            return (null, false);
        }
        try
        {
            await GameApi.Instance.SendUserDeleteRequest(all);
            return (null, true);
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
            return (UserDataDeleteError.CommunicationError, true);
        }
    }

    static async Task DeleteLocalDataAsync(bool withTown)
    {
        KestruneClient.EndSession();
        Settings.DeleteAll();
        Settings.Save();
        if (RecordStore.HasInstance) RecordStore.Instance.Release();
        AppVersionMasterAPI.ForgetGameVersion();
        var loader = (AppServices.ResourceProvider as OstraResourceProvider)?.Loader;
        loader?.DeleteLocalBundles();
        await BackendConnection.RunWhileStopped(() => PlayerFolder.Delete(withTown));
        loader?.Initialize();
        Log.ClearFile();
    }

    static async Task OnOpenDataMigrationAsync(OpenDataMigrationAction action, CancellationToken cancellation)
    {
        try
        {
            if (AppServices.Start is { } start) await start.InitializeOnceAsync(cancellation);
        }
        catch (InvalidOperationException notReady)
        {
            Log.Warning($"data migration opens without a started game: {notReady.Message}");
        }
        SceneNavigator.ChangeScene(SceneNames.OutGameDataMigration, SceneConnectMode.Additive, new DataMigrationSceneContext(), false);
    }

    static Task OnContactSupportAsync(ContactSupportAction action, CancellationToken cancellation) => ContactSupportAsync(cancellation);

    static async Task ContactSupportAsync(CancellationToken cancellation)
    {
        if (await TryStartAsync(isSkipInputName: false))
        {
            await SendInquiryData(cancellation);
            return;
        }
        var id = "ifi_" + Guid.NewGuid().ToString("N");
        try
        {
            AwsClient.SetUp(CloudStorageClientSettings.Config);
            await UploadDatabaseAsync(id, cancellation);
            await UploadAsync(Files.Path(StartErrorLog), id + ".log", cancellation);
            await SupportInquiry.UploadStatusLogAsync(id, cancellation);
        }
        catch (Exception unsent)
        {
            Log.Warning($"the inquiry is sent without the player's data: {unsent.Message}");
        }
        ContactMailBuilder.ComposeFallbackMail(InquiryKind.Opinion, "", id);
    }

    static async Task SendInquiryData(CancellationToken cancellation)
    {
        await ShowIndicatorAsync();
        try
        {
            await SupportInquiry.SendAsync(InquiryKind.Opinion, attachData: true, cancellation);
        }
        finally
        {
            await HideIndicatorAsync();
        }
    }

    /// <summary>Merges the write-ahead log into the file before uploading it, as the database may still be open after the start.</summary>
    static Task UploadDatabaseAsync(string name, CancellationToken cancellation) =>
        File.Exists(Database.FilePath)
        ? new DatabaseObjectTransfer(Database.FilePath).UploadAsync(CloudStoragePaths.SupportPrefix, name, cancellation)
        : Task.CompletedTask;

    static Task UploadAsync(string path, string name, CancellationToken cancellation) =>
        File.Exists(path) ? AwsClient.PutObjectAsync(CloudStoragePaths.SupportPrefix, path, name, cancellation) : Task.CompletedTask;

    static async Task<bool> TryStartAsync(bool isSkipInputName) => await FailToStartAsync(isSkipInputName) is null;

    /// <returns>Null if the game has started.</returns>
    static async Task<Exception?> FailToStartAsync(bool isSkipInputName)
    {
        if (AppServices.Start is not { } start) return new InvalidOperationException("nothing to start");
        try
        {
            await AppServices.LoadingScreen.CoverAsync(() => start.InitializeOnceAsync(CancellationToken.None, isSkipInputName));
        }
        catch (Exception failure)
        {
            Log.Warning($"the game could not start: {failure.Message}");
            if (!start.IsInitialized) return failure;
        }
        return start.IsInitialized ? null : new InvalidOperationException("not started");
    }

    /// <summary>Returns false while another action is running, to ignore a second tap.</summary>
    bool Begin() => !_isBusy && (_isBusy = true);

    static DatabaseLocation Database => new();
    static Task ShowIndicatorAsync() =>
        AppServices.LoadingScreen?.ShowAsync(LoadingScreenKind.Indicator, CancellationToken.None) ?? Task.CompletedTask;
    static Task HideIndicatorAsync() =>
        AppServices.LoadingScreen?.HideAsync(CancellationToken.None, LoadingScreenKind.Indicator) ?? Task.CompletedTask;
}
