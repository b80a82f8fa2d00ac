namespace Drovlet;

/// <summary>The assets of downloaded bundles. A bundle is opened when one of its assets is first needed.</summary>
sealed class BundleSource : IAssetSource, IDisposable
{
    readonly BundleCache _cache;
    readonly Lazy<Pack?>[] _packs;
    readonly Dictionary<string, int> _bundleOf;
    readonly string[] _paths;

    public BundleSource(string name, BundleCache cache, BundleManifest manifest)
    {
        Name = name;
        _cache = cache;
        _packs = [.. manifest.Bundles.Select(bundle => new Lazy<Pack?>(() => Open(bundle)))];
        _bundleOf = BundleCatalog.Read(File.ReadAllBytes(cache.CatalogPath), _packs.Length);
        _paths = [.. _bundleOf.Keys.Order(StringComparer.Ordinal)];
    }

    public string Name { get; }

    public byte[]? Read(string path) => _bundleOf.TryGetValue(path, out var bundle) ? _packs[bundle].Value?.Read(path) : null;

    public bool Has(string path) => _bundleOf.ContainsKey(path);

    public IEnumerable<string> Below(string folder) => Pack.Below(folder, _paths);

    public void Dispose()
    {
        foreach (var pack in _packs.Where(pack => pack.IsValueCreated)) pack.Value?.Dispose();
    }

    /// <summary>Opens a bundle. A damaged one is deleted, so that the next check downloads it again; until then, the built-in assets are used.</summary>
    Pack? Open(BundleFile bundle)
    {
        var path = _cache.PathOf(bundle);
        // A bundle isn't downloaded if its assets came with the game.
        if (!File.Exists(path)) return null;
        try
        {
            return new Pack(path);
        }
        catch (Exception error) when (error is IOException or InvalidDataException)
        {
            Log.Error($"bundle {bundle.Hash} of {Name} can't be read: {error.Message}");
            File.Delete(path);
            return null;
        }
    }
}
