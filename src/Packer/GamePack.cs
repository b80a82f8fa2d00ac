using System.Text;
using System.Xml;
using Engine;

namespace Packer;

/// <summary>Everything that stays text: templates, stages, maps, stories, the interface's texts.</summary>
sealed class GamePack : PackBuilder
{
    // Folders of content/ and where their files are in the game.
    static readonly (string Folder, string Ending, string Path)[] Places =
    [
        ("Prefab/", ".xml", "Prefab/"), ("Prefabs/", ".xml", "Prefabs/"),
        ("Scene/", ".xml", "Scene/"),
        ("Movie/", ".xml", "Movie/"),
        ("shared/", ".xml", "shared/"),
        ("data/", ".json", ""),
        ("master/stages/", ".json", "Stage/"),
        ("master/Story/", ".json", "Story/"),
        ("master/MapJson/", ".json", "MapJson/"),
        ("texts/", ".tsv", "texts/"),
    ];

    public override string Name => "game";

    public override bool Uses(ContentFile file) => PathOf(file) is not null;

    public override Dictionary<string, byte[]> Build(ContentFile[] files, ICollection<string> faults)
    {
        var assets = files.ToDictionary(file => PathOf(file)!, file => file.Read());
        var index = from file in files
                    where IsPrefab(file)
                    let component = RootOf(assets[PathOf(file)!])
                    where component.Length > 0
                    select $"{component}\t{PathOf(file)}\n";
        assets[TemplateIndex.AssetPath] = Encoding.UTF8.GetBytes(string.Concat(index));
        return assets;

        static bool IsPrefab(ContentFile file) => file.Path.StartsWith("Prefab", StringComparison.Ordinal)
            && file.Path.EndsWith(".xml", StringComparison.Ordinal) && !file.Path.Contains('{');
    }

    /// <summary>Returns the name of the root element. It is empty for a broken file, which the game reports itself.</summary>
    static string RootOf(byte[] template)
    {
        try
        {
            using var reader = XmlReader.Create(new MemoryStream(template),
                new XmlReaderSettings { DtdProcessing = DtdProcessing.Prohibit });
            return reader.MoveToContent() == XmlNodeType.Element ? reader.Name : "";
        }
        catch (XmlException)
        {
            return "";
        }
    }

    static string? PathOf(ContentFile file)
    {
        // The table for a family of templates has the same name as the template, so it keeps its extension.
        if (file.Path.StartsWith("Prefab/", StringComparison.Ordinal) && file.Path.EndsWith(".tsv", StringComparison.Ordinal))
            return file.Path;
        foreach (var (folder, ending, path) in Places)
            if (file.Path.StartsWith(folder, StringComparison.Ordinal) && file.Path.EndsWith(ending, StringComparison.Ordinal))
                return path + file.Stem[folder.Length..];
        return null;
    }
}
