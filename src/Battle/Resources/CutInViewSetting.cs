using System.Numerics;

namespace Ostra.InGame;

/// <summary>Where a character's picture stands.</summary>
public sealed record PicturePlacement
{
    public bool IsEnabled { get; set; } = true;
    public Vector3 Position { get; set; }
    public Vector3 Rotation { get; set; }
    public Vector3 Scale { get; set; } = Vector3.One;
}

/// <summary>Places a character in cut-ins: alone, as the upper or lower of two, and on the screen of a cleared stage.</summary>
public sealed class CutInViewSetting : BaseViewSetting
{
    public PicturePlacement OnePerson { get; set; } = new();
    public PicturePlacement TwoPersonUpper { get; set; } = new();
    public PicturePlacement TwoPersonLower { get; set; } = new();
    public PicturePlacement SuccessPerson { get; set; } = new();

    public override bool IsDefault() => new[] { OnePerson, TwoPersonUpper, TwoPersonLower, SuccessPerson }.All(HasDefaultPlace);

    static bool HasDefaultPlace(PicturePlacement picture) =>
        AreSame(picture.Position, default) && AreSame(picture.Rotation, default) && AreSame(picture.Scale, Vector3.One);
}
