namespace Shared.UI;

public interface ILongTapTrigger
{
    Observable<Unit> TapDown { get; }
    Observable<Unit> TapUp { get; }

    /// <summary>Completes at the next press.</summary>
    Task TapDownAsync { get; }

    /// <summary>Completes at the next release.</summary>
    Task TapUpAsync { get; }
}

public interface ILongTapContinueTrigger
{
    Observable<Unit> TapDown { get; }
    Observable<Unit> TapUp { get; }
}

/// <summary>Reports presses and releases on its node, for long taps.</summary>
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
            // The button handles the pointer, so use its state.
            button.Pressed.Subscribe(down => (down ? _onPointerDown : _onPointerUp).OnNext(Unit.Default)).AddTo(this);
            return;
        }
        var pointer = Node.Get<Pointer>() ?? Node.Add<Pointer>();
        pointer.Down.Subscribe(_ => _onPointerDown.OnNext(Unit.Default)).AddTo(this);
        pointer.Up.Subscribe(_ => _onPointerUp.OnNext(Unit.Default)).AddTo(this);
    }

    /// <summary>Call this when a long tap has been used: the press then causes no click.</summary>
    internal void SuppressClick() => Node.Get<Button>()?.SuppressClick();

    Task Next(Subject<Unit> presses) => presses.FirstAsync(Node.Life);
}

/// <summary>Reports presses for taps that repeat while held. Has the delay before they repeat and their interval, in seconds.</summary>
public sealed class LongTapContinueTrigger : LongTapTrigger, ILongTapContinueTrigger
{
    float _delayInterval = .5f, _increaseInterval = .1f;

    public float DelayInterval => _delayInterval;
    public float IncreaseInterval => _increaseInterval;
}
