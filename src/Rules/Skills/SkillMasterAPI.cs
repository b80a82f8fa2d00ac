using System.Globalization;
using Ostra.InGame;
using Ostra.InGame.Define.Parameter;

namespace Ostra;

/// <summary>Looks up skills of couriers, of enemies and of the board.</summary>
public static class SkillMasterAPI
{
    static InGameMasterContainer Rows => DataContainers.Instance.Ingame;

    public static MainSkill? GetMainSkill(int mainSkillId, string name, int gaugePieceCount) =>
        Rows.SkillCharacterList?.Find(row => row.MainSkillId == mainSkillId) is { } skill ? new(name, skill, gaugePieceCount) : null;

    public static MainSkill? GetMainSkill(int mainSkillId, string name, int levelEffectType, int gaugePieceCount, int skillLevel) =>
        GetMainSkill(mainSkillId, name, GetGaugeCountAtLevel(levelEffectType, gaugePieceCount, skillLevel));

    /// <summary>A higher skill level needs fewer pieces.</summary>
    public static int GetGaugeCountAtLevel(int levelEffectType, int gaugePieceCount, int level) =>
        Rows.SkillLevelEffectList?.Find(row => row.SkillLevelEffectTypeId == levelEffectType && row.Level == level) is { } effect
            ? ScaleGaugeCount(gaugePieceCount, effect.Effect) : gaugePieceCount;

    public static IReadOnlyList<SkillLevelEffect> GetGaugeCountsByLevel(int levelEffectType, int gaugePieceCount) =>
        [.. Rows.SkillLevelEffectList.OrEmpty().Where(row => row.SkillLevelEffectTypeId == levelEffectType)
            .Select(row => new SkillLevelEffect(row.Level, ScaleGaugeCount(gaugePieceCount, row.Effect)))];

    public static int ScaleGaugeCount(int gaugePieceCount, float percent) => (int)MathF.Ceiling(percent * 0.01f * gaugePieceCount);

    public static SubSkill? GetSubSkill(int subSkillId) => subSkillId == 0 ? null
        : Describe(Rows.SkillCharacterSubList?.Find(row => row.SubSkillId == subSkillId));

    public static SubSkill? GetPuzzleSubSkill(int puzzleSubSkillId) => puzzleSubSkillId == 0 ? null
        : Describe(Rows.SkillPuzzleSubList?.Find(row => row.PuzzleSubSkillId == puzzleSubSkillId));

    static SubSkill? Describe(ISubSkillEffect? row) => row is null ? null : new((SubSkillType)row.TypeId, BuildEffectDescription(row), row);

    public static string BuildEffectDescription(ISubSkillEffect row)
    {
        object[] values = (SubSkillType)row.TypeId switch
        {
            SubSkillType.ScoreUpCharacter => [row.Value1, CharacterMasterAPI.GetCharacterEntity(Int(row.Value2))?.SkinName ?? "", row.Value3],
            SubSkillType.ScoreUpColor or SubSkillType.SkillGaugeUpByPieceColor => [row.Value1, Color(row.Value2), Int(row.Value3)],
            SubSkillType.ScoreUpSeries => [row.Value1, CharacterMasterAPI.GetSkinCategory(Int(row.Value2)), row.Value3],
            SubSkillType.DropPieceRateUp => [row.Value1, Color(row.Value2), InGameConst.DropRateTexts[Int(row.Value3)]],
            SubSkillType.ScoreUpCharacterId or SubSkillType.SkillGaugeUpCharacterId =>
                [row.Value1, CharacterMasterAPI.GetCharacterCategory(Int(row.Value2)), row.Value3],
            SubSkillType.SkillGaugeIncreaseCharacterId => [CharacterMasterAPI.GetCharacterCategory(Int(row.Value1)), row.Value2],
            _ => [row.Value1, row.Value2, row.Value3],
        };
        var format = InGameTextConstants.Get($"sub_skill_description_{row.TypeId}", "");
        return string.Format(CultureInfo.InvariantCulture, format, values).Replace(' ', '\u00A0');
    }

    /// <summary>The short form that stands on the effect while it lasts.</summary>
    public static string GetEffectTypeDescription(int typeId) => InGameTextConstants.Get($"sub_skill_effect_description_{typeId}", "");

    public static EnemySkill GetEnemySkill(int enemySkillId, string name) =>
        enemySkillId != 0 && Rows.SkillEnemyList?.Find(row => row.EnemySkillId == enemySkillId) is { } skill ? new(name, skill) : EnemySkill.None;

    public static EnemySkill GetEnemySkillOfCharacter(int enemySkillId, int characterUniqId) =>
        GetEnemySkill(enemySkillId, GetCharacterSkillName(characterUniqId));

    public static string GetCharacterSkillName(int characterUniqId) => CharacterMasterAPI.GetCharacterEntity(characterUniqId)?.SkillName ?? "";

    public static IReadOnlyList<SkillTargetSkillSettingEntity> GetSkillEffectTypesOf(int skillEffectTypeId, int performerSkillTypeId) =>
        [.. Rows.SkillTargetSkillSettingList.OrEmpty()
            .Where(row => row.SkillEffectTypeId == skillEffectTypeId && row.PerformerSkillTypeId == performerSkillTypeId)];

    static string Color(string value) => InGameConst.PieceColorNames[(PieceColor)Int(value)];
    static int Int(string value) => int.Parse(value, CultureInfo.InvariantCulture);
}
