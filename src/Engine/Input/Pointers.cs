namespace Engine;

enum RawKind { Down, Move, Up, Cancel, Wheel, Pinch }

readonly record struct RawInput(int Id, Vector2 At, RawKind Kind, float Amount = 0, float Aside = 0);

/// <summary>Turns raw presses and moves into events for nodes.</summary>
static class Pointers
{
    const float DragStart = 10, AtOnce = .05f;

    /// <summary>Two taps belong to the same series if less than Series seconds and less than FingerWidth units lie between them.</summary>
    public const float Series = .7f, FingerWidth = 48;

    /// <summary>In seconds. The worn switch of a mouse can press again by itself after a release. Nobody is that fast after a drag.</summary>
    const float Bounce = .05f;

    /// <summary>
    /// Glance: the seconds that players need to notice what has appeared under their
    /// series of taps. Patience: the seconds after which they must have noticed it.
    /// </summary>
    const float Glance = 1.2f, Patience = 5;

    /// <summary>In seconds. Nobody can see something new, aim at it and press it in less.</summary>
    public const float Reaction = .3f;

    /// <summary>
    /// Look: the seconds between two checks of what lies under the finger. Rest: the seconds after its last tap for which these checks go on.
    /// </summary>
    const float Look = .1f, Rest = 2;
    const int PinchedFinger = 1000;

    sealed class Press(int id, Vector2 at, Node hit)
    {
        public readonly int Id = id;
        public readonly Vector2 Start = at;
        public readonly Node Hit = hit;
        public readonly Node? Clicks = FindNode(hit, PointerKind.Click);
        public readonly float DragStart = DragStartOn(hit);
        public Vector2 Last = at;
        public bool Dragging, IsLetGo, IsHasty, IsRestless;

        /// <summary>Whether it can't become a click: a switch has bounced, or the press has stopped a list.</summary>
        public bool IsNoClick;
    }

    static readonly Queue<RawInput> Reported = new();
    static readonly List<Press> Presses = [];
    static int? _primary;
    static (Vector2 At, float Spread, double Until)? _pinch;
    static (Node Node, Vector2 At, double Time, int Id)? _clicked;
    static double _dragEnd = double.NegativeInfinity;

    /// <summary>
    /// The latest press: its target, position and time, the time at which the target
    /// appeared there, and the time at which the series of taps began.
    /// </summary>
    static (Node? Met, Vector2 At, double Time, double Since, double Began) _pressed;

    /// <summary>What lies at the place of the latest press now, and since when.</summary>
    static (Node? Met, double Since, double Looked) _under;

    public static void Report(RawInput input) => Reported.Enqueue(input);

    public static void Step()
    {
        Input.RestTouches();
        if (Time.RealNow - _under.Looked > Look) LookUnderFinger();
        while (Reported.TryDequeue(out var input))
        {
            switch (input.Kind)
            {
                case RawKind.Down: Down(input.Id, input.At); break;
                // Some mice report many moves in a frame. Use only the last, so that code that measures the speed of a finger gets one move.
                case RawKind.Move when Reported.TryPeek(out var next) && (next.Kind, next.Id) == (RawKind.Move, input.Id): break;
                case RawKind.Move: Move(input.Id, input.At); break;
                case RawKind.Up: Up(input.Id, input.At); break;
                case RawKind.Cancel: Cancel(input.Id); break;
                case RawKind.Wheel: Wheel(input.At, new(input.Aside, input.Amount)); break;
                case RawKind.Pinch: Pinch(input.At, input.Amount); break;
            }
        }
        if (_pinch is { } pinch && Time.RealNow > pinch.Until) EndPinch(pinch.At, pinch.Spread);
    }

    public static void Reset()
    {
        Reported.Clear();
        Presses.Clear();
        _primary = null;
        _pinch = null;
        _clicked = null;
        _pressed = default;
        _under = default;
        _dragEnd = double.NegativeInfinity;
    }

    /// <summary>Returns the first component that handles this kind of event, on the node itself or on the nearest node above it.</summary>
    public static IPointerTarget? Find(Node? node, PointerKind kind)
    {
        for (; node is not null; node = node.Parent)
        {
            if (node.IsGone) continue;
            foreach (var component in node.Components)
                if (component is IPointerTarget target && target.Listens(kind)) return target;
        }
        return null;
    }

    static Node? FindNode(Node node, PointerKind kind) => (Find(node, kind) as Component)?.Node;

    /// <summary>
    /// How far a press on this node must move to become a drag. On a button, it takes longer
    /// until the list around it is dragged: otherwise, players with a shaky hand could hardly click there.
    /// </summary>
    static float DragStartOn(Node hit)
    {
        if ((FindNode(hit, PointerKind.BeginDrag) ?? FindNode(hit, PointerKind.Drag)) is not { } dragged) return float.PositiveInfinity;
        var clicked = FindNode(hit, PointerKind.Click);
        var isOnButton = clicked != dragged && clicked?.Get<Control>() is not null;
        return isOnButton ? Input.Slip : DragStart;
    }

    static void Down(int id, Vector2 at)
    {
        var isPrimary = _primary is null || _primary == id;
        if (!isPrimary && !Input.MultiTouch) return;
        if (isPrimary)
        {
            _primary = id;
            Input.SetPrimary(at, down: true, went: true);
        }
        Input.SetTouch(id, at, TouchPhase.Began);
        TextField.PressedElsewhere(at);
        if (Input.Top(at) is not { } hit)
        {
            Note(null, at);
            return;
        }
        var press = new Press(id, at, hit) { IsNoClick = Time.RealNow - _dragEnd < Bounce || IsRollingBy(hit) };
        (press.IsHasty, press.IsRestless) = Note(press.Clicks, at);
        Presses.Add(press);
        Send(hit, PointerKind.Down, press, at, default);
    }

    static bool IsRollingBy(Node? node)
    {
        for (; node is not null; node = node.Parent)
            if (node.Get<ScrollArea>() is { IsTooFastToHit: true }) return true;
        return false;
    }

    /// <summary>Remembers a press, since the next ones are judged by it.</summary>
    /// <returns>
    /// IsHasty: whether the target appeared less than <see cref="Reaction"/> seconds ago, or less than <see cref="Glance"/> seconds ago under a
    /// finger that keeps tapping. IsRestless: whether the series of taps began before the player could react to the target, and the target
    /// appeared less than <see cref="Patience"/> seconds ago. Both are false if the press before was a deliberate one on the same target.
    /// </returns>
    static (bool IsHasty, bool IsRestless) Note(Node? met, Vector2 at)
    {
        LookUnderFinger();
        var now = Time.RealNow;
        var last = _pressed;
        var isKnown = IsSame(met, last.Met);
        var shown = met?.Get<Control>()?.ShownAt ?? double.NegativeInfinity;
        var since = shown;
        if (isKnown) since = last.Since;
        else if (IsSame(met, _under.Met)) since = _under.Since;
        var goesOn = now - last.Time < Series && Vector2.Distance(last.At, at) < FingerWidth;
        var isHasty = !isKnown && now - shown < Reaction || goesOn && now - since < Glance;
        var began = goesOn ? last.Began : now;
        var isRestless = goesOn && began - shown < Reaction && now - shown < Patience && !double.IsNegativeInfinity(since);
        // After one deliberate press, further ones on the same target are deliberate too, however fast they are.
        if (!isHasty && !isRestless) since = double.NegativeInfinity;
        _pressed = (met, at, now, since, began);
        _under = (met, since, now);
        return (isHasty, isRestless);
    }

    static void LookUnderFinger()
    {
        var now = Time.RealNow;
        var top = now - _pressed.Time < Rest ? Input.Top(_pressed.At) : null;
        var met = top is null ? null : FindNode(top, PointerKind.Click);
        _under = (met, IsSame(met, _under.Met) ? _under.Since : now, now);
    }

    /// <summary>
    /// Whether both are the same target to the player. Nodes of the same name in one list count as the same, as a refilled list can show
    /// another row in the same place. So does a copy (<see cref="Control.CopyOf"/>) that has appeared where nothing took taps before.
    /// </summary>
    static bool IsSame(Node? one, Node? other)
    {
        if (one == other) return true;
        if (one is null) return false;
        if (other is null) return one.Get<Control>()?.CopyOf is not null;
        return one.Name == other.Name && one.Above<RecyclingList>() is { } list && list == other.Above<RecyclingList>();
    }

    static void Move(int id, Vector2 at)
    {
        if (_primary is null || _primary == id) Input.SetPrimary(at, Input.IsDown, went: false);
        if (_primary is null) return;
        if (Input.Touches.Any(t => t.Id == id)) Input.SetTouch(id, at, TouchPhase.Moved);
        if (Presses.Find(p => p.Id == id) is not { } press || press.Last == at) return;
        var delta = at - press.Last;
        press.Last = at;
        if (!press.Dragging)
        {
            var way = at - press.Start;
            if (way.Length() < press.DragStart) return;
            press.Dragging = true;
            // Dragging a list by one of its tiles ends the press on that tile.
            if (FindNode(press.Hit, PointerKind.Up) is { } held && held != FindNode(press.Hit, PointerKind.Drag))
            {
                press.IsLetGo = true;
                Send(press.Hit, PointerKind.Up, press, at, default);
            }
            Send(press.Hit, PointerKind.BeginDrag, press, at, way);
            // A list leaves out how far a click may slip. Otherwise it would jump, and after a short drag go on much faster than the pointer.
            if (press.DragStart < Input.Slip) delta = way;
        }
        Send(press.Hit, PointerKind.Drag, press, at, delta);
    }

    static void Cancel(int id)
    {
        foreach (var touch in Input.Touches.Where(touch => touch.Id == id && touch.Phase != TouchPhase.Ended).ToArray())
            Up(id, touch.Position, isCancelled: true);
    }

    static void Up(int id, Vector2 at, bool isCancelled = false)
    {
        Move(id, at);
        if (_primary == id)
        {
            _primary = null;
            Input.SetPrimary(at, down: false, went: true);
        }
        if (Input.Touches.Any(t => t.Id == id)) Input.SetTouch(id, at, TouchPhase.Ended);
        if (Presses.Find(p => p.Id == id) is not { } press) return;
        Presses.Remove(press);
        if (press.Dragging) _dragEnd = Time.RealNow;
        else isCancelled |= press.IsNoClick;
        if (!press.IsLetGo) Send(press.Hit, PointerKind.Up, press, at, default, isCancelled);
        if (press.Dragging)
        {
            Send(press.Hit, PointerKind.EndDrag, press, at, default, isCancelled);
            return;
        }
        if (!isCancelled) Click(press, at);
    }

    /// <summary>Sends a click, unless the press was released elsewhere or the player can't have meant to click there.</summary>
    static void Click(Press press, Vector2 at)
    {
        if (press.Clicks is not { IsActive: true } clicks) return;
        if (Input.HitsAt(at) is not [{ Node: var hit }, .. var below] || FindNode(hit, PointerKind.Click) != clicks) return;
        if (_clicked is { } last)
        {
            var passed = Time.RealNow - last.Time;
            // The second click of a double click isn't meant for what the first one has opened on top of the button.
            var isDouble = passed < Input.DoubleClick && Vector2.Distance(last.At, at) < DragStart;
            if (isDouble && last.Node != clicks && below.Any(under => FindNode(under.Node, PointerKind.Click) == last.Node)) return;
            // Of two fingers that tap at once, only the first one counts.
            if (last.Id != press.Id && passed < AtOnce) return;
        }
        _clicked = (clicks, at, Time.RealNow, press.Id);
        Input.IsHasty = press.IsHasty || Vector2.Distance(press.Start, at) > Input.Slip;
        Input.IsRestless = press.IsRestless;
        Send(press.Hit, PointerKind.Click, press, at, default);
        Input.IsHasty = false;
        Input.IsRestless = false;
    }

    static void Wheel(Vector2 at, Vector2 notches)
    {
        if (Input.Top(at) is { } hit && Find(hit, PointerKind.Wheel) is { } target)
        {
            Take(target, new PointerEvent { Kind = PointerKind.Wheel, Position = at, Pressed = at, Delta = notches });
            return;
        }
        if (notches.Y != 0) Pinch(at, MathF.Pow(1.1f, notches.Y));
    }

    /// <summary>
    /// Simulates two fingers that move apart or together around the pointer, for the wheel and the trackpad.
    /// They send no events to nodes, so that zooming over a slider, a button or a banner doesn't operate it.
    /// </summary>
    static void Pinch(Vector2 at, float factor)
    {
        if (!Input.MultiTouch || Input.IsDown && _pinch is null) return;
        const float start = 100;
        if (_pinch is null) Spread(at, start, TouchPhase.Began);
        var spread = Math.Clamp((_pinch?.Spread ?? start) * factor, 10, 1000);
        var middle = _pinch?.At ?? at;
        Spread(middle, spread, TouchPhase.Moved);
        _pinch = (middle, spread, Time.RealNow + .15);
    }

    static void Spread(Vector2 middle, float spread, TouchPhase phase)
    {
        Input.SetTouch(PinchedFinger, middle + new Vector2(spread, 0), phase);
        Input.SetTouch(PinchedFinger + 1, middle - new Vector2(spread, 0), phase);
    }

    static void EndPinch(Vector2 at, float spread)
    {
        _pinch = null;
        Spread(at, spread, TouchPhase.Ended);
    }

    static void Send(Node hit, PointerKind kind, Press press, Vector2 at, Vector2 delta, bool isCancelled = false)
    {
        // The node that was hit may have been destroyed and replaced meanwhile. The nodes around it still get the drag, and its end.
        if (Find(hit, kind) is not { } target) return;
        Take(target, new PointerEvent { Kind = kind, Position = at, Delta = delta, Pressed = press.Start, IsCancelled = isCancelled });
    }

    static void Take(IPointerTarget target, PointerEvent e)
    {
        try
        {
            target.Take(e);
        }
        catch (Exception error)
        {
            App.Fail(error, ((Component)target).Node);
        }
    }
}
