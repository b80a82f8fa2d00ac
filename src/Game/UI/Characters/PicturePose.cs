namespace Ostra.UI;

/// <summary>Position, rotation and scale of a picture, either from its template or adjusted by hand for one courier.</summary>
public readonly record struct PicturePose(Vector3 Position, Vector3 Angles, Vector3 Scale)
{
    public static PicturePose Of(Box box) => new(new(box.Anchored, 0), box.Node.Place.LocalAngles, box.Node.Place.LocalScale);

    public void Apply(Box box, Vector3 offset = default)
    {
        box.Anchored = new(Position.X + offset.X, Position.Y + offset.Y);
        box.Node.Place.LocalAngles = Angles;
        box.Node.Place.LocalScale = Scale;
    }
}
