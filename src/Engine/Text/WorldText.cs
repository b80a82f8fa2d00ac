namespace Engine;

/// <summary>Text in the world: 100 of its units are one world unit. By default it is centred on the node.</summary>
public sealed class WorldText : Text
{
    /// <summary>The size of its rectangle in world units, for line breaks and shrinking. If null, nothing limits the text.</summary>
    public Vector2? Size { get; set; }

    protected internal override void OnCreate() { }

    private protected override bool IsUnlimited => Size is null;
    private protected override float UnitLength => .01f;
    private protected override (Vector2 Min, Vector2 Max) AvailableArea => Size is { } size ? (-size / 2, size / 2) : default;
}
