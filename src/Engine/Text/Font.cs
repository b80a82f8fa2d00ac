using SkiaSharp;
using SkiaSharp.HarfBuzz;

namespace Engine;

/// <summary>
/// A typeface. The game ships its own, so that text has the same size on every machine. They include the Korean and Chinese letters of its texts and
/// of most names. All others come from the system, chosen by the player's language, because the same letter looks different in Taipei and in Tokyo.
/// </summary>
public sealed class Font(SKTypeface face)
{
    static readonly Dictionary<(string Language, bool Bold), List<Font>> SystemFonts = [];
    static Font? _systemRegular, _systemBold;
    readonly SKFont _glyphs = new(face);
    SKShaper? _shaper;

    public static Font Regular => PackedOrSystem("Font/NotoSans-Regular", SKFontStyle.Normal, ref _systemRegular);
    public static Font Bold => PackedOrSystem("Font/NotoSans-Bold", SKFontStyle.Bold, ref _systemBold);

    internal SKShaper Shaper => _shaper ??= new SKShaper(face);
    internal bool IsBold => face.FontWeight >= (int)SKFontStyleWeight.SemiBold;

    internal SKFont WithSize(float px) => new(face, px)
    {
        Subpixel = true, LinearMetrics = true, Hinting = SKFontHinting.None, Edging = SKFontEdging.Antialias, BaselineSnap = false,
    };

    internal static Font? Read(string path, byte[] data)
    {
        using var copy = SKData.CreateCopy(data);
        if (SKTypeface.FromData(copy) is not { } face) return null;
        return new Font(face) { Light = LoadPacked(path + "-Light") };
    }

    /// <summary>Returns a font that comes with the game, or null if it isn't available.</summary>
    internal static Font? LoadPacked(string path) => Assets.Has(path) ? Assets.Load<Font>(path) : null;

    /// <summary>A font with only the thin highlights inside these letters, or null if there is none.</summary>
    internal Font? Light { get; private init; }

    internal bool Has(string text) => text.EnumerateRunes().All(letter => _glyphs.ContainsGlyph(letter.Value));

    /// <summary>Returns this font if it has the letter, otherwise another one that does. If there is none, returns this one.</summary>
    internal Font For(int letter, string language)
    {
        if (_glyphs.ContainsGlyph(letter)) return this;
        var cjk = IsBold ? "Font/NotoSansCJK-Bold" : "Font/NotoSansCJK-Regular";
        if (LoadPacked(cjk) is { } packed && packed._glyphs.ContainsGlyph(letter)) return packed;
        if (!SystemFonts.TryGetValue((language, IsBold), out var others)) SystemFonts[(language, IsBold)] = others = [];
        foreach (var other in others)
            if (other._glyphs.ContainsGlyph(letter)) return other;
        var style = IsBold ? SKFontStyle.Bold : SKFontStyle.Normal;
        if (SKFontManager.Default.MatchCharacter(null, style, [language], letter) is not { } found) return this;
        others.Add(new Font(found));
        return others[^1];
    }

    // Use the system's font until the packed ones are available.
    static Font PackedOrSystem(string path, SKFontStyle style, ref Font? systemFont) =>
        LoadPacked(path) ?? (systemFont ??= new Font(SKTypeface.FromFamilyName("Noto Sans", style) ?? SKTypeface.Default));
}
