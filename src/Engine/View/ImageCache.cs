using System.Diagnostics;
using SkiaSharp;

namespace Engine;

/// <summary>
/// The cache of painted images, shared by all visuals that show the same drawing. Painting the drawings in each frame would take twenty
/// times as long. Images are kept as long as there is room, so that what appears only now and then isn't painted again each time.
/// </summary>
sealed class ImageCache
{
    /// <param name="Tint">Red, green and blue; white changes nothing.</param>
    readonly record struct Key(Drawing Drawing, int M11, int M12, int M21, int M22, uint Tint)
    {
        public Matrix3x2 Linear => new(M11 / Steps, M12 / Steps, M21 / Steps, M22 / Steps, 0, 0);
    }

    readonly record struct Order(Key Key, CachedImage CachedImage);

    /// <summary>Some rows of a new image.</summary>
    readonly record struct Strip(Key Key, CachedImage CachedImage, int Top, int Bottom);

    const float Steps = 4096;

    /// <summary>The maximum width and height in pixels.</summary>
    public const int Largest = 4096;

    const int StripSize = 64 << 10;

    /// <summary>Bytes of new images in a frame, above which further ones can come later.</summary>
    const int Enough = 1 << 20;

    /// <summary>How many bytes are freed per frame: returning more to the system takes milliseconds.</summary>
    const int FreedAtOnce = 4 << 20;

    /// <summary>How far the edge of an image may be from its exact position without anybody seeing it, in pixels.</summary>
    const float Hair = .2f;
    const int Wide = 1000;

    /// <summary>A second in frames.</summary>
    const int Second = 60;

    /// <summary>How long an image that was requested in advance is kept if it isn't shown, in frames.</summary>
    const int LongestAhead = 120 * Second;

    /// <summary>How many times too large or too small an image may be while something moves, without anybody seeing it.</summary>
    const float MovingLike = 1.25f;

    /// <summary>The area in pixels below which painting an image takes less time than looking for another one to show.</summary>
    const int WorthWaiting = 8 << 10;

    readonly Dictionary<Key, CachedImage> _known = [];
    readonly List<Order> _orders = [];
    readonly List<CachedImage> _old = [];
    readonly List<Strip> _strips = [];
    readonly Queue<Strip> _soon = new(), _ahead = new();
    readonly Action<int> _paint;
    long _bytes, _frame, _ordered;
    bool _isHurried;

    public ImageCache() => _paint = i => Paint(_strips[i]);

    public int Count => _known.Count(static known => known.Value.Linear == known.Key.Linear);

    /// <summary>Whether images are being requested in advance: they aren't shown yet, and are painted bit by bit in frames that have time for it.</summary>
    public bool IsAhead { get; set; }

    /// <summary>
    /// Whether something hides the picture for which images are requested in advance. They are then requested
    /// again in each frame until the picture is visible, so they needn't be kept longer than others.
    /// </summary>
    public bool IsCovered { get; set; }

    /// <summary>Whether this frame already has enough new images to paint.</summary>
    public bool IsBusy => _ordered > Enough;

    /// <summary>Whether all images that were requested in advance are ready.</summary>
    public bool HasAllAhead => _soon.Count + _ahead.Count == 0;

    /// <summary>
    /// Returns the image of a drawing under this matrix, ignoring its position. Unless it is
    /// only requested in advance, it is painted by <see cref="Finish"/> at the latest.
    /// </summary>
    /// <param name="linear">Is set to the matrix of the returned image, which can have another size.</param>
    /// <param name="farthestLike">
    /// The factor by which the size of a temporary image may differ. Such an image is returned while a large new one is
    /// painted during the next frames. If there is none, or if this is 1, the new one is painted in this frame.
    /// </param>
    /// <param name="isMoving">Whether the image will be transformed anyway, so that one of nearly the same size is good enough.</param>
    public CachedImage Get(Drawing drawing, ref Matrix3x2 linear, uint tint, float farthestLike = 1, bool isMoving = false)
    {
        var key = KeyOf(drawing, linear, tint);
        // At rest, a drawing needs an image of exactly its size, even if another was good enough while it moved.
        var isKnown = _known.TryGetValue(key, out var cached) && (isMoving || cached.Linear == key.Linear);
        if (isMoving && !isKnown && FindLike(key, MovingLike, isUpright: key.M11 != 0) is { } near)
        {
            _known[key] = near;
            cached = near;
            isKnown = true;
        }
        var isReady = isKnown && cached!.StripsLeft == 0;
        var canWait = farthestLike > 1 && !IsAhead;
        if (!isReady && canWait && FindLike(key, farthestLike) is { } like)
        {
            if (!isKnown) Begin(key, _soon);
            else if (!cached!.IsSoon) Hurry(cached);
            linear = like.Linear;
            like.LastFrame = _frame;
            like.IsSeen = true;
            return like;
        }
        if (!isKnown) cached = Begin(key, IsAhead ? _ahead : null);
        linear = cached!.Linear;
        if (!IsAhead && cached.StripsLeft > 0) _isHurried = cached.IsWanted = true;
        cached.LastFrame = _frame;
        cached.IsSeen = !IsAhead || IsCovered;
        return cached;
    }

    /// <summary>Whether <see cref="Get"/> can be called without holding up the frame. If not, the image is requested.</summary>
    /// <param name="orLater">Whether to wait for small images, too. Otherwise they always count as ready, as painting them takes little time.</param>
    public bool IsReady(Drawing drawing, in Matrix3x2 linear, uint tint, float farthestLike, bool orLater = false)
    {
        var key = KeyOf(drawing, linear, tint);
        var isKnown = _known.TryGetValue(key, out var cached);
        if (isKnown && cached!.StripsLeft == 0) return true;
        if (!orLater && !IsWorthWaiting(key)) return true;
        if (FindLike(key, farthestLike) is not null) return true;
        if (!isKnown) Begin(key, _soon);
        else if (!cached!.IsSoon) Hurry(cached);
        return false;
    }

    static bool IsWorthWaiting(in Key key)
    {
        var bounds = key.Drawing.Bounds;
        return bounds.Width * bounds.Height * MathF.Abs(key.Linear.GetDeterminant()) >= WorthWaiting;
    }

    static Key KeyOf(Drawing drawing, in Matrix3x2 linear, uint tint) =>
        new(drawing, Whole(linear.M11), Whole(linear.M12), Whole(linear.M21), Whole(linear.M22), tint);

    /// <summary>Returns the image of the same drawing and tint that is nearest in size, or null. It searches all images, as it is rarely needed.</summary>
    /// <param name="isUpright">True for an upright image, false for one that is turned by 90 degrees, null for any rotation.</param>
    CachedImage? FindLike(in Key key, float farthest, bool? isUpright = null)
    {
        if (!IsWorthWaiting(key)) return null;
        var size = MathF.Abs(key.Linear.GetDeterminant());
        CachedImage? found = null;
        var nearest = 2 * MathF.Log(farthest);
        foreach (var (other, cached) in _known)
        {
            if (cached.StripsLeft > 0 && !IsAhead) continue;
            if (other.Tint != key.Tint || !other.Drawing.Equals(key.Drawing)) continue;
            if (isUpright == (cached.Linear.M11 == 0)) continue;
            var distance = MathF.Abs(MathF.Log(size / MathF.Max(1e-6f, MathF.Abs(cached.Linear.GetDeterminant()))));
            if (distance < nearest)
            {
                found = cached;
                nearest = distance;
            }
        }
        return found;
    }

    /// <summary>Moves an image that the screen is waiting for ahead of those that may never be shown.</summary>
    void Hurry(CachedImage cached)
    {
        cached.IsSoon = true;
        for (var i = _ahead.Count; i > 0; i--)
        {
            var strip = _ahead.Dequeue();
            (strip.CachedImage == cached ? _soon : _ahead).Enqueue(strip);
        }
    }

    /// <param name="later">The queue from which it is painted bit by bit, or null to paint it in this frame.</param>
    CachedImage Begin(in Key key, Queue<Strip>? later)
    {
        var cover = Painter.Map(key.Drawing.Bounds, key.Linear);
        var left = (int)MathF.Floor(cover.Left);
        var top = (int)MathF.Floor(cover.Top);
        // No extra column or row for a difference that can't be seen.
        var width = Math.Clamp((int)MathF.Ceiling(cover.Right - Hair) - left, 1, Largest);
        var height = Math.Clamp((int)MathF.Ceiling(cover.Bottom - Hair) - top, 1, Largest);
        var cached = new CachedImage(key.Linear, left, top, width, height) { Tinted = key.Tint == Painter.White ? null : key.Drawing };
        _known[key] = cached;
        cached.LastFrame = _frame;
        _bytes += cached.Bytes;
        if (later is null)
        {
            _orders.Add(new(key, cached));
            _ordered += cached.Bytes;
            return cached;
        }
        cached.IsSoon = later == _soon;
        var strips = Math.Clamp(cached.Width * cached.Height / StripSize * 2, 1, cached.Height);
        cached.StripsLeft = strips;
        for (var i = 0; i < strips; i++) later.Enqueue(new(key, cached, cached.Height * i / strips, cached.Height * (i + 1) / strips));
        return cached;
    }

    /// <summary>Paints the new images of this frame, on all threads.</summary>
    public void Finish(WorkerThreads workers)
    {
        _ordered = 0;
        if (_orders.Count == 0 && !_isHurried) return;
        foreach (var (key, cached) in _orders)
        {
            // Large images are divided, so that no thread has to wait for the one that paints the largest.
            var strips = Math.Clamp(cached.Width * cached.Height / StripSize, 1, workers.Size);
            for (var i = 0; i < strips; i++) _strips.Add(new(key, cached, cached.Height * i / strips, cached.Height * (i + 1) / strips));
        }
        if (_isHurried)
        {
            TakeWanted(_soon);
            TakeWanted(_ahead);
        }
        _isHurried = false;
        Paint(workers);
        foreach (var order in _orders) order.CachedImage.Finish();
        _orders.Clear();
    }

    /// <summary>Takes the remaining strips of images that are already being shown out of a queue, to paint them at once.</summary>
    void TakeWanted(Queue<Strip> later)
    {
        for (var i = later.Count; i > 0; i--)
        {
            var strip = later.Dequeue();
            if (strip.CachedImage.IsWanted) _strips.Add(strip);
            else later.Enqueue(strip);
        }
    }

    /// <summary>Paints images that were requested in advance, for this many milliseconds.</summary>
    public void GoOn(WorkerThreads workers, double milliseconds)
    {
        var start = Stopwatch.GetTimestamp();
        while (_soon.Count + _ahead.Count > 0 && Stopwatch.GetElapsedTime(start).TotalMilliseconds < milliseconds)
        {
            while (_strips.Count < workers.Size && (_soon.TryDequeue(out var strip) || _ahead.TryDequeue(out strip))) _strips.Add(strip);
            Paint(workers);
        }
    }

    void Paint(WorkerThreads workers)
    {
        workers.Run(_paint, _strips.Count);
        foreach (var strip in _strips)
            if (strip.CachedImage.StripsLeft > 0 && --strip.CachedImage.StripsLeft == 0) strip.CachedImage.Finish();
        _strips.Clear();
    }

    /// <summary>
    /// Frees the images that haven't been shown for the longest time if all
    /// together take more than this number of bytes, a few in each frame.
    /// </summary>
    public void Tidy(long room)
    {
        if (++_frame % Second == 0) ListOld(room);
        // Free more than necessary, so that there is nothing to do in the next second.
        var enough = Math.Max(_bytes - FreedAtOnce, room * 3 / 4);
        var isAnyGone = false;
        for (; _old.Count > 0 && _bytes > enough; _old.RemoveAt(_old.Count - 1))
        {
            if (_old[^1] is not { IsGone: false } cached || !IsOld(cached)) continue;
            _bytes -= cached.Bytes;
            cached.Dispose();
            isAnyGone = true;
        }
        if (!isAnyGone) return;
        // Several keys can share an image.
        foreach (var (key, cached) in _known)
            if (cached.IsGone) _known.Remove(key);
    }

    /// <summary>Lists the images that can be freed, the oldest last.</summary>
    void ListOld(long room)
    {
        _old.Clear();
        if (_bytes <= room) return;
        foreach (var cached in _known.Values)
            if (IsOld(cached)) _old.Add(cached);
        _old.Sort(static (a, b) => b.LastFrame.CompareTo(a.LastFrame));
    }

    bool IsOld(CachedImage cached) => cached.LastFrame < _frame - (cached.IsSeen ? Second : LongestAhead) && cached.StripsLeft == 0;

    /// <summary>
    /// Called when the window's size has changed. Images that were requested for its old size won't be shown: those that aren't
    /// painted yet never will be, as the new ones would have to wait for them, and the others are freed like any other image.
    /// </summary>
    public void Resized()
    {
        _soon.Clear();
        _ahead.Clear();
        foreach (var (key, cached) in _known)
        {
            cached.IsSeen = true;
            if (cached.StripsLeft == 0) continue;
            _known.Remove(key);
            if (cached.IsGone) continue;   // several keys can share an image
            _bytes -= cached.Bytes;
            cached.Dispose();
        }
    }

    public void Clear()
    {
        foreach (var cached in _known.Values) cached.Dispose();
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
        var (key, cached, top, bottom) = strip;
        try
        {
            Paint(key, cached, top, bottom);
        }
        catch (InvalidDataException error)
        {
            // One broken image must not keep the rest of the screen from being painted.
            Log.Once(LogKind.Error, error.Message);
        }
    }

    static void Paint(in Key key, CachedImage cached, int top, int bottom)
    {
        using var surface = cached.Open();
        var canvas = surface.Canvas;
        canvas.ClipRect(new SKRect(0, top, cached.Width, bottom));
        if (key.Tint != Painter.White)
        {
            using var filter = Painter.Tint(key.Tint, key.Drawing.IsPlain);
            using var paint = new SKPaint { ColorFilter = filter };
            canvas.SaveLayer(paint);
        }
        canvas.Translate(-cached.Left, -cached.Top);
        var linear = key.Linear;
        // An image that is meant to fill the screen must do so to the last pixel. Otherwise, everything below it would be painted, too.
        var cover = Painter.Map(key.Drawing.Bounds, linear);
        var isNearlyFilled = MathF.Abs(cached.Width - cover.Width) < Hair && MathF.Abs(cached.Height - cover.Height) < 2 * Hair;
        if (cached.Width > Wide && isNearlyFilled) canvas.Scale(cached.Width / cover.Width, cached.Height / cover.Height);
        canvas.Concat(Painter.Skia(linear));
        key.Drawing.Paint(canvas);
        canvas.RestoreToCount(1);
    }
}
