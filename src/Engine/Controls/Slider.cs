namespace Engine;

/// <summary>
/// A value from 0 to <see cref="Max"/>, set by dragging or by code; <see cref="Changed"/> reports both. A node below named "fill"
/// extends up to the value, one named "knob" lies at it. A slider that is higher than wide runs from the top down.
/// </summary>
public sealed class Slider : Control, IPointerTarget
{
    /// <summary>How far beside its middle a knob can be grabbed, however thin it is. Lists leave about as much room for their scroll bars.</summary>
    const float GrabReach = 12;

    /// <summary>The length of a scroll bar's knob, however long the list is.</summary>
    const float ShortestKnob = 24;

    Subject<float>? _changed, _released;
    Box? _fill, _knob;

    /// <summary>How far from the middle of the knob the player holds it.</summary>
    float _gripOffset;

    public float Max { get; set { field = value; Value = Value; } } = 1;
    public bool WholeNumbers { get; set; }

    public float Value
    {
        get;
        set
        {
            value = Math.Clamp(WholeNumbers ? MathF.Round(value) : value, 0, Max);
            if (float.IsNaN(value)) value = 0;
            var changed = field != value;
            field = value;
            ShowValue();
            if (changed) _changed?.OnNext(value);
        }
    }

    public Observable<float> Changed => _changed ??= new Subject<float>().AddTo(this);

    /// <summary>Emits the current value first, then each change.</summary>
    public Observable<float> ValueStream => Observable.Defer(() => Changed.Prepend(Value));

    /// <summary>Emits the value when the player releases the slider.</summary>
    public Observable<float> Released => _released ??= new Subject<float>().AddTo(this);

    /// <summary>The length of the knob as a fraction of the slider, for scroll bars; 0 = the knob keeps its own size.</summary>
    internal float KnobFraction { get; set { field = value; ShowValue(); } }

    float Fraction => Max > 0 ? Value / Max : 0;

    bool IsUpright => Box.Size is var size && size.Y > size.X;

    /// <summary>The positions of the knob's middle at 0 and at <see cref="Max"/>.</summary>
    (float Start, float End) Ends
    {
        get
        {
            var (min, max) = Box.Rect;
            var knob = _knob?.Size / 2 ?? Vector2.Zero;
            return IsUpright ? (max.Y - knob.Y, min.Y + knob.Y) : (min.X + knob.X, max.X - knob.X);
        }
    }

    float KnobMiddle => float.Lerp(Ends.Start, Ends.End, Fraction);

    bool IsOnKnob(Vector2 point)
    {
        if (_knob is null) return false;
        var (min, max) = Box.Rect;
        var middle = (min + max) / 2;
        if (IsUpright) middle.Y = KnobMiddle;
        else middle.X = KnobMiddle;
        var away = Vector2.Abs(point - middle);
        var reach = Vector2.Max(_knob.Size / 2, IsUpright ? new(GrabReach, 0) : new(0, GrabReach));
        return away.X <= reach.X && away.Y <= reach.Y;
    }

    protected internal override void OnCreate()
    {
        _fill = Node.Find("fill")?.Box;
        _knob = Node.Find("knob")?.Box;
        Box.Resized.Subscribe(_ => ShowValue()).AddTo(this);
        ShowValue();
    }

    private protected override bool TakesTapsAt(Vector2 local) => base.TakesTapsAt(local) || IsOnKnob(local);

    bool IPointerTarget.Listens(PointerKind kind) => kind is not (PointerKind.Click or PointerKind.Wheel);

    void IPointerTarget.Handle(PointerEvent e)
    {
        if (!Enabled || !IsInteractable) return;
        switch (e.Kind)
        {
            case PointerKind.Down or PointerKind.Drag:
                IsPressed = true;
                if (Node.ShownBy is not { } camera || !Box.ToLocal(e.Position, camera, out var point)) break;
                var at = IsUpright ? point.Y : point.X;
                if (e.Kind == PointerKind.Drag) MoveKnobTo(at - _gripOffset);
                // Hardly anybody presses the knob exactly in its middle. It must not jump there.
                else if (IsOnKnob(point)) _gripOffset = at - KnobMiddle;
                else
                {
                    _gripOffset = 0;
                    MoveKnobTo(at);
                }
                break;
            case PointerKind.Up when IsPressed:
                IsPressed = false;
                _released?.OnNext(Value);
                break;
        }
    }

    void MoveKnobTo(float middle)
    {
        var (start, end) = Ends;
        if (start != end) Value = Math.Clamp((middle - start) / (end - start), 0, 1) * Max;
    }

    void ShowValue()
    {
        if (!IsCreated) return;
        var fraction = Fraction;
        if (_fill is not null)
        {
            if (IsUpright)
            {
                _fill.AnchorMin = new(0, 1 - fraction);
                _fill.AnchorMax = Vector2.One;
            }
            else
            {
                _fill.AnchorMin = Vector2.Zero;
                _fill.AnchorMax = new(fraction, 1);
            }
            _fill.Delta = Vector2.Zero;
            _fill.Anchored = Vector2.Zero;
            _fill.Node.Active = fraction > 0;
        }
        if (_knob is null) return;
        var size = Box.Size;
        if (IsUpright)
        {
            if (KnobFraction > 0) _knob.Height = MathF.Max(ShortestKnob, size.Y * KnobFraction);
            _knob.AnchorMin = _knob.AnchorMin with { Y = 1 };
            _knob.AnchorMax = _knob.AnchorMax with { Y = 1 };
            _knob.Pivot = new(.5f, 1);
            _knob.Anchored = new(0, -fraction * (size.Y - _knob.Height));
        }
        else
        {
            if (KnobFraction > 0) _knob.Width = MathF.Max(ShortestKnob, size.X * KnobFraction);
            _knob.AnchorMin = _knob.AnchorMin with { X = 0 };
            _knob.AnchorMax = _knob.AnchorMax with { X = 0 };
            _knob.Pivot = new(0, .5f);
            _knob.Anchored = new(fraction * (size.X - _knob.Width), 0);
        }
    }
}
