namespace Engine;

/// <summary>
/// The rectangle of a node in a user interface, anchored in its parent's rectangle. Reading
/// its position or size first updates pending layouts, so that the values are always right.
/// </summary>
public sealed class Box
{
    readonly Node _node;
    Vector2 _anchorMin = new(.5f), _anchorMax = new(.5f), _pivot = new(.5f), _anchored, _delta, _size;
    Subject<Vector2>? _resized;
    bool _isFitted, _isResizeReported;

    internal Box(Node node)
    {
        _node = node;
        Refit();
    }

    public Node Node => _node;
    public Place Place => _node.Place;

    /// <summary>Where the rectangle is anchored, as fractions of the parent's rectangle.</summary>
    public Vector2 AnchorMin { get => _anchorMin; set => Set(ref _anchorMin, value); }

    /// <inheritdoc cref="AnchorMin"/>
    public Vector2 AnchorMax { get => _anchorMax; set => Set(ref _anchorMax, value); }

    /// <summary>The point of the rectangle that lies at the node's position, as fractions of its size. The node rotates and scales about this point.</summary>
    public Vector2 Pivot
    {
        get => _pivot;
        set
        {
            FixedPoint = null;
            Set(ref _pivot, value);
        }
    }

    /// <summary>The position of the pivot, relative to the anchor.</summary>
    public Vector2 Anchored
    {
        get
        {
            PendingLayouts.Update();
            return _anchored;
        }
        set => Set(ref _anchored, value);
    }

    /// <summary>The size less what the anchors span.</summary>
    public Vector2 Delta
    {
        get
        {
            UpdateLayoutForSize();
            return _delta;
        }
        set => Set(ref _delta, value);
    }

    public Vector2 Size
    {
        get
        {
            UpdateLayoutForSize();
            return _size;
        }
        set => Delta = value - AnchorSpan;
    }

    public float Width { get => Size.X; set => Size = Size with { X = value }; }
    public float Height { get => Size.Y; set => Size = Size with { Y = value }; }

    /// <summary>Whether the rectangle is as wide, or as high, as its content: picture, text or children.</summary>
    public bool FitWidth { get; set { field = value; PendingLayouts.Invalidate(_node); PendingLayouts.Invalidate(_node.Parent); } }

    /// <inheritdoc cref="FitWidth"/>
    public bool FitHeight { get; set { field = value; PendingLayouts.Invalidate(_node); PendingLayouts.Invalidate(_node.Parent); } }

    internal bool FitsContent => FitWidth || FitHeight;

    /// <summary>An offset from the position that the parent's layout gives the node.</summary>
    public Vector2 Nudge { get; set { field = value; PendingLayouts.Invalidate(_node.Parent); } }

    /// <summary>How much smaller the rectangle is than the room that it fills in the parent's layout.</summary>
    public Vector2 FillInset { get; set { field = value; PendingLayouts.Invalidate(_node.Parent); } }

    /// <summary>The point that stays in place when the content changes the size; if null, the pivot.</summary>
    internal Vector2? FixedPoint { get; set; }

    public bool FillsWidth => _anchorMin.X != _anchorMax.X;
    public bool FillsHeight => _anchorMin.Y != _anchorMax.Y;

    /// <summary>Emits the new size, after the frame's layouts have been updated.</summary>
    public Observable<Vector2> Resized => _resized ??= new Subject<Vector2>().AddTo(_node);

    /// <summary>The lower left and upper right corner, relative to the node's position.</summary>
    public (Vector2 Min, Vector2 Max) Rect
    {
        get
        {
            var size = Size;
            return (-_pivot * size, (Vector2.One - _pivot) * size);
        }
    }

    /// <summary>World places of the lower left, upper left, upper right and lower right corner.</summary>
    public Vector3[] Corners()
    {
        var (min, max) = Rect;
        var world = Place.World;
        return
        [
            Vector3.Transform(new Vector3(min, 0), world),
            Vector3.Transform(new Vector3(min.X, max.Y, 0), world),
            Vector3.Transform(new Vector3(max, 0), world),
            Vector3.Transform(new Vector3(max.X, min.Y, 0), world),
        ];
    }

    public Vector2 MiddleOnScreen => PointOnScreen(new(.5f));

    /// <param name="fraction">(0, 0) is its lower left corner, (1, 1) its upper right one.</param>
    public Vector2 PointOnScreen(Vector2 fraction)
    {
        var (min, max) = Rect;
        return _node.ShownBy!.ToScreen(Vector3.Transform(new Vector3(min + (max - min) * fraction, 0), Place.World));
    }

    public bool Contains(Vector2 screen, Camera camera) =>
        ToLocal(screen, camera, out var point) && ContainsLocal(point);

    /// <summary>Finds the point on the rectangle's plane that the camera shows at this place of the screen, relative to the node's position.</summary>
    public bool ToLocal(Vector2 screen, Camera camera, out Vector2 point)
    {
        point = default;
        if (!Matrix4x4.Invert(Place.World, out var toLocal)) return false;
        var ray = camera.Ray(screen);
        var from = Vector3.Transform(ray.Origin, toLocal);
        var direction = Vector3.TransformNormal(ray.Direction, toLocal);
        if (MathF.Abs(direction.Z) < 1e-9f) return false;
        var hit = from - direction * (from.Z / direction.Z);
        point = new Vector2(hit.X, hit.Y);
        return true;
    }

    public bool ContainsLocal(Vector2 local)
    {
        var (min, max) = Rect;
        return local.X >= min.X && local.X <= max.X && local.Y >= min.Y && local.Y <= max.Y;
    }

    internal Vector2 RawSize => _size;
    internal Vector2 RawAnchored => _anchored;

    Vector2 ParentSize => _node.Parent?.Box?._size ?? Vector2.Zero;
    Vector2 AnchorSpan => ParentSize * (_anchorMax - _anchorMin);

    /// <summary>The point between the anchors that <see cref="Anchored"/> counts from, as a fraction of the parent's rectangle.</summary>
    Vector2 Anchor => _anchorMin + (_anchorMax - _anchorMin) * _pivot;

    /// <summary>The position of <see cref="Anchor"/>, relative to the parent's position.</summary>
    Vector2 AnchorPosition => _node.Parent?.Box is { } parent ? (Anchor - parent._pivot) * parent._size : Vector2.Zero;

    /// <summary>Sets everything at once, for templates.</summary>
    internal void Set(Vector2 anchorMin, Vector2 anchorMax, Vector2 pivot, Vector2 anchored, Vector2 delta)
    {
        _anchorMin = anchorMin;
        _anchorMax = anchorMax;
        _pivot = pivot;
        _anchored = anchored;
        _delta = delta;
        Refit();
    }

    /// <summary>Copies the position within the parent and the rules for the size from another rectangle.</summary>
    internal void CopyFrom(Box other)
    {
        Set(other._anchorMin, other._anchorMax, other._pivot, other.Anchored, other.Delta);
        FixedPoint = other.FixedPoint;
        FitWidth = other.FitWidth;
        FitHeight = other.FitHeight;
        Nudge = other.Nudge;
        FillInset = other.FillInset;
        var depth = other.Place.RawPosition.Z;
        if (depth != Place.RawPosition.Z) Place.SetPosition(Place.RawPosition with { Z = depth });
    }

    void Set(ref Vector2 member, Vector2 value)
    {
        if (member == value) return;
        member = value;
        Refit();
    }

    /// <summary>Recalculates size and position, and passes a new size on to the children.</summary>
    internal void Refit()
    {
        Place.SetPosition(new Vector3(AnchorPosition + _anchored, Place.RawPosition.Z));
        var size = AnchorSpan + _delta;
        if (size == _size && _isFitted) return;
        _size = size;
        _isFitted = true;
        PendingLayouts.Resize(_node);
        if (!_isResizeReported && _resized is not null)
        {
            _isResizeReported = true;
            PendingLayouts.NoteResize(this);
        }
        foreach (var child in _node.Children) child.Box?.Refit();
    }

    internal void ReportResize()
    {
        _isResizeReported = false;
        _resized?.OnNext(_size);
    }

    /// <summary>Updates the anchored position after code has set the node's position.</summary>
    internal void FollowPosition(Vector3 position) => _anchored = new Vector2(position.X, position.Y) - AnchorPosition;

    /// <summary>Sets the rectangle that a layout gives the node, relative to the parent's upper left corner, with y pointing down.</summary>
    internal void SetLayoutRect(float left, float top, float width, float height)
    {
        var parentSize = ParentSize;
        var size = new Vector2(width, height);
        _delta = size - AnchorSpan;
        var pivot = new Vector2(left + _pivot.X * width + Nudge.X, parentSize.Y - top - height + _pivot.Y * height + Nudge.Y);
        _anchored = pivot - parentSize * Anchor;
        Refit();
    }

    internal void SetContentSize(float width, float height)
    {
        var delta = new Vector2(width, height) - AnchorSpan;
        if (delta == _delta) return;
        if (FixedPoint is { } fixedPoint) _anchored += (_pivot - fixedPoint) * (delta - _delta);
        _delta = delta;
        Refit();
    }

    void UpdateLayoutForSize()
    {
        if (FillsWidth || FillsHeight) PendingLayouts.Update();
        else PendingLayouts.UpdateBelow(_node);
    }
}
