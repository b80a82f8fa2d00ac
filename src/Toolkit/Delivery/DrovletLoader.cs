using System.Threading.Channels;
using Shared.Utility.Resource.Provider;

namespace Drovlet;

/// <summary>
/// Updates the game's downloaded assets, and loads assets by their path: first from downloaded bundles,
/// then from what came with the game. For the main thread only; downloads run in the background.
/// </summary>
/// <param name="isSimulation">Whether only assets that came with the game are used, for development.</param>
public sealed class DrovletLoader(IReadOnlyList<IAssetOrigin> sources, bool isSimulation, HttpClient http) : IDisposable
{
    const int ParallelDownloads = 6;
    readonly string _folder = Files.Path("bundles");
    readonly IRemoteBundleOrigin[] _remotes = isSimulation ? [] : [.. sources.OfType<IRemoteBundleOrigin>()];
    readonly Dictionary<string, BundleCache> _caches = [];
    readonly List<BundleSource> _openBundles = [];
    readonly List<(DownloadCheckEntry Entry, byte[] Catalog)> _downloaded = [];
    readonly PauseGate _gate = new();
    readonly SceneBindings _bindings = new();

    /// <summary>Makes earlier downloads available. Throws if they can't be read.</summary>
    public void Initialize()
    {
        Close();
        foreach (var source in _remotes.Where(source => source.SourceFlag))
        {
            var cache = CacheOf(source);
            if (cache.ReadManifest() is not { } manifest) continue;
            var bundles = new BundleSource(source.SourceName, cache, manifest);
            _openBundles.Add(bundles);
            Assets.AddSource(bundles, first: true);
        }
    }

    /// <summary>Unloads everything. <see cref="Initialize"/> can then be called again.</summary>
    public void Reset()
    {
        Close();
        _caches.Clear();
        _downloaded.Clear();
        UnLoadAllResource();
    }

    public void DeleteLocalBundles()
    {
        Close();
        foreach (var source in _remotes) CacheOf(source).Delete();
    }

    // Download

    /// <summary>Finds out what has to be downloaded. Without a connection, existing content is accepted, unless an update is due.</summary>
    public async Task<DownloadCheckResult> Check(CancellationToken cancellation = default) =>
        new(await Task.WhenAll(_remotes.Select(source => Task.Run(() => CheckAsync(source, cancellation), cancellation))));

    async Task<DownloadCheckEntry> CheckAsync(IRemoteBundleOrigin source, CancellationToken cancellation)
    {
        var cache = CacheOf(source);
        var downloader = new Downloader(http, source, _gate);
        BundleManifest manifest;
        try
        {
            manifest = BundleManifest.Read(await downloader.FetchAsync(source.ManifestName, cancellation));
        }
        catch (DownloadException offline) when (cache.ReadManifest() is not null && !source.CreateVersionCheck().NeedsDownload())
        {
            Log.Warning($"{offline.Message}; continuing with the existing content");
            return new(source, null, [], 0, HasLocalManifest: true, HasLocalCatalog: true);
        }
        var missing = manifest.Bundles.AsParallel().AsOrdered().Where(bundle => !cache.Has(bundle)).ToArray();
        var isCatalogHere = cache.HasCatalog(manifest.Catalog);
        if (missing.Length > 0)
        {
            var catalog = isCatalogHere ? await BundleCache.ReadAsync(cache.CatalogPath, cancellation) : [];
            if (catalog.Length == 0) catalog = await downloader.FetchAsync(source.CatalogName, cancellation);
            missing = BuiltInBundles.ExcludeBuiltIn(missing, manifest, catalog);
        }
        // Compare the manifests too: bundles can change without their catalogue, and only the manifest lists the current ones.
        var known = await BundleCache.ReadAsync(cache.ManifestPath, cancellation);
        var size = missing.Sum(bundle => bundle.Size);
        // If only the lists have changed, report a size of 0: they are so small that they are downloaded without asking the player.
        if (missing.Length > 0 && !isCatalogHere) size += manifest.Catalog.Size;
        return new(source, manifest, missing, size, known.SequenceEqual(manifest.Write()), isCatalogHere);
    }

    /// <summary>Starts when it is subscribed to. Call <see cref="Finish"/> afterwards, to make the new assets available.</summary>
    public Observable<DownloadProgress> Download(DownloadCheckResult result, CancellationToken cancellation = default) =>
        Observable.Create<DownloadProgress>(async (observer, unsubscribed) =>
        {
            using var linked = CancellationTokenSource.CreateLinkedTokenSource(cancellation, unsubscribed);
            var entries = result.Entries.Where(IsOutdated).ToArray();
            var total = (uint)entries.Sum(entry => entry.Bundles.Count + 2);
            // Steps are reported by several threads, and passed on from this one.
            var steps = System.Threading.Channels.Channel.CreateUnbounded<bool>();
            var work = Task.Run(() => WorkAsync(entries, steps.Writer, linked.Token), CancellationToken.None);
            try
            {
                uint done = 0;
                await foreach (var _ in steps.Reader.ReadAllAsync(CancellationToken.None)) observer.OnNext(new(++done, total));
                observer.OnCompleted();
            }
            catch (Exception failure)
            {
                observer.OnCompleted(Result.Failure(failure));
            }
            await work;   // afterwards, nothing writes to the folder any more
        });

    static bool IsOutdated(DownloadCheckEntry entry)
    {
        if (entry.Manifest is null) return false;
        return entry.Size > 0 || !entry.HasLocalManifest || !entry.HasLocalCatalog;
    }

    async Task WorkAsync(DownloadCheckEntry[] entries, ChannelWriter<bool> steps, CancellationToken cancellation)
    {
        try
        {
            foreach (var entry in entries)
            {
                var cache = CacheOf(entry.Source);
                var downloader = new Downloader(http, entry.Source, _gate);
                Directory.CreateDirectory(cache.Folder);
                if (!HasRoom(cache.Folder, entry.Size)) throw DownloadException.DiskFull(cache.Folder);
                steps.TryWrite(true);   // the manifest came with the check
                var catalog = await downloader.FetchAsync(entry.Source.CatalogName, cancellation);
                if (BundleWriter.Describe(catalog) != entry.Manifest!.Catalog)
                    throw new DownloadException($"the catalogue of {entry.Source.SourceName} arrived damaged");
                steps.TryWrite(true);
                var options = new ParallelOptions { MaxDegreeOfParallelism = ParallelDownloads, CancellationToken = cancellation };
                await Parallel.ForEachAsync(entry.Bundles, options, async (bundle, token) =>
                {
                    await downloader.DownloadAsync(bundle, cache.PathOf(bundle), token);
                    cache.MarkVerified(bundle);
                    steps.TryWrite(true);
                });
                lock (_downloaded) _downloaded.Add((entry, catalog));
            }
            steps.Complete();
        }
        catch (Exception failure)
        {
            steps.Complete(failure);
        }
    }

    /// <summary>Whether there is enough disk space. Windows doesn't tell this for network folders: there, the download fails once the disk is full.</summary>
    static bool HasRoom(string folder, long size) =>
        folder.StartsWith(@"\\", StringComparison.Ordinal) || new DriveInfo(folder).AvailableFreeSpace >= size;

    public void Pause() => _gate.Close();

    public void Resume() => _gate.Open();

    /// <summary>Replaces the existing content with what has been downloaded.</summary>
    public void Finish()
    {
        if (_downloaded.Count == 0) return;
        Close();
        foreach (var (entry, catalog) in _downloaded) CacheOf(entry.Source).Apply(entry.Manifest!, catalog);
        _downloaded.Clear();
        UnLoadAllResource();
        Initialize();
    }

    // Loading

    public T? Load<T>(string path, string? scene = null) where T : class => Bound(path, scene, Assets.Load<T>(path));

    public async Task<T?> LoadAsync<T>(string path, string? scene = null) where T : class =>
        Bound(path, scene, await Assets.LoadAsync<T>(path));

    public T[] LoadAll<T>(string path, string? scene = null) where T : class => Bound(path, scene, Assets.LoadAll<T>(path)) ?? [];

    public void UnLoadResource(string path) => _bindings.Unbind(path);

    public void UnLoadAllResource()
    {
        _bindings.UnbindAll();
        Assets.UnloadAll();
    }

    public void Dispose()
    {
        Close();
        _bindings.Dispose();
    }

    T? Bound<T>(string path, string? scene, T? asset) where T : class
    {
        if (asset is not null) _bindings.Bind(path, scene);
        return asset;
    }

    void Close()
    {
        foreach (var bundles in _openBundles)
        {
            Assets.RemoveSource(bundles);
            bundles.Dispose();
        }
        _openBundles.Clear();
    }

    BundleCache CacheOf(IBundleOrigin source)
    {
        lock (_caches)
            return _caches.TryGetValue(source.SourceName, out var cache) ? cache : _caches[source.SourceName] = new(_folder, source);
    }
}
