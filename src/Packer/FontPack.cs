using System.Globalization;
using System.Text;
using Packer.Art;
using SkiaSharp;

namespace Packer;

/// <summary>
/// Packs the game's fonts. Most come from the system's packages, and are included so that every machine lays out
/// text alike. Of the many Korean and Chinese letters, only those are kept that the texts use or that are common
/// in names. The font "Sign Painter" is our own. It has a thin variant, which draws the highlights inside its letters.
/// </summary>
sealed class FontPack : PackBuilder
{
    const string AlphabetFile = "look/letters/alphabet.tsv";

    public override string Name => "fonts";

    public override bool Uses(ContentFile file)
    {
        var isTable = file.Path.EndsWith(".tsv", StringComparison.Ordinal) || file.Path.EndsWith(".json", StringComparison.Ordinal);
        if (!isTable) return false;
        return file.Path.StartsWith("texts/", StringComparison.Ordinal) || file.Path.StartsWith("master/", StringComparison.Ordinal)
            || file.Path is SpritePack.WordsFile or AlphabetFile;
    }

    public override Dictionary<string, byte[]> Build(ContentFile[] files, ICollection<string> faults)
    {
        var fonts = new Dictionary<string, byte[]>();
        var letters = files.SelectMany(file => file.ReadText().EnumerateRunes()).Select(rune => rune.Value).Concat(OfNames()).ToHashSet();
        foreach (var (weight, style) in new[] { ("Regular", SKFontStyle.Normal), ("Bold", SKFontStyle.Bold) })
        {
            Add($"NotoSans-{weight}", "Noto Sans", style, "fonts-noto-core", ReadWhole);
            Add($"NotoSansCJK-{weight}", "Noto Sans CJK TC", style, "fonts-noto-cjk", face => FontCutter.Cut(face, letters));
        }
        var strokes = files.Single(file => file.Path == AlphabetFile).ReadTable()
            .Select(row => ((int)row["letter"][0], float.Parse(row["width"], CultureInfo.InvariantCulture), row["strokes"])).ToArray();
        fonts["Font/SignPainter"] = FontMaker.Make("Sign Painter", strokes, 26);
        fonts["Font/SignPainter-Light"] = FontMaker.Make("Sign Painter Light", strokes, 6);
        return fonts;

        void Add(string name, string family, SKFontStyle style, string package, Func<SKTypeface, byte[]> read)
        {
            // A variable font has all weights in one file, of which the game would only see Regular. Some systems have both kinds.
            using var styles = SKFontManager.Default.GetFontStyles(family);
            using var face = Enumerable.Range(0, styles.Count).Select(styles.CreateTypeface)
                .FirstOrDefault(face => face.FamilyName == family && HasStyle(face, style) && face.VariationDesignParameterCount == 0);
            if (face is not null) fonts[$"Font/{name}"] = read(face);
            else faults.Add($"Font: {family}, weight {style.Weight}, is not installed (package {package}), or only as a variable font");
        }

        static bool HasStyle(SKTypeface face, SKFontStyle style) =>
            face.FontWeight == style.Weight && face.FontWidth == style.Width && face.FontSlant == style.Slant;
    }

    /// <summary>
    /// The common letters in the older encodings of Korea and Taiwan, 2,350 and 5,401. If only some
    /// of a name's letters were in our font, the others would be shown in a font of the system.
    /// </summary>
    static IEnumerable<int> OfNames() => CommonLetters(51949, 0xB0, 0xC8).Concat(CommonLetters(950, 0xA4, 0xC6));

    static IEnumerable<int> CommonLetters(int codePage, byte first, byte last)
    {
        var encoding = CodePagesEncodingProvider.Instance.GetEncoding(codePage)!;
        for (var lead = first; lead <= last; lead++)
            for (byte trail = 0x40; trail < 0xFF; trail++)
                if (encoding.GetString([lead, trail]) is [var letter] && char.IsLetter(letter)) yield return letter;
    }

    static byte[] ReadWhole(SKTypeface face)
    {
        using var stream = face.OpenStream();
        var bytes = new byte[stream.Length];
        stream.Read(bytes, bytes.Length);
        return bytes;
    }
}
