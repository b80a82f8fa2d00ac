using System.Collections.Concurrent;
using System.Security.Cryptography;

namespace Drovlet;

/// <summary>
/// The downloaded files of one source. Bundles are named after their hash, and the manifest lists the
/// current ones. It is replaced last, so that an interrupted download leaves the old content intact.
/// </summary>
sealed class BundleCache(string folder, IBundleOrigin source)
{
    readonly ConcurrentDictionary<string, bool> _verified = new();

    public string Folder { get; } = Path.Combine(folder, source.SourceName);

    public string ManifestPath => Path.Combine(Folder, source.ManifestName);
    public string CatalogPath => Path.Combine(Folder, source.CatalogName);
    public string PathOf(BundleFile bundle) => Path.Combine(Folder, bundle.Hash + ".pack");

    /// <summary>Returns null if there is no manifest, or if it names another catalogue: a crash may have come between replacing the two.</summary>
    public BundleManifest? ReadManifest()
    {
        if (!File.Exists(ManifestPath)) return null;
        var manifest = BundleManifest.Read(File.ReadAllBytes(ManifestPath));
        return HasCatalog(manifest.Catalog) ? manifest : null;
    }

    /// <summary>Returns an empty array if the file no longer exists: the player can clear the cache at any moment.</summary>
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

    /// <summary>Whether a bundle is stored and undamaged. Each file is read once per run, as a crash or a faulty disk may have damaged it.</summary>
    public bool Has(BundleFile bundle) => IsIntact(PathOf(bundle), bundle);

    public bool HasCatalog(BundleFile catalog) => IsIntact(CatalogPath, catalog);

    public void MarkVerified(BundleFile bundle) => _verified[bundle.Hash] = true;

    /// <summary>Makes a completed download the current content, and deletes files that are no longer needed.</summary>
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

    bool IsIntact(string path, BundleFile expected)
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
