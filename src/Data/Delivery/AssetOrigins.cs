using Drovlet;
using Shared.Utility;

namespace Ostra.Data;

/// <summary>What came with the game.</summary>
public sealed class BuiltInAssetSource : IAssetOrigin
{
    public string SourceName => "BuiltIn";
}

/// <summary>Bundles that lie beside the game.</summary>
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
    // This client is an Android one to the servers, whatever it runs on.
    const string PlatformName = "android", EnvironmentName = "prd";

    public abstract string SourceName { get; }
    public abstract bool SourceFlag { get; }
    public string ManifestName => "Manifest";
    public string CatalogName => "ContentCatalog";
    public uint DownloadTimeout => (uint)CommonConstants.GetInt("asset_bundle_download_timeout", 500);

    /// <exception cref="InvalidOperationException">Nobody knows which resources belong to this version of the game.</exception>
    public string BaseUrl => $"{Deployment.Get("resources.host")}/{PathFor(ResourceVersions.Expected())}";

    /// <summary>Where a version's files lie on the server.</summary>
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

/// <summary>Files that are downloaded and used as they are.</summary>
public sealed class RemoteRawBundleSource : RemoteAssetSource
{
    public override string SourceName => "RemoteRawBundle";
    public override bool SourceFlag => false;
}
