namespace Engine;

/// <summary>What a node's layout still has to do.</summary>
[Flags]
enum LayoutNeed : byte { None = 0, Arrange = 1, Below = 2 }

/// <summary>Something whose content has a size of its own: text, pictures, layouts.</summary>
public interface IContentSize
{
    float ContentWidth { get; }

    /// <summary>The height at this width.</summary>
    float ContentHeight(float width);
}

/// <summary>
/// Updates pending layouts. Their nodes are marked, and so are all nodes above them, so that
/// reading the size of one row updates that row alone, however many others are pending.
/// </summary>
static class PendingLayouts
{
    const int MaxResizeRounds = 4;
    static readonly List<Box> ResizedBoxes = [];
    static bool _isUpdating;
    static int _pendingCount;

    /// <summary>Marks a node whose content has changed, and all nodes above whose size depends on it, to be arranged again.</summary>
    public static void Invalidate(Node? node)
    {
        if (_isUpdating) return;
        while (node is not null && !node.LayoutNeed.HasFlag(LayoutNeed.Arrange))
        {
            Mark(node);
            if (node.Box is null) return;
            if (!node.Box.FitsContent && !IsArrangedByParent(node)) return;
            node = node.Parent;
        }
    }

    /// <summary>
    /// Marks a node whose size has changed, so that its children are arranged again.
    /// The parent's layout is marked too, unless a running update has set the size.
    /// </summary>
    public static void Resize(Node node)
    {
        if (NeedsArranging(node)) Mark(node);
        if (_isUpdating) return;
        if (IsArrangedByParent(node) || node.Parent?.Box is { FitsContent: true }) Invalidate(node.Parent);
    }

    public static void Update()
    {
        if (_isUpdating || _pendingCount == 0) return;
        _isUpdating = true;
        try
        {
            for (var round = 0; _pendingCount > 0 && round < 8; round++)
            {
                _pendingCount = 0;
                foreach (var scene in Scenes.All)
                    for (var i = 0; i < scene.Nodes.Count; i++) Visit(scene.Nodes[i]);
            }
        }
        finally
        {
            _isUpdating = false;
        }
    }

    public static void UpdateBelow(Node node)
    {
        if (_isUpdating || _pendingCount == 0 || node.LayoutNeed == LayoutNeed.None) return;
        _isUpdating = true;
        try
        {
            Visit(node);
        }
        finally
        {
            _isUpdating = false;
        }
    }

    /// <summary>Updates all layouts once a frame, reports new sizes, and updates again what the listeners have changed.</summary>
    public static void UpdateFrame()
    {
        for (var round = 0; round < MaxResizeRounds; round++)
        {
            Update();
            if (ResizedBoxes.Count == 0) return;
            var resized = ResizedBoxes.ToArray();
            ResizedBoxes.Clear();
            foreach (var box in resized)
                if (!box.Node.IsGone) box.ReportResize();
        }
        Update();
        if (ResizedBoxes.Count == 0) return;
        Log.Once(LogKind.Warning, $"sizes still change after several rounds of layout: {ResizedBoxes[0].Node.Path} and maybe others");
        ResizedBoxes.Clear();
    }

    public static void NoteResize(Box box) => ResizedBoxes.Add(box);

    public static void Reset()
    {
        ResizedBoxes.Clear();
        _pendingCount = 0;
        _isUpdating = false;
    }

    /// <summary>Marks the new parents of a node that has been moved, so that its pending layouts are found from there, too.</summary>
    public static void MarkParents(Node node)
    {
        if (node.LayoutNeed != LayoutNeed.None) Mark(node);
    }

    static void Mark(Node node)
    {
        node.LayoutNeed |= LayoutNeed.Arrange;
        _pendingCount++;
        for (var above = node.Parent; above is not null && !above.LayoutNeed.HasFlag(LayoutNeed.Below); above = above.Parent)
            above.LayoutNeed |= LayoutNeed.Below;
    }

    static void Visit(Node node)
    {
        if (node.LayoutNeed == LayoutNeed.None) return;
        if (node.LayoutNeed.HasFlag(LayoutNeed.Arrange))
        {
            node.LayoutNeed &= ~LayoutNeed.Arrange;
            if (node.Box is { } box) Arrange(node, box);
        }
        if (!node.LayoutNeed.HasFlag(LayoutNeed.Below)) return;
        node.LayoutNeed &= ~LayoutNeed.Below;
        foreach (var child in node.Children) Visit(child);
    }

    static void Arrange(Node node, Box box)
    {
        if (box.FitsContent)
        {
            var width = box.FitWidth ? WidthOf(node) : box.RawSize.X;
            var height = box.FitHeight ? HeightOf(node, width) : box.RawSize.Y;
            box.SetContentSize(width, height);
        }
        if (node.Get<Layout>() is { Enabled: true } layout) layout.Arrange();
    }

    static bool NeedsArranging(Node node) => node.Box is { FitsContent: true } || node.Get<Layout>() is not null;

    /// <summary>Whether the parent's layout gives the node its place.</summary>
    internal static bool IsArrangedByParent(Node node) =>
        node.Parent?.Get<Layout>() is { Enabled: true } && !IsIgnored(node);

    internal static bool IsIgnored(Node node) => node.Get<LayoutOptions>() is { Ignored: true };

    /// <summary>The width that the node wants.</summary>
    internal static float WidthOf(Node node)
    {
        var box = node.Box!;
        return MathF.Max(0, box.FitWidth || box.FillsWidth ? ContentWidth(node) : box.RawSize.X);
    }

    /// <summary>The height that the node wants when it is this wide.</summary>
    internal static float HeightOf(Node node, float width)
    {
        var box = node.Box!;
        var height = box.FitHeight || box.FillsHeight ? ContentHeight(node, width) : box.RawSize.Y;
        return MathF.Max(node.Get<LayoutOptions>()?.MinHeight ?? 0, height);
    }

    static float ContentWidth(Node node)
    {
        // If there is a layout, its children determine the size, not the picture behind them.
        if (node.Get<Layout>() is { } layout) return layout.ContentWidth;
        var width = 0f;
        foreach (var component in node.Components)
            if (component is IContentSize content) width = MathF.Max(width, content.ContentWidth);
        if (width > 0) return width;
        foreach (var child in node.Children)
        {
            if (child is not { Active: true, Box: { FillsWidth: false } box }) continue;
            width = MathF.Max(width, WidthOf(child) + RoomBeside(box.RawAnchored.X, box.AnchorMin.X));
        }
        return width;
    }

    static float ContentHeight(Node node, float width)
    {
        if (node.Get<Layout>() is { } layout) return layout.ContentHeight(width);
        var height = 0f;
        foreach (var component in node.Components)
            if (component is IContentSize content) height = MathF.Max(height, content.ContentHeight(width));
        if (height > 0) return height;
        foreach (var child in node.Children)
        {
            if (child is not { Active: true, Box: { FillsHeight: false } box }) continue;
            var childWidth = box.FillsWidth ? width - box.FillInset.X : WidthOf(child);
            height = MathF.Max(height, HeightOf(child, childWidth) + RoomBeside(box.RawAnchored.Y, box.AnchorMin.Y));
        }
        return height;
    }

    /// <summary>Returns the room that a child's distance from its anchor takes: on one side, or on both if the anchor is in the middle.</summary>
    static float RoomBeside(float distance, float anchor) => MathF.Abs(distance) * (anchor == .5f ? 2 : 1);
}
