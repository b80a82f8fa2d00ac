namespace Engine;

public enum TouchPhase { Began, Moved, Resting, Ended }

/// <summary>A finger on the screen, or the mouse's left button.</summary>
public readonly record struct Touch(int Id, Vector2 Position, TouchPhase Phase);

public enum Key
{
    None, Enter, Escape, Backspace, Delete, Tab, Space, Left, Right, Up, Down, Home, End, Shift, Control, A, C, V, X,
    F1, F2, F3, F4
}

/// <summary>
/// What the player's fingers, mouse and keys do, in units of the reference screen from the lower left. The host reports
/// it as it comes; the next frame hands it to the nodes under the pointer.
/// </summary>
public static class Input
{
    /// <summary>The seconds within which a second click makes a double click.</summary>
    public const float DoubleClickSeconds = .3f;

    /// <summary>How far the pointer may slip between the press and the release of a click, as not every hand is steady.</summary>
    public const float MaxClickSlip = 24;

    static readonly List<Touch> CurrentTouches = [];
    static readonly HashSet<Key> Keys = [], ReleasedKeys = [];
    static readonly List<Hit> FoundHits = [];

    /// <summary>Where the primary pointer is or was last.</summary>
    public static Vector2 Position { get; private set; }
    public static bool IsDown { get; private set; }

    /// <summary>Whether the primary pointer was pressed in this frame, anywhere on the screen. Stays true until the frame's late updates have run.</summary>
    public static bool WentDown { get; private set; }

    /// <summary>Whether the primary pointer was released in this frame. Stays true as long as <see cref="WentDown"/>.</summary>
    public static bool WentUp { get; private set; }

    /// <summary>
    /// Whether the click that is being reported may be unintended: the pointer moved, or it was one
    /// of several quick taps that began on something else, or its target had only just appeared.
    /// </summary>
    public static bool IsHasty { get; internal set; }

    /// <summary>
    /// Whether the click that is being reported belongs to a series of quick taps that began before the player could see its target.
    /// This lasts longer than <see cref="IsHasty"/>: until the player pauses, or the target has been visible for a few seconds.
    /// </summary>
    public static bool IsRestless { get; internal set; }

    public static IReadOnlyList<Touch> Touches => CurrentTouches;

    /// <summary>Whether several fingers are recognised. If not, a second one is ignored.</summary>
    public static bool MultiTouch { get; set; }

    public static bool Key(Key key) => Keys.Contains(key);

    /// <summary>Returns everything that a tap at this point would hit, the topmost first.</summary>
    public static Node[] NodesAt(Vector2 point) => [.. HitsAt(point).Select(static hit => hit.Node)];

    /// <summary>Returns the node that a tap at this point would hit.</summary>
    public static Node? NodeAt(Vector2 point)
    {
        Display.FindHits(point, FoundHits, onlyTop: true);
        return FoundHits is [{ Node: var top }, ..] ? top : null;
    }

    /// <summary>Whether a tap at this point would hit the node or anything below it in the tree.</summary>
    public static bool HitsNode(Vector2 point, Node node)
    {
        if (Vector2.Clamp(point, default, Camera.Screen) != point) return false;
        for (var hit = NodeAt(point); hit is not null; hit = hit.Parent)
            if (hit == node) return true;
        return false;
    }

    // Called by the host (see IHost), and by code that simulates taps.
    public static void PressAt(int id, Vector2 at) => Pointers.Report(new(id, at, RawKind.Down));
    public static void MoveTo(int id, Vector2 at) => Pointers.Report(new(id, at, RawKind.Move));
    public static void ReleaseAt(int id, Vector2 at) => Pointers.Report(new(id, at, RawKind.Up));

    /// <summary>Reports that the system has cancelled the touch.</summary>
    public static void Cancel(int id) => Pointers.Report(new(id, default, RawKind.Cancel));

    /// <summary>Releases all fingers and keys, because nothing reports their release while the window is away.</summary>
    internal static void CancelAll()
    {
        foreach (var touch in CurrentTouches) Cancel(touch.Id);
        ReleasedKeys.UnionWith(Keys);
    }

    /// <summary>
    /// Reports a turn of the wheel in notches: positive is up, away from the player.
    /// <paramref name="sideways"/> is positive to the right, for wheels that can tilt.
    /// </summary>
    public static void TurnWheel(Vector2 at, float notches, float sideways = 0) => Pointers.Report(new(0, at, RawKind.Wheel, notches, sideways));

    /// <summary>Reports two fingers on a trackpad. If the factor is above 1, they move apart.</summary>
    public static void Pinch(Vector2 at, float factor) => Pointers.Report(new(0, at, RawKind.Pinch, factor));

    public static void PressKey(Key key)
    {
        // While an input method is composing text, all keys belong to it.
        if (TextField.Focused is { Composing.Length: > 0 }) return;
        ReleasedKeys.Remove(key);
        Keys.Add(key);
        TextField.Focused?.Press(key);
    }

    /// <summary>The key counts as down until the next frame has seen it, however short the tap was.</summary>
    public static void ReleaseKey(Key key) => ReleasedKeys.Add(key);

    /// <summary>Finished text from the keyboard or an input method.</summary>
    public static void Type(string text) => TextField.InsertIntoFocused(text);

    /// <summary>Returns a shared list, which the next search overwrites.</summary>
    internal static List<Hit> HitsAt(Vector2 point)
    {
        Display.FindHits(point, FoundHits);
        return FoundHits;
    }

    internal static void SetPrimary(Vector2 position, bool down, bool hasChanged)
    {
        Position = position;
        IsDown = down;
        if (!hasChanged) return;
        if (down) WentDown = true;
        else WentUp = true;
    }

    internal static void SetTouch(int id, Vector2 position, TouchPhase phase)
    {
        var i = CurrentTouches.FindIndex(t => t.Id == id);
        if (i < 0)
        {
            CurrentTouches.Add(new(id, position, phase));
            return;
        }
        var hasJustBegun = phase == TouchPhase.Moved && CurrentTouches[i].Phase == TouchPhase.Began;
        CurrentTouches[i] = new(id, position, hasJustBegun ? TouchPhase.Began : phase);
    }

    internal static void RestTouches()
    {
        CurrentTouches.RemoveAll(static t => t.Phase == TouchPhase.Ended);
        for (var i = 0; i < CurrentTouches.Count; i++) CurrentTouches[i] = CurrentTouches[i] with { Phase = TouchPhase.Resting };
    }

    internal static void EndFrame()
    {
        WentDown = false;
        WentUp = false;
        Keys.ExceptWith(ReleasedKeys);
        ReleasedKeys.Clear();
    }

    internal static void Reset()
    {
        CurrentTouches.Clear();
        Keys.Clear();
        ReleasedKeys.Clear();
        Position = default;
        IsDown = false;
        WentDown = false;
        WentUp = false;
        MultiTouch = false;
    }
}
