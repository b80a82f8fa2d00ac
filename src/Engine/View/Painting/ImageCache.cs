namespace Engine;

/// <summary>
/// The cache of painted images, shared by all visuals that show the same drawing. Painting the drawings in each frame would take twenty
/// times as long. Images are kept as long as there is room, so that what appears only now and then isn't painted again each time.
/// </summary>
sealed class ImageCache
{
    /// <summary>The maximum width and height of an image.</summary>
    public const int MaxSidePixels = 4096;

    /// <summary>How far the edge of an image may be from its exact position without anybody seeing it.</summary>
    public const float MaxEdgeErrorPixels = .2f;

    /// <summary>How many times too large or too small an image may be while something moves, without anybody seeing it.</summary>
    const float MaxScaleInMotion = 1.25f;

    /// <summary>The area below which painting an image takes less time than looking for another one to show.</summary>
    const int SmallImagePixels = 8 << 10;

    /// <summary>The memory that is freed per frame: returning more to the system takes milliseconds.</summary>
    const int MaxFreedBytesPerFrame = 4 << 20;

    const int FramesPerSecond = 60;

    /// <summary>How long an image is kept at least after it was last shown.</summary>
    const int ShownLifetimeFrames = FramesPerSecond;

    /// <summary>How long an image that was requested in advance is kept if it isn't shown.</summary>
    const int PreparedLifetimeFrames = 120 * FramesPerSecond;

    readonly Dictionary<ImageKey, CachedImage> _images = [];
    readonly ImagePainter _painter = new();

    /// <summary>The images that can be freed, the oldest last. The list is made once per second.</summary>
    readonly List<CachedImage> _expired = [];
    long _totalBytes, _frame;

    public int Count => _images.Count(static known => known.Value.Matrix == known.Key.Matrix);

    /// <summary>Whether images are being requested in advance: they aren't shown yet, and are painted bit by bit in frames that have time for it.</summary>
    public bool IsPreparing { get; set; }

    /// <summary>
    /// Whether something hides the picture for which images are requested in advance. They are then requested
    /// again in each frame until the picture is visible, so they needn't be kept longer than others.
    /// </summary>
    public bool IsCovered { get; set; }

    /// <inheritdoc cref="ImagePainter.IsBusy"/>
    public bool IsBusy => _painter.IsBusy;

    /// <summary>Whether all images that were requested in advance are ready.</summary>
    public bool HasPreparedAll => !_painter.HasQueued;

    /// <summary>
    /// Returns the image of a drawing under this matrix, ignoring its position. Unless it is
    /// only requested in advance, it is painted by <see cref="PaintNew"/> at the latest.
    /// </summary>
    /// <param name="matrix">Is set to the matrix of the returned image, which can have another size.</param>
    /// <param name="maxPlaceholderScale">
    /// How many times too large or too small a placeholder may be: another image of the same drawing, which is returned while a large
    /// new one is painted during the next frames. If there is none, or if this is 1, the new one is painted in this frame.
    /// </param>
    /// <param name="isMoving">Whether the image will be transformed anyway, so that one of nearly the same size is good enough.</param>
    public CachedImage Get(Drawing drawing, ref Matrix3x2 matrix, uint tint, float maxPlaceholderScale = 1, bool isMoving = false)
    {
        var key = new ImageKey(drawing, matrix, tint);
        var image = isMoving ? FindForMotion(key) : FindExact(key);
        var isReady = image is { StripsLeft: 0 };
        var canWait = maxPlaceholderScale > 1 && !IsPreparing;
        if (!isReady && canWait && FindSimilar(key, maxPlaceholderScale) is { } placeholder)
        {
            PaintSoon(key, image);
            matrix = placeholder.Matrix;
            placeholder.LastRequestFrame = _frame;
            placeholder.IsForLater = false;
            return placeholder;
        }
        if (image is null)
        {
            image = Create(key);
            if (IsPreparing) _painter.Enqueue(key, image, isAwaited: false);
            else _painter.Add(key, image);
        }
        matrix = image.Matrix;
        if (!IsPreparing && image.StripsLeft > 0) _painter.Complete(image);
        image.LastRequestFrame = _frame;
        image.IsForLater = IsPreparing && !IsCovered;
        return image;
    }

    /// <summary>Whether <see cref="Get"/> can be called without holding up the frame. If not, the image is requested.</summary>
    /// <param name="waitsForSmall">Whether to wait for small images, too. Otherwise they always count as ready, as painting them takes little time.</param>
    public bool IsReady(Drawing drawing, in Matrix3x2 matrix, uint tint, float maxPlaceholderScale, bool waitsForSmall = false)
    {
        var key = new ImageKey(drawing, matrix, tint);
        var image = _images.GetValueOrDefault(key);
        if (image is { StripsLeft: 0 }) return true;
        if (!waitsForSmall && IsSmall(key)) return true;
        if (FindSimilar(key, maxPlaceholderScale) is not null) return true;
        PaintSoon(key, image);
        return false;
    }

    /// <summary>Returns the image of exactly this size, or null. While something moved, a similar image may have been stored for the key.</summary>
    CachedImage? FindExact(in ImageKey key) => _images.TryGetValue(key, out var image) && image.Matrix == key.Matrix ? image : null;

    /// <summary>Returns the image for something that moves, or null. If there is only a similar one, it is stored for this key, too.</summary>
    CachedImage? FindForMotion(in ImageKey key)
    {
        if (_images.TryGetValue(key, out var image)) return image;
        var similar = FindSimilar(key, MaxScaleInMotion, isUpright: key.M11 != 0);
        if (similar is not null) _images[key] = similar;
        return similar;
    }

    /// <summary>Returns the image of the same drawing and tint that is nearest in size, or null. It searches all images, as it is rarely needed.</summary>
    /// <param name="isUpright">True for an upright image, false for one that is turned by 90 degrees, null for any rotation.</param>
    CachedImage? FindSimilar(in ImageKey key, float maxScale, bool? isUpright = null)
    {
        if (IsSmall(key)) return null;
        var area = MathF.Abs(key.Matrix.GetDeterminant());
        CachedImage? found = null;
        // Areas differ by the square of the scale.
        var smallestDifference = 2 * MathF.Log(maxScale);
        foreach (var (other, image) in _images)
        {
            if (image.StripsLeft > 0 && !IsPreparing) continue;
            if (other.Tint != key.Tint || !other.Drawing.Equals(key.Drawing)) continue;
            if (isUpright == (image.Matrix.M11 == 0)) continue;
            var difference = MathF.Abs(MathF.Log(area / MathF.Max(1e-6f, MathF.Abs(image.Matrix.GetDeterminant()))));
            if (difference < smallestDifference)
            {
                found = image;
                smallestDifference = difference;
            }
        }
        return found;
    }

    static bool IsSmall(in ImageKey key)
    {
        var bounds = key.Drawing.Bounds;
        return bounds.Width * bounds.Height * MathF.Abs(key.Matrix.GetDeterminant()) < SmallImagePixels;
    }

    /// <summary>Has an image painted in the next frames, before those that were only requested in advance.</summary>
    /// <param name="image">Null if there is none yet.</param>
    void PaintSoon(in ImageKey key, CachedImage? image)
    {
        if (image is null) _painter.Enqueue(key, Create(key), isAwaited: true);
        else if (!image.IsAwaited) _painter.Prioritize(image);
    }

    /// <summary>Adds an image that isn't painted yet.</summary>
    CachedImage Create(in ImageKey key)
    {
        var bounds = key.Matrix.Map(key.Drawing.Bounds);
        var left = (int)MathF.Floor(bounds.Left);
        var top = (int)MathF.Floor(bounds.Top);
        // No extra column or row for a difference that can't be seen.
        var width = Math.Clamp((int)MathF.Ceiling(bounds.Right - MaxEdgeErrorPixels) - left, 1, MaxSidePixels);
        var height = Math.Clamp((int)MathF.Ceiling(bounds.Bottom - MaxEdgeErrorPixels) - top, 1, MaxSidePixels);
        var image = new CachedImage(key.Matrix, left, top, width, height)
        {
            TintedDrawing = key.Tint == Painter.White ? null : key.Drawing, LastRequestFrame = _frame,
        };
        _images[key] = image;
        _totalBytes += image.Bytes;
        return image;
    }

    /// <inheritdoc cref="ImagePainter.PaintNew"/>
    public void PaintNew(WorkerThreads workers) => _painter.PaintNew(workers);

    /// <inheritdoc cref="ImagePainter.PaintQueued"/>
    public void PaintQueued(WorkerThreads workers, double milliseconds) => _painter.PaintQueued(workers, milliseconds);

    /// <summary>
    /// Must be called once per frame. Frees the images that haven't been shown for the
    /// longest time if all together take more than this number of bytes, a few in each frame.
    /// </summary>
    public void FreeExpired(long maxBytes)
    {
        if (++_frame % FramesPerSecond == 0) ListExpired(maxBytes);
        // Free more than necessary, so that there is nothing to do in the next second.
        var targetBytes = Math.Max(_totalBytes - MaxFreedBytesPerFrame, maxBytes * 3 / 4);
        var isAnyFreed = false;
        for (; _expired.Count > 0 && _totalBytes > targetBytes; _expired.RemoveAt(_expired.Count - 1))
        {
            var image = _expired[^1];
            // It may have been freed or shown again since the list was made.
            if (image.IsDisposed || !IsExpired(image)) continue;
            Free(image);
            isAnyFreed = true;
        }
        if (!isAnyFreed) return;
        // Several keys can share an image.
        foreach (var (key, image) in _images)
            if (image.IsDisposed) _images.Remove(key);
    }

    void ListExpired(long maxBytes)
    {
        _expired.Clear();
        if (_totalBytes <= maxBytes) return;
        foreach (var image in _images.Values)
            if (IsExpired(image)) _expired.Add(image);
        _expired.Sort(static (a, b) => b.LastRequestFrame.CompareTo(a.LastRequestFrame));
    }

    bool IsExpired(CachedImage image)
    {
        var lifetime = image.IsForLater ? PreparedLifetimeFrames : ShownLifetimeFrames;
        return image.LastRequestFrame < _frame - lifetime && image.StripsLeft == 0;
    }

    void Free(CachedImage image)
    {
        _totalBytes -= image.Bytes;
        image.Dispose();
    }

    /// <summary>
    /// Called when the window's size has changed. Images that were requested for its old size won't be shown: those that aren't
    /// painted yet never will be, as the new ones would have to wait for them, and the others are freed like any other image.
    /// </summary>
    public void WindowResized()
    {
        _painter.ClearQueues();
        foreach (var (key, image) in _images)
        {
            image.IsForLater = false;
            if (image.StripsLeft == 0) continue;
            _images.Remove(key);
            // Several keys can share an image.
            if (!image.IsDisposed) Free(image);
        }
    }

    public void Clear()
    {
        foreach (var image in _images.Values) image.Dispose();
        _images.Clear();
        _expired.Clear();
        _painter.Clear();
        _totalBytes = 0;
    }
}
