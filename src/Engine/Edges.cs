namespace Engine;

/// <summary>One length for each side of a rectangle.</summary>
public readonly record struct Edges(float Left, float Top, float Right, float Bottom)
{
    public Edges(float all) : this(all, all, all, all) { }

    public float Width => Left + Right;
    public float Height => Top + Bottom;
    public bool IsNone => this == default;
}
