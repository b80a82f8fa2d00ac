using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Engine;

/// <summary>
/// Paints the display list into memory. First, all visible things add draw commands, which are mostly "this cached image at this
/// position". Then the <see cref="Rasterizer"/> paints the commands. Images at rest are aligned to whole pixels: that is sharper,
/// and eight times as fast.
/// <code>
/// painter.Begin(target);
/// painter.Show(list, camera);     // for each camera. Calls Visual.Paint, which calls Draw and other methods of the painter
/// painter.Finish();
/// </code>
/// </summary>
sealed partial class Painter
{
    /// <summary>White as red, green and blue: a tint that changes nothing.</summary>
    public const uint White = 0xffffff;

    /// <summary>The speed above which things are aligned to whole pixels although they move, as nobody sees the difference.</summary>
    const float FastPixelsPerFrame = 6;

    /// <summary>The maximum memory for cached images, in multiples of the whole screen.</summary>
    const int CacheSizeInScreens = 24;

    readonly ImageCache _cache = new();
    readonly TintFilters _filters = new();
    readonly DrawCommandList _commands = new();
    readonly Rasterizer _rasterizer;
    readonly WorkerThreads _workers;
    PixelBuffer _target = null!;
    CameraState _camera;
    VisualState _visual;

    public Painter(int threads)
    {
        _workers = new(threads);
        _rasterizer = new(_commands, _workers);
    }

    /// <summary>Whether to paint everything as if it were at rest, for single pictures.</summary>
    public bool IsSinglePicture { get; set; }

    /// <inheritdoc cref="DrawCommandList.Hash"/>
    public ulong Hash => _commands.Hash;

    /// <summary>The number of cached images, for tests.</summary>
    public int CachedImageCount => _cache.Count;

    /// <summary>Starts a new picture, which is transparent at first.</summary>
    public void Begin(PixelBuffer target)
    {
        _target = target;
        _commands.Begin(target);
        _batchCount = 0;
        _lateBounds.Clear();
        _isAnyLate = false;
        _filters.Trim();
    }

    /// <summary>Starts new commands on top of what is already painted.</summary>
    public void BeginNextPass()
    {
        _commands.BeginNextPass();
        _target.ForgetHashes();
    }

    /// <summary>Fills the picture with a colour, which hides everything before it.</summary>
    public void Clear(Color color)
    {
        _commands.RemoveHidden();
        _commands.Add(new() { Kind = DrawKind.Clear, Color = color.Bits, Clip = -1, Bounds = new(0, 0, _target.Width, _target.Height) });
    }

    /// <summary>Adds everything that a camera shows.</summary>
    public void Show(DisplayList list, Camera camera)
    {
        _commands.ContentVersion = 0;
        BeginCamera(list, camera);
        if (camera.Clear is { } color) Clear(color);
        var items = list.Items;
        var masked = -1;    // the index of the first item in the current masked layer, or -1
        foreach (var index in list.Sorted)
        {
            ref readonly var item = ref items[index];
            if ((item.Role & DrawRole.Visual) == 0 || !DisplayList.Sees(camera, item)) continue;
            var visual = Unsafe.As<Visual>(item.Component);
            var isMasked = visual.Mask != MaskMode.None && HasMasks(list, camera, item);
            if (visual.Mask == MaskMode.Inside && !isMasked) continue;
            // Consecutive items with the same masks share a layer.
            if (masked >= 0 && !HaveSameMasks(items[masked], item))
            {
                EndMaskedLayer(list, camera, items[masked]);
                masked = -1;
            }
            if (isMasked && masked < 0)
            {
                BeginMaskedLayer();
                masked = index;
            }
            _visual = StateOf(visual, item);
            _commands.ContentVersion = 0;
            Add(visual);
        }
        if (masked >= 0) EndMaskedLayer(list, camera, items[masked]);
        EndZoom(camera);
    }

    /// <summary>Adds the commands of one visual: all, or none if any of its images is late.</summary>
    void Add(Visual visual)
    {
        TrackVisibility(visual);
        var first = _commands.Count;
        var hash = _commands.Hash;
        try
        {
            visual.Paint(this);
            if (_visual.MissingBounds is { } missing)
            {
                _lateBounds.Add(missing);
                _commands.RemoveFrom(first, hash);
            }
            else visual.LastDrawnFrame = Time.Frame;
        }
        catch (Exception error)
        {
            // One broken image must not keep the rest of the screen from being painted.
            Log.Once(LogKind.Error, $"{visual} cannot be painted: {error}");
        }
    }

    /// <summary>Paints everything that was added.</summary>
    public void Finish()
    {
        _cache.PaintNew(_workers);
        if (_isAnyLate) _cache.PaintQueued(_workers, MillisecondsForLateImages);
        _rasterizer.Paint(_target);
    }

    /// <summary>Must be called once per frame, with the size of the screen. Frees images that haven't been shown for long.</summary>
    public void FreeImages(int width, int height) => _cache.FreeExpired(maxBytes: (long)CacheSizeInScreens * width * height * 4);

    /// <inheritdoc cref="ImageCache.WindowResized"/>
    public void WindowResized() => _cache.WindowResized();

    public void ClearCache() => _cache.Clear();
}
