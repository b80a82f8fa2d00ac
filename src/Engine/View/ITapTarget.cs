namespace Engine;

/// <summary>
/// Something that a pointer can hit, visible or not: images, controls, hit boxes.
/// What is clipped away, inactive or below a group that lets taps through isn't hit, nor are controls that have faded out.
/// </summary>
interface ITapTarget
{
    bool TakesTaps { get; }

    /// <param name="local">The pointer's position on the node's plane, in the node's units.</param>
    /// <param name="ray">The ray from the pointer into the world.</param>
    bool IsHit(Vector2 local, in Ray ray);
}

/// <summary>Something under the pointer.</summary>
/// <param name="World">The position on the node's plane, in world units.</param>
readonly record struct Hit(Node Node, ITapTarget Target, Camera Camera, Vector3 World);
