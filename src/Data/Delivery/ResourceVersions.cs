namespace Ostra.Data;

/// <summary>Versions of the downloadable assets: the one that this version of the game needs, and the one that was downloaded last.</summary>
public static class ResourceVersions
{
    public static ResourceInfoEntity? OfThisApp =>
        DataContainers.Instance.Version.ResourceInfoList?.Find(row => row.AppVersion == AppVersionCheck.Current);

    public static string Expected() =>
        OfThisApp?.AndroidResVersion is { Length: > 0 } version ? version
            : throw new InvalidOperationException("ResourceInfo entity not found.App version : " + AppVersionCheck.Current);

    /// <summary>
    /// Returns the version that was downloaded last; "defaultValue" or empty before the first download, or if the assets must be checked again.
    /// </summary>
    public static string Local() => DataContainers.Instance.PlayerData.PlayerVersion?.LocalAssetBundleVersionAndroid ?? "";
}
