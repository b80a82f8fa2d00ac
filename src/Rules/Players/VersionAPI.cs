namespace Ostra;

/// <summary>Which versions of the app and of the game's data the player has had.</summary>
public static class VersionAPI
{
    const string NoVersion = "0.0.0", NoBundles = "defaultValue";

    public static PlayerVersionRecord? Get() => Player.PlayerVersion;

    public static void Initialize()
    {
        if (Get() is null)
            Store.Save(new PlayerVersionRecord
            {
                Id = 1, AppVersion = NoVersion, OldAppVersion = NoVersion, LocalAssetBundleVersionIos = NoBundles,
                LocalAssetBundleVersionAndroid = NoBundles,
            });
    }

    public static bool IsAppUpdated() => Get()?.OldAppVersion != AppVersionCheck.Current;
    public static void MarkAppVersionSeen() => Change(row => row.OldAppVersion = AppVersionCheck.Current);

    /// <summary>Records the version of the downloaded assets, so that the next start knows whether there is a newer one.</summary>
    public static void SaveBundleVersion()
    {
        if (ResourceVersions.OfThisApp is { } here)
            Change(row =>
            {
                row.LocalAssetBundleVersionIos = here.IosResVersion;
                row.LocalAssetBundleVersionAndroid = here.AndroidResVersion;
            });
    }

    /// <summary>Makes the next start check the game's assets again.</summary>
    public static void ResetBundleVersion() => Change(row =>
    {
        row.LocalAssetBundleVersionIos = NoBundles;
        row.LocalAssetBundleVersionAndroid = NoBundles;
    });

    /// <param name="force">Whether to return true even if the data is up to date, provided that master data demands an update at every start.</param>
    public static bool NeedsGameDataUpdate(bool force)
    {
        if (AppVersionMasterAPI.GetGameVersion() is not { } version) return false;
        var isOutdated = (Get()?.GameVersion ?? 0) < version.GameVersion;
        return isOutdated || force && version.EveryTimeUpdate == 1;
    }

    public static void Change(Action<PlayerVersionRecord> change)
    {
        Initialize();
        Store.Change(Get(), change);
    }
}

/// <summary>Notifications that the system shows while the game is minimised.</summary>
public static class LocalNotificationAPI
{
    public static IReadOnlyList<PushEntity> GetAll() => DataContainers.Instance.Outgame.PushList.OrEmpty();
}
