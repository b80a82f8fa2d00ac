namespace Ostra.InGame;

/// <summary>
/// Carries on with the skills that are left when a skill piece has fired its first. It goes off by itself in the next pass.
/// </summary>
public sealed class RemainingSkillPieceModel : SkillPieceModel
{
    RemainingSkillPieceModel(int characterUniqId, BoardCell cell, PieceColor color) : base(characterUniqId, [], color, cell)
    {
        Trigger(withEffect: true);
        SetFocus(true);
    }

    public static RemainingSkillPieceModel OfCharacter(int characterUniqId, BoardCell cell, PieceColor color) =>
        new(characterUniqId, cell, color);

    /// <summary>The line or square of a plain special piece that was swapped into a skill piece.</summary>
    public static RemainingSkillPieceModel OfSpecialPiece(PieceModel piece, BoardCell cell)
    {
        var remaining = new RemainingSkillPieceModel(0, cell, piece.Color);
        if (ShapeOf(piece.Type) is { } shape) remaining.SetShape(shape);
        return remaining;
    }

    public bool HasMoreSkills => MainSkills.Count >= 2 || MainSkills.Count == 1 && Shapes.Count >= 2;

    internal new void SetSkills(SkillPieceModel other) => base.SetSkills(other);

    /// <summary>The first skill has fired already.</summary>
    public void DropFirstSkill() => RemoveFirstSkill();

    public override void FinishDelete()
    {
        ApplySubSkill();
        SetState(PieceState.Delete);
    }

    /// <summary>What has fired already stays fired, also on the other side of a warp.</summary>
    public override PieceModel CreateCopy(BoardCell generatePosition)
    {
        var copy = OfCharacter(CharacterUniqId, generatePosition, Color);
        copy.SetSkills(this);
        return copy;
    }
}
