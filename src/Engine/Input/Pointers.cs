namespace Engine;

enum RawKind { Down, Move, Up, Cancel, Wheel, Pinch }

readonly record struct RawInput(int Id, Vector2 At, RawKind Kind, float Amount = 0, float Aside = 0);

/// <summary>Turns raw presses and moves into events for nodes.</summary>
static class Pointers
{
    /// <summary>How far a press must move to become a drag.</summary>
    const float DragDistance = 10;

    /// <summary>Two fingers that tap within this time tap at once.</summary>
    const float SimultaneousSeconds = .05f;

    /// <summary>Two taps belong to the same series if there is a shorter pause and less than the width of a finger between them.</summary>
    public const float SeriesPauseSeconds = .7f, FingerWidth = 48;

    /// <summary>The worn switch of a mouse can press again by itself after a release. Nobody is that fast after a drag.</summary>
    const float SwitchBounceSeconds = .05f;

    /// <summary>How long players need to notice what has appeared under their series of taps, and after what time they must have noticed it.</summary>
    const float NoticeSeconds = 1.2f, SurelyNoticedSeconds = 5;

    /// <summary>Nobody can see something new, aim at it and press it in less time.</summary>
    public const float ReactionSeconds = .3f;

    /// <summary>The time between two checks of what lies under the finger, and how long after its last tap these checks go on.</summary>
    const float LookIntervalSeconds = .1f, LookDurationSeconds = 2;
    const int FirstPinchFinger = 1000;

    sealed class Press(int id, Vector2 at, Node hit)
    {
        public readonly int Id = id;
        public readonly Vector2 Start = at;
        public readonly Node Hit = hit;
        public readonly Node? ClickTarget = FindTargetNode(hit, PointerKind.Click);
        public readonly float DragDistance = DragDistanceOn(hit);
        public Vector2 Last = at;
        public bool IsDragging, IsUpSent, IsHasty, IsRestless;

        /// <summary>Whether it can't become a click: a switch has bounced, or the press has stopped a list.</summary>
        public bool CannotClick;
    }

    static readonly Queue<RawInput> Reported = new();
    static readonly List<Press> Presses = [];
    static int? _primaryFinger;
    static (Vector2 At, float Spread, double Until)? _pinch;
    static (Node Node, Vector2 At, double Time, int Id)? _lastClick;
    static double _lastDragEnd = double.NegativeInfinity;

    /// <summary>
    /// The latest press: its target, position and time, the time at which the target
    /// appeared there, and the time at which the series of taps began.
    /// </summary>
    static (Node? Target, Vector2 At, double Time, double Since, double Began) _lastPress;

    /// <summary>What lies at the place of the latest press now, and since when.</summary>
    static (Node? Target, double Since, double Looked) _underFinger;

    public static void Report(RawInput input) => Reported.Enqueue(input);

    public static void Step()
    {
        Input.RestTouches();
        if (Time.RealNow - _underFinger.Looked > LookIntervalSeconds) LookUnderFinger();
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
        _primaryFinger = null;
        _pinch = null;
        _lastClick = null;
        _lastPress = default;
        _underFinger = default;
        _lastDragEnd = double.NegativeInfinity;
    }

    /// <summary>Returns the first component that handles this kind of event, on the node itself or on the nearest node above it.</summary>
    public static IPointerTarget? FindTarget(Node? node, PointerKind kind)
    {
        for (; node is not null; node = node.Parent)
        {
            if (node.IsGone) continue;
            foreach (var component in node.Components)
                if (component is IPointerTarget target && target.Listens(kind)) return target;
        }
        return null;
    }

    static Node? FindTargetNode(Node node, PointerKind kind) => (FindTarget(node, kind) as Component)?.Node;

    /// <summary>
    /// How far a press on this node must move to become a drag. On a button, it takes longer
    /// until the list around it is dragged: otherwise, players with a shaky hand could hardly click there.
    /// </summary>
    static float DragDistanceOn(Node hit)
    {
        if ((FindTargetNode(hit, PointerKind.BeginDrag) ?? FindTargetNode(hit, PointerKind.Drag)) is not { } dragged) return float.PositiveInfinity;
        var clicked = FindTargetNode(hit, PointerKind.Click);
        var isOnButton = clicked != dragged && clicked?.Get<Control>() is not null;
        return isOnButton ? Input.MaxClickSlip : DragDistance;
    }

    static void Down(int id, Vector2 at)
    {
        var isPrimary = _primaryFinger is null || _primaryFinger == id;
        if (!isPrimary && !Input.MultiTouch) return;
        if (isPrimary)
        {
            _primaryFinger = id;
            Input.SetPrimary(at, down: true, hasChanged: true);
        }
        Input.SetTouch(id, at, TouchPhase.Began);
        TextField.EndIfPressedElsewhere(at);
        if (Input.NodeAt(at) is not { } hit)
        {
            RecordPress(null, at);
            return;
        }
        var press = new Press(id, at, hit) { CannotClick = Time.RealNow - _lastDragEnd < SwitchBounceSeconds || IsRollingBy(hit) };
        (press.IsHasty, press.IsRestless) = RecordPress(press.ClickTarget, at);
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
    /// IsHasty: whether the target appeared less than <see cref="ReactionSeconds"/> seconds ago, or less than <see cref="NoticeSeconds"/> seconds ago under a
    /// finger that keeps tapping. IsRestless: whether the series of taps began before the player could react to the target, and the target
    /// appeared less than <see cref="SurelyNoticedSeconds"/> seconds ago. Both are false if the press before was a deliberate one on the same target.
    /// </returns>
    static (bool IsHasty, bool IsRestless) RecordPress(Node? target, Vector2 at)
    {
        LookUnderFinger();
        var now = Time.RealNow;
        var last = _lastPress;
        var isKnown = IsSameTarget(target, last.Target);
        var shown = target?.Get<Control>()?.ShownAt ?? double.NegativeInfinity;
        var since = shown;
        if (isKnown) since = last.Since;
        else if (IsSameTarget(target, _underFinger.Target)) since = _underFinger.Since;
        var continuesSeries = now - last.Time < SeriesPauseSeconds && Vector2.Distance(last.At, at) < FingerWidth;
        var isHasty = !isKnown && now - shown < ReactionSeconds || continuesSeries && now - since < NoticeSeconds;
        var began = continuesSeries ? last.Began : now;
        var isRestless = continuesSeries && began - shown < ReactionSeconds && now - shown < SurelyNoticedSeconds && !double.IsNegativeInfinity(since);
        // After one deliberate press, further ones on the same target are deliberate too, however fast they are.
        if (!isHasty && !isRestless) since = double.NegativeInfinity;
        _lastPress = (target, at, now, since, began);
        _underFinger = (target, since, now);
        return (isHasty, isRestless);
    }

    static void LookUnderFinger()
    {
        var now = Time.RealNow;
        var top = now - _lastPress.Time < LookDurationSeconds ? Input.NodeAt(_lastPress.At) : null;
        var target = top is null ? null : FindTargetNode(top, PointerKind.Click);
        _underFinger = (target, IsSameTarget(target, _underFinger.Target) ? _underFinger.Since : now, now);
    }

    /// <summary>
    /// Whether both are the same target to the player. Nodes of the same name in one list count as the same, as a refilled list can show
    /// another row in the same place. So does a copy (<see cref="Control.CopyOf"/>) that has appeared where nothing took taps before.
    /// </summary>
    static bool IsSameTarget(Node? one, Node? other)
    {
        if (one == other) return true;
        if (one is null) return false;
        if (other is null) return one.Get<Control>()?.CopyOf is not null;
        return one.Name == other.Name && one.Above<RecyclingList>() is { } list && list == other.Above<RecyclingList>();
    }

    static void Move(int id, Vector2 at)
    {
        if (_primaryFinger is null || _primaryFinger == id) Input.SetPrimary(at, Input.IsDown, hasChanged: false);
        if (_primaryFinger is null) return;
        if (Input.Touches.Any(t => t.Id == id)) Input.SetTouch(id, at, TouchPhase.Moved);
        if (Presses.Find(p => p.Id == id) is not { } press || press.Last == at) return;
        var delta = at - press.Last;
        press.Last = at;
        if (!press.IsDragging)
        {
            var moved = at - press.Start;
            if (moved.Length() < press.DragDistance) return;
            press.IsDragging = true;
            // Dragging a list by one of its tiles ends the press on that tile.
            if (FindTargetNode(press.Hit, PointerKind.Up) is { } held && held != FindTargetNode(press.Hit, PointerKind.Drag))
            {
                press.IsUpSent = true;
                Send(press.Hit, PointerKind.Up, press, at, default);
            }
            Send(press.Hit, PointerKind.BeginDrag, press, at, moved);
            // A list leaves out how far a click may slip. Otherwise it would jump, and after a short drag go on much faster than the pointer.
            if (press.DragDistance < Input.MaxClickSlip) delta = moved;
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
        if (_primaryFinger == id)
        {
            _primaryFinger = null;
            Input.SetPrimary(at, down: false, hasChanged: true);
        }
        if (Input.Touches.Any(t => t.Id == id)) Input.SetTouch(id, at, TouchPhase.Ended);
        if (Presses.Find(p => p.Id == id) is not { } press) return;
        Presses.Remove(press);
        if (press.IsDragging) _lastDragEnd = Time.RealNow;
        else isCancelled |= press.CannotClick;
        if (!press.IsUpSent) Send(press.Hit, PointerKind.Up, press, at, default, isCancelled);
        if (press.IsDragging)
        {
            Send(press.Hit, PointerKind.EndDrag, press, at, default, isCancelled);
            return;
        }
        if (!isCancelled) Click(press, at);
    }

    /// <summary>Sends a click, unless the press was released elsewhere or the player can't have meant to click there.</summary>
    static void Click(Press press, Vector2 at)
    {
        if (press.ClickTarget is not { IsActive: true } target) return;
        if (Input.HitsAt(at) is not [{ Node: var hit }, .. var below] || FindTargetNode(hit, PointerKind.Click) != target) return;
        if (_lastClick is { } last)
        {
            var passed = Time.RealNow - last.Time;
            // The second click of a double click isn't meant for what the first one has opened on top of the button.
            var isDouble = passed < Input.DoubleClickSeconds && Vector2.Distance(last.At, at) < DragDistance;
            if (isDouble && last.Node != target && below.Any(hitBelow => FindTargetNode(hitBelow.Node, PointerKind.Click) == last.Node)) return;
            // Of two fingers that tap at once, only the first one counts.
            if (last.Id != press.Id && passed < SimultaneousSeconds) return;
        }
        _lastClick = (target, at, Time.RealNow, press.Id);
        Input.IsHasty = press.IsHasty || Vector2.Distance(press.Start, at) > Input.MaxClickSlip;
        Input.IsRestless = press.IsRestless;
        Send(press.Hit, PointerKind.Click, press, at, default);
        Input.IsHasty = false;
        Input.IsRestless = false;
    }

    static void Wheel(Vector2 at, Vector2 notches)
    {
        if (Input.NodeAt(at) is { } hit && FindTarget(hit, PointerKind.Wheel) is { } target)
        {
            Deliver(target, new PointerEvent { Kind = PointerKind.Wheel, Position = at, PressPosition = at, Delta = notches });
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
        const float initialSpread = 100;
        if (_pinch is null) SetPinchTouches(at, initialSpread, TouchPhase.Began);
        var spread = Math.Clamp((_pinch?.Spread ?? initialSpread) * factor, 10, 1000);
        var middle = _pinch?.At ?? at;
        SetPinchTouches(middle, spread, TouchPhase.Moved);
        _pinch = (middle, spread, Time.RealNow + .15);
    }

    static void SetPinchTouches(Vector2 middle, float spread, TouchPhase phase)
    {
        Input.SetTouch(FirstPinchFinger, middle + new Vector2(spread, 0), phase);
        Input.SetTouch(FirstPinchFinger + 1, middle - new Vector2(spread, 0), phase);
    }

    static void EndPinch(Vector2 at, float spread)
    {
        _pinch = null;
        SetPinchTouches(at, spread, TouchPhase.Ended);
    }

    static void Send(Node hit, PointerKind kind, Press press, Vector2 at, Vector2 delta, bool isCancelled = false)
    {
        // The node that was hit may have been destroyed and replaced meanwhile. The nodes around it still get the drag, and its end.
        if (FindTarget(hit, kind) is not { } target) return;
        Deliver(target, new PointerEvent { Kind = kind, Position = at, Delta = delta, PressPosition = press.Start, IsCancelled = isCancelled });
    }

    static void Deliver(IPointerTarget target, PointerEvent e)
    {
        try
        {
            target.Handle(e);
        }
        catch (Exception error)
        {
            App.ReportFailure(error, ((Component)target).Node);
        }
    }
}
