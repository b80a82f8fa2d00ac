namespace Engine;

/// <summary>Names and cheers are painted by hand on the pictures. This writes others in the same hand, as far as its alphabet goes.</summary>
public static class Lettering
{
    const string Path = "Font/SignPainter", Style = "lettering";

    /// <summary>None when the alphabet lacks one of the letters, as those of Korean and Chinese.</summary>
    public static TextStyle? For(string text, float px) =>
        Styles.Find<TextStyle>(Style) is { } style && Assets.Has(Path) && Assets.Load<Font>(Path) is { } font && font.Has(text)
            ? style.At(px) with { Font = font } : null;
}
