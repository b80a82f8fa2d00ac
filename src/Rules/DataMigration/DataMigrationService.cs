namespace Ostra;

/// <summary>
/// Moves the player's game to another device. The old device uploads its database to the object storage, under a password from the backend. The new
/// one checks the id and password, downloads the database and takes over the account. Copies for support and backups are uploaded in the same way.
/// </summary>
public static class DataMigrationService
{
    static DataMigrationSettings? _settings;
    static Action? _onMigrated;

    static DataMigrationSettings Settings => _settings ?? throw new InvalidOperationException("the data migration has not been set up");
    static DatabaseObjectTransfer Transfer => new(Settings.LocalDatabasePath);

    /// <param name="onMigrated">Called after another database took the place of the player's.</param>
    public static void Setup(DataMigrationSettings settings, string userId, Action? onMigrated = null)
    {
        _settings = settings;
        _onMigrated = onMigrated;
        DataMigrationAPI.SetUserId(userId);
    }

    public static StoredMigrationInfo GetStoredMigrationInfo() => new(
        DataMigrationAPI.GetUserId(), DataMigrationAPI.GetPassword(),
        ToGameTime(DataMigrationAPI.GetLastModified()), ToGameTime(DataMigrationAPI.GetLastMigrated()));

    /// <summary>Converts a stored time. Older versions stored the device's time instead of the game's.</summary>
    static DateTime ToGameTime(long binary) =>
        DateTime.FromBinary(binary) is { Kind: DateTimeKind.Local } local ? TimeUtility.FromUtc(local.ToUniversalTime())
        : DateTime.FromBinary(binary);

    /// <summary>How long a game must stay on its new device before it can be moved again.</summary>
    public static TimeSpan MigrationInterval => TimeSpan.FromHours(CommonConstants.GetInt("migrate_date_limit_hour", 720));

    /// <summary>
    /// Whether the game may be moved again, or how long the player has to wait. A longer
    /// wait than <see cref="MigrationInterval"/> comes from a clock that was wrong, and is ignored.
    /// </summary>
    public static (bool IsReleased, TimeSpan Remaining) GetMigrationLimitState(DateTime now)
    {
        var left = DataMigrationAPI.GetLimitReleaseAt() - now;
        return left > TimeSpan.Zero && left <= MigrationInterval ? (false, left) : (true, TimeSpan.Zero);
    }

    /// <summary>
    /// Uploads the database of the old device, and returns the id and password for the new one. The password stays the same until it is used.
    /// </summary>
    public static async Task<PutMigrationDataResult> PutMigrationDataAsync(CancellationToken cancellation = default)
    {
        var password = DataMigrationAPI.GetPassword();
        if (password == "") password = await CallBackendAsync(() => GameApi.Instance.PutMigrateDataAsync(cancellation));
        var lastModified = await UploadAsync(Settings.MigrationPrefix, password, cancellation);
        DataMigrationAPI.SetPassword(password);
        DataMigrationAPI.SetLastModified(lastModified.ToBinary());
        return new(DataMigrationAPI.GetUserId(), password, lastModified);
    }

    /// <summary>
    /// Checks id and password, unless the password is empty. Throws if they are wrong or have been used, or if the data come
    /// from an iOS device and the settings don't allow that. Messages never contain the password.
    /// </summary>
    public static async Task ValidateMigrationDataAsync(ValidateMigrationDataRequest request, CancellationToken cancellation = default)
    {
        if (string.IsNullOrWhiteSpace(request.Password)) return;
        var data = await CallBackendAsync(() => GameApi.Instance.FetchMigrateDataAsync(request.Password, cancellation));
        if (data.MigrationCount >= 1)
            throw new DataMigrationException(DataMigrationException.AlreadyUsed,
                $"Used Migration Data: migrateCount[{data.MigrationCount}]");
        if (!Settings.AllowOtherPlatformData && data.MigrationPlatformId == "1")
            throw new DataMigrationException(DataMigrationException.OtherPlatform, $"Other Platform Data: platformId[{data.MigrationPlatformId}]");
        if (request.Password != data.MigrationId)
            throw new DataMigrationException(DataMigrationException.Mismatch, "the password differs from the stored one");
        if (request.UserId != data.MigrationUserSubId)
            throw new DataMigrationException(DataMigrationException.Mismatch, "the user id differs from the stored one");
    }

    /// <summary>Returns when the old device uploaded its database under this password.</summary>
    public static async Task<MigrationDataDateResult> GetMigrationDataDateAsync(MigrationDataDateRequest request,
        CancellationToken cancellation = default) =>
        new(await GetCheckedDateAsync(Settings.MigrationPrefix, request.Password, cancellation));

    /// <summary>Takes over the account. The player's own database is only replaced when the new one has been downloaded and the backend has agreed.</summary>
    public static async Task DoDataMigrationAsync(MigrationTransferRequest request, CancellationToken cancellation = default)
    {
        if (request.UserId == DataMigrationAPI.GetUserId())
            throw new DataMigrationException(DataMigrationException.SameDevice, "同一アプリ間での引き継ぎ不可 (the data come from this very game)");
        var download = await Transfer.DownloadAsync(Settings.MigrationPrefix, request.Password, cancellation);
        try
        {
            // Prepare the copy before the backend is asked: if anything fails, the device still has a complete game, and the player
            // can try again. The backend then accepts this device's login token for the account, and no longer that of the old device.
            var ownToken = AccountAPI.GetLoginToken();
            DatabaseCopy.Prepare(download, store =>
            {
                store.Change(store.Load<PlayerAccountRecord>(), account => account.LoginToken = ownToken);
                // The password has been used. If it stayed, the next start would take this device for the old one.
                store.Change(store.Load<PlayerDataMigrationRecord>(), record => record.Password = "");
            });
            await CallBackendAsync(async () =>
            {
                await GameApi.Instance.DoDataMigrationAsync(request.UserId, request.Password, cancellation);
                return true;
            });
            DatabaseObjectTransfer.Restore(download);
        }
        catch (SqliteException unreadable)
        {
            throw new DataMigrationException(DataMigrationException.StorageFailed, unreadable.Message, unreadable);
        }
        finally
        {
            DatabaseCopy.Delete(download);
        }
        try
        {
            _onMigrated?.Invoke();
        }
        catch (Exception failure)
        {
            throw new DataMigrationException(DataMigrationException.CallbackFailed, failure.Message, failure);
        }
    }

    public static void SetLastDoMigrated(LastDoMigratedRequest request) =>
        DataMigrationAPI.SetLastMigrated(request.LastDoMigrated.ToBinary());

    public static void ResetMigrationRecord() => DataMigrationAPI.CreateDefault();

    public static MigrationErrorContent CreateErrorContent(MigrationErrorContext context) => MigrationErrorContent.Of(context);

    public static Task UploadSupportDataAsync(UploadSupportDataRequest request, CancellationToken cancellation = default) =>
        UploadAsync(Settings.SupportPrefix, request.Key, cancellation);

    public static Task UploadBackupAsync(UploadBackupRequest request, CancellationToken cancellation = default) =>
        UploadAsync(Settings.BackupPrefix, request.Key, cancellation);

    /// <summary>Puts the copy that support holds in the place of the player's database.</summary>
    public static async Task RestoreSupportDataAsync(RestoreSupportDataRequest request, CancellationToken cancellation = default)
    {
        await GetCheckedDateAsync(Settings.SupportPrefix, request.Key, cancellation);
        var download = await Transfer.DownloadAsync(Settings.SupportPrefix, request.Key, cancellation);
        DatabaseCopy.Prepare(download);
        DatabaseObjectTransfer.Restore(download);
        ResetMigrationRecord();
        _onMigrated?.Invoke();
    }

    /// <returns>False only if this device's password has been used on another one. Other
    /// errors return true, so that players without a network aren't locked out.</returns>
    public static async Task<bool> ValidateSelfMigrationCountAsync(CancellationToken cancellation = default)
    {
        try
        {
            await ValidateMigrationDataAsync(new(DataMigrationAPI.GetPassword(), DataMigrationAPI.GetUserId()), cancellation);
            return true;
        }
        catch (DataMigrationException used) when (used.ErrorCode == DataMigrationException.AlreadyUsed)
        {
            Log.Info("ValidateSelfMigrationCount: UsedMigrationData");
            return false;
        }
        catch (Exception failure)
        {
            Log.Error($"ValidateSelfMigrationCount: Error [ {failure.Message} ]");
            return true;
        }
    }

    static async Task<DateTime> UploadAsync(string prefix, string name, CancellationToken cancellation)
    {
        await Transfer.UploadAsync(prefix, name, cancellation);
        return await GetCheckedDateAsync(prefix, name, cancellation);
    }

    static async Task<DateTime> GetCheckedDateAsync(string prefix, string name, CancellationToken cancellation)
    {
        var (lastModified, size) = await DatabaseObjectTransfer.GetMetadataAsync(prefix, name, cancellation);
        return size >= Settings.MinObjectSize
            ? lastModified
            : throw new DataMigrationException(DataMigrationException.ObjectTooSmall, $"S3 Object Size Error: ContentLength[{size}]");
    }

    static async Task<T> CallBackendAsync<T>(Func<Task<T>> ask)
    {
        try
        {
            return await ask();
        }
        catch (Exception failure)
        {
            throw DataMigrationException.FromBackend(failure);
        }
    }
}
