using SkiaSharp;

namespace Engine;

public static class Blur
{
    /// <summary>Images are blurred at 1/4 of the reference screen's size: that is fast, and the difference isn't visible.</summary>
    const int ShrinkFactor = 4;

    /// <summary>
    /// Returns a blurred copy of a screenshot, as large as the game is in the window, so that
    /// no frame has to scale it. Each step of the strength doubles the radius of the blur.
    /// </summary>
    public static Texture Of(Texture source, int strength = 2)
    {
        var (width, height) = Display.IsShown ? (Display.Area.Width, Display.Area.Height) : ((int)Engine.Camera.Screen.X, (int)Engine.Camera.Screen.Y);
        if (source.Image is not { } image) return Texture.Empty(width, height);
        using var buffer = new PixelBuffer(width, height);
        Paint(image, buffer, strength);
        return buffer.MoveToTexture(image.AlphaType);
    }

    internal static void Paint(SKImage image, PixelBuffer buffer, int strength)
    {
        var sigma = 1.6f * MathF.Pow(2, Math.Clamp(strength, 0, 8)) / ShrinkFactor;
        var screen = Engine.Camera.Screen;
        var info = new SKImageInfo((int)screen.X / ShrinkFactor, (int)screen.Y / ShrinkFactor, SKColorType.Bgra8888, SKAlphaType.Premul);
        using var small = SKSurface.Create(info);
        small.Canvas.Clear();
        using var filter = SKImageFilter.CreateBlur(sigma, sigma, SKShaderTileMode.Clamp, null, new SKRect(0, 0, info.Width, info.Height));
        using var soft = new SKPaint { ImageFilter = filter };
        using var shrunk = Shrink(image, info);
        small.Canvas.DrawImage(shrunk, 0, 0, new SKSamplingOptions(SKFilterMode.Nearest), soft);
        using var blurred = small.Snapshot();
        var canvas = buffer.CanvasOf(0);
        canvas.Clear();   // then drawing can blend, which is five times as fast as replacing pixels
        canvas.DrawImage(blurred, new SKRect(0, 0, buffer.Width, buffer.Height), new SKSamplingOptions(SKFilterMode.Linear));
    }

    /// <summary>Shrinks an image by halves, as linear filtering would skip pixels in larger steps. This is also faster than a single step.</summary>
    static SKImage Shrink(SKImage image, SKImageInfo info)
    {
        if (image.Width <= info.Width * 2) return Scale(image, info);
        using var half = Scale(image, info.WithSize((image.Width + 1) / 2, (image.Height + 1) / 2));
        return Shrink(half, info);
    }

    static SKImage Scale(SKImage image, SKImageInfo info)
    {
        using var surface = SKSurface.Create(info);
        surface.Canvas.Clear();
        surface.Canvas.DrawImage(image, new SKRect(0, 0, info.Width, info.Height), new SKSamplingOptions(SKFilterMode.Linear));
        return surface.Snapshot();
    }
}
