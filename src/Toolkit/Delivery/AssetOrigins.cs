namespace Drovlet;

// The sources of a game's assets, as the game describes them to the loader.

public interface IAssetOrigin
{
    string SourceName { get; }
}

/// <summary>Bundles with a manifest that lists them, and a catalogue of their assets.</summary>
public interface IBundleOrigin : IAssetOrigin
{
    /// <summary>Whether the bundles contain assets that can be loaded by their path. Otherwise they are only stored.</summary>
    bool SourceFlag { get; }
    IByteTransform CreateScrambler();
    string ManifestName { get; }
    string CatalogName { get; }
}

/// <summary>Bundles that are downloaded.</summary>
public interface IRemoteBundleOrigin : IBundleOrigin
{
    /// <summary>The manifest, the catalogue and the bundles lie below it.</summary>
    string BaseUrl { get; }
    IVersionCheck CreateVersionCheck();
    /// <summary>In seconds, for one file.</summary>
    uint DownloadTimeout { get; }
}

/// <summary>Scrambles files for the download, and unscrambles them afterwards.</summary>
public interface IByteTransform
{
    void Encode(Span<byte> buffer, int start, int end, long streamPosition);
    void Decode(Span<byte> buffer, int start, int end, long streamPosition);
}

public interface IVersionCheck
{
    /// <summary>Whether there is something newer than what was downloaded last.</summary>
    bool NeedsDownload();
}
