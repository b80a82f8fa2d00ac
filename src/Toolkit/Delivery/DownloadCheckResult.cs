namespace Drovlet;

/// <summary>What one source still has to download.</summary>
/// <param name="Size">In bytes; 0 when all bundles are here.</param>
/// <param name="HasLocalManifest">Whether the current manifest is stored locally. Offline, any counts unless a newer version is known.</param>
/// <param name="HasLocalCatalog">Likewise for the catalogue.</param>
public sealed record DownloadCheckEntry(
    IRemoteBundleOrigin Source, BundleManifest? Manifest, IReadOnlyList<BundleFile> Bundles, long Size, bool HasLocalManifest,
    bool HasLocalCatalog);

/// <summary>What has to be downloaded from all sources.</summary>
public sealed record DownloadCheckResult(IReadOnlyList<DownloadCheckEntry> Entries)
{
    public DownloadCheckResult() : this([]) { }

    public bool HasDownload => Entries.Any(entry => entry.Size > 0);
    public long DownloadSize => Entries.Sum(entry => entry.Size);

    /// <summary>Whether each source has its current manifest and catalogue here or, without a connection, any.</summary>
    public bool IsLocalContentPresent => Entries.All(entry => entry.HasLocalManifest && entry.HasLocalCatalog);
}
