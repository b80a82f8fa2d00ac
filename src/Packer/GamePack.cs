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

    public override Dictionary<string, byte[]> Build(ContentFile[] files, ICollection<string> faults) =>
        files.ToDictionary(file => PathOf(file)!, file => file.Read());

    static string? PathOf(ContentFile file)
    {
        // The table of a family of templates lies beside the template, so it keeps its ending.
        if (file.Path.StartsWith("Prefab/", StringComparison.Ordinal) && file.Path.EndsWith(".tsv", StringComparison.Ordinal)) return file.Path;
        foreach (var (folder, ending, path) in Places)
            if (file.Path.StartsWith(folder, StringComparison.Ordinal) && file.Path.EndsWith(ending, StringComparison.Ordinal))
                return path + file.Stem[folder.Length..];
        return null;
    }
}
