using Drovlet;
using Shared.Utility;

namespace Ostra.Data;

/// <summary>Assets that come with the game.</summary>
public sealed class BuiltInAssetSource : IAssetOrigin
{
    public string SourceName => "BuiltIn";
}

/// <summary>Asset bundles that come with the game. Like downloaded bundles, they have a manifest and a catalog.</summary>
public sealed class StreamingAssetSource : IBundleOrigin
{
    public string SourceName => "Streaming";
    public bool SourceFlag => true;
    public string ManifestName => "Manifest";
    public string CatalogName => "ContentCatalog";
    public IByteTransform CreateScrambler() => new BundleByteScrambler();
}

public abstract class RemoteAssetSource : IRemoteBundleOrigin
{
    // The servers treat this client as an Android one, whatever system it runs on.
    const string PlatformName = "android", EnvironmentName = "prd";

    public abstract string SourceName { get; }
    public abstract bool SourceFlag { get; }
    public string ManifestName => "Manifest";
    public string CatalogName => "ContentCatalog";
    public uint DownloadTimeout => (uint)CommonConstants.GetInt("asset_bundle_download_timeout", 500);

    /// <exception cref="InvalidOperationException">The master data doesn't say which resources belong to this version of the game.</exception>
    public string BaseUrl => $"{Deployment.Get("resources.host")}/{PathFor(ResourceVersions.Expected())}";

    /// <summary>The path on the server to the files of a version.</summary>
    public string PathFor(string resourceVersion) => $"resources/{EnvironmentName}/{resourceVersion}/{PlatformName}/{SourceName}";

    public IByteTransform CreateScrambler() => new BundleByteScrambler();
    public IVersionCheck CreateVersionCheck() => new MasterBundleVersionCheck();
}

/// <summary>Assets that are downloaded.</summary>
public sealed class AssetBundleSource : RemoteAssetSource
{
    public override string SourceName => "AssetBundle";
    public override bool SourceFlag => true;
}

/// <summary>Downloaded files that aren't loaded as assets.</summary>
public sealed class RemoteRawBundleSource : RemoteAssetSource
{
    public override string SourceName => "RemoteRawBundle";
    public override bool SourceFlag => false;
}
