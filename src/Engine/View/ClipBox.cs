namespace Engine;

/// <summary>Clips everything below the node to the node's rectangle, which may be rotated.</summary>
public sealed class ClipBox : Component
{
    /// <summary>The size of the rectangle, with its centre at <see cref="Middle"/>. For the world, where nodes have no rectangle of their own.</summary>
    public Vector2? Area { get; set; }
    public Vector2 Middle { get; set; }

    /// <summary>How far the visible area extends beyond the rectangle.</summary>
    public Edges Margin { get; set; }

    /// <summary>The rectangle without the margin. Null if there is no <see cref="Area"/> and the node has none either.</summary>
    internal (Vector2 Min, Vector2 Max)? Rect => Area is { } area ? (Middle - area / 2, Middle + area / 2) : Node.Box?.Rect;
}
