using System.Diagnostics;
using SkiaSharp;

namespace Engine;

/// <summary>
/// The finished images of all drawings, shared by everybody who shows the same. Painting lines anew in each frame would take
/// twenty times as long. They stay as long as there is room: what flashes up now and then is not painted anew each time.
/// </summary>
sealed class Stamps
{
    /// <param name="Tint">Red, green and blue; white changes nothing.</param>
    readonly record struct Key(Drawing Drawing, int M11, int M12, int M21, int M22, uint Tint)
    {
        public Matrix3x2 Linear => new(M11 / Steps, M12 / Steps, M21 / Steps, M22 / Steps, 0, 0);
    }

    readonly record struct Order(Key Key, Stamp Stamp);

    /// <summary>Some rows of a new image.</summary>
    readonly record struct Strip(Key Key, Stamp Stamp, int Top, int Bottom);

    const float Steps = 4096;

    /// <summary>Pixels, in each direction.</summary>
    public const int Largest = 4096;

    const int StripSize = 64 << 10;

    /// <summary>Bytes of new images in a frame.</summary>
    const int Enough = 1 << 20;

    /// <summary>Bytes in a frame: giving more back to the system takes milliseconds.</summary>
    const int FreedAtOnce = 4 << 20;

    /// <summary>So much of a pixel more or less at the sides isn't seen.</summary>
    const float Hair = .2f;
    const int Wide = 1000;

    /// <summary>In frames.</summary>
    const int Second = 60;

    /// <summary>An image that was ordered ahead is kept so long for its first sight.</summary>
    const int LongestAhead = 120 * Second;

    /// <summary>So many times larger or smaller nobody sees a difference while something moves.</summary>
    const float MovingLike = 1.25f;

    /// <summary>Pixels: smaller ones are painted before anybody has found another.</summary>
    const int WorthWaiting = 8 << 10;

    readonly Dictionary<Key, Stamp> _known = [];
    readonly List<Order> _orders = [];
    readonly List<Stamp> _old = [];
    readonly List<Strip> _strips = [];
    readonly Queue<Strip> _soon = new(), _ahead = new();
    readonly Action<int> _paint;
    long _bytes, _frame, _ordered;
    bool _isHurried;

    public Stamps() => _paint = i => Paint(_strips[i]);

    public int Count => _known.Count(static known => known.Value.Linear == known.Key.Linear);

    /// <summary>What is new now isn't shown yet: it gets ready bit by bit, in frames that have time for it.</summary>
    public bool IsAhead { get; set; }

    /// <summary>It is asked for in each frame until it is shown, so nothing has to be kept for longer than what is seen.</summary>
    public bool IsCovered { get; set; }

    /// <summary>Whether this frame has enough to do with new images.</summary>
    public bool IsBusy => _ordered > Enough;

    /// <summary>Whether nothing is left to get ready.</summary>
    public bool HasAllAhead => _soon.Count + _ahead.Count == 0;

    /// <summary>The image of a drawing under this matrix, without its place. It is painted at the latest by <see cref="Finish"/>.</summary>
    /// <param name="farthestLike">
    /// A large one that would hold up the frame gets ready in the next ones. Until then another takes its place, if there is one that
    /// is not so many times larger or smaller.
    /// </param>
    /// <param name="isMoving">It is shown at other sizes anyway: one that is nearly as large does for good.</param>
    public Stamp Get(Drawing drawing, ref Matrix3x2 linear, uint tint, float farthestLike = 1, bool isMoving = false)
    {
        var key = KeyOf(drawing, linear, tint);
        // What rests has an image of its own, though another may have done while it moved.
        var isKnown = _known.TryGetValue(key, out var stamp) && (isMoving || stamp.Linear == key.Linear);
        if (isMoving && !isKnown && FindLike(key, MovingLike, isUpright: key.M11 != 0) is { } near)
        {
            _known[key] = stamp = near;
            isKnown = true;
        }
        if (farthestLike > 1 && !IsAhead && (!isKnown || stamp!.StripsLeft > 0) && FindLike(key, farthestLike) is { } like)
        {
            if (!isKnown) Begin(key, _soon);
            else if (!stamp!.IsSoon) Hurry(stamp);
            linear = like.Linear;
            (like.LastFrame, like.IsSeen) = (_frame, true);
            return like;
        }
        if (!isKnown) stamp = Begin(key, IsAhead ? _ahead : null);
        linear = stamp!.Linear;
        if (!IsAhead && stamp.StripsLeft > 0) _isHurried = stamp.IsWanted = true;
        stamp.LastFrame = _frame;
        stamp.IsSeen = !IsAhead || IsCovered;
        return stamp;
    }

    /// <summary>Whether <see cref="Get"/> would hold up nobody. If it would, the image is ordered.</summary>
    /// <param name="orLater">Small ones can come later as well.</param>
    public bool IsReady(Drawing drawing, in Matrix3x2 linear, uint tint, float farthestLike, bool orLater = false)
    {
        var key = KeyOf(drawing, linear, tint);
        var isKnown = _known.TryGetValue(key, out var stamp);
        if (isKnown && stamp!.StripsLeft == 0 || !orLater && !IsWorthWaiting(key) || FindLike(key, farthestLike) is not null) return true;
        if (!isKnown) Begin(key, _soon);
        else if (!stamp!.IsSoon) Hurry(stamp);
        return false;
    }

    static bool IsWorthWaiting(in Key key)
    {
        var bounds = key.Drawing.Bounds;
        return bounds.Width * bounds.Height * MathF.Abs(key.Linear.GetDeterminant()) >= WorthWaiting;
    }

    static Key KeyOf(Drawing drawing, in Matrix3x2 linear, uint tint) =>
        new(drawing, Whole(linear.M11), Whole(linear.M12), Whole(linear.M21), Whole(linear.M22), tint);

    /// <summary>The nearest in size that is ready: seldom asked for, so it looks through all.</summary>
    /// <param name="isUpright">Only one that is, or that lies at a right angle; none: however it is turned.</param>
    Stamp? FindLike(in Key key, float farthest, bool? isUpright = null)
    {
        if (!IsWorthWaiting(key)) return null;
        var size = MathF.Abs(key.Linear.GetDeterminant());
        Stamp? found = null;
        var nearest = 2 * MathF.Log(farthest);
        foreach (var (other, stamp) in _known)
        {
            if (stamp.StripsLeft > 0 && !IsAhead || other.Tint != key.Tint || !other.Drawing.Equals(key.Drawing)) continue;
            if (isUpright == (stamp.Linear.M11 == 0)) continue;
            var distance = MathF.Abs(MathF.Log(size / MathF.Max(1e-6f, MathF.Abs(stamp.Linear.GetDeterminant()))));
            if (distance < nearest) (found, nearest) = (stamp, distance);
        }
        return found;
    }

    /// <summary>It is waited for: before all that may never be shown.</summary>
    void Hurry(Stamp stamp)
    {
        stamp.IsSoon = true;
        for (var i = _ahead.Count; i > 0; i--)
        {
            var strip = _ahead.Dequeue();
            (strip.Stamp == stamp ? _soon : _ahead).Enqueue(strip);
        }
    }

    /// <param name="later">To get ready bit by bit; none: in this frame.</param>
    Stamp Begin(in Key key, Queue<Strip>? later)
    {
        var cover = Painter.Map(key.Drawing.Bounds, key.Linear);
        var left = (int)MathF.Floor(cover.Left);
        var top = (int)MathF.Floor(cover.Top);
        // No further column for a hair's breadth.
        var stamp = new Stamp(key.Linear, left, top,
            Math.Clamp((int)MathF.Ceiling(cover.Right - Hair) - left, 1, Largest),
            Math.Clamp((int)MathF.Ceiling(cover.Bottom - Hair) - top, 1, Largest))
        { Tinted = key.Tint == Painter.White ? null : key.Drawing };
        _known[key] = stamp;
        stamp.LastFrame = _frame;
        _bytes += stamp.Bytes;
        if (later is null)
        {
            _orders.Add(new(key, stamp));
            _ordered += stamp.Bytes;
            return stamp;
        }
        stamp.IsSoon = later == _soon;
        var strips = stamp.StripsLeft = Math.Clamp(stamp.Width * stamp.Height / StripSize * 2, 1, stamp.Height);
        for (var i = 0; i < strips; i++) later.Enqueue(new(key, stamp, stamp.Height * i / strips, stamp.Height * (i + 1) / strips));
        return stamp;
    }

    /// <summary>Paints what is new, on all threads.</summary>
    public void Finish(Crew crew)
    {
        _ordered = 0;
        if (_orders.Count == 0 && !_isHurried) return;
        foreach (var (key, stamp) in _orders)
        {
            // Nobody should have to wait for whoever got the largest.
            var strips = Math.Clamp(stamp.Width * stamp.Height / StripSize, 1, crew.Size);
            for (var i = 0; i < strips; i++) _strips.Add(new(key, stamp, stamp.Height * i / strips, stamp.Height * (i + 1) / strips));
        }
        if (_isHurried)
        {
            TakeWanted(_soon);
            TakeWanted(_ahead);
        }
        _isHurried = false;
        Paint(crew);
        foreach (var order in _orders) order.Stamp.Finish();
        _orders.Clear();
    }

    /// <summary>Shown before it is ready: the rest of it is wanted at once.</summary>
    void TakeWanted(Queue<Strip> later)
    {
        for (var i = later.Count; i > 0; i--)
        {
            var strip = later.Dequeue();
            if (strip.Stamp.IsWanted) _strips.Add(strip);
            else later.Enqueue(strip);
        }
    }

    /// <summary>Gets on with what is going to be shown, for so many milliseconds.</summary>
    public void GoOn(Crew crew, double milliseconds)
    {
        var start = Stopwatch.GetTimestamp();
        while (_soon.Count + _ahead.Count > 0 && Stopwatch.GetElapsedTime(start).TotalMilliseconds < milliseconds)
        {
            while (_strips.Count < crew.Size && (_soon.TryDequeue(out var strip) || _ahead.TryDequeue(out strip))) _strips.Add(strip);
            Paint(crew);
        }
    }

    void Paint(Crew crew)
    {
        crew.Run(_paint, _strips.Count);
        foreach (var strip in _strips)
            if (strip.Stamp.StripsLeft > 0 && --strip.Stamp.StripsLeft == 0) strip.Stamp.Finish();
        _strips.Clear();
    }

    /// <summary>
    /// Lets go of what has not been seen for the longest time when all together take more than these bytes, a little in each frame.
    /// </summary>
    public void Tidy(long room)
    {
        if (++_frame % Second == 0) ListOld(room);
        // Some more than needed, so that the next second has nothing to do.
        var enough = Math.Max(_bytes - FreedAtOnce, room * 3 / 4);
        var isAnyGone = false;
        for (; _old.Count > 0 && _bytes > enough; _old.RemoveAt(_old.Count - 1))
        {
            if (_old[^1] is not { IsGone: false } stamp || !IsOld(stamp)) continue;
            _bytes -= stamp.Bytes;
            stamp.Dispose();
            isAnyGone = true;
        }
        if (!isAnyGone) return;
        // Some stand there for several sizes.
        foreach (var (key, stamp) in _known)
            if (stamp.IsGone) _known.Remove(key);
    }

    /// <summary>The oldest at the end.</summary>
    void ListOld(long room)
    {
        _old.Clear();
        if (_bytes <= room) return;
        foreach (var stamp in _known.Values)
            if (IsOld(stamp)) _old.Add(stamp);
        _old.Sort(static (a, b) => b.LastFrame.CompareTo(a.LastFrame));
    }

    bool IsOld(Stamp stamp) => stamp.LastFrame < _frame - (stamp.IsSeen ? Second : LongestAhead) && stamp.StripsLeft == 0;

    public void Clear()
    {
        foreach (var stamp in _known.Values) stamp.Dispose();
        _known.Clear();
        _old.Clear();
        _orders.Clear();
        _soon.Clear();
        _ahead.Clear();
        _bytes = 0;
    }

    static int Whole(float part) => (int)MathF.Round(part * Steps);

    static void Paint(Strip strip)
    {
        var (key, stamp, top, bottom) = strip;
        try
        {
            Paint(key, stamp, top, bottom);
        }
        catch (InvalidDataException error)
        {
            // One broken picture must not take the screen with it.
            Log.Once(LogKind.Error, error.Message);
        }
    }

    static void Paint(in Key key, Stamp stamp, int top, int bottom)
    {
        using var surface = stamp.Open();
        var canvas = surface.Canvas;
        canvas.ClipRect(new SKRect(0, top, stamp.Width, bottom));
        if (key.Tint != Painter.White)
        {
            using var filter = Painter.Tint(key.Tint, key.Drawing.IsPlain);
            using var paint = new SKPaint { ColorFilter = filter };
            canvas.SaveLayer(paint);
        }
        canvas.Translate(-stamp.Left, -stamp.Top);
        var linear = key.Linear;
        // What is made to fill the screen must do so to the last pixel, or all below it would have to be painted, too.
        var cover = Painter.Map(key.Drawing.Bounds, linear);
        if (stamp.Width > Wide && MathF.Abs(stamp.Width - cover.Width) < Hair && MathF.Abs(stamp.Height - cover.Height) < 2 * Hair)
            canvas.Scale(stamp.Width / cover.Width, stamp.Height / cover.Height);
        canvas.Concat(Painter.Skia(linear));
        key.Drawing.Paint(canvas);
        canvas.RestoreToCount(1);
    }
}
