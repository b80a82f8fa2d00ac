/*
 * Gives Collider a circle for each fixture it builds; scale multiplies the radius, while the
 * offset only moves the centre.
 */
using nkast.Aether.Physics2D.Collision.Shapes;
using Flat = nkast.Aether.Physics2D.Common.Vector2;

namespace Engine;

public sealed class CircleCollider : Collider
{
    /// <summary>In the node's own units.</summary>
    public float Radius { get; set; } = .5f;

    private protected override Shape ShapeAt(Vector2 offset, float scale) =>
        new CircleShape(Radius * scale, 1) { Position = new Flat(offset.X, offset.Y) };
}
