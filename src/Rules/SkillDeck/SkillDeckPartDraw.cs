namespace Ostra;

/// <summary>Creates new parts with random power and skills.</summary>
public static class SkillDeckPartDraw
{
    public static SkillDeckPart? NewPart(int partsId) => NewPart(partsId, [], SkillPickMode.All);

    /// <param name="pickups">Skills that are featured in a gacha.</param>
    /// <returns>Null if something about the part is missing in the master data.</returns>
    public static SkillDeckPart? NewPart(int partsId, IReadOnlyList<ISkillDeckPartsGachaSkillDetailEntity> pickups, SkillPickMode mode)
    {
        if (SkillDeckPartMasterAPI.GetParts(partsId) is not { } part) return null;
        if (SkillDeckPartMasterAPI.GetRarity((SkillDeckPartsRarity)part.Rarity) is not { } rarity) return null;
        if (SkillDeckPartMasterAPI.GetLevel(rarity.ExtTableId, 1) is not { } level) return null;
        if (SkillDeckPartMasterAPI.DrawPower(rarity) is not { } power) return null;
        var skills = from effect in SkillMasterAPI.DrawSkillEffects(rarity, pickups, mode)
                     let skill = SkillMasterAPI.GetSkillDetail(effect.SkillId)
                     where skill is not null
                     select SkillDeckConverter.ToSkill(skill, effect);
        return SkillDeckConverter.NewPart(part, rarity, level, power, [.. skills], TimeUtility.NowSeconds);
    }
}
