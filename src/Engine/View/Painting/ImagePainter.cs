using System.Diagnostics;
using SkiaSharp;

namespace Engine;

/// <summary>
/// Paints the images of the cache, on several threads. What a frame needs is painted in this frame. Other images
/// are queued and painted bit by bit, in the time that frames have left. Large images are divided into strips.
/// </summary>
sealed class ImagePainter
{
    readonly record struct NewImage(ImageKey Key, CachedImage Image);

    /// <summary>Some rows of a new image.</summary>
    readonly record struct Strip(ImageKey Key, CachedImage Image, int Top, int Bottom);

    /// <summary>The usual area of a strip. Strips in the queues have half of it, so that a frame can stop in time.</summary>
    const int StripPixels = 64 << 10;

    /// <summary>The memory of new images from which on a frame counts as busy.</summary>
    const int BusyFrameBytes = 1 << 20;

    /// <summary>Images wider than this are meant to fill a large window if they nearly do.</summary>
    const int MinBackgroundWidthPixels = 1000;

    /// <summary>The images to paint in this frame, as a whole.</summary>
    readonly List<NewImage> _newImages = [];

    /// <summary>Strips to paint later. The screen is waiting for those in the first queue; the others were only requested in advance.</summary>
    readonly Queue<Strip> _awaited = new(), _inAdvance = new();

    /// <summary>The strips that the threads are painting.</summary>
    readonly List<Strip> _current = [];
    readonly Action<int> _paintStrip;
    long _newBytes;

    /// <summary>Whether any queued image must be completed in this frame.</summary>
    bool _hasDue;

    public ImagePainter() => _paintStrip = i => Paint(_current[i]);

    /// <summary>Whether this frame already has so many new images to paint that further ones should come later.</summary>
    public bool IsBusy => _newBytes > BusyFrameBytes;

    public bool HasQueued => _awaited.Count + _inAdvance.Count > 0;

    /// <summary>Adds an image that must be painted in this frame.</summary>
    public void Add(in ImageKey key, CachedImage image)
    {
        _newImages.Add(new(key, image));
        _newBytes += image.Bytes;
    }

    /// <summary>Adds an image that is painted bit by bit during the next frames.</summary>
    public void Enqueue(in ImageKey key, CachedImage image, bool isAwaited)
    {
        image.IsAwaited = isAwaited;
        image.StripsLeft = Math.Clamp(image.Width * image.Height / StripPixels * 2, 1, image.Height);
        var queue = isAwaited ? _awaited : _inAdvance;
        for (var i = 0; i < image.StripsLeft; i++) queue.Enqueue(StripOf(key, image, i, image.StripsLeft));
    }

    static Strip StripOf(in ImageKey key, CachedImage image, int index, int count) =>
        new(key, image, image.Height * index / count, image.Height * (index + 1) / count);

    /// <summary>Moves an image for which the screen is waiting ahead of those that may never be shown.</summary>
    public void Prioritize(CachedImage image)
    {
        image.IsAwaited = true;
        for (var i = _inAdvance.Count; i > 0; i--)
        {
            var strip = _inAdvance.Dequeue();
            (strip.Image == image ? _awaited : _inAdvance).Enqueue(strip);
        }
    }

    /// <summary>Has the rest of a queued image painted in this frame, because it is already being shown.</summary>
    public void Complete(CachedImage image)
    {
        image.IsDue = true;
        _hasDue = true;
    }

    /// <summary>Paints the new images of this frame.</summary>
    public void PaintNew(WorkerThreads workers)
    {
        _newBytes = 0;
        if (_newImages.Count == 0 && !_hasDue) return;
        foreach (var (key, image) in _newImages)
        {
            // Large images are divided, so that no thread has to wait for the one that paints the largest.
            var strips = Math.Clamp(image.Width * image.Height / StripPixels, 1, workers.Count);
            for (var i = 0; i < strips; i++) _current.Add(StripOf(key, image, i, strips));
        }
        if (_hasDue)
        {
            TakeDue(_awaited);
            TakeDue(_inAdvance);
        }
        _hasDue = false;
        PaintCurrent(workers);
        foreach (var (_, image) in _newImages) image.Finish();
        _newImages.Clear();
    }

    void TakeDue(Queue<Strip> queue)
    {
        for (var i = queue.Count; i > 0; i--)
        {
            var strip = queue.Dequeue();
            if (strip.Image.IsDue) _current.Add(strip);
            else queue.Enqueue(strip);
        }
    }

    /// <summary>Paints queued images for this many milliseconds.</summary>
    public void PaintQueued(WorkerThreads workers, double milliseconds)
    {
        var start = Stopwatch.GetTimestamp();
        while (HasQueued && Stopwatch.GetElapsedTime(start).TotalMilliseconds < milliseconds)
        {
            while (_current.Count < workers.Count && (_awaited.TryDequeue(out var strip) || _inAdvance.TryDequeue(out strip))) _current.Add(strip);
            PaintCurrent(workers);
        }
    }

    void PaintCurrent(WorkerThreads workers)
    {
        workers.Run(_paintStrip, _current.Count);
        foreach (var (_, image, _, _) in _current)
        {
            var wasQueued = image.StripsLeft > 0;
            if (wasQueued && --image.StripsLeft == 0) image.Finish();
        }
        _current.Clear();
    }

    public void ClearQueues()
    {
        _awaited.Clear();
        _inAdvance.Clear();
    }

    public void Clear()
    {
        _newImages.Clear();
        ClearQueues();
    }

    static void Paint(in Strip strip)
    {
        try
        {
            PaintRows(strip.Key, strip.Image, strip.Top, strip.Bottom);
        }
        catch (InvalidDataException error)
        {
            // One broken image must not keep the rest of the screen from being painted.
            Log.Once(LogKind.Error, error.Message);
        }
    }

    static void PaintRows(in ImageKey key, CachedImage image, int top, int bottom)
    {
        using var surface = image.Open();
        var canvas = surface.Canvas;
        canvas.ClipRect(new SKRect(0, top, image.Width, bottom));
        if (key.Tint != Painter.White)
        {
            using var filter = TintFilters.Create(key.Tint, key.Drawing.HasOneColor);
            using var paint = new SKPaint { ColorFilter = filter };
            canvas.SaveLayer(paint);
        }
        canvas.Translate(-image.Left, -image.Top);
        var bounds = key.Matrix.Map(key.Drawing.Bounds);
        if (IsBackground(image, bounds)) canvas.Scale(image.Width / bounds.Width, image.Height / bounds.Height);
        canvas.Concat(key.Matrix.ToSkia());
        key.Drawing.Paint(canvas);
        canvas.RestoreToCount(1);
    }

    /// <summary>
    /// Whether an image is meant to fill the window. Then it must do so to the last pixel. Otherwise, everything below it would be painted, too.
    /// </summary>
    /// <param name="bounds">The exact bounds of the drawing.</param>
    static bool IsBackground(CachedImage image, in SKRect bounds)
    {
        var missingWidth = MathF.Abs(image.Width - bounds.Width);
        var missingHeight = MathF.Abs(image.Height - bounds.Height);
        return image.Width > MinBackgroundWidthPixels
            && missingWidth < ImageCache.MaxEdgeErrorPixels && missingHeight < 2 * ImageCache.MaxEdgeErrorPixels;
    }
}
