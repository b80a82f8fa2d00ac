using System.Collections.Concurrent;

namespace Drovlet;

/// <summary>
/// Bundles that came with the game, in packs of its own. They are neither downloaded nor stored a second time: where a bundle has no
/// file, the built-in assets serve.
/// </summary>
static class BuiltInBundles
{
    /// <summary>The packs that have it all. The game asks again at every title, and reading hundreds of assets takes its time.</summary>
    static readonly ConcurrentDictionary<BundleFile, Pack[]> Found = [];

    /// <returns>Those of which something is missing here, or is another version.</returns>
    public static BundleFile[] Without(BundleFile[] bundles, BundleManifest manifest, byte[] catalog)
    {
        var packs = Assets.Sources.OfType<Pack>().ToArray();
        var pathsOf = BundleCatalog.Read(catalog, manifest.Bundles.Length)
            .ToLookup(asset => manifest.Bundles[asset.Value], asset => asset.Key);
        return [.. bundles.AsParallel().AsOrdered().Where(bundle => !IsBuiltIn(bundle, pathsOf[bundle], packs))];
    }

    /// <summary>A pack of the same assets is the same to the last byte.</summary>
    static bool IsBuiltIn(BundleFile bundle, IEnumerable<string> paths, Pack[] packs)
    {
        if (Found.TryGetValue(bundle, out var known) && known.SequenceEqual(packs)) return true;
        var assets = new Dictionary<string, byte[]>();
        foreach (var path in paths)
        {
            if (packs.FirstOrDefault(pack => pack.Has(path))?.Read(path) is not { } asset) return false;
            assets[path] = asset;
        }
        var same = new MemoryStream();
        Pack.Write(same, assets);
        if (BundleFiles.Describe(same.GetBuffer().AsSpan(0, (int)same.Length)) != bundle) return false;
        Found[bundle] = packs;
        return true;
    }
}
