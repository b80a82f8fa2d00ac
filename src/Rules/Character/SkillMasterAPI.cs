/*
 * Turns rows of the skill tables into skills ready for use, and draws the effects of new
 * motorcycle parts. A courier's main skill gets its gauge count reduced by skill level before it
 * is built; sub skills get a description, filled from a text template and their values. Enemy
 * skills have an explicit empty value, while main and sub skills are null if missing. For parts,
 * the slots hold effect ids, and each effect points to its skill. The draw works on a shrinking
 * list of candidates, so its steps depend on their order.
 */
using System.Globalization;
using Ostra.InGame;
using Ostra.InGame.Define.Parameter;
using Shared.Utility;
using static Ostra.NumberText;

namespace Ostra;

/// <summary>Looks up skills of couriers, of enemies and of the board.</summary>
public static class SkillMasterAPI
{
    static readonly MasterIndex<SkillCharacterEntity, int> MainSkills = new(row => row.MainSkillId);
    static readonly MasterIndex<SkillCharacterSubEntity, int> SubSkills = new(row => row.SubSkillId);
    static readonly MasterIndex<SkillPuzzleSubEntity, int> PuzzleSubSkills = new(row => row.PuzzleSubSkillId);
    static readonly MasterIndex<SkillEnemyEntity, int> EnemySkills = new(row => row.EnemySkillId);
    /// <summary>
    /// One effect type has a row for each of several levels, so users of this index fetch all rows
    /// of the type and then look at the level.
    /// </summary>
    static readonly MasterIndex<SkillLevelEffectEntity, int> LevelEffects = new(row => row.SkillLevelEffectTypeId);
    static readonly MasterIndex<SkillDeckSkillEntity, int> Details = new(row => row.SkillId);
    static readonly MasterIndex<SkillDeckSkillEffectEntity, int> Effects = new(row => row.SkillEffectId);

    static InGameMasterContainer Rows => DataContainers.Instance.Ingame;

    public static IReadOnlyList<SkillCharacterEntity> GetMainSkills() => Rows.SkillCharacterList.OrEmpty();
    public static IReadOnlyList<SkillCharacterSubEntity> GetSubSkills() => Rows.SkillCharacterSubList.OrEmpty();
    public static IReadOnlyList<SkillPuzzleSubEntity> GetPuzzleSubSkills() => Rows.SkillPuzzleSubList.OrEmpty();
    public static IReadOnlyList<SkillEnemyEntity> GetEnemySkills() => Rows.SkillEnemyList.OrEmpty();
    public static IReadOnlyList<SkillLevelEffectEntity> GetSkillLevelEffects() => Rows.SkillLevelEffectList.OrEmpty();
    public static IReadOnlyList<SkillTargetSkillSettingEntity> GetSkillEffectTypes() => Rows.SkillTargetSkillSettingList.OrEmpty();
    public static IReadOnlyList<WordIngameEntity> GetSkillKeywords() => Rows.WordIngameList.OrEmpty();
    public static IReadOnlyList<SkillDeckSkillEntity> GetSkillDetails() => Rows.SkillDeckSkillList.OrEmpty();
    public static IReadOnlyList<SkillDeckSkillEffectEntity> GetSkillEffects() => Rows.SkillDeckSkillEffectList.OrEmpty();

    // Main skills

    public static MainSkill? GetMainSkill(int mainSkillId, string name, int gaugePieceCount) =>
        MainSkills.Find(Rows.SkillCharacterList, mainSkillId) is { } skill ? new(name, skill, gaugePieceCount) : null;

    /// <summary>
    /// The level affects nothing but the gauge count, which is worked out first and handed to the
    /// simpler overload.
    /// </summary>
    public static MainSkill? GetMainSkill(int mainSkillId, string name, int levelEffectType, int gaugePieceCount, int skillLevel) =>
        GetMainSkill(mainSkillId, name, GetGaugeCountAtLevel(levelEffectType, gaugePieceCount, skillLevel));

    /// <summary>Returns the skill at the level that the player's courier has. If the courier isn't owned, the gauge count isn't reduced.</summary>
    public static MainSkill? GetMainSkillOfCharacter(int mainSkillId, int characterUniqId, string name, int levelEffectType,
        int gaugePieceCount) =>
        CharacterLook.Owned(characterUniqId) is { } owned
            ? GetMainSkill(mainSkillId, name, levelEffectType, gaugePieceCount, owned.SkillLevel)
            : GetMainSkill(mainSkillId, name, gaugePieceCount);

    /// <summary>A higher skill level needs fewer pieces.</summary>
    public static int GetGaugeCountAtLevel(int levelEffectType, int gaugePieceCount, int level)
    {
        var effect = LevelEffects.All(Rows.SkillLevelEffectList, levelEffectType).FirstOrDefault(row => row.Level == level);
        // A level without a row leaves the count as it is.
        return effect is null ? gaugePieceCount : ScaleGaugeCount(gaugePieceCount, effect.Effect);
    }

    /// <summary>
    /// Lists the counts for the levels that have a row; a level without one is left out, not filled
    /// in with the full count.
    /// </summary>
    public static IReadOnlyList<SkillLevelEffect> GetGaugeCountsByLevel(int levelEffectType, int gaugePieceCount) =>
        [.. LevelEffects.All(Rows.SkillLevelEffectList, levelEffectType)
            .Select(row => new SkillLevelEffect(row.Level, ScaleGaugeCount(gaugePieceCount, row.Effect)))];

    /// <summary>
    /// The percentage is what remains, not what is taken off: 90 percent of 25 pieces is 22.5,
    /// rounded up to 23. Rounding up also keeps a small gauge from reaching 0 as long as the
    /// percentage is positive.
    /// </summary>
    public static int ScaleGaugeCount(int gaugePieceCount, float percent) => (int)MathF.Ceiling(percent * 0.01f * gaugePieceCount);

    // Sub skills

    public static SubSkill? GetSubSkill(int subSkillId) =>
        subSkillId == 0 ? null : Describe(SubSkills.Find(Rows.SkillCharacterSubList, subSkillId));

    /// <summary>
    /// Id 0 stands for no skill and skips the lookup; an unknown id gives null as well.
    /// </summary>
    public static SubSkill? GetPuzzleSubSkill(int puzzleSubSkillId) =>
        puzzleSubSkillId == 0 ? null : Describe(PuzzleSubSkills.Find(Rows.SkillPuzzleSubList, puzzleSubSkillId));

    static SubSkill? Describe(ISubSkillEffect? row) => row is null ? null : new((SubSkillType)row.TypeId, BuildEffectDescription(row), row);

    /// <summary>
    /// Builds the sentence from a template chosen by the type number. The same method serves
    /// courier and puzzle sub skills, as both implement ISubSkillEffect.
    /// </summary>
    public static string BuildEffectDescription(ISubSkillEffect row)
    {
        // The order of the values must match the placeholders of the type's template. What a value
        // holds depends on the type: the second one may be a courier, a colour, a skin or a plain
        // number, and ids are replaced by names here.
        object[] values = (SubSkillType)row.TypeId switch
        {
            SubSkillType.ScoreUpCharacter =>
                [row.Value1, CharacterMasterAPI.GetCharacterEntity(Int(row.Value2))?.SkinName ?? "", row.Value3],
            SubSkillType.ScoreUpColor or SubSkillType.SkillGaugeUpByPieceColor => [row.Value1, Color(row.Value2), Int(row.Value3)],
            SubSkillType.ScoreUpSeries => [row.Value1, CharacterMasterAPI.GetSkinCategory(Int(row.Value2)), row.Value3],
            SubSkillType.DropPieceRateUp => [row.Value1, Color(row.Value2), InGameConst.DropRateTexts[Int(row.Value3)]],
            SubSkillType.ScoreUpCharacterId or SubSkillType.SkillGaugeUpCharacterId =>
                [row.Value1, CharacterMasterAPI.GetCharacterCategory(Int(row.Value2)), row.Value3],
            SubSkillType.SkillGaugeIncreaseCharacterId => [CharacterMasterAPI.GetCharacterCategory(Int(row.Value1)), row.Value2],
            _ => [row.Value1, row.Value2, row.Value3],
        };
        var format = InGameTextConstants.Get($"sub_skill_description_{row.TypeId}", "");
        // The spaces are replaced last, so those inside inserted names become non-breaking too.
        return string.Format(CultureInfo.InvariantCulture, format, values).AsSentence().Replace(' ', '\u00A0');
    }

    /// <summary>Returns the short text that is shown while the effect lasts.</summary>
    public static string GetEffectTypeDescription(int typeId) => InGameTextConstants.Get($"sub_skill_effect_description_{typeId}", "");

    // Enemy skills

    public static EnemySkill GetEnemySkill(int enemySkillId, string name)
    {
        // Id 0 or an unknown id gives EnemySkill.None, so callers needn't test for null.
        var skill = enemySkillId == 0 ? null : EnemySkills.Find(Rows.SkillEnemyList, enemySkillId);
        return skill is null ? EnemySkill.None : new(name, skill);
    }

    public static EnemySkill GetEnemySkillOfCharacter(int enemySkillId, int characterUniqId) =>
        GetEnemySkill(enemySkillId, GetCharacterSkillName(characterUniqId));

    public static string GetCharacterSkillName(int characterUniqId) =>
        CharacterMasterAPI.GetCharacterEntity(characterUniqId)?.SkillName ?? "";

    public static IReadOnlyList<SkillTargetSkillSettingEntity> GetSkillEffectTypesOf(int skillEffectTypeId, int performerSkillTypeId) =>
        [.. Rows.SkillTargetSkillSettingList.OrEmpty()
            .Where(row => row.SkillEffectTypeId == skillEffectTypeId && row.PerformerSkillTypeId == performerSkillTypeId)];

    // Skills of motorcycle parts

    public static SkillDeckSkillEntity? GetSkillDetail(int skillId) => Details.Find(Rows.SkillDeckSkillList, skillId);
    public static SkillDeckSkillEffectEntity? GetSkillEffect(int skillEffectId) =>
        Effects.Find(Rows.SkillDeckSkillEffectList, skillEffectId);

    /// <summary>
    /// Effects of the same skill lead to one entry, and the result follows the order of the master
    /// table, not that of the effects passed in.
    /// </summary>
    public static List<SkillDeckSkillEntity> GetSkillDetailsOfEffects(IEnumerable<ISkillDeckSkillEffectEntity> effects)
    {
        var skills = effects.Select(effect => effect.SkillId).ToHashSet();
        return [.. GetSkillDetails().Where(row => skills.Contains(row.SkillId))];
    }

    /// <summary>The effects in the slots of some parts, each once.</summary>
    public static List<SkillDeckSkillEffectEntity> GetSkillEffectsOfParts(IEnumerable<IPlayerSkillDeckPartRecordView> parts)
    {
        // An empty slot holds 0 and is dropped; the set merges effects that several parts share.
        var slots = parts.SelectMany(part => new[] { part.SkillSlot1, part.SkillSlot2, part.SkillSlot3, part.SkillSlot4 })
            .Where(id => id != 0).ToHashSet();
        return [.. GetSkillEffects().Where(row => slots.Contains(row.SkillEffectId))];
    }

    /// <summary>The effects of a new part, one for each slot. No two are of one type.</summary>
    public static List<SkillDeckSkillEffectEntity> DrawSkillEffects(ISkillDeckPartsRarityEntity rarity) =>
        DrawSkillEffects(rarity, [], SkillPickMode.All);

    /// <param name="pickups">Skills that a gacha features: first one of them is drawn, then one of its effects.</param>
    public static List<SkillDeckSkillEffectEntity> DrawSkillEffects(
        ISkillDeckPartsRarityEntity rarity, IReadOnlyList<ISkillDeckPartsGachaSkillDetailEntity> pickups, SkillPickMode mode)
    {
        // A new list, so removing candidates below leaves the master data as it is.
        var candidates = GetSkillEffects().Where(row => row.Rarity == rarity.Rarity).ToList();
        var drawn = new List<SkillDeckSkillEffectEntity>();
        for (var slot = 0; slot < rarity.SkillSlots; slot++)
        {
            // Without a featured skill, the draw is made from all the candidates that remain.
            var pool = candidates;
            // In mode All the pickups count for every slot, in any other mode for the first slot
            // alone.
            if (mode == SkillPickMode.All || slot == 0)
            {
                // Pickups whose effects have all been removed, or don't exist at this rarity, drop
                // out. A picked skill therefore has at least one effect to draw.
                var offered = pickups.Where(pickup => candidates.Exists(row => row.SkillId == pickup.SkillId)).ToList();
                if (WeightedLottery.DrawOne(offered, pickup => pickup.Weight) is { } picked)
                    pool = candidates.FindAll(row => row.SkillId == picked.SkillId);
            }
            // With nothing left to draw, the part gets fewer effects than it has slots.
            if (WeightedLottery.DrawOne(pool, row => row.Weight) is not { } effect) break;
            drawn.Add(effect);
            // Removes the drawn effect and all others of its type, which keeps the types distinct.
            // This must happen before the next slot filters the pickups.
            candidates.RemoveAll(row => row.SkillType == effect.SkillType);
        }
        return drawn;
    }

    static string Color(string value) => InGameConst.PieceColorNames[(PieceColor)Int(value)];
}
