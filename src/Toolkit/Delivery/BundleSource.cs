using System.Text;

namespace Drovlet;

/// <summary>The assets of downloaded bundles. A bundle is opened when something in it is first wanted.</summary>
sealed class BundleSource : IAssetSource, IDisposable
{
    readonly BundleCache _cache;
    readonly Lazy<Pack?>[] _packs;
    readonly Dictionary<string, int> _bundleOf = new(StringComparer.Ordinal);
    readonly string[] _paths;

    public BundleSource(string name, BundleCache cache, BundleManifest manifest)
    {
        Name = name;
        _cache = cache;
        _packs = [.. manifest.Bundles.Select(bundle => new Lazy<Pack?>(() => Open(bundle)))];
        foreach (var line in File.ReadLines(cache.CatalogPath, Encoding.UTF8))
        {
            if (line.Split('\t') is not [var path, var number] || !int.TryParse(number, out var bundle) || bundle < 0 || bundle >= _packs.Length)
                throw new InvalidDataException($"the catalogue of {name} can't be read");
            _bundleOf[path] = bundle;
        }
        _paths = [.. _bundleOf.Keys.Order(StringComparer.Ordinal)];
    }

    public string Name { get; }

    public byte[]? Read(string path) => _bundleOf.TryGetValue(path, out var bundle) ? _packs[bundle].Value?.Read(path) : null;

    public bool Has(string path) => _bundleOf.ContainsKey(path);

    public IEnumerable<string> Below(string folder)
    {
        var start = folder.TrimEnd('/') + "/";
        var first = Array.BinarySearch(_paths, start, StringComparer.Ordinal);
        return _paths.Skip(first < 0 ? ~first : first).TakeWhile(path => path.StartsWith(start, StringComparison.Ordinal));
    }

    public void Dispose()
    {
        foreach (var pack in _packs.Where(pack => pack.IsValueCreated)) pack.Value?.Dispose();
    }

    /// <summary>A damaged bundle goes, so that the next check downloads it again; until then the built-in assets serve.</summary>
    Pack? Open(BundleFile bundle)
    {
        var path = _cache.PathOf(bundle);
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
