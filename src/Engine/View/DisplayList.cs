namespace Engine;

/// <summary>
/// Everything that can be seen or tapped, sorted from back to front. The list is rebuilt in every frame by one walk through the tree,
/// into arrays that are reused. As painting, taps and masks all use it, components need no dirty flags and no sorted lists of their own.
/// </summary>
sealed class DisplayList
{
    /// <summary>One item, or the head of a group whose items follow, up to but not including <see cref="GroupEnd"/>.</summary>
    public struct Item
    {
        public Component Component;
        public DrawRole Role;
        public Matrix3x2 World;

        /// <summary>The z components of the node's x axis, y axis and position, for cameras that are tilted.</summary>
        public Vector3 ZColumn;
        public float Alpha;

        /// <summary>World units per unit of the canvas around it; 1 outside of canvases.</summary>
        public float CanvasScale;

        /// <summary>The index of the innermost clip around it, or -1.</summary>
        public int Clip;

        /// <summary>The index of the sort group whose masks apply to it, or -1.</summary>
        public int MaskGroup;
        public int GroupEnd;
        public int Layer;

        /// <summary>The camera whose view the canvas around it fills.</summary>
        public Camera? Camera;
        public bool IsInCanvas;
        public int SortRank, Order;
        public float SortDepth;
    }

    public struct Clip
    {
        public int Parent;
        public Matrix3x2 World;
        public Vector2 Min, Max;
    }

    /// <summary>What a node takes over from the nodes above it.</summary>
    readonly struct Inherited
    {
        public float Alpha { get; init; }
        public float CanvasScale { get; init; }
        public int Clip { get; init; }
        public int MaskGroup { get; init; }
        public Camera? Camera { get; init; }
        public bool IsInCanvas { get; init; }
        public bool LetsTapsThrough { get; init; }
    }

    Item[] _items = new Item[512];
    int[] _sorted = new int[512];

    /// <summary>The indexes of the items of the groups that are being sorted, from the outermost group to the innermost.</summary>
    int[] _groupItems = new int[512];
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
        var outside = new Inherited { Alpha = 1, CanvasScale = 1, Clip = -1, MaskGroup = -1 };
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
            _groupItems = new int[_items.Length];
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

    void Walk(Node node, in Inherited inherited)
    {
        if (!node.Active || node.IsGone) return;
        if (node.DrawRole == DrawRole.None)
        {
            WalkChildren(node, inherited);
            return;
        }
        var stamp = node.Place.Refresh();
        ref readonly var world = ref node.Place.RawWorld;
        var matrix = new Matrix3x2(world.M11, world.M12, world.M21, world.M22, world.M41, world.M42);
        var here = inherited;
        var groupIndex = -1;
        if ((node.DrawRole & (DrawRole.Sort | DrawRole.Fade | DrawRole.Clip | DrawRole.Camera)) != 0)
            here = EnterNode(node, inherited, matrix, world.M43, out groupIndex);
        if ((node.DrawRole & (DrawRole.Visual | DrawRole.Tap | DrawRole.Mask)) != 0)
            AddComponents(node, here, matrix, world.M43, stamp);
        if ((node.DrawRole & DrawRole.Clip) != 0) here = AddClip(node, here, matrix);
        WalkChildren(node, here);
        if (groupIndex >= 0) _items[groupIndex].GroupEnd = _count;
    }

    void WalkChildren(Node node, in Inherited inherited)
    {
        var children = node.ChildList;
        for (var i = 0; i < children.Count; i++) Walk(children[i], inherited);
    }

    /// <summary>Returns what applies to a node and everything below it, such as opacity and camera.</summary>
    /// <param name="groupIndex">The index of the group that begins at this node, or -1.</param>
    Inherited EnterNode(Node node, Inherited here, in Matrix3x2 matrix, float depth, out int groupIndex)
    {
        groupIndex = -1;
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
                    groupIndex = AddGroup(canvas, here, matrix, depth, canvas.SortRank, canvas.Order);
                    here = here with
                    {
                        Camera = canvas.Camera ?? here.Camera,
                        IsInCanvas = true,
                        CanvasScale = new Vector2(matrix.M11, matrix.M12).Length()
                    };
                    break;
                case SortGroup sort:
                    groupIndex = AddGroup(sort, here, matrix, depth, sort.SortRank, sort.Order);
                    here = here with { MaskGroup = groupIndex };
                    break;
                case Camera camera:
                    _cameras.Add(camera);
                    break;
            }
        }
        return here;
    }

    /// <summary>Adds the head of a group, and returns its index.</summary>
    int AddGroup(Component component, in Inherited inherited, in Matrix3x2 matrix, float depth, int rank, int order)
    {
        ref var item = ref AddItem(component, DrawRole.Sort, inherited, matrix, depth);
        item.SortRank = rank;
        item.Order = order;
        return _count - 1;
    }

    /// <summary>Adds the visuals, masks and tap targets of a node.</summary>
    void AddComponents(Node node, in Inherited inherited, in Matrix3x2 matrix, float depth, uint stamp)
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
                visual.Track(matrix, stamp);
                if (inherited.Alpha > 0) role = DrawRole.Visual;
            }
            else if (component is SpriteMask)
            {
                role = DrawRole.Mask;
                _masks.Add(_count);
            }
            if (!inherited.LetsTapsThrough && component is ITapTarget { TakesTaps: true }) role |= DrawRole.Tap;
            if (role == DrawRole.None) continue;
            ref var item = ref AddItem(component, role, inherited, matrix, depth);
            // Masks and tap targets lie where the visual of their node is drawn.
            if ((component as Visual ?? node.Get<Visual>()) is { } shown)
            {
                item.SortRank = shown.SortRank;
                item.Order = shown.Order;
            }
        }
    }

    Inherited AddClip(Node node, in Inherited here, in Matrix3x2 matrix)
    {
        if (node.Get<ClipBox>() is not { Enabled: true } box || box.Rect is not { } rect) return here;
        if (_clipCount == _clips.Length) Array.Resize(ref _clips, _clipCount * 2);
        var margin = box.Margin;
        _clips[_clipCount] = new Clip
        {
            Parent = here.Clip, World = matrix,
            Min = rect.Min - new Vector2(margin.Left, margin.Bottom), Max = rect.Max + new Vector2(margin.Right, margin.Top),
        };
        return here with { Clip = _clipCount++ };
    }

    ref Item AddItem(Component component, DrawRole role, in Inherited inherited, in Matrix3x2 matrix, float depth)
    {
        ref readonly var world = ref component.Place.RawWorld;
        if (_count == _items.Length) Array.Resize(ref _items, _count * 2);
        ref var item = ref _items[_count++];
        item.Component = component;
        item.Role = role;
        item.World = matrix;
        item.ZColumn = new(world.M13, world.M23, world.M43);
        item.Alpha = inherited.Alpha;
        item.CanvasScale = inherited.CanvasScale;
        item.Clip = inherited.Clip;
        item.MaskGroup = inherited.MaskGroup;
        item.Layer = component.Node.Layer;
        item.Camera = inherited.Camera;
        item.IsInCanvas = inherited.IsInCanvas;
        // Within a canvas, the position in the tree decides, not the depth.
        item.SortDepth = inherited.IsInCanvas ? 0 : RoundDepth(depth);
        return ref item;
    }

    void ProjectDepths(Camera camera, Vector3 axis)
    {
        foreach (ref var item in _items.AsSpan(0, _count))
            if (!item.IsInCanvas && camera.Layers.Has(item.Layer)) item.SortDepth = RoundDepth(Vector3.Dot(axis, new(item.World.Translation, item.ZColumn.Z)));
    }

    /// <summary>Rounds a distance, so that rounding errors don't decide which of two things at the same depth lies in front.</summary>
    static float RoundDepth(float distance) => MathF.Round(distance * 10000);

    /// <summary>Sorts the items of one group, and then those of the groups within it.</summary>
    /// <param name="first">The first element of <see cref="_groupItems"/> that isn't used by the groups around this one.</param>
    void Sort(int start, int end, int first)
    {
        var next = first;
        var isInOrder = true;
        for (var i = start; i < end; i = _items[i].GroupEnd > i ? _items[i].GroupEnd : i + 1)
        {
            if (next > first && _drawOrder.Compare(_groupItems[next - 1], i) > 0) isInOrder = false;
            _groupItems[next++] = i;
        }
        if (!isInOrder) _groupItems.AsSpan(first, next - first).Sort(_drawOrder);
        for (var i = first; i < next; i++)
        {
            var index = _groupItems[i];
            if (_items[index].Role == DrawRole.Sort) Sort(index + 1, Math.Max(index + 1, _items[index].GroupEnd), next);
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
            if (a.SortDepth != b.SortDepth) return b.SortDepth.CompareTo(a.SortDepth);
            return x.CompareTo(y);
        }
    }
}
