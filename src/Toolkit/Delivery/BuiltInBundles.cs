using System.Collections.Concurrent;

namespace Drovlet;

/// <summary>
/// Finds bundles whose assets came with the game, in other packs. They are neither
/// downloaded nor stored again: if a bundle has no file, the built-in assets are used.
/// </summary>
static class BuiltInBundles
{
    /// <summary>The packs in which all assets of a bundle were found. This is asked at every title screen, and reading hundreds of assets takes long.</summary>
    static readonly ConcurrentDictionary<BundleFile, Pack[]> PacksByBundle = [];

    /// <returns>The bundles of which an asset is missing here, or has another version.</returns>
    public static BundleFile[] ExcludeBuiltIn(BundleFile[] bundles, BundleManifest manifest, byte[] catalog)
    {
        var packs = Assets.Sources.OfType<Pack>().ToArray();
        var pathsOf = BundleCatalog.Read(catalog, manifest.Bundles.Length)
            .ToLookup(asset => manifest.Bundles[asset.Value], asset => asset.Key);
        return [.. bundles.AsParallel().AsOrdered().Where(bundle => !IsBuiltIn(bundle, pathsOf[bundle], packs))];
    }

    /// <summary>Packs the built-in assets as the bundle does. If they are the same, the result is identical byte for byte.</summary>
    static bool IsBuiltIn(BundleFile bundle, IEnumerable<string> paths, Pack[] packs)
    {
        if (PacksByBundle.TryGetValue(bundle, out var known) && known.SequenceEqual(packs)) return true;
        var assets = new Dictionary<string, byte[]>();
        foreach (var path in paths)
        {
            if (packs.FirstOrDefault(pack => pack.Has(path))?.Read(path) is not { } asset) return false;
            assets[path] = asset;
        }
        var same = new MemoryStream();
        Pack.Write(same, assets);
        if (BundleWriter.Describe(same.GetBuffer().AsSpan(0, (int)same.Length)) != bundle) return false;
        PacksByBundle[bundle] = packs;
        return true;
    }
}
