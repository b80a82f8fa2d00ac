/*
 * Paints the dot that Trail stamps in overlapping, tinted copies; it has no state, so one instance
 * serves them all.
 */
using SkiaSharp;

namespace Engine;

/// <summary>A white dot with a soft rim.</summary>
sealed class DotDrawing : Drawing
{
    const float DiameterPixels = 64;

    public static DotDrawing Instance { get; } = new();

    public override SKRect Bounds => new(0, 0, DiameterPixels, DiameterPixels);

    public override void Paint(SKCanvas canvas)
    {
        // Solid up to .7 of the radius (22.4 of 32 pixels), then fading to nothing at 32; Clamp
        // keeps the square's corners transparent.
        using var shader = SKShader.CreateRadialGradient(new(DiameterPixels / 2, DiameterPixels / 2), DiameterPixels / 2,
            [SKColors.White, SKColors.White, SKColors.White.WithAlpha(0)], [0, .7f, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader, IsAntialias = true };
        canvas.DrawRect(Bounds, paint);
    }
}
