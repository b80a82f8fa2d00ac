using Drovlet;
using LocalBackend;

namespace Bench;

/// <summary>
/// Downloads 100 MB of bundles from the backend in this process, until they are
/// checked and ready to load. The budget comes from copying a file of that size.
/// </summary>
public sealed class AssetDownload : ICase
{
    const int BundleBytes = 4_000_000, BundleCount = 25;

    public string Name => "asset download, 100 MB";

    /// <summary>Twice the time that copying a file of that size takes.</summary>
    public double Budget { get; private set; }

    public async Task<double> MeasureAsync()
    {
        var folder = Directory.CreateTempSubdirectory("bench-download-").FullName;
        Engine.Files.DataFolder = Path.Combine(folder, "player");
        var source = new AssetBundleSource();
        DataContainers.Instance.Version.ResourceInfoList = [new() { Id = 1, AppVersion = AppVersionCheck.Current, AndroidResVersion = "1" }];
        using var backend = new Backend(new BackendSettings { DataFolder = folder, DownloadFolder = folder });
        BundleWriter.Write(Path.Combine(folder, source.PathFor("1")), source, Enumerable.Range(0, BundleCount).Select(number =>
        {
            var asset = new byte[BundleBytes];
            new Random(number).NextBytes(asset);
            return new Dictionary<string, byte[]> { [$"asset/{number}"] = asset };
        }));
        var file = Path.Combine(folder, "file");
        File.WriteAllBytes(file, new byte[BundleBytes * BundleCount]);

        Budget = 2 * await Median.OfAsync(5, () => File.Copy(file, file + ".copy", overwrite: true));
        var loader = new DrovletLoader([source], false, new HttpClient(new BackendHandler(backend)));
        var time = await Median.OfAsync(5, async () =>
        {
            loader.DeleteLocalBundles();
            await R3.ObservableExtensions.LastAsync(loader.Download(await loader.Check()));
            loader.Finish();
        });
        Directory.Delete(folder, recursive: true);
        return time;
    }
}
