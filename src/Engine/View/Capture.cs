using SkiaSharp;

namespace Engine;

/// <summary>Pictures of what is on the screen. They come at the end of a frame, belong to the caller and outlive their scene.</summary>
public static class Capture
{
    /// <summary>Frames.</summary>
    const int LongestPreparation = 60;

    /// <summary>All cameras together, 640 x 1136 whatever the window's size.</summary>
    public static async Task<Texture> Screen(CancellationToken token = default)
    {
        await Wait.EndOfFrame(token);
        return new Texture(Display.Grab());
    }

    /// <summary>One camera alone, transparent where it sees nothing. It comes some frames later, so that the screen doesn't halt.</summary>
    public static async Task<Texture> Camera(Camera camera, int width, int height, CancellationToken token = default)
    {
        using var sheet = await OpenAsync(width, height);
        await Wait.EndOfFrame(token);
        if (Display.IsShown) Display.Prepare(camera, sheet);
        for (var frame = 0; frame < LongestPreparation && !Display.IsReady; frame++) await Wait.EndOfFrame(token);
        Display.Shoot(camera, sheet);
        return new Texture(sheet.Give());
    }

    /// <summary>The system takes its time to find new memory when that is touched first.</summary>
    static async Task<Sheet> OpenAsync(int width, int height)
    {
        var sheet = new Sheet(width, height);
        if (Display.IsShown) await Task.Run(sheet.Clear);
        return sheet;
    }
}

public static class Blur
{
    /// <summary>A soft copy, as large as the reference screen. Each step of the strength doubles how far colours run.</summary>
    public static RenderTarget Of(Texture source, int strength = 2)
    {
        var target = new RenderTarget((int)Engine.Camera.Screen.X, (int)Engine.Camera.Screen.Y);
        if (source.Image is { } image) Paint(image, target.Sheet!, strength);
        return target;
    }

    internal static void Paint(SKImage image, Sheet sheet, int strength)
    {
        // Small pictures blur fast, and nobody sees that they were small.
        const int shrink = 4;
        var sigma = 1.6f * MathF.Pow(2, Math.Clamp(strength, 0, 8)) / shrink;
        var info = new SKImageInfo(Math.Max(1, sheet.Width / shrink), Math.Max(1, sheet.Height / shrink), SKColorType.Bgra8888,
            SKAlphaType.Premul);
        using var small = SKSurface.Create(info);
        small.Canvas.Clear();
        var all = new SKRect(0, 0, info.Width, info.Height);
        using var filter = SKImageFilter.CreateBlur(sigma, sigma, SKShaderTileMode.Clamp, null, all);
        using var soft = new SKPaint { ImageFilter = filter };
        using var shrunk = Shrink(image, info);
        small.Canvas.DrawImage(shrunk, 0, 0, new SKSamplingOptions(SKFilterMode.Nearest), soft);
        using var blurred = small.Snapshot();
        var canvas = sheet.CanvasOf(0);
        canvas.Clear();   // over nothing, drawing is five times as fast as replacing what is there
        canvas.DrawImage(blurred, new SKRect(0, 0, sheet.Width, sheet.Height), new SKSamplingOptions(SKFilterMode.Linear));
    }

    /// <summary>By halves: each pixel counts, and that is faster than all at once.</summary>
    static SKImage Shrink(SKImage image, SKImageInfo info)
    {
        using var half = Scale(image, info.WithSize(info.Width * 2, info.Height * 2));
        return Scale(half, info);
    }

    static SKImage Scale(SKImage image, SKImageInfo info)
    {
        using var surface = SKSurface.Create(info);
        surface.Canvas.Clear();
        surface.Canvas.DrawImage(image, new SKRect(0, 0, info.Width, info.Height), new SKSamplingOptions(SKFilterMode.Linear));
        return surface.Snapshot();
    }
}
