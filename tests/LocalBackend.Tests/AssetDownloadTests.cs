using System.Net;
using System.Text;
using Drovlet;
using Ostra.Data;

namespace LocalBackendTests;

public sealed class AssetDownloadTests : ClientTest
{
    readonly Interruptions _line;
    readonly AssetBundleSource _source = new();

    public AssetDownloadTests()
    {
        Assets.Reset();
        DataContainers.Instance.Version.ResourceInfoList = [new() { Id = 1, AppVersion = AppVersionCheck.Current, AndroidResVersion = "7" }];
        _line = new Interruptions(new LocalBackend.BackendHandler(Backend));
        Provider = new OstraResourceProvider([new BuiltInAssetSource(), _source], false, new HttpClient(_line));
    }

    OstraResourceProvider Provider { get; }
    string Served => Path.Combine(Settings.DownloadFolder!, _source.PathFor("7"));
    string Local => Files.Path("bundles/AssetBundle");

    /// <param name="bundles">Each as "path=text path=text".</param>
    void Publish(params string[] bundles) => BundleWriter.Write(Served, _source, bundles.Select(bundle =>
        bundle.Split(' ').Select(asset => asset.Split('=')).ToDictionary(asset => asset[0], asset => Encoding.UTF8.GetBytes(asset[1]))));

    static string Long(char letter) => new(letter, 3_000_000);

    async Task<List<DownloadProgress>> Update()
    {
        var steps = new List<DownloadProgress>();
        var check = await Provider.Loader.Check();
        if (check.HasDownload)
        {
            await Provider.Loader.Download(check).Do(steps.Add).LastOrDefaultAsync();
            Provider.Loader.Finish();
        }
        return steps;
    }

    [Fact]
    public async Task Downloaded_assets_replace_built_in_ones_and_are_kept_for_the_next_start()
    {
        Publish("story/1=new story/2=two", "map/1=map");
        Provider.Initialize();
        Assert.Null(Provider.Load<string>("story/1"));
        var check = await Provider.Loader.Check();
        Assert.True(check is { HasDownload: true, DownloadSize: > 0, IsLocalContentPresent: false });

        Assert.Equal([new(1, 4), new(2, 4), new(3, 4), new(4, 4)], await Update());

        Assert.Equal("new", Provider.Load<string>("story/1"));
        Assert.Equal(["new", "two"], Provider.LoadAll<string>("story"));
        Assert.False((await Provider.Loader.Check()).HasDownload);
        Provider.Loader.Reset();
        Provider.Initialize();
        Assert.Equal("map", Provider.Load<string>("map/1"));
    }

    [Fact]
    public async Task An_update_downloads_only_changed_bundles_and_deletes_removed_ones()
    {
        Publish("a=1", "b=1", "c=1");
        await Update();
        Publish("a=1", "b=2");

        Assert.Equal(3u, (await Update())[^1].Total);

        Assert.Equal(("1", "2", null), (Provider.Load<string>("a"), Provider.Load<string>("b"), Provider.Load<string>("c")));
        Assert.Equal(4, Directory.GetFiles(Local).Length);
    }

    [Fact]
    public async Task Assets_that_came_with_the_game_are_not_downloaded()
    {
        var file = Files.Path("built-in.pack");
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        var assets = new[] { "a", "b", "c" }.Select(name => KeyValuePair.Create(name, Encoding.UTF8.GetBytes("1")));
        using (var pack = File.Create(file)) Pack.Write(pack, assets);
        using var builtIn = new Pack(file);
        Assets.AddSource(builtIn);
        Publish("a=1 b=1", "c=2", "d=1");

        Assert.Equal(4u, (await Update())[^1].Total);

        Assert.Equal(("1", "1", "2", "1"), (Provider.Load<string>("a"), Provider.Load<string>("b"), Provider.Load<string>("c"), Provider.Load<string>("d")));
        Assert.Equal(2, Directory.GetFiles(Local, "*.pack").Length);

        Publish("a=1 b=1");
        var check = await Provider.Loader.Check();
        Assert.True(check is { HasDownload: false, IsLocalContentPresent: false });
        await Provider.Loader.Download(check).LastAsync();
        Provider.Loader.Finish();
        Assert.True((await Provider.Loader.Check()).IsLocalContentPresent);
        Assert.Equal(("1", null), (Provider.Load<string>("a"), Provider.Load<string>("d")));
    }

    [Fact]
    public async Task A_download_that_arrived_before_the_game_ended_is_not_repeated()
    {
        Publish("a=1");
        await Update();
        Publish("a=2");
        await Provider.Loader.Download(await Provider.Loader.Check()).LastAsync();
        Provider.Loader.Reset();
        Provider.Initialize();
        Assert.Equal("1", Provider.Load<string>("a"));

        var check = await Provider.Loader.Check();
        Assert.True(check is { HasDownload: false, IsLocalContentPresent: false });
        await Provider.Loader.Download(check).LastAsync();
        Provider.Loader.Finish();

        Assert.Equal("2", Provider.Load<string>("a"));
        Assert.True((await Provider.Loader.Check()).IsLocalContentPresent);
    }

    /// <summary>The catalogue is replaced before the manifest, so a crash can leave a catalogue that names bundles which the manifest doesn't have.</summary>
    [Fact]
    public async Task A_crash_while_an_update_is_applied_costs_no_downloads()
    {
        Publish("a=1");
        await Update();
        Publish("a=1", "b=2");
        await Provider.Loader.Download(await Provider.Loader.Check()).LastAsync();
        Provider.Loader.Reset();
        File.Copy(Path.Combine(Served, _source.CatalogName), Path.Combine(Local, _source.CatalogName), overwrite: true);

        Provider.Initialize();

        var check = await Provider.Loader.Check();
        Assert.False(check.HasDownload);
        await Provider.Loader.Download(check).LastAsync();
        Provider.Loader.Finish();
        Assert.Equal(("1", "2"), (Provider.Load<string>("a"), Provider.Load<string>("b")));
    }

    [Fact]
    public async Task A_broken_download_goes_on_where_it_stopped()
    {
        Publish($"a={Long('a')}");
        _line.BreakAfter = 1_000_000;

        await Update();

        Assert.Equal(3_000_000, Provider.Load<string>("a")!.Length);
        Assert.Contains(_line.Ranges, from => from >= 1_000_000);
    }

    [Fact]
    public async Task A_bundle_damaged_on_the_way_or_on_disk_is_fetched_again()
    {
        Publish($"a={Long('a')}");
        _line.Garble = true;
        await Update();
        Assert.Equal(Long('a'), Provider.Load<string>("a"));

        var file = Directory.GetFiles(Local, "*.pack").Single();
        Provider.Loader.Reset();
        File.WriteAllBytes(file, [.. new byte[100], .. File.ReadAllBytes(file)[100..]]);
        Provider.Initialize();

        Assert.True((await Provider.Loader.Check()).HasDownload);
        await Update();
        Assert.Equal(Long('a'), Provider.Load<string>("a"));
    }

    [Fact]
    public async Task A_bundle_that_is_larger_than_announced_is_refused()
    {
        Publish($"a={Long('a')}");
        var manifest = Path.Combine(Served, _source.ManifestName);
        var announced = BundleManifest.Read(File.ReadAllBytes(manifest));
        File.WriteAllBytes(manifest, (announced with { Bundles = [announced.Bundles[0] with { Size = 1000 }] }).Write());
        await Assert.ThrowsAsync<DownloadException>(Update);
        Assert.All(Directory.GetFiles(Local), file => Assert.InRange(new FileInfo(file).Length, 0, 1000));
    }

    [Fact]
    public async Task A_paused_download_waits()
    {
        Publish($"a={Long('a')}");
        var check = await Provider.Loader.Check();
        Provider.Loader.Pause();

        var download = Provider.Loader.Download(check).LastAsync();
        await Task.Delay(50);
        Assert.False(download.IsCompleted);
        Provider.Loader.Resume();

        Assert.Equal(new DownloadProgress(3, 3), await download);
    }

    [Fact]
    public async Task Without_a_connection_old_content_is_used_until_an_update_is_required()
    {
        Publish("a=1");
        await Update();
        DataContainers.Instance.PlayerData.PlayerVersion = new() { Id = 1, LocalAssetBundleVersionAndroid = "7" };
        _line.IsDown = true;

        Assert.False((await Provider.Loader.Check()).HasDownload);

        DataContainers.Instance.PlayerData.PlayerVersion.LocalAssetBundleVersionAndroid = "6";
        await Assert.ThrowsAsync<DownloadException>(() => Provider.Loader.Check());
        DataContainers.Instance.Version.ResourceInfoList = [];
        await Assert.ThrowsAsync<InvalidOperationException>(() => Provider.Loader.Check());
    }

    [Fact]
    public async Task Content_that_is_deleted_while_it_is_checked_is_downloaded_again()
    {
        Publish("a=1");
        await Update();
        _line.Meanwhile = Provider.Loader.DeleteLocalBundles;

        Assert.True((await Provider.Loader.Check()) is { HasDownload: true, IsLocalContentPresent: false });

        await Update();
        Assert.Equal("1", Provider.Load<string>("a"));
    }

    [Fact]
    public async Task Unreadable_local_content_is_dropped_instead_of_stopping_the_game()
    {
        Publish("a=1");
        await Update();
        File.WriteAllText(Path.Combine(Local, "Manifest"), """{"Catalog":{"Hash":"../../etc","Size":1},"Bundles":[]}""");

        Provider.Initialize();

        Assert.False(Directory.Exists(Local));
        await Update();
        Assert.Equal("1", Provider.Load<string>("a"));
    }

    public override void Dispose()
    {
        Provider.Loader.Dispose();
        Assets.Reset();
        base.Dispose();
    }

    sealed class Interruptions(HttpMessageHandler backend) : DelegatingHandler(backend)
    {
        public int BreakAfter { get; set; }
        public bool Garble { get; set; }
        public bool IsDown { get; set; }
        public Action? Meanwhile { get; set; }
        public List<long> Ranges { get; } = [];

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            if (IsDown) throw new HttpRequestException("no connection");
            if (request.Headers.Range?.Ranges.Single().From is { } from) Ranges.Add(from);
            var response = await base.SendAsync(request, cancellationToken);
            Meanwhile?.Invoke();
            Meanwhile = null;
            if (!request.RequestUri!.AbsolutePath.EndsWith(".bundle", StringComparison.Ordinal) || (BreakAfter == 0 && !Garble)) return response;
            var body = await response.Content.ReadAsByteArrayAsync(cancellationToken);
            if (Garble) body[body.Length / 2] ^= 1;
            else body = body[..BreakAfter];
            BreakAfter = 0;
            Garble = false;
            return new HttpResponseMessage(HttpStatusCode.OK) { Content = new ByteArrayContent(body) };
        }
    }
}
