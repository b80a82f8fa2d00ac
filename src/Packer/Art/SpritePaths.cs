using Engine;

namespace Packer.Art;

/// <summary>
/// The game's own paths for pictures: rows of path, name of the sprite in its sheet (none for a picture by itself) and
/// the picture below look/. Rows of one sheet keep their order.
/// </summary>
static class SpritePaths
{
    public static void Add(Dictionary<string, byte[]> assets, ContentFile table, ICollection<string> faults)
    {
        var sheets = new Dictionary<string, List<(string Name, string Path)>>();
        foreach (var row in table.ReadTable())
        {
            var (path, name, picture) = (row["path"], row.GetValueOrDefault("sprite", ""), row["picture"]);
            if (!assets.ContainsKey(picture)) faults.Add($"{table.Path}: {path} shows {picture}, which is not there");
            else if (name.Length == 0) assets[path] = SpriteFile.WriteOther(picture);
            else if (sheets.TryGetValue(path, out var sheet)) sheet.Add((name, picture));
            else sheets[path] = [(name, picture)];
        }
        foreach (var (path, sprites) in sheets) assets[path] = SpriteFile.WriteSheet(sprites);
    }
}
