namespace Engine;

public enum Overflow
{
    /// <summary>The text extends beyond the rectangle.</summary>
    Grow,

    /// <summary>Smaller letters, until everything fits.</summary>
    Shrink,

    /// <summary>Ends with three dots where there is no more room.</summary>
    Cut,
}

/// <summary>
/// Text in a rectangle of a user interface. The style defines its look; properties that are set after the style
/// override it. Inside the text, &lt;color=#ff4352&gt;, &lt;size=16&gt; and &lt;s&gt; change parts of it.
/// </summary>
public class Text : Visual, IContentSize, IShowsText
{
    string _value = "";
    TextStyle _style = new();
    Color _color = Color.Black;
    TextDrawing? _drawing;
    Material? _material;
    (Vector2 Size, Color Outline, float Width, string Language) _drawnFor;

    public string Value
    {
        get => _value;
        set
        {
            value ??= "";
            if (_value == value) return;
            _value = value;
            Invalidate();
        }
    }

    public TextStyle Style
    {
        get => _style;
        set
        {
            _style = value;
            _color = value.Color;
            _material = null;
            Invalidate();
        }
    }

    public Font Font { get => _style.Face; set => SetStyle(_style with { Font = value }); }
    public float Px { get => _style.Px; set => SetStyle(_style with { Px = value }); }
    public bool Bold { get => _style.Bold; set => SetStyle(_style with { Bold = value, Font = null }); }
    public TextRim Rim { get => _style.Rim; set => SetStyle(_style with { Rim = value }); }

    /// <summary>Whether the rim is grey, for text on a button that can't be pressed now.</summary>
    internal bool IsPale { private get; set { field = value; Invalidate(); } }

    public override Color Color
    {
        get => _color;
        set
        {
            if (_color.Equals(value)) return;
            // If only alpha has changed, the letters needn't be drawn again.
            if (!_color.WithAlpha(1).Equals(value.WithAlpha(1))) _drawing = null;
            _color = value;
        }
    }

    /// <summary>If the material has an outline, that replaces the style's rim.</summary>
    public override Material? Material { get => _material; set => _material = value; }

    public Align Align { get; set { field = value; Invalidate(); } }

    public Overflow Overflow { get; set { field = value; Invalidate(); } }

    /// <summary>The background colour of the text, for a selection.</summary>
    internal Color? SelectionColor { get; set; }

    /// <summary>The height that the text takes at this width.</summary>
    public float PreferredHeight(float width) => Measure(_value, _style, width);

    /// <summary>The width that the text takes without automatic line breaks.</summary>
    public float PreferredWidth => WidthOf(_value);

    /// <summary>The width of other words in the same style.</summary>
    internal float WidthOf(string value) => TextLayout.Of(value, _style, float.PositiveInfinity, 0, Align, Overflow.Grow).Width;

    /// <summary>The height of a text, before any node shows it.</summary>
    public static float Measure(string value, TextStyle style, float width) =>
        value.Length == 0 ? 0 : TextLayout.Of(value, style, width, 0, Align.Left, Overflow.Grow).Height;

    float IContentSize.ContentWidth => _value.Length == 0 ? 0 : MathF.Ceiling(PreferredWidth);
    float IContentSize.ContentHeight(float width) => MathF.Ceiling(PreferredHeight(width));

    protected internal override void OnCreate() => Node.MakeBox();

    private protected virtual (Vector2 Min, Vector2 Max) AvailableArea => Box.Rect;
    private protected virtual float UnitLength => 1;

    /// <summary>Whether no rectangle limits the text.</summary>
    private protected virtual bool IsUnlimited => false;

    internal override void Paint(Painter painter)
    {
        if (_value.Length == 0) return;
        var (min, max) = AvailableArea;
        var outline = _material is { OutlineWidth: > 0 } material ? new TextRim(material.OutlineWidth * 2, material.Outline) : _style.Rim;
        if (IsPale) outline = outline with { Color = GreyOf(outline.Color) };
        var made = (max - min, outline.Color, outline.Width, TextTables.Language.Code());
        if (_drawing is null || made != _drawnFor)
        {
            _drawing = new(LayOut(), _color.WithAlpha(1), outline);
            _drawnFor = made;
        }
        var (from, to) = AreaOf(_drawing.Layout);
        if (SelectionColor is { } marker) painter.Fill(from, to, marker);
        painter.Draw(_drawing, new(UnitLength, 0, 0, -UnitLength, from.X, to.Y), Color.White.WithAlpha(_color.Alpha));
    }

    /// <summary>The part of the rectangle that the lines cover. For a single line, the room above and below the letters isn't included.</summary>
    public (Vector2 Min, Vector2 Max) CoveredArea
    {
        get
        {
            var (min, max) = AreaOf(LayOut());
            var spare = new Vector2(0, (max.Y - min.Y - LayoutResult.Size.Y * UnitLength) / 2);
            return (min + spare, max - spare);
        }
    }

    (Vector2 Min, Vector2 Max) AreaOf(TextLayout layout)
    {
        var (min, max) = AvailableArea;
        var block = new Vector2(layout.Width, layout.Height) * UnitLength;
        var left = (min.X + max.X - block.X) / 2;
        if (Align.HasFlag(Align.Left)) left = min.X;
        else if (Align.HasFlag(Align.Right)) left = max.X - block.X;
        var top = (min.Y + max.Y + block.Y) / 2;
        if (Align.HasFlag(Align.Top)) top = max.Y;
        else if (Align.HasFlag(Align.Bottom)) top = min.Y + block.Y;
        return (new(left, top - block.Y), new(left + block.X, top));
    }

    /// <summary>
    /// The size of the letters as a fraction of the requested one, and the size of the
    /// text. For a single line, the room above and below the letters isn't included.
    /// </summary>
    internal (float Scale, Vector2 Size) LayoutResult
    {
        get
        {
            var layout = LayOut();
            return (layout.Scale, new(layout.Width, layout.Lines.Count == 1 ? _style.Px * layout.Scale : layout.Height));
        }
    }

    static Color GreyOf(Color color)
    {
        var light = .3f * color.Red + .59f * color.Green + .11f * color.Blue;
        return new(light * 1.06f, light, light * .92f, color.Alpha);
    }

    /// <summary>Lays out the text within its rectangle, as far as that limits it.</summary>
    TextLayout LayOut()
    {
        var (min, max) = AvailableArea;
        var room = IsUnlimited ? new(float.PositiveInfinity) : (max - min) / UnitLength;
        return TextLayout.Of(_value, _style, room.X, room.Y, Align, Overflow);
    }

    void SetStyle(TextStyle style)
    {
        _style = style;
        Invalidate();
    }

    void Invalidate()
    {
        _drawing = null;
        if (Node?.Box is not { } box) return;
        if (box.FitsContent || box.FillsWidth || box.FillsHeight) PendingLayouts.Invalidate(Node);
    }
}
