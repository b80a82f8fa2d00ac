namespace Engine;

/// <summary>The shape of a <see cref="Quad"/>, given by its corners in order. Quads that use the same object share their cached images.</summary>
public sealed class Mesh(params Vector2[] corners)
{
    /// <summary>One unit wide and high, around the node.</summary>
    public static readonly Mesh Square = new(new(-.5f, -.5f), new(-.5f, .5f), new(.5f, .5f), new(.5f, -.5f));

    public IReadOnlyList<Vector2> Corners => corners;

    internal (Vector2 Min, Vector2 Max) Bounds { get; } =
        (corners.Aggregate(Vector2.Min), corners.Aggregate(Vector2.Max));

    /// <summary>Returns this shape transformed by a matrix, such as a shear.</summary>
    public Mesh Transform(in Matrix4x4 matrix)
    {
        var m = matrix;
        return new([.. corners.Select(corner => Vector2.Transform(corner, m))]);
    }
}
