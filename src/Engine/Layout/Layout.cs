namespace Engine;

[Flags]
public enum Align { Center = 0, Left = 1, Right = 2, Top = 4, Bottom = 8 }

/// <summary>
/// Arranges a node's children. Inactive ones, and those that a <see cref="LayoutOptions"/>
/// excludes, leave no gap. A disabled layout leaves the children where they are.
/// </summary>
public abstract class Layout : Component, IContentSize
{
    public Edges Padding { get; set { field = value; PendingLayouts.Invalidate(Node); } }
    public float Spacing { get; set { field = value; PendingLayouts.Invalidate(Node); } }
    public Align Align { get; set { field = value; PendingLayouts.Invalidate(Node); } }

    public abstract float ContentWidth { get; }
    public abstract float ContentHeight(float width);
    internal abstract void Arrange();

    protected internal override void OnCreate() => PendingLayouts.Invalidate(Node);

    private protected List<Node> ArrangedChildren()
    {
        var children = new List<Node>(Node.Children.Count);
        foreach (var child in Node.Children)
            if (child is { Active: true, Box: not null } && !PendingLayouts.IsIgnored(child)) children.Add(child);
        return children;
    }

    /// <summary>Returns the distance from the left or top at which content of this length starts in this much room, by its alignment.</summary>
    internal static float AlignedOffset(Align align, Align start, Align end, float room, float length)
    {
        if (align.HasFlag(start)) return 0;
        var spare = room - length;
        return align.HasFlag(end) ? spare : spare / 2;
    }
}

/// <summary>Changes how layouts treat a node.</summary>
public sealed class LayoutOptions : Component
{
    public float MinHeight { get; set { field = value; PendingLayouts.Invalidate(Node?.Parent); } }

    /// <summary>Whether the parent's layout ignores the node.</summary>
    public bool Ignored { get; set { field = value; PendingLayouts.Invalidate(Node?.Parent); } }
}
