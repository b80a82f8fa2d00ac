namespace Ostra;

/// <summary>The published versions: of the master data, and of the oldest client that may still play.</summary>
public static class AppVersionMasterAPI
{
    public static IReadOnlyList<VersionInfoEntity> GetRows() => DataContainers.Instance.Version.VersionInfoList.OrEmpty();
    public static VersionInfoEntity? GetGameVersion() => GetRows() is [var first, ..] ? first : null;

    /// <summary>Marks the loaded master data as outdated, so that the next update downloads it again.</summary>
    public static void ForgetGameVersion()
    {
        if (GetGameVersion() is { } version) version.GameVersion = 0;
    }

    public static bool NeedsForceUpdate() =>
        GetGameVersion() is { } version && !AppVersionCheck.IsAtLeast(version.MinVersionAndroid, AppVersionCheck.Current);
    public static string GetForceUpdateLink() => GetGameVersion()?.ForceUpdateLinkAndroid ?? "";
}
