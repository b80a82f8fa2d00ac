using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Engine;

/// <summary>
/// Paints the display list into memory. First, all visible things add strokes, the draw commands:
/// mostly a cached image and its position. Then several threads paint the strokes, each in areas of
/// its own. Images at rest are aligned to whole pixels: that is sharper, and eight times as fast.
/// </summary>
sealed partial class Painter
{
    /// <summary>The visual that is adding its strokes.</summary>
    struct Thing()
    {
        public Matrix3x2 ToPixels;

        /// <summary>Pixels per unit of the canvas around it, or of the world.</summary>
        public float Unit;

        /// <summary>The index of the innermost clip around it, or -1.</summary>
        public int Cut = -1;
        public Motion Motion;

        /// <summary>Whether it moves so fast that nobody notices if it is aligned to whole pixels.</summary>
        public bool Rushes;

        /// <summary>Whether it moves only up and down, or only sideways. Along the other axis, it stays aligned to whole pixels.</summary>
        public bool KeepsX, KeepsY;
        public float Alpha = 1;
        public Color? Tint;

        /// <summary>Whether its colour isn't changing, so that cached images can include the tint.</summary>
        public bool TintRests;
        public bool IsSoft;
        public SKBlendMode Blend = SKBlendMode.SrcOver;

        /// <summary>Whether its images are made in exactly the size and rotation in which they are seen.</summary>
        public readonly bool IsExact => !IsSoft && Motion is Motion.Rests or Motion.Slides;
    }

    public const uint White = 0xffffff;

    /// <summary>How many pixels rounding can move things beyond their bounds.</summary>
    const float Seam = 1;

    /// <summary>In pixels per frame: anything faster is aligned to whole pixels, as nobody sees the difference.</summary>
    const float Rush = 6;

    /// <summary>The factor after which a camera gets new images while it is still zooming. Until then, the old ones are sharp enough.</summary>
    const float LongZoom = 2;

    /// <summary>The maximum memory for cached images, in multiples of the whole screen.</summary>
    const int Screens = 24;

    readonly ImageCache _cache = new();
    readonly Dictionary<uint, SKColorFilter> _filters = [];
    readonly WorkerThreads _workers;
    readonly Action<int> _area;
    bool _isBlank, _goesOn;
    Sheet _sheet = null!;

    Thing _thing;

    /// <summary>The matrix from the world to the sheet, for the current camera.</summary>
    Matrix3x2 _view;

    /// <summary>How many pixels one unit of depth moves things on the sheet.</summary>
    Vector2 _deep;

    /// <summary>The factor by which the camera has zoomed since its images were made.</summary>
    float _zoom = 1;

    /// <summary>The size of the new images that a zoom needs, as a factor of the size in which they are seen now. 0 if none are needed yet.</summary>
    float _next;

    /// <summary>Whether any of these images isn't ready yet.</summary>
    bool _isWaiting;

    public Painter(int threads)
    {
        _workers = new WorkerThreads(threads);
        _area = PaintArea;
    }

    /// <summary>Whether to paint everything as if it were at rest, for single pictures.</summary>
    public bool Still { get; set; }

    /// <summary>A hash of all strokes since <see cref="Begin(Sheet)"/>: the same value means the same picture.</summary>
    public ulong Hash { get; private set; }

    /// <summary>The number of cached images, for tests.</summary>
    public int CachedImageCount => _cache.Count;

    public void Begin(Sheet sheet)
    {
        _sheet = sheet;
        _isBlank = true;
        _goesOn = _isAnyLate = false;
        Array.Clear(_strokes, 0, _count);
        _late.Clear();
        _count = _cutCount = _swarmCount = 0;
        _version = 0;
        Hash = (ulong)sheet.Width << 32 | (uint)sheet.Height;
        if (_filters.Count <= 256) return;
        foreach (var filter in _filters.Values) filter.Dispose();
        _filters.Clear();
    }

    /// <summary>Starts new strokes on top of what is already painted.</summary>
    public void GoOn()
    {
        Array.Clear(_strokes, 0, _count);
        _count = 0;
        _isBlank = false;
        _goesOn = true;
        _sheet.Forget();
        // Makes the hash differ from the last frame's: what lies below was painted again, so what follows must be, too, even if it hasn't changed.
        Hash = Combine(Hash, (ulong)Time.Frame);
    }

    /// <summary>Paints everything black first, so that no pixel of the screen is transparent.</summary>
    public void Ground() => Clear(0xff000000);

    /// <summary>Adds the strokes of everything that a camera shows.</summary>
    public void Show(DisplayList list, Camera camera)
    {
        _version = 0;
        var view = ViewOf(camera, _sheet);
        var before = camera.View;
        var moved = !Still && camera.TrackView(view);
        _view = view;
        _deep = DeepOf(camera, _sheet);
        // While the camera pans diagonally, it moves along only one axis in some frames. Aligning things along the other one just then would make them shake.
        var isSteady = _deep == default && IsUpright(view) && view == before;
        var cuts = AddCuts(list, view);
        if (camera.Clear is { } color) Clear(color.Bits);
        var scale = new Vector2(view.M11, view.M12).Length();
        // Zooming out shows ever more, which would need huge images at the old scale.
        while (!Still && scale < camera.SharpScale / LongZoom) camera.SharpScale /= LongZoom;
        var zoom = Still || camera.SharpScale == 0 ? 1 : scale / camera.SharpScale;
        _isWaiting = false;
        if (!camera.IsZooming || camera.SharpScale == 0) _next = 1;
        else _next = zoom > LongZoom ? LongZoom / zoom : 0;
        var items = list.Items;
        var masked = -1;
        foreach (var index in list.Sorted)
        {
            ref readonly var item = ref items[index];
            if ((item.Role & DrawRole.Visual) == 0 || !DisplayList.Sees(camera, item)) continue;
            var visual = Unsafe.As<Visual>(item.What);
            var isMasked = visual.Mask != MaskMode.None && HasMasks(list, camera, item);
            if (visual.Mask == MaskMode.Inside && !isMasked) continue;
            // Consecutive items with the same masks share a layer.
            if (masked >= 0 && !SameMasks(items[masked], item)) EndMask(list, camera, items[masked], view, ref masked);
            if (isMasked && masked < 0)
            {
                masked = index;
                BeginMask();
            }
            var motion = MotionOf(visual, item, moved);
            var slides = motion == Motion.Slides;
            _thing = new()
            {
                ToPixels = PlaceOf(item, view), Unit = item.Unit * scale, Cut = item.Clip < 0 ? -1 : cuts + item.Clip,
                Motion = motion, Rushes = slides && visual.Slide.Length() * scale > Rush,
                KeepsX = slides && isSteady && visual.Slide.X == 0, KeepsY = slides && isSteady && visual.Slide.Y == 0,
                Alpha = item.Alpha, Tint = visual.Material?.Color, TintRests = Still || visual.ColorRests, IsSoft = visual.Soft,
                Blend = visual.Material is { Blend: BlendMode.Add } ? SKBlendMode.Plus : SKBlendMode.SrcOver,
            };
            _zoom = item.InCanvas ? 1 : zoom;
            _version = 0;
            Add(visual);
        }
        if (masked >= 0) EndMask(list, camera, items[masked], view, ref masked);
        _zoom = 1;
        if (!Still && !_isWaiting && _next > 0) camera.SharpScale = scale * _next;
    }

    /// <summary>Returns how a visual moves on the sheet. If the camera has moved, everything that rests in the world slides.</summary>
    Motion MotionOf(Visual visual, in DisplayList.Item item, bool hasCameraMoved)
    {
        if (Still) return Motion.Rests;
        var restsInWorld = visual.Motion == Motion.Rests && !item.InCanvas;
        return hasCameraMoved && restsInWorld ? Motion.Slides : visual.Motion;
    }

    /// <summary>Adds the strokes of one visual: all, or none if any of its images is late.</summary>
    void Add(Visual visual)
    {
        if (visual.LastVisibleFrame < Time.Frame - 1) visual.VisibleSinceFrame = Time.Frame;
        visual.LastVisibleFrame = Time.Frame;
        var isWaited = Still || _cache.IsAhead;
        _begins = !isWaited && visual.LastDrawnFrame < Time.Frame - 1;
        _missing = null;
        _age = isWaited ? LongestWait : Time.Frame - visual.VisibleSinceFrame;
        var first = _count;
        var hash = Hash;
        try
        {
            visual.Paint(this);
            if (_missing is { } missing) RemoveStrokes(first, hash, missing);
            else visual.LastDrawnFrame = Time.Frame;
        }
        catch (Exception error)
        {
            // One broken image must not keep the rest of the screen from being painted.
            Log.Once(LogKind.Error, $"{visual} cannot be painted: {error}");
        }
    }

    /// <summary>Paints all strokes.</summary>
    public void Finish()
    {
        _cache.Finish(_workers);
        if (_isAnyLate) _cache.GoOn(_workers, ForTheLate);
        FindChanges();
        _workers.Run(_area, _changeCount);
    }

    public void Tidy(int width, int height) => _cache.Tidy(room: (long)Screens * width * height * 4);
    public void Resized() => _cache.Resized();
    public void Clear() => _cache.Clear();

    SKColorFilter FilterFor(uint tint, bool plain)
    {
        var key = plain ? tint | 0x1000000 : tint;
        if (!_filters.TryGetValue(key, out var filter)) _filters[key] = filter = Tint(tint, plain);
        return filter;
    }

    public static SKColorFilter Tint(uint tint, bool plain) =>
        SKColorFilter.CreateBlendMode(new SKColor(tint | 0xff000000), plain ? SKBlendMode.SrcIn : SKBlendMode.Modulate);
}
