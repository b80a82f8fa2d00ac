using System.Text;
using System.Xml.Linq;

namespace Packer;

/// <summary>Everything that stays text: templates, stages, maps, stories, the interface's texts.</summary>
sealed class GamePack : PackBuilder
{
    // Folders of content/ and where their files are in the game.
    static readonly (string Folder, string Ending, string Path)[] Places =
    [
        ("Prefab/", ".xml", "Prefab/"),
        ("Scene/", ".xml", "Scene/"),
        ("shared/", ".xml", "shared/"),
        ("data/", ".json", ""),
        ("master/stages/", ".json", "Stage/"),
        ("master/Story/", ".json", "Story/"),
        ("master/MapJson/", ".json", "MapJson/"),
        ("texts/", ".tsv", "texts/"),
    ];

    public override string Name => "game";

    public override bool Uses(ContentFile file) => PathOf(file) is not null || IsFamily(file);

    public override Dictionary<string, byte[]> Build(ContentFile[] files, ICollection<string> faults)
    {
        var assets = new Dictionary<string, byte[]>();
        foreach (var file in files)
        {
            if (IsFamily(file)) AddFamily(assets, file);
            else assets[PathOf(file)!] = file.Read();
        }
        return assets;
    }

    static string? PathOf(ContentFile file)
    {
        foreach (var (folder, ending, path) in Places)
            if (file.Path.StartsWith(folder, StringComparison.Ordinal) && file.Path.EndsWith(ending, StringComparison.Ordinal))
                return path + file.Stem[folder.Length..];
        return null;
    }

    static bool IsFamily(ContentFile file) => file.Path.StartsWith("Prefab/", StringComparison.Ordinal) && file.Path.EndsWith(".tsv", StringComparison.Ordinal);

    // A table beside a template makes one of each row: the first column stands for {0} in the path, the others are parameters.
    static void AddFamily(Dictionary<string, byte[]> assets, ContentFile table)
    {
        foreach (var row in table.ReadTable())
        {
            var template = new XElement("Node", new XAttribute("use", table.Stem),
                row.Skip(1).Where(cell => cell.Value.Length > 0).Select(cell => new XAttribute(cell.Key, cell.Value)));
            assets[table.Stem.Replace("{0}", row.First().Value)] = Encoding.UTF8.GetBytes(template.ToString());
        }
    }
}
