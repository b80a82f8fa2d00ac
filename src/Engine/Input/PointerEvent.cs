namespace Engine;

public enum PointerKind { Down, Up, Click, BeginDrag, Drag, EndDrag, Wheel }

/// <summary>One thing that a pointer did. It goes to the topmost node there, and from it up to the nearest that listens.</summary>
public sealed class PointerEvent
{
    public PointerKind Kind { get; internal set; }
    public Vector2 Position { get; internal set; }

    /// <summary>
    /// The way since the last event. The first of a drag holds the whole way since the press; a wheel has its notches, up and to the right.
    /// </summary>
    public Vector2 Delta { get; internal set; }

    /// <summary>The player hasn't let go: the system has taken the pointer away, and nothing is meant by it.</summary>
    public bool IsCancelled { get; internal set; }

    /// <summary>Where the press began.</summary>
    public Vector2 Pressed { get; internal set; }

    /// <summary>Hands the event on unchanged, to this node or the nearest above it that listens.</summary>
    public void SendTo(Node other) => Pointers.Find(other, Kind)?.Take(this);
}

/// <summary>A component that pointer events reach.</summary>
interface IPointerTarget
{
    bool Listens(PointerKind kind);
    void Take(PointerEvent e);
}

/// <summary>The pointer's events on a node, as streams.</summary>
public sealed class Pointer : Component, IPointerTarget, ITapTarget
{
    static readonly int Kinds = Enum.GetValues<PointerKind>().Length;

    // By kind.
    readonly Subject<PointerEvent>?[] _streams = new Subject<PointerEvent>?[Kinds];
    readonly int[] _listeners = new int[Kinds];

    public Observable<PointerEvent> Down => Stream(PointerKind.Down);
    public Observable<PointerEvent> Up => Stream(PointerKind.Up);
    public Observable<PointerEvent> Click => Stream(PointerKind.Click);
    public Observable<PointerEvent> BeginDrag => Stream(PointerKind.BeginDrag);
    public Observable<PointerEvent> Drag => Stream(PointerKind.Drag);
    public Observable<PointerEvent> EndDrag => Stream(PointerKind.EndDrag);
    public Observable<PointerEvent> Wheel => Stream(PointerKind.Wheel);

    // Listening makes the rectangle of an interface's node an area to tap; in the world hit boxes say where that is.
    bool ITapTarget.TakesTaps => Node.Box is not null && Array.Exists(_listeners, static n => n > 0);
    bool ITapTarget.IsMet(Vector2 local, in Ray ray) => Box.Holds(local);

    bool IPointerTarget.Listens(PointerKind kind) => Enabled && _listeners[(int)kind] > 0;
    void IPointerTarget.Take(PointerEvent e) => _streams[(int)e.Kind]?.OnNext(e);

    Observable<PointerEvent> Stream(PointerKind kind)
    {
        var i = (int)kind;
        var stream = _streams[i] ??= new Subject<PointerEvent>().AddTo(this);
        // Who only holds the stream does not take the events away from the nodes above; who subscribes does.
        return stream.Do(onSubscribe: () => _listeners[i]++, onDispose: () => _listeners[i]--);
    }
}
