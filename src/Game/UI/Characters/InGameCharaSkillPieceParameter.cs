namespace Ostra.UI;

/// <summary>Position, rotation and scale of a small figure on its skill piece.</summary>
public sealed class InGameCharaSkillPieceParameter : Component
{
    Vector3 _charaSkillPiecePosition, _charaSkillPieceRotation, _charaSkillPieceScale = Vector3.One;

    public Vector3 CharaSkillPiecePosition => _charaSkillPiecePosition;
    public Quaternion CharaSkillPieceRotation => Quaternion.CreateFromYawPitchRoll(
        float.DegreesToRadians(_charaSkillPieceRotation.Y), float.DegreesToRadians(_charaSkillPieceRotation.X),
        float.DegreesToRadians(_charaSkillPieceRotation.Z));
    public Vector3 CharaSkillPieceScale => _charaSkillPieceScale;
}
