namespace Engine;

/// <summary>A box in the world that pointers and rays can meet. It follows its node at once and may have no thickness.</summary>
public sealed class HitBox : Component, ITapTarget
{
    /// <summary>Counted from the node, in its own units.</summary>
    public Vector3 Center { get; set; }
    public Vector3 Size { get; set; } = Vector3.One;

    /// <summary>The axis-aligned bounds in the world.</summary>
    public Bounds Bounds
    {
        get
        {
            var near = Center - Size / 2;
            var far = Center + Size / 2;
            var world = Place.World;
            return SideAt(near.Z).With(SideAt(far.Z));

            Bounds SideAt(float z) => Bounds.Of(new(near.X, near.Y), new(far.X, far.Y), Matrix4x4.CreateTranslation(0, 0, z) * world);
        }
    }

    /// <summary>Returns where the ray enters the box, as a multiple of the ray's direction; null if it misses.</summary>
    internal float? Intersect(in Ray ray)
    {
        if (!Matrix4x4.Invert(Place.World, out var toLocal)) return null;
        var from = Vector3.Transform(ray.Origin, toLocal) - Center;
        var direction = Vector3.TransformNormal(ray.Direction, toLocal);
        var half = Size / 2 + new Vector3(1e-5f);
        var enter = float.NegativeInfinity;
        var leave = float.PositiveInfinity;
        for (var axis = 0; axis < 3; axis++)
        {
            if (MathF.Abs(direction[axis]) < 1e-9f)
            {
                if (MathF.Abs(from[axis]) > half[axis]) return null;
                continue;
            }
            var a = (-half[axis] - from[axis]) / direction[axis];
            var b = (half[axis] - from[axis]) / direction[axis];
            enter = MathF.Max(enter, MathF.Min(a, b));
            leave = MathF.Min(leave, MathF.Max(a, b));
        }
        return enter <= leave ? enter : null;
    }

    bool ITapTarget.TakesTaps => true;

    // Cameras also see what lies behind their own plane, so the result of Intersect may be negative.
    bool ITapTarget.IsHit(Vector2 local, in Ray ray) => Intersect(ray) is not null;
}
