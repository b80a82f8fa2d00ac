namespace Engine;

/// <summary>Provides a text style that looks like the words painted by hand on pictures, such as names.</summary>
public static class Lettering
{
    const string FontPath = "Font/SignPainter", StyleName = "lettering";

    /// <summary>Returns null if the hand-painted font lacks one of the letters, as it does for Korean and Chinese.</summary>
    public static TextStyle? For(string text, float px)
    {
        if (Styles.Find<TextStyle>(StyleName) is not { } style) return null;
        if (Font.LoadPacked(FontPath) is not { } font || !font.Has(text)) return null;
        return style.At(px) with { Font = font };
    }
}
