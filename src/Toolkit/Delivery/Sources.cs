namespace Drovlet;

// Where a game's assets come from, as the game describes it to the delivery.

public interface IAssetOrigin
{
    string SourceName { get; }
}

/// <summary>Bundles with a manifest that lists them and a catalogue that tells what is in them.</summary>
public interface IBundleOrigin : IAssetOrigin
{
    /// <summary>Whether the bundles hold assets to load by their path; else they only bring files.</summary>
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

/// <summary>Changes bytes on their way out and back in.</summary>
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
