using SkiaSharp;

namespace Engine;

/// <summary>
/// The screen as pixels in memory. A host sets its size, steps the loop, and copies the pixels to its window:
/// <code>
/// Display.Resize(window.Width, window.Height);     // whenever the window's size in pixels changes
/// Loop.Step(seconds);
/// if (Display.Version != shown) Copy(Display.Pixels, Display.RowBytes, to: Display.Area);
/// Display.UseSpareTime(seconds left until the next frame);
/// </code>
/// Without <see cref="Resize"/> nothing is painted, so tests run at full speed. <see cref="Save"/> works even then.
/// </summary>
public static class Display
{
    /// <summary>The time per frame for preparing images in advance, if the host doesn't call <see cref="UseSpareTime"/>.</summary>
    const double MillisecondsForPreparing = 1.5;

    static readonly DisplayList List = new();
    static PixelBuffer? _screen;
    static ulong _shownHash;
    static bool _isNextFrameHidden;
    static bool _isListCurrent;

    /// <summary>The last frame in which the host called <see cref="UseSpareTime"/>.</summary>
    static long _lastSpareFrame = long.MinValue / 2;

    internal static Painter Painter { get; private set; } = new(Math.Min(4, Environment.ProcessorCount));

    /// <summary>The part of the window that shows the game: the reference screen, as large as possible and centred. Bars fill the rest.</summary>
    public static SKRectI Area { get; private set; }

    /// <summary>Blue, green, red and alpha for each pixel of <see cref="Area"/>, rows from the top. Every pixel is opaque.</summary>
    public static nint Pixels => _screen?.Pixels ?? 0;
    public static int RowBytes => _screen?.RowBytes ?? 0;

    /// <summary>Whether a host shows what is painted.</summary>
    public static bool IsShown => _screen is not null;

    /// <summary>If false, <see cref="Capture.Screen"/> returns empty pictures. For tests, in which nobody looks at them.</summary>
    public static bool IsWatched { get; set; } = true;

    /// <summary>Changes whenever the picture does, so that a host needn't copy the same pixels again.</summary>
    public static long Version { get; private set; }

    /// <summary>
    /// Returns the largest size with the proportions of the reference screen that fits into a window, in pixels. The width is rounded
    /// down: cameras scale by the height, so a last column that they fill only partly would be visible as a seam.
    /// </summary>
    public static (int Width, int Height) SizeIn(int width, int height)
    {
        var screenWidth = (int)Camera.Screen.X;
        var screenHeight = (int)Camera.Screen.Y;
        var largestHeight = Math.Min(height, ((width + 1) * screenHeight - 1) / screenWidth);
        return (largestHeight * screenWidth / screenHeight, largestHeight);
    }

    /// <summary>Sets the window's size in pixels. 0 stops painting, for a window that can't be seen.</summary>
    public static void Resize(int width, int height)
    {
        var (w, h) = SizeIn(width, height);
        Area = SKRectI.Create((width - w) / 2, (height - h) / 2, w, h);
        if (_screen is { } old && (old.Width, old.Height) == (w, h)) return;
        _screen?.Dispose();
        _screen = w > 0 && h > 0 ? new PixelBuffer(w, h) : null;
        _shownHash = 0;
        Painter.WindowResized();
    }

    /// <summary>Converts a position in the window, in pixels from its upper left corner, to a position on the reference screen.</summary>
    public static Vector2 ToScreen(Vector2 pixel) => Area.Width == 0 ? default : new(
        (pixel.X - Area.Left) / Area.Width * Camera.Screen.X,
        Camera.Screen.Y - (pixel.Y - Area.Top) / Area.Height * Camera.Screen.Y);

    /// <summary>Saves what is on the screen now as a PNG file of this width in pixels.</summary>
    public static void Save(string file, int width = 640)
    {
        using var image = Render(width, (int)MathF.Round(width * Camera.Screen.Y / Camera.Screen.X));
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        if (Path.GetDirectoryName(Path.GetFullPath(file)) is { } folder) Directory.CreateDirectory(folder);
        using var stream = File.Create(file);
        data.SaveTo(stream);
    }

    /// <summary>Paints the current frame into a new image.</summary>
    internal static SKImage Render(int width, int height)
    {
        using var buffer = new PixelBuffer(width, height);
        Build();
        Painter.IsSinglePicture = true;
        try
        {
            PaintTargets();
            PaintScreen(buffer);
            Painter.Finish();
            return buffer.CopyScreen();
        }
        finally
        {
            Painter.IsSinglePicture = false;
        }
    }

    /// <summary>Paints the next frame only for a screenshot: <see cref="Version"/> stays as it is, so that the host keeps showing the frame before it.</summary>
    internal static void HideNextFrame() => _isNextFrameHidden = true;

    /// <summary>Returns the current frame at reference size. If there is a window, its pixels are used, which takes less time than painting.</summary>
    internal static SKImage CaptureFrame()
    {
        var width = (int)Camera.Screen.X;
        var height = (int)Camera.Screen.Y;
        if (_screen is null) return Render(width, height);
        if ((_screen.Width, _screen.Height) == (width, height)) return _screen.CopyScreen();
        using var window = _screen.AsImage();
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Opaque));
        surface.Canvas.DrawImage(window, new SKRect(0, 0, width, height), new SKSamplingOptions(SKFilterMode.Linear));
        return surface.Snapshot();
    }

    /// <summary>Fills a buffer with what one camera sees now, transparent where that is nothing.</summary>
    internal static void Render(Camera camera, PixelBuffer buffer)
    {
        Build();
        PaintTargets();
        PaintCamera(camera, buffer);
    }

    /// <summary>
    /// Starts preparing the images of something large that will soon be shown, so that its first frame doesn't have to wait
    /// for them. The node must be active, in the scale and rotation in which it will be seen; a copy of it serves as well.
    /// </summary>
    /// <param name="zoom">How many times larger than now it will be shown.</param>
    public static void Prepare(Node node, Camera? camera = null, float zoom = 1)
    {
        if (_screen is null) return;
        camera ??= node.Above<Canvas>()?.Camera ?? Camera.Main;
        if (camera is not null) Painter.Prepare(node, camera, camera.Target?.Buffer ?? _screen, zoom);
    }

    /// <summary>Starts preparing the images for a picture that a camera is going to take.</summary>
    internal static void Prepare(Camera camera, PixelBuffer buffer)
    {
        Build();
        Painter.Prepare(List, buffer, camera);
    }

    /// <summary>Prepares images that will soon be needed. The host calls this once per frame, with the time left until the next one.</summary>
    public static void UseSpareTime(double seconds)
    {
        _lastSpareFrame = Time.Frame;
        // At least 0.1 ms, so that images get ready however busy the machine is.
        Painter.PaintPrepared(Math.Max(seconds * 1000, .1));
    }

    /// <summary>Finds everything under a position on the reference screen, the topmost first.</summary>
    internal static void FindHits(Vector2 screen, List<Hit> hits, bool onlyTop = false)
    {
        if (!_isListCurrent) Build();
        Hits.Find(List, screen, hits, onlyTop);
    }

    /// <summary>
    /// The camera of something that hides everything below it, such as a loading screen. What it hides isn't painted:
    /// only new images are prepared there, bit by bit, so that the game doesn't stutter when it is seen again.
    /// </summary>
    public static Camera? Cover { get; set; }

    /// <summary>
    /// Whether the <see cref="Cover"/> hides a node. This is assumed for all layers that its camera
    /// doesn't show. Clips and lists that start automatically wait until the node is visible.
    /// </summary>
    public static bool Hides(Node node) => Cover.IsAlive() && !Cover.Layers.Has(node.Layer);

    /// <summary>Whether all images that were requested in advance are ready.</summary>
    public static bool IsReady => Painter.HasPreparedAll;

    internal static void Draw()
    {
        // The display list is out of date now. Without a window, it is rebuilt only when it is needed, for taps or a screenshot.
        _isListCurrent = false;
        var isHidden = _isNextFrameHidden;
        _isNextFrameHidden = false;
        if (_screen is null)
        {
            // Screenshots are taken without a window, too, and their images have to be freed.
            Painter.FreeImages((int)Camera.Screen.X, (int)Camera.Screen.Y);
            return;
        }
        Build();
        PaintTargets();
        PaintScreen(_screen);
        Painter.FreeImages(_screen.Width, _screen.Height);
        if (isHidden)
        {
            Painter.Finish();
            _shownHash = 0;
        }
        else if (Painter.Hash != _shownHash)
        {
            Painter.Finish();
            _shownHash = Painter.Hash;
            Version++;
        }
        if (Time.Frame - _lastSpareFrame > 1) Painter.PaintPrepared(MillisecondsForPreparing);
    }

    internal static void Build()
    {
        List.Build();
        _isListCurrent = true;
    }

    static void PaintScreen(PixelBuffer buffer)
    {
        var coverDepth = Cover.IsAlive() && Cover.Node.IsActive ? Cover.Depth : int.MinValue;
        foreach (var camera in List.Cameras)
            if (camera.Target is null && camera.Depth < coverDepth) Painter.Prepare(List, buffer, camera, isCovered: true);
        Painter.Begin(buffer);
        // No pixel of the screen may be transparent.
        Painter.Clear(Color.Black);
        foreach (var camera in List.Cameras)
        {
            if (camera.Target is not null || camera.Depth < coverDepth) continue;
            Painter.Show(List, camera);
            if (!camera.Blurred) continue;
            Painter.Finish();
            using (var sharp = buffer.CopyScreen()) Blur.Paint(sharp, buffer, strength: 3);
            Painter.BeginNextPass();
        }
    }

    static void PaintTargets()
    {
        foreach (ref readonly var item in List.Items)
            if (item.Component is Visual { ShownTexture: RenderTarget target }) target.LastShownFrame = Time.Frame;
        foreach (var camera in List.Cameras)
        {
            if (camera.Target is not { } target || target.LastShownFrame != Time.Frame) continue;
            target.FollowWindow();
            if (target.Buffer is not { } buffer) continue;
            PaintCamera(camera, buffer);
            target.IncreaseVersion();
        }
    }

    static void PaintCamera(Camera camera, PixelBuffer buffer)
    {
        Painter.Begin(buffer);
        Painter.Show(List, camera);
        Painter.Finish();
    }

    internal static void Reset()
    {
        List.Clear();
        Painter.ClearCache();
        Resize(0, 0);
        _isListCurrent = false;
        _lastSpareFrame = long.MinValue / 2;
        Cover = null;
        _isNextFrameHidden = false;
    }

    /// <summary>Sets the number of threads that paint, for benchmarks.</summary>
    internal static void UseThreads(int count)
    {
        Reset();
        Painter = new Painter(count);
    }
}
