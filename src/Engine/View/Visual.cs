namespace Engine;

/// <summary>What a node shows: an image, a text, particles. If disabled, it shows nothing, but the node keeps its place.</summary>
public abstract class Visual : Component
{
    /// <summary>The maximum number of frames for which <see cref="WaitsForImage"/> keeps the previous image.</summary>
    const int LongestPatience = 10;

    Matrix3x2 _linear;
    Vector2 _place;
    uint _stamp, _tint;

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
    internal Vector2 Slide { get; private set; }

    /// <summary>The last frame in which it was shown completely, or would have been without a <see cref="Display.Cover"/>.</summary>
    internal long LastDrawnFrame { get; set; } = -2;

    /// <summary>
    /// The last frame in which it should have been visible, whether its images
    /// were ready or not. <see cref="VisibleSinceFrame"/> is the first such frame in a row.
    /// </summary>
    internal long LastVisibleFrame { get; set; } = -2;
    internal long VisibleSinceFrame { get; set; }

    /// <summary>Whether the colour is that of the last frame.</summary>
    internal bool ColorRests { get; private set; } = true;

    /// <summary>The texture that it shows, if it shows one.</summary>
    internal virtual Texture? Pixels => null;

    (Drawing Drawing, Matrix3x2 Place)? _before;
    long _latest;

    /// <summary>Keeps the previous drawing visible until the new one is ready, if <see cref="WaitsForImage"/> is set.</summary>
    private protected void Leave(Drawing? drawing, in Matrix3x2 place)
    {
        if (!WaitsForImage || drawing is null || _stamp == 0) return;
        _before ??= (drawing, place);
        _latest = Time.Frame + LongestPatience;
    }

    /// <summary>Shows a drawing, or the previous one while its image isn't ready.</summary>
    private protected void Show(Painter painter, Drawing drawing, Matrix3x2 place, Color color, SkiaSharp.SKRect? part = null)
    {
        if (_before is { } old)
        {
            if (Time.Frame < _latest && !painter.IsReady(drawing, place)) (drawing, place) = old;
            else _before = null;
        }
        painter.Draw(drawing, place, color, part);
    }

    /// <summary>Adds what is visible to the painter. Must not change anything that other code can see.</summary>
    internal abstract void Paint(Painter painter);

    internal void Track(in Matrix3x2 world, uint stamp)
    {
        var tint = Color.Bits & 0xffffff;
        ColorRests = tint == _tint || _stamp == 0;
        _tint = tint;
        Slide = world.Translation - _place;
        _place = world.Translation;
        if (stamp == _stamp)
        {
            Motion = Motion.Rests;
            return;
        }
        var linear = world with { Translation = Vector2.Zero };
        if (_stamp == 0) Motion = Motion.New;
        else Motion = linear == _linear ? Motion.Slides : Motion.Turns;
        _linear = linear;
        _stamp = stamp;
    }

    protected internal override void OnShow()
    {
        _stamp = 0;
        _before = null;
    }
}

/// <summary>How a visual has moved since the last frame. A change of size counts as turning.</summary>
enum Motion : byte { New, Rests, Slides, Turns }
