namespace Shared.UI;

public enum TouchDirection { Left, Right, Up, Down }

/// <summary>
/// Turns presses on its rectangle into gestures. Each kind is off until its owner enables it. <see cref="OnFlick"/> needs <see cref="EnableFlick"/>
/// and <see cref="EnableOnDown"/>. <see cref="OnPress"/> needs <see cref="EnableOnDown"/> and <see cref="EnableTouchUp"/>.
/// </summary>
public sealed class LightningTouch : Component
{
    readonly Subject<Unit> _down = new(), _press = new(), _up = new();
    readonly Subject<TouchDirection> _flick = new(), _drag = new();
    Pointer _pointer = null!;
    Vector2 _downPosition;
    double _downTime = double.NegativeInfinity;
    float _heldSeconds;
    bool _pressFired;

    public bool IsPointerDown { get; private set; }
    public float PressTimeThreshold { get; set; } = .03f;
    public float FlickTimeThreshold { get; set; } = .2f;
    public float FlickDistThreshold { get; set; } = 5;
    public float DragDistThreshold { get; set; } = 5;

    public Observable<Unit> OnDown => _down;

    /// <summary>Fires once a press has lasted for a moment.</summary>
    public Observable<Unit> OnPress => _press;
    public Observable<Unit> OnUp => _up;
    public Observable<TouchDirection> OnFlick => _flick;
    public Observable<TouchDirection> OnDrag => _drag;

    protected override void OnCreate() => _pointer = Node.Get<Pointer>() ?? Node.Add<Pointer>();

    public void EnableOnDown() => _pointer.Down.Subscribe(e =>
    {
        _downPosition = e.Position;
        _downTime = Time.RealNow;
        IsPointerDown = true;
        _heldSeconds = 0;
        _down.OnNext(Unit.Default);
    }).AddTo(this);

    public void EnableTouchUp() => _pointer.Up.Subscribe(e =>
    {
        IsPointerDown = _pressFired = false;
        if (!e.IsCancelled) _up.OnNext(Unit.Default);
    }).AddTo(this);

    public void EnableFlick() => _pointer.Up.Subscribe(e =>
    {
        if (Time.RealNow - _downTime <= FlickTimeThreshold && Direction(e.Position - _downPosition, FlickDistThreshold) is { } direction)
            _flick.OnNext(direction);
    }).AddTo(this);

    public void EnableDrag() => _pointer.BeginDrag.Subscribe(e =>
    {
        // A diagonal has no clear direction.
        if (MathF.Abs(e.Delta.X) != MathF.Abs(e.Delta.Y) && Direction(e.Delta, DragDistThreshold) is { } direction) _drag.OnNext(direction);
    }).AddTo(this);

    /// <summary>Detects the turning of pages. Each press turns one page at most, whether the player drags or flicks.</summary>
    /// <returns>1 for the next page, -1 for the previous one.</returns>
    public Observable<int> EnableTurning()
    {
        EnableOnDown();
        EnableFlick();
        EnableDrag();
        // A quick drag is also a flick, so take only the first of them.
        var gestures = OnDown.Select(_ => OnFlick.Merge(OnDrag).Take(1)).Switch();
        return gestures.Where(direction => direction is TouchDirection.Left or TouchDirection.Right)
            .Select(direction => direction == TouchDirection.Left ? 1 : -1);
    }

    protected override void OnUpdate()
    {
        if (!IsPointerDown || _pressFired) return;
        _heldSeconds += Time.Delta;
        if (_heldSeconds <= PressTimeThreshold) return;
        _pressFired = true;
        _press.OnNext(Unit.Default);
    }

    static TouchDirection? Direction(Vector2 movement, float threshold)
    {
        var x = MathF.Abs(movement.X);
        var y = MathF.Abs(movement.Y);
        if (MathF.Max(x, y) <= threshold) return null;
        if (x > y) return movement.X > 0 ? TouchDirection.Right : TouchDirection.Left;
        return movement.Y > 0 ? TouchDirection.Up : TouchDirection.Down;
    }
}
