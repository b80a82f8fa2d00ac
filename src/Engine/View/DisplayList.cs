namespace Engine;

/// <summary>
/// Everything that can be seen or tapped, sorted from back to front. The list is rebuilt in every frame by one walk through the tree,
/// into arrays that are reused. As painting, taps and masks all use it, components need no dirty flags and no sorted lists of their own.
/// </summary>
sealed class DisplayList
{
    /// <summary>One item, or the head of a group whose items follow, up to but not including <see cref="End"/>.</summary>
    public struct Item
    {
        public Component What;
        public DrawRole Role;
        public Matrix3x2 World;

        /// <summary>The z components of the node's x axis, y axis and position, for cameras that are tilted.</summary>
        public Vector3 Deep;
        public float Alpha;

        /// <summary>World units per unit of the canvas around it; 1 outside of canvases.</summary>
        public float Unit;

        /// <summary>The index of the innermost clip around it, or -1.</summary>
        public int Clip;

        /// <summary>The index of the sort group whose masks apply to it, or -1.</summary>
        public int MaskGroup;
        public int End;
        public int Layer;

        /// <summary>The camera whose view the canvas around it fills.</summary>
        public Camera? Camera;
        public bool InCanvas;
        public int SortRank, Order;
        public float Z;
    }

    public struct Clip
    {
        public int Parent;
        public Matrix3x2 World;
        public Vector2 Min, Max;
    }

    readonly struct Around
    {
        public float Alpha { get; init; }
        public float Unit { get; init; }
        public int Clip { get; init; }
        public int MaskGroup { get; init; }
        public Camera? Camera { get; init; }
        public bool InCanvas { get; init; }
        public bool LetsTapsThrough { get; init; }
    }

    Item[] _items = new Item[512];
    int[] _sorted = new int[512], _scratch = new int[512];
    Clip[] _clips = new Clip[32];
    int _count, _sortedCount, _clipCount;
    readonly List<int> _masks = [];
    readonly List<Camera> _cameras = [];
    readonly DrawOrderComparer _drawOrder;

    public DisplayList() => _drawOrder = new(this);

    public ReadOnlySpan<Item> Items => _items.AsSpan(0, _count);

    /// <summary>Indexes of the items from the back to the front, without the heads of groups.</summary>
    public ReadOnlySpan<int> Sorted => _sorted.AsSpan(0, _sortedCount);
    public ReadOnlySpan<Clip> Clips => _clips.AsSpan(0, _clipCount);

    /// <summary>Indexes of the masks.</summary>
    public List<int> Masks => _masks;

    /// <summary>The cameras by depth, the lowest first.</summary>
    public List<Camera> Cameras => _cameras;

    public void Build()
    {
        Clear();
        var outside = new Around { Alpha = 1, Unit = 1, Clip = -1, MaskGroup = -1 };
        var scenes = Scenes.All;
        for (var i = 0; i < scenes.Count; i++)
        {
            var roots = scenes[i].Nodes;
            for (var j = 0; j < roots.Count; j++) Walk(roots[j], outside);
        }
        foreach (var camera in _cameras)
            if (camera.SortAxis is { } axis) ProjectDepths(camera, axis);
        if (_sorted.Length < _items.Length)
        {
            _sorted = new int[_items.Length];
            _scratch = new int[_items.Length];
        }
        Sort(0, _count, 0);
        SortCameras();
    }

    /// <summary>Empties the list, so that it doesn't keep destroyed components in memory.</summary>
    public void Clear()
    {
        Array.Clear(_items, 0, _count);
        _count = 0;
        _sortedCount = 0;
        _clipCount = 0;
        _masks.Clear();
        _cameras.Clear();
    }

    /// <summary>
    /// Whether a camera shows an item. It must see the item's layer. If the item is in the
    /// canvas of another camera that sees this layer too, only that camera shows it.
    /// </summary>
    public static bool Sees(Camera camera, in Item item)
    {
        if (!camera.Layers.Has(item.Layer)) return false;
        if (item.Camera is null || item.Camera == camera) return true;
        return !item.Camera.Layers.Has(item.Layer);
    }

    void Walk(Node node, in Around around)
    {
        if (!node.Active || node.IsGone) return;
        if (node.DrawRole == DrawRole.None)
        {
            WalkChildren(node, around);
            return;
        }
        var stamp = node.Place.Refresh();
        ref readonly var world = ref node.Place.RawWorld;
        var flat = new Matrix3x2(world.M11, world.M12, world.M21, world.M22, world.M41, world.M42);
        var here = around;
        var head = -1;
        if ((node.DrawRole & (DrawRole.Sort | DrawRole.Fade | DrawRole.Clip | DrawRole.Camera)) != 0)
            here = Enter(node, around, flat, world.M43, out head);
        if ((node.DrawRole & (DrawRole.Visual | DrawRole.Tap | DrawRole.Mask)) != 0)
            Add(node, here, flat, world.M43, stamp);
        if ((node.DrawRole & DrawRole.Clip) != 0) here = Cut(node, here, flat);
        WalkChildren(node, here);
        if (head >= 0) _items[head].End = _count;
    }

    void WalkChildren(Node node, in Around around)
    {
        var children = node.ChildList;
        for (var i = 0; i < children.Count; i++) Walk(children[i], around);
    }

    /// <summary>Returns what applies to a node and everything below it, such as opacity and camera.</summary>
    Around Enter(Node node, Around here, in Matrix3x2 flat, float z, out int head)
    {
        head = -1;
        var components = node.ComponentList;
        for (var i = 0; i < components.Count; i++)
        {
            if (!components[i].Enabled) continue;
            switch (components[i])
            {
                case CanvasGroup group:
                    here = here with { Alpha = here.Alpha * Math.Clamp(group.Alpha, 0, 1), LetsTapsThrough = here.LetsTapsThrough || !group.Blocks };
                    break;
                case Canvas canvas:
                    head = Head(canvas, here, flat, z, canvas.SortRank, canvas.Order);
                    here = here with
                    {
                        Camera = canvas.Camera ?? here.Camera,
                        InCanvas = true,
                        Unit = new Vector2(flat.M11, flat.M12).Length()
                    };
                    break;
                case SortGroup sort:
                    head = Head(sort, here, flat, z, sort.SortRank, sort.Order);
                    here = here with { MaskGroup = head };
                    break;
                case Camera camera:
                    _cameras.Add(camera);
                    break;
            }
        }
        return here;
    }

    int Head(Component what, in Around around, in Matrix3x2 flat, float z, int rank, int order)
    {
        ref var item = ref Next(what, DrawRole.Sort, around, flat, z);
        item.SortRank = rank;
        item.Order = order;
        return _count - 1;
    }

    void Add(Node node, in Around around, in Matrix3x2 flat, float z, uint stamp)
    {
        var components = node.ComponentList;
        for (var i = 0; i < components.Count; i++)
        {
            var component = components[i];
            // A disabled control ignores taps, but still keeps them from what lies behind.
            if (!component.Enabled && component is not Control) continue;
            var role = DrawRole.None;
            if (component is Visual visual)
            {
                visual.Track(flat, stamp);
                if (around.Alpha > 0) role = DrawRole.Visual;
            }
            else if (component is SpriteMask)
            {
                role = DrawRole.Mask;
                _masks.Add(_count);
            }
            if (!around.LetsTapsThrough && component is ITapTarget { TakesTaps: true }) role |= DrawRole.Tap;
            if (role == DrawRole.None) continue;
            ref var item = ref Next(component, role, around, flat, z);
            if (component is Visual shown)
            {
                item.SortRank = shown.SortRank;
                item.Order = shown.Order;
            }
            else if (node.Get<Visual>() is { } beside)
            {
                item.SortRank = beside.SortRank;
                item.Order = beside.Order;
            }
        }
    }

    Around Cut(Node node, in Around here, in Matrix3x2 flat)
    {
        if (node.Get<ClipBox>() is not { Enabled: true } box || box.Rect is not { } rect) return here;
        if (_clipCount == _clips.Length) Array.Resize(ref _clips, _clipCount * 2);
        var margin = box.Margin;
        _clips[_clipCount] = new Clip
        {
            Parent = here.Clip, World = flat,
            Min = rect.Min - new Vector2(margin.Left, margin.Bottom), Max = rect.Max + new Vector2(margin.Right, margin.Top),
        };
        return here with { Clip = _clipCount++ };
    }

    ref Item Next(Component what, DrawRole role, in Around around, in Matrix3x2 flat, float z)
    {
        ref readonly var world = ref what.Place.RawWorld;
        if (_count == _items.Length) Array.Resize(ref _items, _count * 2);
        ref var item = ref _items[_count++];
        item.What = what;
        item.Role = role;
        item.World = flat;
        item.Deep = new(world.M13, world.M23, world.M43);
        item.Alpha = around.Alpha;
        item.Unit = around.Unit;
        item.Clip = around.Clip;
        item.MaskGroup = around.MaskGroup;
        item.Layer = what.Node.Layer;
        item.Camera = around.Camera;
        item.InCanvas = around.InCanvas;
        // Within a canvas, the position in the tree decides, not the depth.
        item.Z = around.InCanvas ? 0 : Depth(z);
        return ref item;
    }

    void ProjectDepths(Camera camera, Vector3 axis)
    {
        foreach (ref var item in _items.AsSpan(0, _count))
            if (!item.InCanvas && camera.Layers.Has(item.Layer)) item.Z = Depth(Vector3.Dot(axis, new(item.World.Translation, item.Deep.Z)));
    }

    /// <summary>Rounds a distance, so that rounding errors don't decide which of two things at the same depth lies in front.</summary>
    static float Depth(float distance) => MathF.Round(distance * 10000);

    /// <summary>Sorts the items of one group, and then those of the groups within it.</summary>
    void Sort(int start, int end, int scratch)
    {
        var first = scratch;
        var inOrder = true;
        for (var i = start; i < end; i = _items[i].End > i ? _items[i].End : i + 1)
        {
            if (scratch > first && _drawOrder.Compare(_scratch[scratch - 1], i) > 0) inOrder = false;
            _scratch[scratch++] = i;
        }
        if (!inOrder) _scratch.AsSpan(first, scratch - first).Sort(_drawOrder);
        for (var i = first; i < scratch; i++)
        {
            var index = _scratch[i];
            if (_items[index].Role == DrawRole.Sort) Sort(index + 1, Math.Max(index + 1, _items[index].End), scratch);
            else _sorted[_sortedCount++] = index;
        }
    }

    void SortCameras()
    {
        // Insertion sort: there are few cameras, nearly always in order, and those with the same depth must keep theirs.
        for (var i = 1; i < _cameras.Count; i++)
            for (var j = i; j > 0 && _cameras[j].Depth < _cameras[j - 1].Depth; j--)
                (_cameras[j], _cameras[j - 1]) = (_cameras[j - 1], _cameras[j]);
    }

    /// <summary>Compares items by sorting layer, then order, then depth (the farthest first), then position in the tree.</summary>
    sealed class DrawOrderComparer(DisplayList list) : IComparer<int>
    {
        public int Compare(int x, int y)
        {
            ref readonly var a = ref list._items[x];
            ref readonly var b = ref list._items[y];
            if (a.SortRank != b.SortRank) return a.SortRank.CompareTo(b.SortRank);
            if (a.Order != b.Order) return a.Order.CompareTo(b.Order);
            if (a.Z != b.Z) return b.Z.CompareTo(a.Z);
            return x.CompareTo(y);
        }
    }
}
