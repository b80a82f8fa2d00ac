/*
 * Turns the SVG files of three folders into sprite data, keyed by the path without its source
 * folder. Build first reads the tables for slices, pivots and words, then converts the images in
 * parallel, and finally lets SpritePaths add the game's own paths, which refer to the finished
 * sprites. Images that can't be drawn are reported as faults and left out, so one run shows the
 * problems of several files.
 */
using System.Collections.Concurrent;
using System.Globalization;
using System.Numerics;
using Engine;

namespace Packer.Art;

/// <summary>Packs all images as drawings with their sizes, and the paths under which the game loads them.</summary>
sealed class SpritePack : PackBuilder
{
    /// <summary>The translations of words that are painted on images.</summary>
    public const string WordsFile = "look/words.tsv";

    public override string Name => "sprites";

    public override bool Uses(ContentFile file)
    {
        // An SVG outside the folders known to PathOf is ignored, which is why Build can rely on a
        // path.
        if (file.Path.EndsWith(".svg", StringComparison.Ordinal)) return PathOf(file) is not null;
        return file.Path is "look/ui/slices.tsv" or "look/pivots.tsv" or "look/sprites.tsv" or WordsFile;
    }

    public override Dictionary<string, byte[]> Build(ContentFile[] files, ICollection<string> faults)
    {
        // The four tables are looked up by path, so they have to be among the files.
        var byPath = files.ToDictionary(f => f.Path);
        var slices = byPath["look/ui/slices.tsv"].ReadTable().ToDictionary(row => "ui/" + row["name"]);
        var pivots = Pivots.Read(byPath["look/pivots.tsv"]);
        var words = byPath[WordsFile].ReadTable().ToDictionary(row => row["en"], row => row.Where(cell => cell.Key != "en").ToDictionary());
        // Several threads write at once, hence the concurrent collections. The tables are only
        // read meanwhile.
        var sprites = new ConcurrentDictionary<string, byte[]>();
        var broken = new ConcurrentBag<string>();
        Parallel.ForEach(files.Where(f => f.Path.EndsWith(".svg", StringComparison.Ordinal)), file =>
        {
            var path = PathOf(file)!;
            try
            {
                sprites[path] = Read(file, path, slices.GetValueOrDefault(path), pivots, words);
            }
            catch (InvalidDataException error)
            {
                // The message starts with the line in brackets, which directly follows the path.
                broken.Add(file.Path + error.Message);
            }
        });
        // Threads finish in varying order. Sorting keeps the report the same from run to run.
        foreach (var fault in broken.Order(StringComparer.Ordinal)) faults.Add(fault);
        var assets = new Dictionary<string, byte[]>(sprites);
        // Has to come after the sprites are copied, because it reports pictures that aren't in
        // assets.
        SpritePaths.Add(assets, byPath["look/sprites.tsv"], faults);
        return assets;
    }

    static string? PathOf(ContentFile file)
    {
        // The first matching folder decides: look/ui/ becomes ui/, the prefix that the keys of the
        // slices have too.
        return Move("look/", "") ?? Move("master/MapJson/Sprite/", "Sprite/OutGame/Map/") ?? Move("master/Tutorial/", "Sprite/Tutorial/");

        string? Move(string from, string to) => file.Path.StartsWith(from, StringComparison.Ordinal) ? to + file.Stem[from.Length..] : null;
    }

    static byte[] Read(ContentFile file, string path, Dictionary<string, string>? slice, Pivots pivots,
        Dictionary<string, Dictionary<string, string>> translated)
    {
        using var stream = File.OpenRead(file.FullPath);
        var (picture, size, bare, words) = SvgPicture.Read(stream, translated);
        var sprite = new Sprite(path, new Vector2(size.Width, size.Height), picture)
        {
            Border = slice is null ? default : Edges(""),
            Edge = slice is null ? default : Edges("edge_"),
            Outline = Outlines.Of(picture, size, 100),
        };
        if (pivots.Of(path, sprite.Size) is { } pivot) sprite = sprite.WithPivot(pivot);
        return bare is null ? SpriteFile.Write(sprite) : SpriteFile.WriteWords(sprite, bare, words);

        Edges Edges(string prefix) => new(Cut(prefix + "left"), Cut(prefix + "top"), Cut(prefix + "right"), Cut(prefix + "bottom"));
        // Called only if there is a slice, as both callers check that first.
        float Cut(string column) => float.Parse(slice[column], CultureInfo.InvariantCulture);
    }
}
