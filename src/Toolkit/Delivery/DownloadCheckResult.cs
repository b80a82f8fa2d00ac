namespace Drovlet;

/// <summary>What one source still has to download.</summary>
/// <param name="Size">In bytes; 0 when all bundles are here.</param>
/// <param name="HasLocalManifest">The current one, or without a connection any.</param>
/// <param name="HasLocalCatalog">Likewise.</param>
public sealed record DownloadCheckEntry(
    IRemoteBundleOrigin Source, BundleManifest? Manifest, IReadOnlyList<BundleFile> Bundles, long Size, bool HasLocalManifest,
    bool HasLocalCatalog);

/// <summary>The plan of a download.</summary>
public sealed record DownloadCheckResult(IReadOnlyList<DownloadCheckEntry> Entries)
{
    public DownloadCheckResult() : this([]) { }

    public bool HasDownload => Entries.Any(entry => entry.Size > 0);
    public long DownloadSize => Entries.Sum(entry => entry.Size);

    /// <summary>Something was downloaded before, so the game could go on with it.</summary>
    public bool IsLocalContentPresent => Entries.All(entry => entry.HasLocalManifest && entry.HasLocalCatalog);
}
