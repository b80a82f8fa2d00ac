namespace Engine;

public enum Movement { Elastic, Clamped }

/// <summary>
/// Shows a part of larger content. It scrolls by dragging, with momentum, by the wheel and by
/// the bar. If disabled, it ignores all three, and code can place the content beyond its ends.
/// </summary>
[Needs(typeof(ClipBox))]
public sealed class ScrollArea : Component, IPointerTarget, ITapTarget
{
    const float SpeedKeptPerSecond = .135f;     // a fraction
    const float StopSpeed = 8;                  // in units per second
    const float UnitsPerNotch = 90;
    const float WheelSeconds = .05f;            // in which it covers about 2/3 of the wheel's distance
    const float SpringFrequency = 27;           // content returns from beyond an end: 3/4 of the way in 0.1 s

    Subject<Unit>? _moved;
    Vector2 _speed, _offset, _draggedSinceUpdate, _shownRange = new(float.NaN);

    /// <summary>Where the wheel has scrolled to, while the content is still moving there.</summary>
    Vector2? _wheelTarget;
    float _reservedLane;
    bool _isHeld, _isUpdatingBar;

    /// <summary>The content that is scrolled. It starts at the upper left corner. By default it is the first child.</summary>
    public Box Content
    {
        get => field ??= PutAtStart(Node.Children.FirstOrDefault()?.MakeBox() ?? Node.Create("content", Node).MakeBox());
        set => field = PutAtStart(value);
    }

    public bool Horizontal { get; set; }
    public bool Vertical { get; set; } = true;
    public Movement Movement { get; set; }
    public Slider? Bar { get; set; }

    /// <summary>The width that the content leaves free for the bar on its right, while that is visible.</summary>
    public float BarLane { get; set; }

    /// <summary>
    /// Emits whenever the content has moved. If all of it fits, there is nothing to scroll:
    /// then this emits only if code moves the content while the area is disabled.
    /// </summary>
    public Observable<Unit> Moved => _moved ??= new Subject<Unit>().AddTo(this);

    /// <summary>How far the content can be scrolled: its size minus that of the visible part.</summary>
    public Vector2 Range => Vector2.Max(Vector2.Zero, Content.Size - Box.Size);

    /// <summary>Distance from the start, in units: to the right and down.</summary>
    public Vector2 Offset
    {
        get => _offset;
        set
        {
            Stop();
            Move(Enabled ? ClampToRange(value) : value);
        }
    }

    /// <summary>1 at the top or left, 0 at the end.</summary>
    public float Position
    {
        get
        {
            var range = AlongAxis(Range);
            return range <= 0 ? 1 : 1 - AlongAxis(_offset) / range;
        }
        set => Offset = Vertical ? _offset with { Y = (1 - value) * Range.Y } : _offset with { X = (1 - value) * Range.X };
    }

    /// <summary>Whether the content rolls by so fast that nobody can aim at a part of it. A tap then only stops it.</summary>
    public bool IsTooFastToHit
    {
        get
        {
            if (!Enabled || _isHeld) return false;
            var isFast = _speed.Length() * Pointers.ReactionSeconds > Pointers.FingerWidth;
            return isFast && AllowedOffset(_offset + _speed) != _offset;
        }
    }

    protected internal override void OnCreate()
    {
        _ = Content;
        Bar?.Changed.Subscribe(value =>
        {
            if (!_isUpdatingBar && Enabled) Position = 1 - value;
        }).AddTo(this);
    }

    // While inactive it gets no events, not even the release of the finger.
    protected internal override void OnHide()
    {
        _isHeld = false;
        _draggedSinceUpdate = Vector2.Zero;
    }

    protected internal override void OnUpdate()
    {
        var range = Range;
        if (_shownRange != range)
        {
            _shownRange = range;
            if (Enabled && !_isHeld) Move(ClampToRange(_offset));
            ShowBar();
        }
        if (!Enabled) return;
        if (Time.RealDelta == 0) return;
        // Track the speed even while the finger rests, so that lifting it then doesn't throw the content.
        if (_isHeld || _draggedSinceUpdate != Vector2.Zero)
        {
            var newestWeight = 1 - MathF.Pow(.5f, Time.RealDelta * 60);
            _speed = ClampToRange(_offset) == _offset ? Vector2.Lerp(_speed, _draggedSinceUpdate / Time.RealDelta, newestWeight) : Vector2.Zero;
        }
        _draggedSinceUpdate = Vector2.Zero;
        if (_isHeld)
        {
            _wheelTarget = null;
            return;
        }
        if (ClampToRange(_offset) != _offset)
        {
            SpringBack();
            return;
        }
        if (_speed == Vector2.Zero && _wheelTarget is null) return;
        // A press inside the area stops the movement, even if a row has taken the press.
        if (Input.WentDown && Node.ShownBy is { } camera && Box.Contains(Input.Position, camera))
        {
            Stop();
            return;
        }
        if (_wheelTarget is { } target)
        {
            FollowWheel(ClampToRange(target));
            return;
        }
        _speed *= MathF.Pow(SpeedKeptPerSecond, Time.RealDelta);
        if (_speed.Length() < StopSpeed) _speed = Vector2.Zero;
        else Move(AllowedOffset(_offset + _speed * Time.RealDelta));
    }

    void FollowWheel(Vector2 to)
    {
        var next = Vector2.Lerp(_offset, to, 1 - MathF.Exp(-Time.RealDelta / WheelSeconds));
        if (Vector2.Distance(next, to) < .2f)
        {
            next = to;
            _wheelTarget = null;
        }
        Move(next);
    }

    /// <summary>Brakes content that has gone beyond an end, and moves it back: a critically damped spring, which doesn't swing.</summary>
    void SpringBack()
    {
        var end = ClampToRange(_offset);
        var time = Time.RealDelta;
        var beyond = _offset - end;
        var decay = MathF.Exp(-SpringFrequency * time);
        var push = _speed + SpringFrequency * beyond;
        _speed = (_speed - SpringFrequency * time * push) * decay;
        var next = end + (beyond + push * time) * decay;
        if (Vector2.Distance(next, end) < .5f && _speed.Length() < StopSpeed)
        {
            next = end;
            _speed = Vector2.Zero;
        }
        Move(next);
    }

    void Stop()
    {
        _speed = Vector2.Zero;
        _wheelTarget = null;
    }

    bool ITapTarget.TakesTaps => Enabled;
    bool ITapTarget.IsHit(Vector2 local, in Ray ray) => Box.ContainsLocal(local);

    bool IPointerTarget.Listens(PointerKind kind) => kind switch
    {
        PointerKind.Click => false,
        PointerKind.Wheel => Enabled && AlongAxis(Range) > 0,
        _ => Enabled,
    };

    void IPointerTarget.Handle(PointerEvent e)
    {
        var moved = new Vector2(Horizontal ? -e.Delta.X : 0, Vertical ? e.Delta.Y : 0);
        switch (e.Kind)
        {
            case PointerKind.Down or PointerKind.BeginDrag:
                _isHeld = true;
                Stop();
                break;
            case PointerKind.Drag:
                _draggedSinceUpdate += moved;
                var to = _offset + moved;
                // Beyond an end the content follows at half the finger's speed.
                if (ClampToRange(to) != to) to = _offset + moved / 2;
                Move(AllowedOffset(to));
                break;
            case PointerKind.Up or PointerKind.EndDrag:
                _isHeld = false;
                break;
            case PointerKind.Wheel:
                var step = Vertical ? new Vector2(0, -e.Delta.Y) : new Vector2(e.Delta.X - e.Delta.Y, 0);
                _speed = Vector2.Zero;
                _wheelTarget = ClampToRange((_wheelTarget ?? _offset) + step * UnitsPerNotch);
                break;
        }
    }

    static Box PutAtStart(Box content)
    {
        var right = content.FillsWidth ? 1 : 0;
        content.AnchorMin = new(0, 1);
        content.AnchorMax = new(right, 1);
        content.Pivot = new(0, 1);
        content.Anchored = Vector2.Zero;
        return content;
    }

    void Move(Vector2 offset)
    {
        if (offset == _offset) return;
        _offset = offset;
        Content.Anchored = new(-offset.X, offset.Y);
        ShowBar();
        if (AlongAxis(Range) > 0 || !Enabled) _moved?.OnNext(Unit.Default);
    }

    internal void ShowBar()
    {
        if (Bar is null) return;
        var range = AlongAxis(Range);
        Bar.Node.Active = range > .5f;
        ReserveLane(range > .5f ? BarLane : 0);
        if (range <= .5f) return;
        _isUpdatingBar = true;
        Bar.KnobFraction = AlongAxis(Box.Size) / AlongAxis(Content.Size);
        Bar.Value = AlongAxis(_offset) / range;
        _isUpdatingBar = false;
    }

    /// <summary>
    /// Makes the content narrower while the bar is visible. The bar can't flicker because
    /// of this: content that fits at the smaller width also fits at the full width.
    /// </summary>
    void ReserveLane(float lane)
    {
        if (lane == _reservedLane) return;
        Content.Delta += new Vector2(_reservedLane - lane, 0);
        _reservedLane = lane;
    }

    Vector2 ClampToRange(Vector2 offset) => Vector2.Clamp(offset, Vector2.Zero, Range);
    Vector2 AllowedOffset(Vector2 offset) => Movement == Movement.Clamped ? ClampToRange(offset) : offset;
    float AlongAxis(Vector2 v) => Vertical ? v.Y : v.X;
}
