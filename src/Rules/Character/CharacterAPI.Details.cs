/*
 * Works out what a courier's progress means: level limits, experience thresholds, power, skill
 * text and whether the next awakening is possible. Growth is the shared first step: it turns a
 * courier and an awakening status into the effective rarity and the growth row of that rarity, on
 * which limits and experience depend. GetDetail passes stored progress to BuildDetail, which also
 * accepts progress that the player has not reached. CanAwaken checks master data first, then
 * stored progress, emblems and items.
 */
using System.Globalization;
using Ostra.InGame;

namespace Ostra;

/// <summary>This part handles the progress of owned couriers: levels, power, skills and awakenings.</summary>
public static partial class CharacterAPI
{
    public static int GetLevelCap(CharacterLevelEntity growth, int limitBreakCount) =>
        CharacterMasterAPI.GetLevelLimit(growth, limitBreakCount);
    /// <summary>
    /// Reads the threshold of a level from the table that the growth row names. A level without a
    /// row gives 0.
    /// </summary>
    public static int GetNeedExp(CharacterLevelEntity growth, int level) =>
        CharacterMasterAPI.GetCharacterExpTableEntity(growth.ExpTableId, level)?.NeedExp ?? 0;
    /// <summary>
    /// Stops at the limit: with a limit of 50, level 49 gives 50 and level 50 gives 50 again.
    /// GetNeedExpOfNextLevel then returns the current level's own threshold.
    /// </summary>
    public static int GetNextLevel(CharacterLevelEntity growth, int level, int limitBreakCount) =>
        Math.Min(level + 1, GetLevelCap(growth, limitBreakCount));
    public static int GetNeedExpOfNextLevel(CharacterLevelEntity growth, int level, int limitBreakCount) =>
        GetNeedExp(growth, GetNextLevel(growth, level, limitBreakCount));

    /// <summary>Counts the levels that the player's couriers can still gain without further limit breaks.</summary>
    public static int CountLevelsLeft() => Rows.Sum(row =>
    {
        // Growth is null when the battle row or the growth row is missing; such a courier adds 0
        // to the sum.
        if (Growth(row.UniqId, row.AwakeningStatus) is not var (_, _, growth)) return 0;
        // A level above the limit counts as 0, so it takes nothing away from what other couriers
        // have left.
        return Math.Max(0, GetLevelCap(growth, row.LimitBreakCount) - row.Level);
    });

    public static int CountSkillLevelsLeft() =>
        Rows.Sum(row => Math.Max(0, CommonConstants.GetInt("skill_level_limit") - row.SkillLevel));

    /// <summary>Returns a courier's power. If the player doesn't own it, this is its power at level 0.</summary>
    public static PowerDto? GetParameters(PlayableCharacterEntity battler) => Find(battler.UniqId) is { } owned
        ? CharacterMasterAPI.GetPower(battler, owned.Level, owned.LimitBreakCount, owned.AwakeningStatus)
        : CharacterMasterAPI.GetPower(battler, 0, 0, 0);

    public static CharacterStatusDto? GetLevelStatus(int uniqId)
    {
        if (Find(uniqId) is not { } owned || CharacterMasterAPI.GetCharacterEntity(uniqId) is null) return null;
        if (Growth(uniqId, owned.AwakeningStatus) is not var (battler, rarity, growth)) return null;
        return new(owned.Level, GetLevelCap(growth, owned.LimitBreakCount), GetParameters(battler)?.TotalPower ?? 0, owned.Exp,
            GetNeedExp(growth, owned.Level), GetNeedExpOfNextLevel(growth, owned.Level, owned.LimitBreakCount), (Rarity)rarity,
            (PieceColor)battler.PieceColor, owned.LimitBreakCount);
    }

    public static AwakeningCharacterStatus? GetDetail(int uniqId) =>
        Find(uniqId) is { } owned ? BuildDetail(uniqId, owned.Exp, owned.LimitBreakCount, owned.SkillLevel, owned.AwakeningStatus) : null;

    /// <summary>Describes a courier with the given progress, whether it has got that far or not.</summary>
    public static AwakeningCharacterStatus? BuildDetail(int uniqId, int exp, int limitBreakCount, int skillLevel, int awakeningStatus)
    {
        if (CharacterMasterAPI.GetCharacterEntity(uniqId) is not { } character) return null;
        if (Growth(uniqId, awakeningStatus) is not var (battler, rarity, growth)) return null;
        // Derived from the experience, so a caller needs no level to describe a courier.
        // GetLevelStatus takes the stored level instead.
        var level = CharacterMasterAPI.GetLevelOfExp(growth, exp);
        return new()
        {
            UniqId = uniqId,
            PieceColor = (PieceColor)battler.PieceColor,
            SkinName = character.SkinName,
            Level = level,
            MaxLevel = GetLevelCap(growth, limitBreakCount),
            Exp = exp,
            NeedExp = GetNeedExp(growth, level),
            NextLevelExp = GetNeedExpOfNextLevel(growth, level, limitBreakCount),
            Rarity = (Rarity)rarity,
            LimitBreakCount = limitBreakCount,
            CanAwakenFurther = CharacterMasterAPI.CanAwaken(character, battler, awakeningStatus + 1),
            Power = CharacterMasterAPI.GetPower(battler, level, limitBreakCount, awakeningStatus),
            Skill = DescribeSkill(CharacterMasterAPI.GetSkillSet(character, battler, awakeningStatus), skillLevel),
        };
    }

    static (PlayableCharacterEntity Battler, int Rarity, CharacterLevelEntity Growth)? Growth(int uniqId, int awakeningStatus)
    {
        if (CharacterMasterAPI.GetCharacterBattleEntity(uniqId) is not { } battler) return null;
        // Awakening changes the effective rarity, and the rarity picks the growth row, so the
        // level limit and the experience table can differ before and after an awakening.
        var rarity = CharacterMasterAPI.GetEffectiveRarity(battler, awakeningStatus);
        return CharacterMasterAPI.GetCharacterRarityEntity(rarity) is { } growth ? (battler, rarity, growth) : null;
    }

    static SkillInfoDto DescribeSkill(AwakeningSkillSet skills, int skillLevel)
    {
        var main = MainSkill(skills.MainSkillId);
        var description = Describe(main?.Description, skills.SubSkillId);
        // Without a second skill the text has no headings. Otherwise both texts get a heading from
        // the same format string, numbered 1 and 2.
        if (skills.MainSkillSecondId >= 1)
        {
            var heading = InGameTextConstants.Get("skill_count_num_label");
            var second = Describe(MainSkill(skills.MainSkillSecondId)?.Description, skills.SubSkillSecondId);
            description = $"{Heading(1)}\n{description}\n{Heading(2)}\n{second}";

            string Heading(int number) => string.Format(CultureInfo.CurrentCulture, heading, number);
        }
        return new()
        {
            Name = main?.Name ?? "", Level = skillLevel, MaxLevel = CommonConstants.GetInt("skill_level_limit"),
            ChargeCount = main?.TriggerCount ?? 0, Description = description,
        };

        InGame.Define.Parameter.MainSkill? MainSkill(int id) =>
            SkillMasterAPI.GetMainSkill(id, skills.SkillName, skills.SkillLevelEffectType, skills.SkillGaugeMaxPieceCount, skillLevel);
        static string Describe(string? text, int subSkillId) => $"{text}\n{SkillMasterAPI.GetSubSkill(subSkillId)?.Description}";
    }

    // Awakening

    public static bool AnyCanAwaken() => Rows.Exists(row => CanAwaken(CharacterMasterAPI.GetCharacterBattleEntity(row.UniqId), row));

    /// <summary>Whether the next awakening is available, its conditions are met, and the player has the items for it.</summary>
    public static bool CanAwaken(PlayableCharacterEntity? battler, IPlayerCharacterInventoryRecordView? owned)
    {
        // Null is accepted so that lookup results can be passed in unchecked, as AnyCanAwaken does
        // with the battle row.
        if (battler is null || owned is null) return false;
        if (CharacterMasterAPI.GetCharacterEntity(battler.UniqId) is not { } character) return false;
        if (!CharacterMasterAPI.CanAwaken(character, battler, owned.AwakeningStatus + 1)) return false;

        // Condition and cost rows are keyed by the rarity after the awakening: a courier whose
        // effective rarity is 4 now is checked against the rows for 5.
        var rarity = CharacterMasterAPI.GetEffectiveRarity(battler, owned.AwakeningStatus) + 1;
        // Without a condition row the awakening is refused, whereas a rarity without cost rows
        // passes the item check below, since All is true for an empty array.
        if (AwakeningConditionAPI.GetAwakeningConditionEntity(owned.UniqId, rarity) is not { } condition) return false;
        if (owned.Level < condition.CharacterLevel) return false;
        if (owned.LimitBreakCount < condition.LimitBreakNum || owned.SkillLevel < condition.SkillLevel) return false;
        return HasEmblemFor(owned.UniqId)
            && AwakeningCostAPI.GetAwakeningCosts(rarity).All(cost => Owned((ItemType)cost.ItemType) >= cost.Amount);

        static int Owned(ItemType type) => type == ItemType.OstraCoin ? StatusAPI.GetOstraCoin() : ItemInventoryAPI.GetAmount(type);
    }

    /// <summary>Whether the player has one of the emblems that are valid now, or none is needed.</summary>
    static bool HasEmblemFor(int uniqId)
    {
        // Emblems outside their period are dropped first. If a courier has two rows and both have
        // ended, the list is empty and no emblem is needed; if one is still valid, only that one
        // counts.
        var emblems = AwakeningConditionAPI.GetEmblemTransitionEntities()
            .Where(row => row.UniqId == uniqId && TimeUtility.IsWithinPeriod(row.StartDate, row.EndDate)).ToList();
        return emblems.Count == 0 || emblems.Exists(row => EmblemAPI.Find(row.EmblemId) is not null);
    }
}
