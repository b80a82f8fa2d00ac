namespace Engine;

public enum PointerKind { Down, Up, Click, BeginDrag, Drag, EndDrag, Wheel }

/// <summary>
/// Something that a pointer did. It is sent to the node that was on top at <see cref="PressPosition"/>
/// when the press began or, if that doesn't listen, to the nearest one above it in the tree that does.
/// </summary>
public sealed class PointerEvent
{
    public PointerKind Kind { get; internal set; }
    public Vector2 Position { get; internal set; }

    /// <summary>
    /// The movement since the last event. At the start of a drag, it is the whole movement
    /// since the press. For the wheel, it is the number of notches, up and to the right.
    /// </summary>
    public Vector2 Delta { get; internal set; }

    /// <summary>Whether the system has cancelled the touch. The player hasn't lifted the finger then, so this must not trigger anything.</summary>
    public bool IsCancelled { get; internal set; }

    /// <summary>Where the press began. For the wheel, this is <see cref="Position"/>.</summary>
    public Vector2 PressPosition { get; internal set; }

    /// <summary>Hands the event on unchanged, to this node or the nearest above it that listens.</summary>
    public void SendTo(Node other) => Pointers.FindTarget(other, Kind)?.Handle(this);
}

/// <summary>A component that pointer events reach.</summary>
interface IPointerTarget
{
    bool Listens(PointerKind kind);
    void Handle(PointerEvent e);
}

/// <summary>The pointer's events on a node, as streams.</summary>
public sealed class Pointer : Component, IPointerTarget, ITapTarget
{
    static readonly int Kinds = Enum.GetValues<PointerKind>().Length;

    // Indexed by PointerKind.
    readonly Subject<PointerEvent>?[] _streams = new Subject<PointerEvent>?[Kinds];
    readonly int[] _listeners = new int[Kinds];

    public Observable<PointerEvent> Down => Stream(PointerKind.Down);
    public Observable<PointerEvent> Up => Stream(PointerKind.Up);
    public Observable<PointerEvent> Click => Stream(PointerKind.Click);
    public Observable<PointerEvent> BeginDrag => Stream(PointerKind.BeginDrag);
    public Observable<PointerEvent> Drag => Stream(PointerKind.Drag);
    public Observable<PointerEvent> EndDrag => Stream(PointerKind.EndDrag);
    public Observable<PointerEvent> Wheel => Stream(PointerKind.Wheel);

    // In a user interface, the node's rectangle takes taps as soon as a stream has subscribers. In the world, hit boxes define the area.
    bool ITapTarget.TakesTaps => Node.Box is not null && Array.Exists(_listeners, static n => n > 0);
    bool ITapTarget.IsHit(Vector2 local, in Ray ray) => Box.ContainsLocal(local);

    bool IPointerTarget.Listens(PointerKind kind) => Enabled && _listeners[(int)kind] > 0;
    void IPointerTarget.Handle(PointerEvent e) => _streams[(int)e.Kind]?.OnNext(e);

    Observable<PointerEvent> Stream(PointerKind kind)
    {
        var i = (int)kind;
        var stream = _streams[i] ??= new Subject<PointerEvent>().AddTo(this);
        // Count the subscriptions: without any, the events must go to the nodes above, even if the stream exists.
        return stream.Do(onSubscribe: () => _listeners[i]++, onDispose: () => _listeners[i]--);
    }
}
