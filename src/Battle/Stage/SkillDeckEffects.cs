namespace Ostra.InGame;

/// <summary>What the player's motorcycle brings into a stage: power for each colour, and the skills of its parts.</summary>
public sealed record SkillDeckEffects(IReadOnlyDictionary<PieceColor, int> PartsByColor, IReadOnlyList<SkillDeckSkill> Skills)
{
    public static SkillDeckEffects? Of(SkillDeck? deck) => deck is null ? null : new(deck.TotalColorPowers(), deck.AllSkills());
}
