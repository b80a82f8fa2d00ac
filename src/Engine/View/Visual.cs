namespace Engine;

/// <summary>What a node shows: an image, a text, particles. If disabled, it shows nothing, but the node keeps its place.</summary>
public abstract class Visual : Component
{
    /// <summary>The maximum number of frames for which <see cref="WaitsForImage"/> keeps the previous image.</summary>
    const int MaxWaitingFrames = 10;

    Matrix3x2 _lastSizeAndRotation;
    Vector2 _lastPosition;
    uint _lastStamp, _lastTint;

    /// <summary>Multiplies the colours of what is shown. A picture of a single colour takes on this colour instead, unless this is white.</summary>
    public virtual Color Color { get; set; } = Color.White;
    public virtual Material? Material { get; set; }

    /// <summary>Things of a later sorting layer lie in front, whatever their place.</summary>
    public string? SortLayer { get; set { field = value; SortRank = Layers.Order(value); } }

    /// <summary>Within a sorting layer: the higher, the further in front.</summary>
    public int Order { get; set; }

    /// <summary>
    /// Whether it is shown from a smaller image, which takes a fraction of the time to
    /// paint and move. For rays and glows that fade out, and so have no sharp edges.
    /// </summary>
    public bool Soft { get; set; }

    /// <summary>
    /// Whether a new sprite is shown only when its image is ready, a few
    /// frames later, so that a change of expression doesn't hold up the frame.
    /// </summary>
    public bool WaitsForImage { get; set; }

    /// <summary>How the masks of its sort group affect it.</summary>
    public MaskMode Mask { get; set; }

    internal int SortRank { get; private set; }

    /// <summary>How it has moved since the last frame.</summary>
    internal Motion Motion { get; private set; } = Motion.New;

    /// <summary>How far it has moved since the last frame, in world units.</summary>
    internal Vector2 MovedBy { get; private set; }

    /// <summary>The last frame in which it was shown completely, or would have been without a <see cref="Display.Cover"/>.</summary>
    internal long LastDrawnFrame { get; set; } = -2;

    /// <summary>
    /// The last frame in which it should have been visible, whether its images
    /// were ready or not. <see cref="VisibleSinceFrame"/> is the first such frame in a row.
    /// </summary>
    internal long LastVisibleFrame { get; set; } = -2;
    internal long VisibleSinceFrame { get; set; }

    /// <summary>Whether the colour is that of the last frame.</summary>
    internal bool IsColorSteady { get; private set; } = true;

    /// <summary>The texture that it shows, if it shows one.</summary>
    internal virtual Texture? ShownTexture => null;

    /// <summary>The drawing that is shown until the new one is ready, or null.</summary>
    (Drawing Drawing, Matrix3x2 Place)? _previous;
    long _previousUntilFrame;

    /// <summary>Keeps the previous drawing visible until the new one is ready, if <see cref="WaitsForImage"/> is set.</summary>
    private protected void KeepShowing(Drawing? drawing, in Matrix3x2 place)
    {
        if (!WaitsForImage || drawing is null || _lastStamp == 0) return;
        _previous ??= (drawing, place);
        _previousUntilFrame = Time.Frame + MaxWaitingFrames;
    }

    /// <summary>Shows a drawing, or the previous one while its image isn't ready.</summary>
    private protected void DrawWhenReady(Painter painter, Drawing drawing, Matrix3x2 place, Color color, SkiaSharp.SKRect? part = null)
    {
        if (_previous is { } previous)
        {
            if (Time.Frame < _previousUntilFrame && !painter.IsReady(drawing, place)) (drawing, place) = previous;
            else _previous = null;
        }
        painter.Draw(drawing, place, color, part);
    }

    /// <summary>Adds what is visible to the painter. Must not change anything that other code can see.</summary>
    internal abstract void Paint(Painter painter);

    /// <summary>Compares position and colour with those of the last frame.</summary>
    /// <param name="stamp">A number that changes whenever the position, size or rotation does.</param>
    internal void Track(in Matrix3x2 world, uint stamp)
    {
        var tint = Color.Bits & 0xffffff;
        IsColorSteady = tint == _lastTint || _lastStamp == 0;
        _lastTint = tint;
        MovedBy = world.Translation - _lastPosition;
        _lastPosition = world.Translation;
        if (stamp == _lastStamp)
        {
            Motion = Motion.Rests;
            return;
        }
        var sizeAndRotation = world with { Translation = Vector2.Zero };
        if (_lastStamp == 0) Motion = Motion.New;
        else Motion = sizeAndRotation == _lastSizeAndRotation ? Motion.Slides : Motion.Turns;
        _lastSizeAndRotation = sizeAndRotation;
        _lastStamp = stamp;
    }

    protected internal override void OnShow()
    {
        _lastStamp = 0;
        _previous = null;
    }
}

/// <summary>How a visual has moved since the last frame. A change of size counts as turning.</summary>
enum Motion : byte { New, Rests, Slides, Turns }
