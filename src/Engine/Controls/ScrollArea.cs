namespace Engine;

public enum Movement { Elastic, Clamped }

/// <summary>
/// Shows a part of larger content. It scrolls by dragging, with momentum, by the wheel and by
/// the bar. If disabled, it ignores all three, and code can place the content beyond its ends.
/// </summary>
[Needs(typeof(ClipBox))]
public sealed class ScrollArea : Component, IPointerTarget, ITapTarget
{
    const float Friction = .135f;       // the fraction of the speed that is left after a second
    const float Slowest = 8;            // the speed at which it stops, in units per second
    const float WheelStep = 90;
    const float WheelTime = .05f;       // the seconds in which it covers about 2/3 of the wheel's distance
    const float Spring = 27;            // how fast content returns from beyond an end: 3/4 of the way in 0.1 s

    Subject<Unit>? _moved;
    Vector2 _speed, _place, _dragged, _shownSize = new(float.NaN);

    /// <summary>Where the wheel has scrolled to, while the content is still moving there.</summary>
    Vector2? _wheeled;
    float _takenLane;
    bool _held, _following;

    /// <summary>The content that is scrolled. It starts at the upper left corner. By default it is the first child.</summary>
    public Box Content
    {
        get => field ??= Start(Node.Children.FirstOrDefault()?.MakeBox() ?? Node.Create("content", Node).MakeBox());
        set => field = Start(value);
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
        get => _place;
        set
        {
            Stop();
            Move(Enabled ? Inside(value) : value);
        }
    }

    /// <summary>1 at the top or left, 0 at the end.</summary>
    public float Position
    {
        get
        {
            var range = Along(Range);
            return range <= 0 ? 1 : 1 - Along(_place) / range;
        }
        set => Offset = Vertical ? _place with { Y = (1 - value) * Range.Y } : _place with { X = (1 - value) * Range.X };
    }

    /// <summary>Whether the content rolls by so fast that nobody can aim at a part of it. A tap then only stops it.</summary>
    public bool IsTooFastToHit
    {
        get
        {
            if (!Enabled || _held) return false;
            var isFast = _speed.Length() * Pointers.Reaction > Pointers.FingerWidth;
            return isFast && Limited(_place + _speed) != _place;
        }
    }

    protected internal override void OnCreate()
    {
        _ = Content;
        Bar?.Changed.Subscribe(value =>
        {
            if (!_following && Enabled) Position = 1 - value;
        }).AddTo(this);
    }

    // While inactive it gets no events, not even the release of the finger.
    protected internal override void OnHide()
    {
        _held = false;
        _dragged = Vector2.Zero;
    }

    protected internal override void OnUpdate()
    {
        var range = Range;
        if (_shownSize != range)
        {
            _shownSize = range;
            if (Enabled && !_held) Move(Inside(_place));
            ShowBar();
        }
        if (!Enabled) return;
        if (Time.RealDelta == 0) return;
        // Track the speed even while the finger rests, so that lifting it then doesn't throw the content.
        if (_held || _dragged != Vector2.Zero)
        {
            var newest = 1 - MathF.Pow(.5f, Time.RealDelta * 60);
            _speed = Inside(_place) == _place ? Vector2.Lerp(_speed, _dragged / Time.RealDelta, newest) : Vector2.Zero;
        }
        _dragged = Vector2.Zero;
        if (_held)
        {
            _wheeled = null;
            return;
        }
        if (Inside(_place) != _place)
        {
            SpringBack();
            return;
        }
        if (_speed == Vector2.Zero && _wheeled is null) return;
        // A press inside the area stops the movement, even if a row has taken the press.
        if (Input.WentDown && Node.ShownBy is { } camera && Box.Contains(Input.Position, camera))
        {
            Stop();
            return;
        }
        if (_wheeled is { } wheeled)
        {
            FollowWheel(Inside(wheeled));
            return;
        }
        _speed *= MathF.Pow(Friction, Time.RealDelta);
        if (_speed.Length() < Slowest) _speed = Vector2.Zero;
        else Move(Limited(_place + _speed * Time.RealDelta));
    }

    void FollowWheel(Vector2 to)
    {
        var next = Vector2.Lerp(_place, to, 1 - MathF.Exp(-Time.RealDelta / WheelTime));
        if (Vector2.Distance(next, to) < .2f)
        {
            next = to;
            _wheeled = null;
        }
        Move(next);
    }

    /// <summary>Brakes content that has gone beyond an end, and moves it back: a critically damped spring, which doesn't swing.</summary>
    void SpringBack()
    {
        var end = Inside(_place);
        var time = Time.RealDelta;
        var beyond = _place - end;
        var fade = MathF.Exp(-Spring * time);
        var push = _speed + Spring * beyond;
        _speed = (_speed - Spring * time * push) * fade;
        var next = end + (beyond + push * time) * fade;
        if (Vector2.Distance(next, end) < .5f && _speed.Length() < Slowest)
        {
            next = end;
            _speed = Vector2.Zero;
        }
        Move(next);
    }

    void Stop()
    {
        _speed = Vector2.Zero;
        _wheeled = null;
    }

    bool ITapTarget.TakesTaps => Enabled;
    bool ITapTarget.IsMet(Vector2 local, in Ray ray) => Box.Holds(local);

    bool IPointerTarget.Listens(PointerKind kind) => kind switch
    {
        PointerKind.Click => false,
        PointerKind.Wheel => Enabled && Along(Range) > 0,
        _ => Enabled,
    };

    void IPointerTarget.Take(PointerEvent e)
    {
        var way = new Vector2(Horizontal ? -e.Delta.X : 0, Vertical ? e.Delta.Y : 0);
        switch (e.Kind)
        {
            case PointerKind.Down or PointerKind.BeginDrag:
                _held = true;
                Stop();
                break;
            case PointerKind.Drag:
                _dragged += way;
                var to = _place + way;
                // Beyond an end the content follows at half the finger's speed.
                if (Inside(to) != to) to = _place + way / 2;
                Move(Limited(to));
                break;
            case PointerKind.Up or PointerKind.EndDrag:
                _held = false;
                break;
            case PointerKind.Wheel:
                var step = Vertical ? new Vector2(0, -e.Delta.Y) : new Vector2(e.Delta.X - e.Delta.Y, 0);
                _speed = Vector2.Zero;
                _wheeled = Inside((_wheeled ?? _place) + step * WheelStep);
                break;
        }
    }

    static Box Start(Box content)
    {
        var right = content.FillsWidth ? 1 : 0;
        content.AnchorMin = new(0, 1);
        content.AnchorMax = new(right, 1);
        content.Pivot = new(0, 1);
        content.Anchored = Vector2.Zero;
        return content;
    }

    void Move(Vector2 place)
    {
        if (place == _place) return;
        _place = place;
        Content.Anchored = new(-place.X, place.Y);
        ShowBar();
        if (Along(Range) > 0 || !Enabled) _moved?.OnNext(Unit.Default);
    }

    internal void ShowBar()
    {
        if (Bar is null) return;
        var range = Along(Range);
        Bar.Node.Active = range > .5f;
        MakeRoom(range > .5f ? BarLane : 0);
        if (range <= .5f) return;
        _following = true;
        Bar.KnobPart = Along(Box.Size) / Along(Content.Size);
        Bar.Value = Along(_place) / range;
        _following = false;
    }

    /// <summary>
    /// Makes the content narrower while the bar is visible. The bar can't flicker because
    /// of this: content that fits at the smaller width also fits at the full width.
    /// </summary>
    void MakeRoom(float lane)
    {
        if (lane == _takenLane) return;
        Content.Delta += new Vector2(_takenLane - lane, 0);
        _takenLane = lane;
    }

    Vector2 Inside(Vector2 place) => Vector2.Clamp(place, Vector2.Zero, Range);
    Vector2 Limited(Vector2 place) => Movement == Movement.Clamped ? Inside(place) : place;
    float Along(Vector2 v) => Vertical ? v.Y : v.X;
}
