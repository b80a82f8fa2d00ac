using Engine;

namespace Packer.Art;

/// <summary>
/// Adds the paths under which the game loads images. A row has the path, the name of the sprite in its sheet
/// (empty for a single image) and the image below look/. Sprites of a sheet keep the order of their rows.
/// </summary>
static class SpritePaths
{
    public static void Add(Dictionary<string, byte[]> assets, ContentFile table, ICollection<string> faults)
    {
        var sheets = new Dictionary<string, List<(string Name, string Path)>>();
        foreach (var row in table.ReadTable())
        {
            var path = row["path"];
            var name = row.GetValueOrDefault("sprite", "");
            var picture = row["picture"];
            if (!assets.ContainsKey(picture)) faults.Add($"{table.Path}: {path} shows {picture}, which doesn't exist");
            else if (name.Length == 0) assets[path] = SpriteFile.WriteAlias(picture);
            else if (sheets.TryGetValue(path, out var sheet)) sheet.Add((name, picture));
            else sheets[path] = [(name, picture)];
        }
        foreach (var (path, sprites) in sheets) assets[path] = SpriteFile.WriteSheet(sprites);
    }
}
