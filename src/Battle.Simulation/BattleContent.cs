using Packer;

namespace Ostra.InGame.Simulation;

/// <summary>The game's own master tables, texts and boards, read once.</summary>
public static class BattleContent
{
    static readonly Lazy<(MasterCategory Category, MasterJsonReader Rows)[]> Categories = new(ReadCategories);
    static readonly Lazy<Dictionary<string, string>> Texts = new(ReadTexts);

    /// <summary>Fills the containers that <see cref="Singletons.ForgetAll"/> has emptied.</summary>
    public static void Load()
    {
        foreach (var (category, rows) in Categories.Value) category.Fill(category.Container(DataContainers.Instance), rows);
        TextTables.Set(LocalizedText.Table, Language.English, Texts.Value);
        if (!Assets.Has("Stage/1001")) Assets.AddSource(new Boards());
    }

    static (MasterCategory, MasterJsonReader)[] ReadCategories()
    {
        var archive = new MasterArchive(ContentFile.All(Checkout.Content), "en");
        MasterDataRegistrar.RegisterMasterTables(RecordStore.Instance);
        return [.. MasterDataRegistrar.Categories.Where(category => IsForBattles(category.Key))
            .Select(category => (category, MasterDataUpdater.Read(archive.Build(category.Key))))];
    }

    static Dictionary<string, string> ReadTexts()
    {
        var file = new ContentFile("", Path.Combine(Checkout.Content, "texts/en.tsv"), 0, default);
        return file.ReadTable().ToDictionary(row => row["key"], row => row["text"].Replace("\\n", "\n"));
    }

    static bool IsForBattles(string category) =>
        category.StartsWith("ingame") || category.StartsWith("map") || category is "outgame" or "training.stage" or "raid" or "marathon" or "idle";

    sealed class Boards : IAssetSource
    {
        const string Prefix = "Stage/";
        readonly string _folder = Path.Combine(Checkout.Content, "master/stages");

        public byte[]? Read(string path)
        {
            if (!path.StartsWith(Prefix)) return null;
            var file = Path.Combine(_folder, path[Prefix.Length..] + ".json");
            return File.Exists(file) ? File.ReadAllBytes(file) : null;
        }

        public IEnumerable<string> Below(string folder) => Directory.GetFiles(_folder).Select(file => Prefix + Path.GetFileNameWithoutExtension(file)).Order();
    }
}
