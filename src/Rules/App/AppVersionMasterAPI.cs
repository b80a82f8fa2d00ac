namespace Ostra;

/// <summary>The oldest client that may still play.</summary>
public static class AppVersionMasterAPI
{
    public static IReadOnlyList<VersionInfoEntity> GetRows() => DataContainers.Instance.Version.VersionInfoList.OrEmpty();
    public static VersionInfoEntity? GetGameVersion() => GetRows() is [var first, ..] ? first : null;

    /// <summary>The next start takes all master data anew.</summary>
    public static void ForgetGameVersion()
    {
        if (GetGameVersion() is { } version) version.GameVersion = 0;
    }

    public static bool NeedsForceUpdate() =>
        GetGameVersion() is { } version && !AppVersionCheck.IsAtLeast(version.MinVersionAndroid, AppVersionCheck.Current);
    public static string GetForceUpdateLink() => GetGameVersion()?.ForceUpdateLinkAndroid ?? "";
}
