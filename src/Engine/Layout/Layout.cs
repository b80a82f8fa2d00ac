namespace Engine;

[Flags]
public enum Align { Center = 0, Left = 1, Right = 2, Top = 4, Bottom = 8 }

/// <summary>
/// Arranges a node's children. Inactive ones, and those that a <see cref="LayoutSize"/>
/// excludes, leave no gap. A disabled layout leaves the children where they are.
/// </summary>
public abstract class Layout : Component, IContentSize
{
    public Edges Padding { get; set { field = value; Layouts.Touch(Node); } }
    public float Spacing { get; set { field = value; Layouts.Touch(Node); } }
    public Align Align { get; set { field = value; Layouts.Touch(Node); } }

    public abstract float ContentWidth { get; }
    public abstract float ContentHeight(float width);
    internal abstract void Arrange();

    protected internal override void OnCreate() => Layouts.Touch(Node);

    private protected List<Node> ArrangedChildren()
    {
        var laid = new List<Node>(Node.Children.Count);
        foreach (var child in Node.Children)
            if (child is { Active: true, Box: not null } && !Layouts.IsOutside(child)) laid.Add(child);
        return laid;
    }

    /// <summary>Returns the distance from the left or top at which content of this length starts in this much room, by its alignment.</summary>
    internal static float Start(Align align, Align start, Align end, float room, float length)
    {
        if (align.HasFlag(start)) return 0;
        var spare = room - length;
        return align.HasFlag(end) ? spare : spare / 2;
    }
}

/// <summary>Changes how layouts treat a node.</summary>
public sealed class LayoutSize : Component
{
    public float MinHeight { get; set { field = value; Layouts.Touch(Node?.Parent); } }

    /// <summary>Whether the parent's layout ignores the node.</summary>
    public bool Ignored { get; set { field = value; Layouts.Touch(Node?.Parent); } }
}
