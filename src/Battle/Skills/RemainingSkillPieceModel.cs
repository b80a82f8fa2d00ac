namespace Ostra.InGame;

/// <summary>Fires the skills that are left when a skill piece has fired its first. It fires automatically in the next pass.</summary>
public sealed class RemainingSkillPieceModel : SkillPieceModel
{
    RemainingSkillPieceModel(int characterUniqId, BoardCell cell, PieceColor color) : base(characterUniqId, [], color, cell)
    {
        Trigger(withEffect: true);
        SetFocus(true);
    }

    public static RemainingSkillPieceModel OfCharacter(int characterUniqId, BoardCell cell, PieceColor color) =>
        new(characterUniqId, cell, color);

    /// <summary>Creates a piece that fires the line or square of a kick or punch which was swapped with a skill piece.</summary>
    public static RemainingSkillPieceModel OfSpecialPiece(PieceModel piece, BoardCell cell)
    {
        var remaining = new RemainingSkillPieceModel(0, cell, piece.Color);
        if (ShapeOf(piece.Type) is { } shape) remaining.SetShape(shape);
        return remaining;
    }

    public bool HasMoreSkills => MainSkills.Count >= 2 || MainSkills.Count == 1 && Shapes.Count >= 2;

    internal new void SetSkills(SkillPieceModel other) => base.SetSkills(other);

    /// <summary>Removes the first skill, which has already fired.</summary>
    public void DropFirstSkill() => RemoveFirstSkill();

    public override void FinishDelete()
    {
        ApplySubSkill();
        SetState(PieceState.Delete);
    }

    /// <summary>The copy only has the skills that are left.</summary>
    public override PieceModel CreateCopy(BoardCell generatePosition)
    {
        var copy = OfCharacter(CharacterUniqId, generatePosition, Color);
        copy.SetSkills(this);
        return copy;
    }
}
