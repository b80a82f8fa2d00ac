using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Engine;

/// <summary>
/// Turns the display list into a picture in memory. First every visible thing hands in its strokes: a finished image and
/// where it goes. Then several threads paint them, each into an area of its own. Matrices at rest are rounded to
/// whole pixels: that is sharper, and eight times as fast.
/// </summary>
sealed partial class Painter
{
    enum Kind : byte { Image, Fill, Clear, Swarm, Layer, Pattern, EndLayer }

    struct Stroke
    {
        public Kind Kind;
        public bool Whole, Soft;

        /// <summary>No pixel of <see cref="Image"/> is transparent. A stamp knows that of itself.</summary>
        public bool IsOpaque;

        /// <summary>The colour takes the place of the image's own.</summary>
        public bool Replaces;
        public SKBlendMode Blend;
        public uint Color;
        public int Cut;
        public SKRect Bounds;
        public Matrix3x2 Matrix;
        public SKRect Part;

        /// <summary>Neither scaled nor turned.</summary>
        public readonly bool IsMoved => Matrix is { M11: 1, M12: 0, M21: 0, M22: 1 };

        /// <summary>Equal strokes have the same, and leave the same pixels.</summary>
        public ulong Mark;
        public Stamp? Stamp;
        public SKImage? Image;
        public SKColorFilter? Filter;
        public Swarm? Swarm;
    }

    /// <summary>A clip as one camera sees it.</summary>
    struct Cut
    {
        /// <summary>Around what is left of it, in whole pixels.</summary>
        public SKRect Rect;
        public bool Turned;
        public int Parent;
        public Matrix3x2 Matrix;
        public SKRect Local;
    }

    public const uint White = 0xffffff;

    /// <summary>Rounding moves things so far beyond their bounds.</summary>
    const float Seam = 1;

    /// <summary>Pixels in a frame: nobody sees of what flies so fast whether it stands between two of them.</summary>
    const float Rush = 6;

    /// <summary>Of the size at which soft things are seen.</summary>
    const float SoftPart = .4f;

    /// <summary>So many times larger or smaller than it should be an image may be for a moment, until the right one is ready.</summary>
    const float LikeAtRest = 1.5f, LikeInMotion = 2.3f, LikeWhenFaint = 16;

    /// <summary>Of an opacity of 255.</summary>
    const uint HalfSeen = 128;

    /// <summary>Frames that something new may come late.</summary>
    const int LongestWait = 10;

    /// <summary>Milliseconds of a frame in which something is late, for what is.</summary>
    const double ForTheLate = 3;

    /// <summary>Finished images may take as much memory as so many pictures of the whole screen.</summary>
    const int Screens = 24;

    /// <summary>One alone may be so many times as large as the screen.</summary>
    const int LargestInScreens = 4;

    readonly Stamps _stamps = new();
    readonly Dictionary<uint, SKColorFilter> _filters = [];
    readonly Crew _crew;
    readonly Action<int> _area;
    Stroke[] _strokes = new Stroke[512];
    Cut[] _cuts = new Cut[32];
    int _count, _cutCount;
    bool _isBlank, _isMasked, _goesOn;
    Sheet _sheet = null!;

    // Of the thing that is handing in its strokes.
    Matrix3x2 _toPixels;
    Vector2 _deep;
    float _alpha, _unit;
    int _cut;
    Motion _motion;
    Color? _tint;
    SKBlendMode _blend;
    bool _tintRests, _isSoft, _rushes;

    /// <summary>It wasn't there in the last frame.</summary>
    bool _begins;

    /// <summary>Around what of it isn't there yet in this frame.</summary>
    SKRect? _missing;

    /// <summary>Frames since it began to be there.</summary>
    long _age;

    /// <summary>Around each thing that isn't there yet in this frame.</summary>
    readonly List<SKRect> _late = [];

    /// <summary>In this frame something that could be seen already isn't.</summary>
    bool _isAnyLate;
    ulong _version;

    // Of the camera: how much nearer it is than when all was sharp, whether it still moves nearer or away, and whether anything waits for
    // its new image.
    float _zoom = 1;
    bool _isZooming, _isWaiting;

    public Painter(int threads)
    {
        _crew = new Crew(threads);
        _area = PaintArea;
    }

    /// <summary>Everything is shown as if it rested: for single pictures.</summary>
    public bool Still { get; set; }

    /// <summary>Over all strokes since <see cref="Begin"/>: the same sum means the same picture.</summary>
    public ulong Sum { get; private set; }

    /// <summary>Of the frame so far, for tests.</summary>
    public int StampCount => _stamps.Count;

    public void Begin(Sheet sheet)
    {
        (_sheet, _isBlank, _goesOn, _isAnyLate) = (sheet, true, false, false);
        Array.Clear(_strokes, 0, _count);
        _late.Clear();
        (_count, _cutCount, _swarmCount, _version, Sum) = (0, 0, 0, 0, (ulong)sheet.Width << 32 | (uint)sheet.Height);
        if (_filters.Count <= 256) return;
        foreach (var filter in _filters.Values) filter.Dispose();
        _filters.Clear();
    }

    /// <summary>Keeps what is painted already and takes more for on top.</summary>
    public void GoOn()
    {
        Array.Clear(_strokes, 0, _count);
        (_count, _isBlank, _goesOn) = (0, false, true);
        _sheet.Forget();
        // Whoever compares sums must not leave out what lies on top.
        Sum = Stir(Sum, (ulong)Time.Frame);
    }

    /// <summary>Black below everything: no pixel of the screen is transparent.</summary>
    public void Ground() => Clear(0xff000000);

    /// <summary>Adds what a camera shows.</summary>
    public void Show(DisplayList list, Camera camera)
    {
        _version = 0;
        var view = ViewOf(camera, _sheet);
        var moved = !Still && camera.TrackView(view);
        _view = view;
        _deep = DeepOf(camera, _sheet);
        var cuts = AddCuts(list, view);
        if (camera.Clear is { } color) Clear(color.Bits);
        var scale = new Vector2(view.M11, view.M12).Length();
        var zoom = Still || camera.SharpScale == 0 ? 1 : scale / camera.SharpScale;
        (_isZooming, _isWaiting) = (camera.IsZooming, false);
        var items = list.Items;
        var masked = -1;
        foreach (var index in list.Sorted)
        {
            ref readonly var item = ref items[index];
            if ((item.Role & DrawRole.Visual) == 0 || !DisplayList.Sees(camera, item)) continue;
            var visual = Unsafe.As<Visual>(item.What);
            var isMasked = visual.Mask != MaskMode.None && HasMasks(list, camera, item);
            if (visual.Mask == MaskMode.Inside && !isMasked) continue;
            // Neighbours that the same masks cut are cut together.
            if (masked >= 0 && !SameMasks(items[masked], item)) EndMask(list, camera, items[masked], view, ref masked);
            if (isMasked && masked < 0)
            {
                masked = index;
                BeginMask();
            }
            _toPixels = PlaceOf(item, view);
            _alpha = item.Alpha;
            _unit = item.Unit * scale;
            _zoom = item.InCanvas ? 1 : zoom;
            _cut = item.Clip < 0 ? -1 : cuts + item.Clip;
            _motion = Still ? Motion.Rests : moved && visual.Motion == Motion.Rests && !item.InCanvas ? Motion.Slides : visual.Motion;
            _tint = visual.Material?.Color;
            _blend = visual.Material is { Blend: BlendMode.Add } ? SKBlendMode.Plus : SKBlendMode.SrcOver;
            _tintRests = Still || visual.ColorRests;
            _isSoft = visual.Soft;
            _rushes = _motion == Motion.Slides && visual.Slide * scale > Rush;
            _version = 0;
            Add(visual);
        }
        if (masked >= 0) EndMask(list, camera, items[masked], view, ref masked);
        _zoom = 1;
        if (!Still && (camera.SharpScale == 0 || !_isWaiting && !_isZooming)) camera.SharpScale = scale;
    }

    /// <summary>The strokes of one thing: all, or none while something of it isn't there yet.</summary>
    void Add(Visual visual)
    {
        if (visual.ShownIn < Time.Frame - 1) visual.BeganIn = Time.Frame;
        visual.ShownIn = Time.Frame;
        var isWaited = Still || _stamps.IsAhead;
        (_begins, _missing, _age) = (!isWaited && visual.SeenIn < Time.Frame - 1, null, isWaited ? LongestWait : Time.Frame - visual.BeganIn);
        var (first, sum) = (_count, Sum);
        try
        {
            visual.Paint(this);
            if (_missing is { } missing) Withdraw(first, sum, missing);
            else visual.SeenIn = Time.Frame;
        }
        catch (Exception error)
        {
            // One broken picture must not take the screen with it.
            Log.Once(LogKind.Error, $"{visual} cannot be painted: {error}");
        }
    }

    void Withdraw(int first, ulong sum, SKRect missing)
    {
        _late.Add(missing);
        if (_count <= first) return;
        Array.Clear(_strokes, first, _count - first);
        (_count, Sum) = (first, sum);
    }

    /// <summary>Paints all that was handed in.</summary>
    public void Finish()
    {
        _stamps.Finish(_crew);
        if (_isAnyLate) _stamps.GoOn(_crew, ForTheLate);
        FindChanges();
        _crew.Run(_area, _changeCount);
    }

    /// <summary>
    /// Orders the images of all that lies below a node, at the sizes in which this camera will show them, still and in motion.
    /// They get ready in the frames to come.
    /// </summary>
    public void Prepare(Node root, Camera camera, Sheet sheet, float zoom)
    {
        Begin(sheet);
        var view = ViewOf(camera, sheet);
        var scale = new Vector2(view.M11, view.M12).Length();
        (_view, _deep, _alpha, _cut, _tintRests, _begins, _age) = (view, default, 1, -1, true, false, LongestWait);
        _stamps.IsAhead = true;
        try
        {
            foreach (var visual in root.All<Visual>())
            {
                if (visual is Particles || !visual.Enabled) continue;
                var world = visual.Place.World;
                var canvas = visual.Node.Above<Canvas>()?.Node.Place.World;
                _unit = scale * (canvas is { } of ? new Vector2(of.M11, of.M12).Length() : 1);
                (_tint, _blend, _isSoft) = (visual.Material?.Color, SKBlendMode.SrcOver, visual.Soft);
                _toPixels = Matrix3x2.CreateScale(zoom) * new Matrix3x2(world.M11, world.M12, world.M21, world.M22, 0, 0) * view;
                _toPixels.Translation = new(sheet.Width / 2f, sheet.Height / 2f);
                foreach (var motion in (ReadOnlySpan<Motion>)[Motion.Rests, Motion.Turns])
                {
                    _motion = motion;
                    visual.Paint(this);
                }
            }
        }
        finally
        {
            _stamps.IsAhead = false;
            Begin(sheet);
        }
    }

    /// <summary>Orders the images of all that a camera would show now.</summary>
    /// <param name="isCovered">By something that goes away, and until then this is called in each frame.</param>
    public void Prepare(DisplayList list, Sheet sheet, Camera camera, bool isCovered = false)
    {
        Begin(sheet);
        (_stamps.IsAhead, _stamps.IsCovered) = (true, isCovered);
        try
        {
            Show(list, camera);
        }
        finally
        {
            (_stamps.IsAhead, _stamps.IsCovered) = (false, false);
        }
    }

    public bool HasAllAhead => _stamps.HasAllAhead;

    /// <summary>Paints ahead, for so many milliseconds.</summary>
    public void GoOnAhead(double milliseconds) => _stamps.GoOn(_crew, milliseconds);

    public void Tidy(int width, int height) => _stamps.Tidy(room: (long)Screens * width * height * 4);
    public void Clear() => _stamps.Clear();

    /// <summary>From the world to the pixels of a sheet.</summary>
    public static Matrix3x2 ViewOf(Camera camera, Sheet sheet)
    {
        var back = Quaternion.Inverse(camera.Place.Rotation);
        var scale = sheet.Height / (2 * camera.Size);
        var x = Vector3.Transform(Vector3.UnitX, back) * scale;
        var y = Vector3.Transform(Vector3.UnitY, back) * scale;
        var place = camera.Place.Position;
        var view = new Matrix3x2(x.X, -x.Y, y.X, -y.Y, 0, 0);
        view.Translation = new Vector2(sheet.Width / 2f, sheet.Height / 2f) - Vector2.Transform(new(place.X, place.Y),
            view) - place.Z * DeepOf(camera, sheet);
        return view;
    }

    /// <summary>How far a unit of depth moves things on the sheet: not at all, unless the camera is tilted.</summary>
    static Vector2 DeepOf(Camera camera, Sheet sheet)
    {
        if (camera.Place.Rotation is { X: 0, Y: 0 }) return default;
        var deep = Vector3.Transform(Vector3.UnitZ, Quaternion.Inverse(camera.Place.Rotation)) * (sheet.Height / (2 * camera.Size));
        return new(deep.X, -deep.Y);
    }

    /// <summary>
    /// At which size and turn the finished image is made. At rest exactly as it is seen. What turns or grows is shown through a
    /// matrix from the image of its usual size, so that a movement makes no new images.
    /// </summary>
    Matrix3x2 BaseOf(in Matrix3x2 place, in Matrix3x2 full, bool exact)
    {
        if (exact) return full with { M31 = 0, M32 = 0 };
        var usual = new Matrix3x2(place.M11 * _unit, -place.M12 * _unit, place.M21 * _unit, -place.M22 * _unit, 0, 0);
        if (_isSoft) return usual;
        var ratio = MathF.Max(
            new Vector2(full.M11, full.M12).Length() / MathF.Max(1e-6f, new Vector2(usual.M11, usual.M12).Length()),
            new Vector2(full.M21, full.M22).Length() / MathF.Max(1e-6f, new Vector2(usual.M21, usual.M22).Length()));
        if (ratio is >= .5f and <= 1.3f) return usual;
        var step = ratio < .5f ? MathF.Max(1 / 16f, MathF.Pow(2, MathF.Ceiling(MathF.Log2(ratio))))
            : MathF.Min(16, MathF.Pow(2, MathF.Ceiling(MathF.Log2(ratio / 1.3f))));
        return new(usual.M11 * step, usual.M12 * step, usual.M21 * step, usual.M22 * step, 0, 0);
    }

    /// <summary>A camera that looks down sees what lies deeper further up.</summary>
    Matrix3x2 PlaceOf(in DisplayList.Item item, in Matrix3x2 view)
    {
        var place = item.World * view;
        if (_deep == default) return place;
        var (x, y, here) = (item.Deep.X * _deep, item.Deep.Y * _deep, item.Deep.Z * _deep);
        return new(place.M11 + x.X, place.M12 + x.Y, place.M21 + y.X, place.M22 + y.Y, place.M31 + here.X, place.M32 + here.Y);
    }

    static bool Fits(in Matrix3x2 image, in Matrix3x2 full) =>
        MathF.Abs(image.M11 - full.M11) + MathF.Abs(image.M12 - full.M12) + MathF.Abs(image.M21 - full.M21) + MathF.Abs(image.M22 - full.M22) < 1e-3f;

    /// <summary>What moves by whole pixels isn't mixed from its neighbours, which takes four times as long.</summary>
    static bool IsNearlyWhole(float place) => MathF.Abs(place - MathF.Round(place)) < .12f;

    bool Mix(ref Color color)
    {
        if (_tint is { } tint) color *= tint;
        color = color.WithAlpha(color.Alpha * _alpha);
        return color.Alpha > .002f;
    }

    bool IsHidden(in SKRect bounds)
    {
        if (!(bounds.Right > 0 && bounds.Bottom > 0 && bounds.Left < _sheet.Width && bounds.Top < _sheet.Height)) return true;
        return _cut >= 0 && !bounds.IntersectsWith(_cuts[_cut].Rect);
    }

    void Clear(uint color)
    {
        Cover();
        Add(new Stroke { Kind = Kind.Clear, Color = color, Cut = -1, Bounds = new(0, 0, _sheet.Width, _sheet.Height) });
    }

    /// <summary>What comes now fills the sheet: nothing is seen of all that lies below.</summary>
    void Cover()
    {
        Array.Clear(_strokes, 0, _count);
        (_count, _isBlank) = (0, false);
    }

    /// <summary>What lies inside of the clip needs none.</summary>
    int CutFor(in SKRect bounds) => _cut >= 0 && (_cuts[_cut].Turned || !_cuts[_cut].Rect.Contains(bounds)) ? _cut : -1;

    void Add(in Stroke stroke)
    {
        if (_count == _strokes.Length) Array.Resize(ref _strokes, _count * 2);
        _strokes[_count] = stroke;
        var mark = _strokes[_count++].Mark = MarkOf(stroke);
        Sum = Stir(Sum, mark);
    }

    ulong MarkOf(in Stroke stroke)
    {
        var sum = _version;
        Stir(ref sum, (ulong)stroke.Kind << 40 | stroke.Color);
        Stir(ref sum, stroke.Matrix.M11, stroke.Matrix.M12);
        Stir(ref sum, stroke.Matrix.M21, stroke.Matrix.M22);
        Stir(ref sum, stroke.Matrix.M31, stroke.Matrix.M32);
        Stir(ref sum, stroke.Part.Left, stroke.Part.Right);
        Stir(ref sum, stroke.Part.Top, stroke.Part.Bottom);
        Stir(ref sum, (ulong)RuntimeHelpers.GetHashCode(stroke.Stamp ?? (object?)stroke.Image ?? stroke.Swarm) << 8 | (byte)stroke.Blend);
        if (stroke.Cut >= 0)
        {
            ref readonly var cut = ref _cuts[stroke.Cut];
            Stir(ref sum, cut.Rect.Left, cut.Rect.Top);
            Stir(ref sum, cut.Rect.Right, cut.Rect.Bottom);
            if (cut.Turned) Stir(ref sum, cut.Matrix.M11, cut.Matrix.M12);
        }
        return sum;
    }

    /// <summary>What is handed in next shows an image whose content can change: this number changes with it.</summary>
    public void Note(long version) => _version = (ulong)version;

    static void Stir(ref ulong sum, float a, float b) =>
        Stir(ref sum, (ulong)BitConverter.SingleToUInt32Bits(a) << 32 | BitConverter.SingleToUInt32Bits(b));

    static void Stir(ref ulong sum, ulong more) => sum = Stir(sum, more);
    static ulong Stir(ulong sum, ulong more) => ulong.RotateLeft((sum ^ more) * 0x9E3779B97F4A7C15, 29);

    int AddCuts(DisplayList list, in Matrix3x2 view)
    {
        var first = _cutCount;
        var clips = list.Clips;
        if (_cuts.Length < first + clips.Length) Array.Resize(ref _cuts, Math.Max(_cuts.Length * 2, first + clips.Length));
        foreach (ref readonly var clip in clips)
        {
            var matrix = clip.World * view;
            var local = new SKRect(clip.Min.X, clip.Min.Y, clip.Max.X, clip.Max.Y);
            var rect = Map(local, matrix);
            rect = new(MathF.Round(rect.Left), MathF.Round(rect.Top), MathF.Round(rect.Right), MathF.Round(rect.Bottom));
            var turned = MathF.Abs(matrix.M12) + MathF.Abs(matrix.M21) > 1e-4f;
            var parent = clip.Parent < 0 ? -1 : first + clip.Parent;
            if (parent >= 0)
            {
                turned |= _cuts[parent].Turned;
                if (!rect.IntersectsWith(_cuts[parent].Rect)) rect = default;
                else rect.Intersect(_cuts[parent].Rect);
            }
            _cuts[_cutCount++] = new Cut { Rect = rect, Turned = turned, Parent = parent, Matrix = matrix, Local = local };
        }
        return first;
    }

    SKColorFilter FilterFor(uint tint, bool plain)
    {
        var key = plain ? tint | 0x1000000 : tint;
        if (!_filters.TryGetValue(key, out var filter)) _filters[key] = filter = Tint(tint, plain);
        return filter;
    }

    public static SKColorFilter Tint(uint tint, bool plain) =>
        SKColorFilter.CreateBlendMode(new SKColor(tint | 0xff000000), plain ? SKBlendMode.SrcIn : SKBlendMode.Modulate);

    public static SKMatrix Skia(in Matrix3x2 m) => new(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1);

    /// <summary>The rectangle along the axes around another one.</summary>
    public static SKRect Map(in SKRect rect, in Matrix3x2 matrix)
    {
        var a = Vector2.Transform(new(rect.Left, rect.Top), matrix);
        var b = Vector2.Transform(new(rect.Right, rect.Top), matrix);
        var c = Vector2.Transform(new(rect.Left, rect.Bottom), matrix);
        var d = Vector2.Transform(new(rect.Right, rect.Bottom), matrix);
        var min = Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d));
        var max = Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d));
        return new(min.X, min.Y, max.X, max.Y);
    }
}
