namespace Engine;

/// <summary>How a template places a node's rectangle in its parent.</summary>
sealed class BoxPlan
{
    Vector2 _anchorMin, _anchorMax, _anchored, _delta, _fillLess, _nudge;
    Vector2 _held = new(.5f), _pivot = new(.5f);
    bool _fitWidth, _fitHeight, _turnsAboutPivot;

    /// <summary>Whether the node has a position of its own, although its parent arranges its children.</summary>
    public bool IsOutside { get; private set; }

    public void Make(Node node)
    {
        var box = node.MakeBox();
        box.Set(_anchorMin, _anchorMax, _pivot, _anchored, _delta);
        if (_nudge != default) box.Nudge = _nudge;
        if (_fillLess != default) box.FillInset = _fillLess;
        if (!_fitWidth && !_fitHeight) return;
        box.FixedPoint = _held;
        box.FitWidth = _fitWidth;
        box.FitHeight = _fitHeight;
    }

    /// <summary>
    /// Called when the whole template has been created. From now on, a rectangle that
    /// fits its content grows about its pivot, if the template has set one.
    /// </summary>
    public void Finish(Node node)
    {
        if (!_turnsAboutPivot) return;
        var box = node.Box!;
        _ = box.Size;
        box.FixedPoint = _pivot;
    }

    public static BoxPlan Read(Element element, bool isContent, bool inLayout, Faults faults)
    {
        var plan = new BoxPlan();
        var at = new Vector2(.5f);
        var from = Vector2.Zero;
        string[] size = isContent ? ["*", "*"] : ["fill", "fill"];
        if (element.Take("size") is { } sizes)
        {
            size = sizes.Words;
            if (size.Length == 1) size = [size[0], size[0]];
        }
        if (element.Take("box") is { } rectangle)
        {
            if (rectangle.Words is [var x, var y, .. { Length: 2 } rest] && Values.Number(x, out var left) && Values.Number(y, out var top))
            {
                at = new(0, 1);
                from = new(left, -top);
                size = rest;
                plan.IsOutside = inLayout;
            }
            else faults.Add(rectangle, $"\"{rectangle.Text}\" should be left, top, width and height");
        }
        if (element.Take("at") is { } edges)
        {
            at = MoveTo(edges, at, faults);
            plan.IsOutside = inLayout;
        }
        var offset = new Vector2(Values.Read<float>(element.Take("x"), faults) ?? 0, Values.Read<float>(element.Take("y"), faults) ?? 0);
        if (inLayout && !plan.IsOutside) plan._nudge = offset;
        else from += offset;
        if (Values.Read<Vector2>(element.Take("pivot"), faults) is { } pivot) plan._pivot = pivot;
        if (size.Length != 2) faults.Add(element, $"\"{string.Join(' ', size)}\" should be a width and a height");
        else
        {
            var wide = plan.Side(0, size[0], at.X, from.X, out plan._fitWidth);
            var high = plan.Side(1, size[1], at.Y, from.Y, out plan._fitHeight);
            if (!wide || !high) faults.Add(element, $"\"{string.Join(' ', size)}\" is no size: numbers, *, fill, fill-32 or 66%");
        }
        plan._held = at;
        plan._turnsAboutPivot = (plan._fitWidth || plan._fitHeight) && plan._pivot != new Vector2(.5f);
        return plan;
    }

    /// <summary>Moves the anchor to the named edges. In a direction without a named edge it stays.</summary>
    static Vector2 MoveTo(Value edges, Vector2 at, Faults faults)
    {
        foreach (var word in edges.Words)
        {
            switch (word)
            {
                case "left": at.X = 0; break;
                case "right": at.X = 1; break;
                case "bottom": at.Y = 0; break;
                case "top": at.Y = 1; break;
                case "center" or "middle": break;
                default: faults.Add(edges, $"\"{word}\" is no edge: left right top bottom center"); break;
            }
        }
        return at;
    }

    /// <summary>Sets one axis: the node's edge or middle lies on the same edge or middle of the parent, moved by <paramref name="from"/>.</summary>
    bool Side(int axis, string size, float at, float from, out bool fits)
    {
        fits = size == "*";
        var pivot = _pivot[axis];
        if (size.StartsWith("fill", StringComparison.Ordinal))
        {
            var less = 0f;
            if (size.Length > 4 && (size[4] != '-' || !Values.Number(size.AsSpan(5), out less))) return false;
            _anchorMin[axis] = 0;
            _anchorMax[axis] = 1;
            _delta[axis] = -less;
            _fillLess[axis] = less;
            _anchored[axis] = from + (at - pivot) * less;
            return true;
        }
        if (size.EndsWith('%'))
        {
            if (!Values.Number(size.AsSpan(..^1), out var percent)) return false;
            _anchorMin[axis] = at * (1 - percent / 100);
            _anchorMax[axis] = at + (1 - at) * percent / 100;
            _anchored[axis] = from;
            return true;
        }
        var length = 0f;
        if (!fits && !Values.Number(size, out length)) return false;
        _anchorMin[axis] = at;
        _anchorMax[axis] = at;
        _delta[axis] = length;
        _anchored[axis] = from + (pivot - at) * length;
        return true;
    }
}
