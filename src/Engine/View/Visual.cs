namespace Engine;

/// <summary>What a node shows: a picture, words, particles. Disabled, it shows nothing and keeps its place.</summary>
public abstract class Visual : Component
{
    /// <summary>Frames.</summary>
    const int LongestPatience = 10;

    Matrix3x2 _linear;
    Vector2 _place;
    uint _stamp, _tint;

    /// <summary>Multiplies the colours of what is shown; in a picture of a single colour it replaces that.</summary>
    public virtual Color Color { get; set; } = Color.White;
    public virtual Material? Material { get; set; }

    /// <summary>Things of a later sorting layer lie in front, whatever their place.</summary>
    public string? SortLayer { get; set { field = value; SortRank = Layers.Order(value); } }

    /// <summary>Within a sorting layer: the higher, the further in front.</summary>
    public int Order { get; set; }

    /// <summary>
    /// Rays and glows that fade away have no edges to keep sharp: they are shown from a small image, which is painted and moved in a
    /// fraction of the time.
    /// </summary>
    public bool Soft { get; set; }

    /// <summary>
    /// Another sprite takes over only when its image is ready, a few frames later: who pulls a face must not hold up everybody.
    /// </summary>
    public bool Patient { get; set; }

    /// <summary>What the masks around do to it.</summary>
    public MaskMode Mask { get; set; }

    internal int SortRank { get; private set; }

    /// <summary>Since the last frame.</summary>
    internal Motion Motion { get; private set; } = Motion.New;

    /// <summary>How far it has come since then.</summary>
    internal float Slide { get; private set; }

    /// <summary>The frame in which all of it was there last.</summary>
    internal long SeenIn { get; set; } = -2;

    /// <summary>The frame in which it was to be seen last, whether its images were ready or not, and since when it is.</summary>
    internal long ShownIn { get; set; } = -2;
    internal long BeganIn { get; set; }

    /// <summary>Whether the colour is that of the last frame.</summary>
    internal bool ColorRests { get; private set; } = true;

    /// <summary>The texture that it shows, if it shows one.</summary>
    internal virtual Texture? Pixels => null;

    (Drawing Drawing, Matrix3x2 Place)? _before;
    long _latest;

    /// <summary>What was shown until now goes on for a while.</summary>
    private protected void Leave(Drawing? drawing, in Matrix3x2 place)
    {
        if (!Patient || drawing is null || _stamp == 0) return;
        _before ??= (drawing, place);
        _latest = Time.Frame + LongestPatience;
    }

    /// <summary>Shows a drawing, or what was there before while its image gets ready.</summary>
    private protected void Show(Painter painter, Drawing drawing, Matrix3x2 place, Color color, SkiaSharp.SKRect? part = null)
    {
        if (_before is { } old)
        {
            if (Time.Frame < _latest && !painter.IsReady(drawing, place)) (drawing, place) = old;
            else _before = null;
        }
        painter.Draw(drawing, place, color, part);
    }

    /// <summary>Hands what is to be seen to the painter. Changes nothing that others see.</summary>
    internal abstract void Paint(Painter painter);

    internal void Track(in Matrix3x2 world, uint stamp)
    {
        var tint = Color.Bits & 0xffffff;
        ColorRests = tint == _tint || _stamp == 0;
        _tint = tint;
        Slide = (world.Translation - _place).Length();
        _place = world.Translation;
        if (stamp == _stamp)
        {
            Motion = Motion.Rests;
            return;
        }
        var linear = world with { Translation = Vector2.Zero };
        Motion = _stamp == 0 ? Motion.New : linear == _linear ? Motion.Slides : Motion.Turns;
        (_linear, _stamp) = (linear, stamp);
    }

    protected internal override void OnShow() => (_stamp, _before) = (0, null);
}

/// <summary>How a thing has moved since the last frame; size counts as turning.</summary>
enum Motion : byte { New, Rests, Slides, Turns }
