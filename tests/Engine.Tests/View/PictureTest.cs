using SkiaSharp;

namespace Engine.Tests.View;

/// <summary>Looks at single pixels of a small painted scene. Places count from the upper left corner of the screen.</summary>
public abstract class PictureTest : EngineTest
{
    protected const string Red = "#ff0000", Green = "#00ff00", Blue = "#0000ff", Black = "#000000", White = "#ffffff";

    protected static SKColorF ParseColor(string text) => ColorExtensions.Parse(text);

    protected static Camera AddCamera(string name = "camera", int depth = 0, params string[] layers)
    {
        var camera = Node.Create(name).Add<Camera>();
        camera.Depth = depth;
        if (layers.Length > 0) camera.Layers = LayerMask.Of(layers);
        return camera;
    }

    protected static Canvas AddCanvas(Camera camera, string name = "ui")
    {
        var canvas = Node.Create(name).Add<Canvas>();
        canvas.Camera = camera;
        return canvas;
    }

    /// <summary>A square whose left half has one colour and whose right half another.</summary>
    protected static Sprite Square(string left, string? right = null, float size = 100)
    {
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(SKRect.Create(size, size));
        using var paint = new SKPaint { ColorF = ParseColor(left) };
        canvas.DrawRect(0, 0, size / 2, size, paint);
        paint.ColorF = ParseColor(right ?? left);
        canvas.DrawRect(size / 2, 0, size / 2, size, paint);
        return new Sprite(left, new(size), recorder.EndRecording()) { Outline = [[new(-.5f, -.5f), new(0, -.5f), new(0, .5f), new(-.5f, .5f)]] };
    }

    /// <summary>Adds a square to the world, one unit wide, which is 100 pixels on the screen.</summary>
    protected static Picture AddPicture(string color, float x, float y, float z = 0, Node? parent = null)
    {
        var picture = Node.Create(color, parent).Add<Picture>();
        picture.Sprite = Square(color);
        picture.Place.LocalPosition = new(x, y, z);
        return picture;
    }

    /// <summary>Adds a coloured box to an interface.</summary>
    protected static Image AddImage(string color, Node parent, float left, float top, float width, float height)
    {
        var image = Node.Create(color, parent).Add<Image>();
        image.Box.AnchorMin = new(0, 1);
        image.Box.AnchorMax = new(0, 1);
        image.Box.Size = new(width, height);
        image.Box.Anchored = new(left + width / 2, -top - height / 2);
        image.Sprite = Square(color);
        image.Stretch = true;
        return image;
    }

    /// <summary>The colours at some places, after one frame.</summary>
    protected static string[] ColorsAt(params (int X, int Y)[] places)
    {
        Loop.Step(0);
        using var image = Display.Render(640, 1136);
        using var pixels = image.PeekPixels();
        return [.. places.Select(p => pixels.GetPixelColor(p.X, p.Y)).Select(c => $"#{c.Red:x2}{c.Green:x2}{c.Blue:x2}")];
    }

    protected static string ColorAt(int x, int y) => ColorsAt((x, y))[0];

    /// <summary>Returns the colours of all pixels in the window, row by row.</summary>
    protected static uint[] WindowPixels() =>
        [.. from y in Enumerable.Range(0, Display.Area.Height) from x in Enumerable.Range(0, Display.Area.Width) select WindowPixel(x, y)];

    /// <summary>Returns the colour of a pixel in the window, as alpha, red, green and blue.</summary>
    protected static unsafe uint WindowPixel(int x, int y) => ((uint*)(Display.Pixels + y * Display.RowBytes))[x];
}
