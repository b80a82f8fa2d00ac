using SkiaSharp;

namespace Engine;

/// <summary>
/// The screen as pixels. A host says how many it has, steps the loop and shows what it finds here:
/// <code>
/// Display.Resize(window.Width, window.Height);     // whenever the window's size in pixels changes
/// Loop.Step(seconds);
/// if (Display.Version != shown) Copy(Display.Pixels, Display.RowBytes, to: Display.Area);
/// Display.UseSpareTime(seconds left until the next frame);
/// </code>
/// Without <see cref="Resize"/> nothing is painted, so tests run at full speed; <see cref="Save"/> paints any frame at any size.
/// </summary>
public static class Display
{
    /// <summary>Of a frame, for what is going to be shown soon, where no host spares any time.</summary>
    const double MillisecondsAhead = 1.5;

    static readonly DisplayList List = new();
    static Sheet? _sheet;
    static ulong _sum;
    static long _built = -1, _spared = long.MinValue / 2;

    internal static Painter Painter { get; private set; } = new(Math.Min(4, Environment.ProcessorCount));

    /// <summary>Where the picture lies in the window: the reference screen as large as fits, in the middle. Bars fill the rest.</summary>
    public static SKRectI Area { get; private set; }

    /// <summary>Blue, green, red and alpha for each pixel of <see cref="Area"/>, rows from the top. Every pixel is opaque.</summary>
    public static nint Pixels => _sheet?.Pixels ?? 0;
    public static int RowBytes => _sheet?.RowBytes ?? 0;

    /// <summary>Whether a host shows what is painted.</summary>
    public static bool IsShown => _sheet is not null;

    /// <summary>Off: nobody is going to look at the pictures that the game takes of its screen, and they stay empty.</summary>
    public static bool IsWatched { get; set; } = true;

    /// <summary>Changes with the picture: a host that has shown this one has nothing to do.</summary>
    public static long Version { get; private set; }

    /// <summary>
    /// The reference screen so many times as large. Cameras measure by the height: a last column that they fill only in part would be a seam.
    /// </summary>
    public static (int Width, int Height) SizeAt(float scale)
    {
        var height = (int)MathF.Round(Camera.Screen.Y * scale);
        return ((int)(height * Camera.Screen.X / Camera.Screen.Y), height);
    }

    /// <summary>The window's size in pixels; 0 stops painting, for a window that nobody sees.</summary>
    public static void Resize(int width, int height)
    {
        var scale = MathF.Min(width / Camera.Screen.X, height / Camera.Screen.Y);
        var (w, h) = SizeAt(scale);
        Area = SKRectI.Create((width - w) / 2, (height - h) / 2, w, h);
        if (_sheet is { } old && (old.Width, old.Height) == (w, h)) return;
        _sheet?.Dispose();
        _sheet = w > 0 && h > 0 ? new Sheet(w, h) : null;
        _sum = 0;
    }

    /// <summary>A place in the window, in pixels from its upper left corner, as a place on the reference screen.</summary>
    public static Vector2 ToScreen(Vector2 pixel) => Area.Width == 0 ? default : new(
        (pixel.X - Area.Left) / Area.Width * Camera.Screen.X,
        Camera.Screen.Y - (pixel.Y - Area.Top) / Area.Height * Camera.Screen.Y);

    /// <summary>Writes what is on the screen now as a PNG, so many pixels wide.</summary>
    public static void Save(string file, int width = 640)
    {
        using var image = Shoot(width, (int)MathF.Round(width * Camera.Screen.Y / Camera.Screen.X));
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        if (Path.GetDirectoryName(Path.GetFullPath(file)) is { } folder) Directory.CreateDirectory(folder);
        using var stream = File.Create(file);
        data.SaveTo(stream);
    }

    /// <summary>The present frame as an image of its own.</summary>
    internal static SKImage Shoot(int width, int height)
    {
        using var sheet = new Sheet(width, height);
        Build();
        Painter.Still = true;
        try
        {
            PaintTargets();
            PaintScreen(sheet);
            Painter.Finish();
            return sheet.CopyScreen();
        }
        finally
        {
            Painter.Still = false;
        }
    }

    /// <summary>
    /// The present frame at reference size, made from the window's picture if there is one: that costs less than painting.
    /// </summary>
    internal static SKImage Grab()
    {
        var (width, height) = ((int)Camera.Screen.X, (int)Camera.Screen.Y);
        if (_sheet is null) return Shoot(width, height);
        if ((_sheet.Width, _sheet.Height) == (width, height)) return _sheet.CopyScreen();
        using var window = _sheet.View();
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Opaque));
        surface.Canvas.DrawImage(window, new SKRect(0, 0, width, height), new SKSamplingOptions(SKFilterMode.Linear));
        return surface.Snapshot();
    }

    /// <summary>Fills a sheet with what one camera sees now, transparent where that is nothing.</summary>
    internal static void Shoot(Camera camera, Sheet sheet)
    {
        Build();
        PaintTargets();
        PaintOne(camera, sheet);
    }

    /// <summary>
    /// For something large that is going to be shown: its images get ready meanwhile, so that its first frame doesn't have to
    /// wait for them. Call it on a node that stands where it will be seen, or on one like it.
    /// </summary>
    /// <param name="zoom">How much larger it will be.</param>
    public static void Prepare(Node node, Camera? camera = null, float zoom = 1)
    {
        if (_sheet is not null && (camera ?? node.Above<Canvas>()?.Camera ?? Camera.Main) is { } eye)
            Painter.Prepare(node, eye, _sheet, zoom);
    }

    /// <summary>The same for a picture that a camera is going to take.</summary>
    internal static void Prepare(Camera camera, Sheet sheet)
    {
        Build();
        Painter.Prepare(List, sheet, camera);
    }

    /// <summary>For the host, once a frame: what will be wanted soon gets ready in the time that is left until the next one.</summary>
    public static void UseSpareTime(double seconds)
    {
        _spared = Time.Frame;
        // Something gets ready however busy the machine is.
        Painter.GoOnAhead(Math.Max(seconds * 1000, .1));
    }

    /// <summary>Everything under a place on the reference screen, the topmost first.</summary>
    internal static void FindHits(Vector2 screen, List<Hit> hits, bool onlyTop = false)
    {
        if (_built < 0) Build();
        Hits.Find(List, screen, hits, onlyTop);
    }

    /// <summary>
    /// While one thing hides all that is below its camera, that isn't painted: only its new images get ready, bit by bit, so that nothing
    /// halts when it is seen.
    /// </summary>
    public static Camera? Cover { get; set; }

    /// <summary>Whether this lies below what hides everything. Clips and lists that begin by themselves wait as long as that.</summary>
    public static bool Hides(Node node) => Cover is { } cover && cover.IsAlive() && !cover.Layers.Has(node.Layer);

    /// <summary>Whether all images are there that were ordered ahead.</summary>
    public static bool IsReady => Painter.HasAllAhead;

    internal static void Draw()
    {
        // Whoever asks for taps or a picture builds the list then.
        _built = -1;
        if (_sheet is null)
        {
            // Pictures of the screen are taken even so.
            Painter.Tidy((int)Camera.Screen.X, (int)Camera.Screen.Y);
            return;
        }
        Build();
        PaintTargets();
        PaintScreen(_sheet);
        Painter.Tidy(_sheet.Width, _sheet.Height);
        if (Painter.Sum != _sum)
        {
            Painter.Finish();
            _sum = Painter.Sum;
            Version++;
        }
        if (Time.Frame - _spared > 1) Painter.GoOnAhead(MillisecondsAhead);
    }

    internal static void Build()
    {
        List.Build();
        _built = Time.Frame;
    }

    /// <summary>For a camera whose picture is wanted now, shown or not.</summary>
    internal static void RenderOnce(Camera camera)
    {
        if (camera.Target is not { Sheet: { } sheet } target) return;
        Build();
        PaintOne(camera, sheet);
        target.Changed();
    }

    static void PaintScreen(Sheet sheet)
    {
        var cover = Cover is { } covering && covering.IsAlive() && covering.Node.IsActive ? covering.Depth : int.MinValue;
        foreach (var camera in List.Cameras)
            if (camera.Target is null && camera.Depth < cover) Painter.Prepare(List, sheet, camera, isCovered: true);
        Painter.Begin(sheet);
        Painter.Ground();
        foreach (var camera in List.Cameras)
        {
            if (camera.Target is not null || camera.Depth < cover) continue;
            Painter.Show(List, camera);
            if (!camera.Blurred) continue;
            Painter.Finish();
            using (var sharp = sheet.CopyScreen()) Blur.Paint(sharp, sheet, strength: 3);
            Painter.GoOn();
        }
    }

    static void PaintTargets()
    {
        foreach (ref readonly var item in List.Items)
            if (item.What is Visual { Pixels: RenderTarget target }) target.WantedIn = Time.Frame;
        foreach (var camera in List.Cameras)
        {
            if (camera.Target is not { Sheet: { } sheet } target || target.WantedIn != Time.Frame) continue;
            PaintOne(camera, sheet);
            target.Changed();
        }
    }

    static void PaintOne(Camera camera, Sheet sheet)
    {
        Painter.Begin(sheet);
        Painter.Show(List, camera);
        Painter.Finish();
    }

    internal static void Reset()
    {
        List.Clear();
        Painter.Clear();
        Resize(0, 0);
        (_built, _spared, Cover) = (-1, long.MinValue / 2, null);
    }

    /// <summary>For the bench: how many threads paint.</summary>
    internal static void UseThreads(int count)
    {
        Reset();
        Painter = new Painter(count);
    }
}
