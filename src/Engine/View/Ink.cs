using System.Runtime.Intrinsics;
namespace Engine;

/// <summary>What becomes of an image's colours on their way to the target.</summary>
readonly struct Ink
{
    // Sums of neighbours are 127 times too large; the weights bring them back: 32768 / 127.
    const float Full = 258;

    /// <param name="color">Multiplies: alpha, red, green, blue.</param>
    /// <param name="replaces">The colour takes the place of the image's own, of which only the shape is left.</param>
    /// <param name="adds">Brightens what is there instead of covering it.</param>
    public Ink(uint color, bool replaces, bool adds)
    {
        var alpha = Full * (color >> 24) / 255;
        var (red, green, blue) = (Part(color >> 16, alpha), Part(color >> 8, alpha), Part(color, alpha));
        Weights = Vector128.Create(blue, green, red, (short)MathF.Round(alpha), blue, green, red, (short)MathF.Round(alpha));
        (Replaces, Adds, IsPlain) = (replaces, adds, color == uint.MaxValue && !replaces && !adds);
    }

    /// <summary>For blue, green, red and alpha of two pixels: what 127 times a colour is multiplied by, in parts of 32768.</summary>
    public Vector128<short> Weights { get; }
    public bool Replaces { get; }
    public bool Adds { get; private init; }

    /// <summary>The same for a target on which nothing lies: to add is the fastest way there.</summary>
    public Ink OnNothing => this with { Adds = true, IsPlain = false };

    /// <summary>The image is shown as it is.</summary>
    public bool IsPlain { get; private init; }

    static short Part(uint color, float alpha) => (short)MathF.Round((color & 0xff) * alpha / 255);
}
