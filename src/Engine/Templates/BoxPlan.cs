namespace Engine;

/// <summary>How a template places a node's rectangle in its parent.</summary>
sealed class BoxPlan
{
    Vector2 _anchorMin, _anchorMax, _anchored, _delta, _fillInset, _nudge;
    Vector2 _fixedPoint = new(.5f), _pivot = new(.5f);
    bool _fitWidth, _fitHeight, _growsAboutPivot;

    /// <summary>Whether the node has a position of its own, although its parent arranges its children.</summary>
    public bool IsIgnoredByLayout { get; private set; }

    public void Apply(Node node)
    {
        var box = node.MakeBox();
        box.Set(_anchorMin, _anchorMax, _pivot, _anchored, _delta);
        if (_nudge != default) box.Nudge = _nudge;
        if (_fillInset != default) box.FillInset = _fillInset;
        if (!_fitWidth && !_fitHeight) return;
        box.FixedPoint = _fixedPoint;
        box.FitWidth = _fitWidth;
        box.FitHeight = _fitHeight;
    }

    /// <summary>
    /// Called when the whole template has been created. From now on, a rectangle that
    /// fits its content grows about its pivot, if the template has set one.
    /// </summary>
    public void Finish(Node node)
    {
        if (!_growsAboutPivot) return;
        var box = node.Box!;
        _ = box.Size;
        box.FixedPoint = _pivot;
    }

    public static BoxPlan Read(Element element, bool isContent, bool inLayout, Faults faults)
    {
        var plan = new BoxPlan();
        var anchor = new Vector2(.5f);
        var start = Vector2.Zero;
        string[] size = isContent ? ["*", "*"] : ["fill", "fill"];
        if (element.Take("size") is { } sizes)
        {
            size = sizes.Words;
            if (size.Length == 1) size = [size[0], size[0]];
        }
        if (element.Take("box") is { } rectangle)
        {
            if (rectangle.Words is [var x, var y, .. { Length: 2 } rest] && ValueParser.TryParseNumber(x, out var left) && ValueParser.TryParseNumber(y, out var top))
            {
                anchor = new(0, 1);
                start = new(left, -top);
                size = rest;
                plan.IsIgnoredByLayout = inLayout;
            }
            else faults.Add(rectangle, $"\"{rectangle.Text}\" should be left, top, width and height");
        }
        if (element.Take("at") is { } edges)
        {
            anchor = AnchorAt(edges, anchor, faults);
            plan.IsIgnoredByLayout = inLayout;
        }
        var offset = new Vector2(ValueParser.Read<float>(element.Take("x"), faults) ?? 0, ValueParser.Read<float>(element.Take("y"), faults) ?? 0);
        if (inLayout && !plan.IsIgnoredByLayout) plan._nudge = offset;
        else start += offset;
        if (ValueParser.Read<Vector2>(element.Take("pivot"), faults) is { } pivot) plan._pivot = pivot;
        if (size.Length != 2) faults.Add(element, $"\"{string.Join(' ', size)}\" should be a width and a height");
        else
        {
            var isWidthValid = plan.SetAxis(0, size[0], anchor.X, start.X, out plan._fitWidth);
            var isHeightValid = plan.SetAxis(1, size[1], anchor.Y, start.Y, out plan._fitHeight);
            if (!isWidthValid || !isHeightValid) faults.Add(element, $"\"{string.Join(' ', size)}\" is no size: numbers, *, fill, fill-32 or 66%");
        }
        plan._fixedPoint = anchor;
        plan._growsAboutPivot = (plan._fitWidth || plan._fitHeight) && plan._pivot != new Vector2(.5f);
        return plan;
    }

    /// <summary>Moves the anchor to the named edges. In a direction without a named edge it stays.</summary>
    static Vector2 AnchorAt(AttributeValue edges, Vector2 anchor, Faults faults)
    {
        foreach (var word in edges.Words)
        {
            switch (word)
            {
                case "left": anchor.X = 0; break;
                case "right": anchor.X = 1; break;
                case "bottom": anchor.Y = 0; break;
                case "top": anchor.Y = 1; break;
                case "center" or "middle": break;
                default: faults.Add(edges, $"\"{word}\" is no edge: left right top bottom center"); break;
            }
        }
        return anchor;
    }

    /// <summary>Sets one axis: the node's edge or middle lies on the same edge or middle of the parent, moved by <paramref name="offset"/>.</summary>
    bool SetAxis(int axis, string size, float anchor, float offset, out bool fits)
    {
        fits = size == "*";
        var pivot = _pivot[axis];
        if (size.StartsWith("fill", StringComparison.Ordinal))
        {
            var inset = 0f;
            if (size.Length > 4 && (size[4] != '-' || !ValueParser.TryParseNumber(size.AsSpan(5), out inset))) return false;
            _anchorMin[axis] = 0;
            _anchorMax[axis] = 1;
            _delta[axis] = -inset;
            _fillInset[axis] = inset;
            _anchored[axis] = offset + (anchor - pivot) * inset;
            return true;
        }
        if (size.EndsWith('%'))
        {
            if (!ValueParser.TryParseNumber(size.AsSpan(..^1), out var percent)) return false;
            _anchorMin[axis] = anchor * (1 - percent / 100);
            _anchorMax[axis] = anchor + (1 - anchor) * percent / 100;
            _anchored[axis] = offset;
            return true;
        }
        var length = 0f;
        if (!fits && !ValueParser.TryParseNumber(size, out length)) return false;
        _anchorMin[axis] = anchor;
        _anchorMax[axis] = anchor;
        _delta[axis] = length;
        _anchored[axis] = offset + (pivot - anchor) * length;
        return true;
    }
}
