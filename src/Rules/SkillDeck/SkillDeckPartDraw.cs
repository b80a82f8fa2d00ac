namespace Ostra;

/// <summary>Makes new parts, with power and skills as they fall.</summary>
public static class SkillDeckPartDraw
{
    public static SkillDeckPart? NewPart(int partsId) => NewPart(partsId, [], SkillPickMode.All);

    /// <param name="pickups">Skills that a gacha brings to the front.</param>
    /// <returns>Nothing when the master data doesn't have all of it.</returns>
    public static SkillDeckPart? NewPart(int partsId, IReadOnlyList<ISkillDeckPartsGachaSkillDetailEntity> pickups, SkillPickMode mode)
    {
        if (SkillDeckPartMasterAPI.GetParts(partsId) is not { } part || SkillDeckPartMasterAPI.GetRarity((SkillDeckPartsRarity)part.Rarity) is not { } rarity
            || SkillDeckPartMasterAPI.GetLevel(rarity.ExtTableId, 1) is not { } level || SkillDeckPartMasterAPI.DrawPower(rarity) is not { } power) return null;
        var skills = from effect in SkillMasterAPI.DrawSkillEffects(rarity, pickups, mode)
                     let skill = SkillMasterAPI.GetSkillDetail(effect.SkillId)
                     where skill is not null
                     select SkillDeckConverter.ToSkill(skill, effect);
        return SkillDeckConverter.NewPart(part, rarity, level, power, [.. skills], TimeUtility.NowSeconds);
    }
}
