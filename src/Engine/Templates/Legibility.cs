using SkiaSharp;

namespace Engine;

/// <summary>Finds text that is hard to read in any language: too small, or with too little contrast to the picture behind it.</summary>
static class Legibility
{
    const float SmallestPx = 16, LeastContrast = 2.5f;

    static readonly Dictionary<string, SKColorF> MiddleColors = new(StringComparer.Ordinal);

    public static IEnumerable<string> Check(Node root)
    {
        foreach (var text in root.All<Text>(inactive: true))
        {
            if (text.Px < SmallestPx) yield return $"{text.Node.Path} is written in {text.Px:0}";
            // Text with an outline is readable on any picture.
            if (text.Rim.Width != 0 || text.Node.Parent?.Get<Image>() is not { Sprite: { } plate } image) continue;
            // Other text is compared with the colour in the picture's middle. A picture with borders is stretched,
            // so it has this colour wherever the text lies. On others, only text in the middle is checked.
            if (plate.Border.IsNone && text.Box.Anchored != default) continue;
            var contrast = Contrast(text.Color, MiddleColorOf(plate), image.Color);
            if (contrast < LeastContrast) yield return $"{text.Node.Path} stands out from {plate.Path} by {contrast:0.0} only";
        }
    }

    /// <summary>
    /// Returns the contrast as people see it: 1 for equal colours, 21 for black and white.
    /// Also returns 21 if the ground is translucent, as it isn't known what shines through.
    /// </summary>
    static float Contrast(Color letters, SKColorF ground, Color tint)
    {
        if (ground.Alpha * tint.Alpha < .9f) return 21;
        var one = Luminance(letters.Red, letters.Green, letters.Blue);
        var other = Luminance(ground.Red * tint.Red, ground.Green * tint.Green, ground.Blue * tint.Blue);
        return (MathF.Max(one, other) + .05f) / (MathF.Min(one, other) + .05f);
    }

    static float Luminance(float red, float green, float blue) => .2126f * Linear(red) + .7152f * Linear(green) + .0722f * Linear(blue);
    static float Linear(float part) => part <= .04045f ? part / 12.92f : MathF.Pow((part + .055f) / 1.055f, 2.4f);

    static SKColorF MiddleColorOf(Sprite plate)
    {
        if (MiddleColors.TryGetValue(plate.Path, out var known)) return known;
        using var point = new SKBitmap(1, 1);
        using var canvas = new SKCanvas(point);
        canvas.Translate(-plate.Size.X / 2, -plate.Size.Y / 2);
        canvas.DrawPicture(plate.Picture);
        return MiddleColors[plate.Path] = point.GetPixel(0, 0);
    }
}
