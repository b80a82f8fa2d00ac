namespace Ostra.Data;

/// <summary>The version of the downloaded assets: the one that belongs to this version of the game, and the one that is here.</summary>
public static class ResourceVersions
{
    public static ResourceInfoEntity? OfThisApp =>
        DataContainers.Instance.Version.ResourceInfoList?.Find(row => row.AppVersion == AppVersionCheck.Current);

    public static string Expected() =>
        OfThisApp?.AndroidResVersion is { Length: > 0 } version ? version
            : throw new InvalidOperationException("ResourceInfo entity not found.App version : " + AppVersionCheck.Current);

    /// <summary>Empty before the first download.</summary>
    public static string Local() => DataContainers.Instance.PlayerData.PlayerVersion?.LocalAssetBundleVersionAndroid ?? "";
}
