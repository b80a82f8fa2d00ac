using Packer;

namespace Ostra.Tests;

/// <summary>The game's own master tables, boards and map layouts, read once for all tests.</summary>
static class GameContent
{
    static readonly Lazy<string> SoldFolder = new(() => Publish("outgame")), RankedFolder = new(() => Publish("outgame", "raid", "marathon", "scratch"));
    static readonly Lazy<(MasterCategory Category, MasterJsonReader Rows)[]> Categories = new(Read);

    /// <summary>The folder with the master data that the backend needs: the products of the platform's store.</summary>
    public static string Downloads => SoldFolder.Value;

    /// <summary>
    /// Like <see cref="Downloads"/>, but with all events that have rankings. The backend
    /// then refuses rankings of other events, such as those that a test defines.
    /// </summary>
    public static string DownloadsWithRankings => RankedFolder.Value;

    static string Publish(params string[] categories)
    {
        // Several processes share the tests out among themselves.
        var folder = Directory.CreateDirectory(Path.Combine(AppContext.BaseDirectory, "downloads", $"{Environment.ProcessId}-{categories.Length}"));
        AppDomain.CurrentDomain.ProcessExit += (_, _) => folder.Delete(recursive: true);
        using var pack = File.Create(Path.Combine(folder.FullName, "master.pack"));
        var archive = new MasterArchive(ContentFile.All(Checkout.Content), "en");
        Pack.Write(pack, categories.Select(category => KeyValuePair.Create($"master/prd/en/{category}.json.encrypted.zip", archive.Build(category))));
        return folder.FullName;
    }

    /// <summary>Fills the containers that <see cref="Singletons.ForgetAll"/> has emptied.</summary>
    public static void Load()
    {
        foreach (var (category, rows) in Categories.Value) category.Fill(category.Container(DataContainers.Instance), rows);
        if (!Assets.Has("Stage/1001")) Assets.AddSource(new Plain());
    }

    static (MasterCategory, MasterJsonReader)[] Read()
    {
        var archive = new MasterArchive(ContentFile.All(Checkout.Content), "en");
        MasterDataRegistrar.RegisterMasterTables(RecordStore.Instance);
        return [.. MasterDataRegistrar.Categories.Select(category => (category, MasterDataUpdater.Read(archive.Build(category.Key))))];
    }

    /// <summary>The files that the client downloads as plain text.</summary>
    sealed class Plain : IAssetSource
    {
        static readonly (string Prefix, string Folder)[] Places = [("Stage/", "master/stages/"), ("MapJson/", "master/MapJson/")];

        public byte[]? Read(string path)
        {
            foreach (var (prefix, folder) in Places)
                if (path.StartsWith(prefix, StringComparison.Ordinal)
                    && Path.Combine(Checkout.Content, folder + path[prefix.Length..] + ".json") is var file && File.Exists(file))
                    return File.ReadAllBytes(file);
            return null;
        }

        public IEnumerable<string> Below(string folder) => [];
    }
}
