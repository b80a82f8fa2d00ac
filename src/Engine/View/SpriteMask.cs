namespace Engine;

public enum MaskMode : byte { None, Inside, Outside }

/// <summary>
/// Cuts visuals to the shape of its sprite, or cuts this shape out of them, depending on their
/// <see cref="Visual.Mask"/>. It affects the sort group that it is in; outside of groups, everything that is in none.
/// </summary>
public sealed class SpriteMask : Component
{
    public Sprite? Sprite { get; set; }

    /// <summary>The size in the node's units; null for the sprite's own.</summary>
    public Vector2? Size { get; set; }
}
