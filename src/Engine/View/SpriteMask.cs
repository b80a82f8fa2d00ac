namespace Engine;

public enum MaskMode : byte { None, Inside, Outside }

/// <summary>
/// Cuts what says so to the shape of its sprite, or to what lies beside it. It works within its own sort group;
/// outside of any group on everything without a group.
/// </summary>
public sealed class SpriteMask : Component
{
    public Sprite? Sprite { get; set; }

    /// <summary>In world units; none: the sprite's own size.</summary>
    public Vector2? Size { get; set; }
}

/// <summary>Shows what lies below the node only inside the node's rectangle, also when that is turned.</summary>
public sealed class ClipBox : Component
{
    /// <summary>In the world, where nodes have no rectangle: its size and its middle.</summary>
    public Vector2? Area { get; set; }
    public Vector2 Middle { get; set; }

    /// <summary>How far the view reaches over the rectangle.</summary>
    public Edges Margin { get; set; }
}
