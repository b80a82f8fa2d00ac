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
    readonly record struct Key(Drawing Drawing, int M11, int M12, int M21, int M22, uint Tint);

    readonly record struct Order(Key Key, Stamp Stamp);

    /// <summary>Some rows of a new image.</summary>
    readonly record struct Strip(Key Key, Stamp Stamp, int Top, int Bottom);

    const float Steps = 4096;
    const int Largest = 4096;
    const int StripSize = 64 << 10;
    /// <summary>So much of a pixel more or less at the sides isn't seen.</summary>
    const float Hair = .2f;
    const int Wide = 1000;

    readonly Dictionary<Key, Stamp> _known = [];
    readonly List<Order> _orders = [];
    readonly List<Order> _old = [];
    readonly List<Strip> _strips = [];
    readonly Queue<Strip> _ahead = new();
    readonly Action<int> _paint;
    long _bytes, _frame;
    bool _isHurried;

    public Stamps() => _paint = i => Paint(_strips[i]);

    public int Count => _known.Count;

    /// <summary>What is new now isn't shown yet: it gets ready bit by bit, in frames that have time for it.</summary>
    public bool IsAhead { get; set; }

    /// <summary>The image of a drawing under this matrix, without its place. It is painted at the latest by <see cref="Finish"/>.</summary>
    public Stamp Get(Drawing drawing, ref Matrix3x2 linear, uint tint)
    {
        var key = new Key(drawing, Whole(linear.M11), Whole(linear.M12), Whole(linear.M21), Whole(linear.M22), tint);
        linear = new(key.M11 / Steps, key.M12 / Steps, key.M21 / Steps, key.M22 / Steps, 0, 0);
        if (!_known.TryGetValue(key, out var stamp))
        {
            var cover = Painter.Map(drawing.Bounds, linear);
            var left = (int)MathF.Floor(cover.Left);
            var top = (int)MathF.Floor(cover.Top);
            // No further column for a hair's breadth.
            stamp = new Stamp(left, top,
                Math.Clamp((int)MathF.Ceiling(cover.Right - Hair) - left, 1, Largest), Math.Clamp((int)MathF.Ceiling(cover.Bottom - Hair) - top, 1, Largest));
            _known[key] = stamp;
            _bytes += stamp.Bytes;
            if (IsAhead)
            {
                var strips = stamp.StripsLeft = Math.Clamp(stamp.Width * stamp.Height / StripSize * 2, 1, stamp.Height);
                for (var i = 0; i < strips; i++) _ahead.Enqueue(new(key, stamp, stamp.Height * i / strips, stamp.Height * (i + 1) / strips));
            }
            else _orders.Add(new(key, stamp));
        }
        if (!IsAhead && stamp.StripsLeft > 0) _isHurried = stamp.IsWanted = true;
        stamp.LastFrame = _frame;
        return stamp;
    }

    /// <summary>Paints what is new, on all threads.</summary>
    public void Finish(Crew crew)
    {
        if (_orders.Count == 0 && !_isHurried) return;
        foreach (var (key, stamp) in _orders)
        {
            // Nobody should have to wait for whoever got the largest.
            var strips = Math.Clamp(stamp.Width * stamp.Height / StripSize, 1, crew.Size);
            for (var i = 0; i < strips; i++) _strips.Add(new(key, stamp, stamp.Height * i / strips, stamp.Height * (i + 1) / strips));
        }
        // Shown before it is ready: the rest of it is wanted at once.
        for (var i = _isHurried ? _ahead.Count : 0; i > 0; i--)
        {
            var strip = _ahead.Dequeue();
            if (strip.Stamp.IsWanted) _strips.Add(strip);
            else _ahead.Enqueue(strip);
        }
        _isHurried = false;
        Paint(crew);
        foreach (var order in _orders) order.Stamp.Finish();
        _orders.Clear();
    }

    /// <summary>Gets on with what is going to be shown, for so many milliseconds.</summary>
    public void GoOn(Crew crew, double milliseconds)
    {
        var start = Stopwatch.GetTimestamp();
        while (_ahead.Count > 0 && Stopwatch.GetElapsedTime(start).TotalMilliseconds < milliseconds)
        {
            while (_strips.Count < crew.Size && _ahead.TryDequeue(out var strip)) _strips.Add(strip);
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

    /// <summary>Lets go of what has not been seen for the longest time when all together take more than these bytes.</summary>
    public void Tidy(long room)
    {
        if (++_frame % 60 != 0 || _bytes <= room) return;
        foreach (var (key, stamp) in _known)
            if (stamp.LastFrame < _frame - 60 && stamp.StripsLeft == 0) _old.Add(new(key, stamp));
        _old.Sort(static (a, b) => a.Stamp.LastFrame.CompareTo(b.Stamp.LastFrame));
        // Some more than needed, so that the next second has nothing to do.
        for (var i = 0; i < _old.Count && _bytes > room * 3 / 4; i++)
        {
            var (key, stamp) = _old[i];
            _known.Remove(key);
            _bytes -= stamp.Bytes;
            stamp.Dispose();
        }
        _old.Clear();
    }

    public void Clear()
    {
        foreach (var stamp in _known.Values) stamp.Dispose();
        _known.Clear();
        _orders.Clear();
        _ahead.Clear();
        _bytes = 0;
    }

    static int Whole(float part) => (int)MathF.Round(part * Steps);

    static void Paint(Strip strip)
    {
        var (key, stamp, top, bottom) = strip;
        using var surface = stamp.Open();
        var canvas = surface.Canvas;
        canvas.ClipRect(new SKRect(0, top, stamp.Width, bottom));
        if ((key.Tint & 0xffffff) != 0xffffff)
        {
            using var filter = Painter.Tint(key.Tint, key.Drawing.IsPlain);
            using var paint = new SKPaint { ColorFilter = filter };
            canvas.SaveLayer(paint);
        }
        canvas.Translate(-stamp.Left, -stamp.Top);
        var linear = new Matrix3x2(key.M11 / Steps, key.M12 / Steps, key.M21 / Steps, key.M22 / Steps, 0, 0);
        // What is made to fill the screen must do so to the last pixel, or all below it would have to be painted, too.
        var cover = Painter.Map(key.Drawing.Bounds, linear);
        if (stamp.Width > Wide && MathF.Abs(stamp.Width - cover.Width) < Hair && MathF.Abs(stamp.Height - cover.Height) < 2 * Hair)
            canvas.Scale(stamp.Width / cover.Width, stamp.Height / cover.Height);
        canvas.Concat(Painter.Skia(linear));
        key.Drawing.Paint(canvas);
        canvas.RestoreToCount(1);
    }
}
