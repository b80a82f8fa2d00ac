namespace Engine;

/// <summary>
/// What a pointer can meet, whether it is to be seen or not: images, controls, hit boxes.
/// The display list asks from the front to the back and leaves out what is clipped away, switched off or below a group
/// that lets taps through.
/// </summary>
interface ITapTarget
{
    bool TakesTaps { get; }

    /// <param name="local">The point on the node's own plane.</param>
    /// <param name="ray">The pointer in the world.</param>
    bool IsMet(Vector2 local, in Ray ray);
}

/// <summary>Something under the pointer.</summary>
/// <param name="World">Where, on the plane of the node.</param>
readonly record struct Hit(Node Node, ITapTarget Target, Camera Camera, Vector3 World);
