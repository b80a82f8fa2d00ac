namespace Shared.UI;

public interface ILongTapTrigger
{
    Observable<Unit> TapDown { get; }
    Observable<Unit> TapUp { get; }

    /// <summary>Ends at the next press.</summary>
    Task TapDownAsync { get; }

    /// <summary>Ends at the next release.</summary>
    Task TapUpAsync { get; }
}

public interface ILongTapContinueTrigger
{
    Observable<Unit> TapDown { get; }
    Observable<Unit> TapUp { get; }
}

/// <summary>Tells presses and releases on its node, for long taps.</summary>
public class LongTapTrigger : Component, ILongTapTrigger
{
    readonly Subject<Unit> _onPointerDown = new(), _onPointerUp = new();

    public Observable<Unit> TapDown => _onPointerDown;
    public Observable<Unit> TapUp => _onPointerUp;
    public Task TapDownAsync => Next(_onPointerDown);
    public Task TapUpAsync => Next(_onPointerUp);

    protected override void OnCreate()
    {
        if (Node.Get<Button>() is { } button)
        {
            // The button takes the press; its own state tells the rest.
            button.Pressed.Subscribe(down => (down ? _onPointerDown : _onPointerUp).OnNext(Unit.Default)).AddTo(this);
            return;
        }
        var pointer = Node.Get<Pointer>() ?? Node.Add<Pointer>();
        pointer.Down.Subscribe(_ => _onPointerDown.OnNext(Unit.Default)).AddTo(this);
        pointer.Up.Subscribe(_ => _onPointerUp.OnNext(Unit.Default)).AddTo(this);
    }

    /// <summary>A long tap was used: no click follows for this press.</summary>
    internal void Use() => Node.Get<Button>()?.SuppressClick();

    Task Next(Subject<Unit> presses) => presses.FirstAsync(Node.Life);
}

/// <summary>For taps that repeat while held, with their times.</summary>
public sealed class LongTapContinueTrigger : LongTapTrigger, ILongTapContinueTrigger
{
    float _delayInterval = .5f, _increaseInterval = .1f;

    public float DelayInterval => _delayInterval;
    public float IncreaseInterval => _increaseInterval;
}
