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

/// <summary>What the title's menu does, and what this start leaves for the title of the next one.</summary>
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

    /// <summary>An event that the title celebrates by itself, for who knows the game already. Its period is kept as "start,end".</summary>
    public static bool IsBootEventActive => IsTutorialCompleted && Settings.GetInt(SettingKeys.IsEnableBootEvent) == 1
        && Settings.GetText(SettingKeys.BootEventDate).Split(',') is [var start, var end] && TimeUtility.IsWithinPeriod(start, end);

    public void RegisterActions(EventBus bus)
    {
        bus.Register<ClearCacheAction>(OnClearCache);
        bus.Register<DeleteUserDataAction>(OnDeleteUserData);
        bus.RegisterAsync<OpenDataMigrationAction>(OnOpenDataMigrationAsync);
        bus.RegisterAsync<ContactSupportAction>(OnContactSupportAsync);
    }

    public static void SaveBootSettings(bool isTutorialCompleted) =>
        BootSettings.Refresh(isTutorialCompleted, LimitedEditionAPI.GetCurrentEdition());

    /// <summary>Does what it can: without a connection the menu goes on offline.</summary>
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
                VersionAPI.ForgetBundles();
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

    /// <summary>A device that has never had an account has nobody to ask.</summary>
    /// <returns>Whether what the backend has is this player's to delete.</returns>
    static async Task<(UserDataDeleteError? Error, bool IsOurs)> DeleteAccountAsync()
    {
        const string all = "1";
        if (Settings.GetText(SettingKeys.TitleDisplayUserId, AppConstants.UnsetText) == AppConstants.UnsetText) return (null, true);
        if (await FailToStartAsync(isSkipInputName: true) is { } noWay)
        {
            if (noWay is not BackendErrorException { ErrorType: ErrorType.LoginTokenError }) return (UserDataDeleteError.UnknownError, false);
            // An account that the backend doesn't let in has moved on and is safe there. Nobody needs to hear that it is closed.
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
        await BackendConnection.WithoutInner(() => PlayerFolder.Delete(withTown));
        loader?.Initialize();
        Log.ForgetFile();
    }

    static async Task OnOpenDataMigrationAsync(OpenDataMigrationAction action, CancellationToken cancellation)
    {
        try
        {
            if (AppServices.Start is { } start) await start.InitializeOnceAsync(cancellation);
        }
        catch (InvalidOperationException notReady)
        {
            Log.Warning($"moving without a start: {notReady.Message}");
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
            Log.Warning($"the inquiry goes without its data: {unsent.Message}");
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

    /// <summary>A copy, since the start may have left it open and half of it beside the file.</summary>
    static Task UploadDatabaseAsync(string name, CancellationToken cancellation) =>
        File.Exists(Database.FilePath)
        ? new DatabaseObjectTransfer(Database.FilePath).UploadAsync(CloudStoragePaths.SupportPrefix, name, cancellation)
        : Task.CompletedTask;

    static Task UploadAsync(string path, string name, CancellationToken cancellation) =>
        File.Exists(path) ? AwsClient.PutObjectAsync(CloudStoragePaths.SupportPrefix, path, name, cancellation) : Task.CompletedTask;

    static async Task<bool> TryStartAsync(bool isSkipInputName) => await FailToStartAsync(isSkipInputName) is null;

    /// <returns>Nothing when the game has started.</returns>
    static async Task<Exception?> FailToStartAsync(bool isSkipInputName)
    {
        if (AppServices.Start is not { } start) return new InvalidOperationException("nothing to start");
        try
        {
            await AppServices.LoadingScreen.CoverAsync(() => start.InitializeOnceAsync(CancellationToken.None, isSkipInputName));
        }
        catch (Exception failure)
        {
            Log.Warning($"no way into the game: {failure.Message}");
            if (!start.IsInitialized) return failure;
        }
        return start.IsInitialized ? null : new InvalidOperationException("not started");
    }

    /// <summary>A second tap while something runs does nothing.</summary>
    bool Begin() => !_isBusy && (_isBusy = true);

    static DatabaseLocation Database => new();
    static Task ShowIndicatorAsync() =>
        AppServices.LoadingScreen?.ShowAsync(LoadingScreenKind.Indicator, CancellationToken.None) ?? Task.CompletedTask;
    static Task HideIndicatorAsync() =>
        AppServices.LoadingScreen?.HideAsync(CancellationToken.None, LoadingScreenKind.Indicator) ?? Task.CompletedTask;
}
