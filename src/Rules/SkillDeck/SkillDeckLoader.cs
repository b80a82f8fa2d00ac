namespace Ostra;

/// <summary>Puts the player's parts and bike together from their stored rows and the master data.</summary>
public static class SkillDeckLoader
{
    const int OnlyDeck = 1;

    /// <summary>All parts that the player has; one that the master data doesn't know any more is left out.</summary>
    public static List<SkillDeckPart> LoadParts()
    {
        var equipped = SkillDeckAPI.GetDeck(OnlyDeck).Select(slot => (slot.PartsType, slot.PartSlot)).ToHashSet();
        return [.. SkillDeckPartAPI.GetParts(SkillDeckPartsType.None).Select(row => Load(row, equipped.Contains((row.PartsType, row.Id))))
            .OfType<SkillDeckPart>()];
    }

    public static SkillDeck LoadDeck() => BuildDeck(LoadParts());

    /// <param name="parts">The deck refers to these objects, not to copies.</param>
    public static SkillDeck BuildDeck(IReadOnlyList<SkillDeckPart> parts)
    {
        return SkillDeckConverter.NewDeck(OnlyDeck, SkillDeckConverter.AllPartsTypes.ToDictionary(type => type, EquippedOf));

        SkillDeckPart? EquippedOf(SkillDeckPartsType type) => parts.FirstOrDefault(part => part.IsEquipped && part.PartsType == type);
    }

    static SkillDeckPart? Load(IPlayerSkillDeckPartRecordView row, bool isEquipped)
    {
        if (SkillDeckPartMasterAPI.GetRarity((SkillDeckPartsRarity)row.Rarity) is not { } rarity
            || SkillDeckPartMasterAPI.GetLevel(rarity.ExtTableId, row.Level) is not { } level
            || SkillDeckPartMasterAPI.GetPower(row.PartsPowerId) is not { } power)
        {
            Log.Error($"part {row.Id} of rarity {row.Rarity}, level {row.Level} and power {row.PartsPowerId} is not in the master data");
            return null;
        }
        var skills = new List<SkillDeckSkill>();
        foreach (var id in (ReadOnlySpan<int>)[row.SkillSlot1, row.SkillSlot2, row.SkillSlot3, row.SkillSlot4])
        {
            if (id == 0 || SkillMasterAPI.GetSkillEffect(id) is not { } effect) continue;
            if (SkillMasterAPI.GetSkillDetail(effect.SkillId) is { } skill) skills.Add(SkillDeckConverter.ToSkill(skill, effect));
        }
        return SkillDeckConverter.FromRow(row, rarity, level, power, skills, isEquipped);
    }
}
