using System.Collections.Concurrent;
using System.Security.Cryptography;

namespace Drovlet;

/// <summary>
/// The downloaded files of one source. Bundles lie there by their hash; which of them count tells the manifest, and it is
/// replaced last, so that an interrupted update leaves the old content whole.
/// </summary>
sealed class BundleCache(string folder, IBundleOrigin source)
{
    readonly ConcurrentDictionary<string, bool> _verified = new();

    public string Folder { get; } = Path.Combine(folder, source.SourceName);

    public string ManifestPath => Path.Combine(Folder, source.ManifestName);
    public string CatalogPath => Path.Combine(Folder, source.CatalogName);
    public string PathOf(BundleFile bundle) => Path.Combine(Folder, bundle.Hash + ".pack");

    public BundleManifest? ReadManifest() => File.Exists(ManifestPath) ? BundleManifest.Read(File.ReadAllBytes(ManifestPath)) : null;

    /// <summary>Nothing when the file isn't there any more: the player may clear all this at any moment.</summary>
    public static async Task<byte[]> ReadAsync(string path, CancellationToken cancellation)
    {
        try
        {
            return await File.ReadAllBytesAsync(path, cancellation);
        }
        catch (Exception gone) when (IsGone(gone))
        {
            return [];
        }
    }

    /// <summary>Reads each file once in a run: a crash or a bad disk may have left one damaged.</summary>
    public bool Has(BundleFile bundle) => IsWhole(PathOf(bundle), bundle);

    public bool HasCatalog(BundleFile catalog) => IsWhole(CatalogPath, catalog);

    public void MarkVerified(BundleFile bundle) => _verified[bundle.Hash] = true;

    /// <summary>The files that came with a download count from now on; what no longer does is deleted.</summary>
    public void Apply(BundleManifest manifest, byte[] catalog)
    {
        Files.Replace(CatalogPath, catalog);
        Files.Replace(ManifestPath, manifest.Write());
        var kept = manifest.Bundles.Select(PathOf).Append(ManifestPath).Append(CatalogPath).ToHashSet();
        foreach (var file in Directory.GetFiles(Folder).Where(file => !kept.Contains(file))) File.Delete(file);
    }

    public void Delete()
    {
        _verified.Clear();
        if (Directory.Exists(Folder)) Directory.Delete(Folder, recursive: true);
    }

    bool IsWhole(string path, BundleFile expected)
    {
        if (!File.Exists(path)) return false;
        try
        {
            if (new FileInfo(path).Length != expected.Size) return false;
            if (_verified.ContainsKey(expected.Hash)) return true;
            using var file = File.OpenRead(path);
            if (Convert.ToHexStringLower(SHA256.HashData(file)) != expected.Hash) return false;
            MarkVerified(expected);
            return true;
        }
        catch (Exception gone) when (IsGone(gone))
        {
            return false;
        }
    }

    static bool IsGone(Exception error) => error is FileNotFoundException or DirectoryNotFoundException;
}
