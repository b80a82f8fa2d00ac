namespace Engine;

/// <summary>An axis-aligned box. <c>With</c> returns a larger one that encloses something else, too.</summary>
public readonly record struct Bounds(Vector3 Min, Vector3 Max)
{
    public Vector3 Center => (Min + Max) / 2;

    public Bounds With(Bounds other) => new(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));
    public Bounds With(Vector3 point) => new(Vector3.Min(Min, point), Vector3.Max(Max, point));

    public bool Contains(Vector3 point) => Vector3.Clamp(point, Min, Max) == point;

    /// <summary>Returns the bounds of a node's rectangle in the world, however it is rotated.</summary>
    internal static Bounds Of(Vector2 min, Vector2 max, in Matrix4x4 world)
    {
        var corner = Vector3.Transform(new Vector3(min, 0), world);
        return new Bounds(corner, corner)
            .With(Vector3.Transform(new Vector3(min.X, max.Y, 0), world))
            .With(Vector3.Transform(new Vector3(max, 0), world))
            .With(Vector3.Transform(new Vector3(max.X, min.Y, 0), world));
    }
}
