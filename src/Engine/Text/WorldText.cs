namespace Engine;

/// <summary>Words in the world: 100 of their units are one of the world's. The node lies in their middle.</summary>
public sealed class WorldText : Text
{
    /// <summary>In world units, for lines that end and letters that shrink; none: as large as the text.</summary>
    public Vector2? Size { get; set; }

    protected internal override void OnCreate() { }

    private protected override bool IsFree => Size is null;
    private protected override float Unit => .01f;
    private protected override (Vector2 Min, Vector2 Max) Area => Size is { } size ? (-size / 2, size / 2) : default;
}
