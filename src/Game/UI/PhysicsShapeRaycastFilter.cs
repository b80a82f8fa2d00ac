namespace Ostra.UI;

/// <summary>The image on this node takes taps only inside the outline of its sprite.</summary>
[Needs(typeof(Image))]
public sealed class PhysicsShapeRaycastFilter : Component
{
    Image _image = null!;

    protected override void OnCreate() => _image.HitByOutline = true;
}
