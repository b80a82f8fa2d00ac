namespace Ostra.InGame;

/// <summary>
/// Hands over the skills that a skill piece has left when its first one has fired. They go to a new
/// piece on the same cell, which fires in the next pass. The methods return null if there is nothing to hand over.
/// </summary>
static class SkillHandover
{
    /// <summary>For a piece that has taken over skills itself.</summary>
    public static PieceModel? AfterTrigger(PieceModel piece)
    {
        if (piece is not RemainingSkillPieceModel { Type: PieceType.CharaSkill, HasMoreSkills: true } skill) return null;
        return skill.HandOver(RemainingSkillPieceModel.OfCharacter(skill.CharacterUniqId, skill.Cell, skill.Color));
    }

    /// <summary>For a skill piece that fires from every piece of its courier's colour.</summary>
    public static PieceModel? AfterColorSkill(PieceModel piece)
    {
        if (piece is not SkillPieceModel { MainSkills.Count: > 1 } skill) return null;
        skill.MarkHandedOver();
        return SecondSkillOf(skill);
    }

    /// <summary>For a skill piece that was swapped with another special piece. The new piece also has the effect of that one.</summary>
    public static PieceModel? AfterCombination(PieceModel piece)
    {
        if (piece is not SkillPieceModel { Partner: { } partner } skill) return null;
        if (partner is SkillPieceModel otherSkill)
        {
            otherSkill.MarkHandedOver();
            return skill.HandOver(RemainingSkillPieceModel.OfCharacter(otherSkill.CharacterUniqId, skill.Cell, partner.Color));
        }
        if (partner.Type is not (PieceType.KickVertical or PieceType.KickHorizontal or PieceType.Punch)) return null;

        var next = RemainingSkillPieceModel.OfSpecialPiece(partner, skill.Cell);
        if (skill.MainSkills.Count > 1) skill.HandOver(next);
        else skill.MarkHandedOver();
        return next;
    }

    /// <summary>For a skill piece that was tapped or hit: a courier with a second skill goes on with it.</summary>
    public static PieceModel? AfterRemoval(SkillPieceModel skill)
    {
        if (skill is RemainingSkillPieceModel || skill.Type != PieceType.CharaSkill) return null;
        return skill.MainSkills.Count < 2 || skill.IsHandedOver ? null : SecondSkillOf(skill);
    }

    static RemainingSkillPieceModel SecondSkillOf(SkillPieceModel skill)
    {
        var next = RemainingSkillPieceModel.OfCharacter(skill.CharacterUniqId, skill.Cell, skill.Color);
        next.DropFirstSkill();
        return next;
    }
}
