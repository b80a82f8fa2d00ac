namespace Ostra;

/// <summary>The parts on the player's bike, which is the same for all teams.</summary>
/// <param name="Parts">One entry for each slot, also for an empty one.</param>
public sealed record SkillDeck(int SkillDeckId, Dictionary<SkillDeckPartsType, SkillDeckPart?> Parts)
{
    IEnumerable<SkillDeckPart> Equipped => Parts.Values.OfType<SkillDeckPart>();

    /// <returns>The part that the slot held before.</returns>
    public SkillDeckPart? Equip(SkillDeckPart part)
    {
        var before = Parts.GetValueOrDefault(part.PartsType);
        if (before is not null) before.IsEquipped = false;
        part.IsEquipped = true;
        Parts[part.PartsType] = part;
        return before;
    }

    /// <returns>The part that was taken off.</returns>
    public SkillDeckPart? Unequip(SkillDeckPartsType partsType)
    {
        var before = Parts.GetValueOrDefault(partsType);
        Parts[partsType] = null;
        if (before is not null) before.IsEquipped = false;
        return before;
    }

    public List<SkillDeckSkill> AllSkills() => [.. Equipped.SelectMany(part => part.Skills)];
    public int TotalPower() => Equipped.Sum(part => part.Power);

    public Dictionary<PieceColor, int> TotalColorPowers()
    {
        var total = new Dictionary<PieceColor, int>
        {
            [PieceColor.Blue] = 0, [PieceColor.Green] = 0, [PieceColor.Purple] = 0, [PieceColor.Red] = 0, [PieceColor.Yellow] = 0,
        };
        foreach (var (color, power) in Equipped.SelectMany(part => part.ColorPowers)) total[color] = total.GetValueOrDefault(color) + power;
        return total;
    }
}
