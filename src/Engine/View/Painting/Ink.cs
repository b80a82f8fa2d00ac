using System.Runtime.Intrinsics;

namespace Engine;

/// <summary>How an image's colours are changed and blended when it is drawn.</summary>
readonly struct Ink
{
    // The filtered colours are 127 times too large. Weights are 32768ths, so this factor corrects it: 32768 / 127.
    const float FullWeight = 258;

    /// <param name="color">Multiplies the image's colours; ARGB.</param>
    /// <param name="replacesColor">Whether the colour replaces the image's own, of which only the alpha is used.</param>
    /// <param name="isAdditive">Whether to add to the colours of the target instead of covering them.</param>
    public Ink(uint color, bool replacesColor, bool isAdditive)
    {
        var alpha = FullWeight * (color >> 24) / 255;
        var red = WeightOf(color >> 16, alpha);
        var green = WeightOf(color >> 8, alpha);
        var blue = WeightOf(color, alpha);
        Weights = Vector128.Create(blue, green, red, (short)MathF.Round(alpha), blue, green, red, (short)MathF.Round(alpha));
        ReplacesColor = replacesColor;
        IsAdditive = isAdditive;
        IsNormal = color == uint.MaxValue && !replacesColor && !isAdditive;
    }

    /// <summary>The factors for blue, green, red and alpha of two pixels, in 32768ths. They are applied to colours multiplied by 127.</summary>
    public Vector128<short> Weights { get; }
    public bool ReplacesColor { get; }
    public bool IsAdditive { get; private init; }

    /// <summary>The ink for a target that is still transparent: there, adding has the same result and is fastest.</summary>
    public Ink OnTransparent => this with { IsAdditive = true, IsNormal = false };

    /// <summary>Whether the image is drawn in its own colours and with normal blending.</summary>
    public bool IsNormal { get; private init; }

    static short WeightOf(uint color, float alpha) => (short)MathF.Round((color & 0xff) * alpha / 255);
}
