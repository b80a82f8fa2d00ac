/*
 * Gives the physics engine a rectangle for a node; Collider calls ShapeAt on each build of its
 * fixture.
 */
using nkast.Aether.Physics2D.Collision.Shapes;
using nkast.Aether.Physics2D.Common;

namespace Engine;

public sealed class BoxCollider : Collider
{
    /// <summary>In the node's own units.</summary>
    public System.Numerics.Vector2 Size { get; set; } = System.Numerics.Vector2.One;

    /// <summary>
    /// CreateRectangle takes half extents: width 2 at scale 3 gives 3.
    /// </summary>
    private protected override Shape ShapeAt(System.Numerics.Vector2 offset, float scale) =>
        new PolygonShape(PolygonTools.CreateRectangle(Size.X / 2 * scale, Size.Y / 2 * scale, new(offset.X, offset.Y), 0), 1);
}
