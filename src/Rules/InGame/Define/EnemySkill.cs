/*
 * Describes an enemy's skill, with its kind, name and finished description, and keeps the row for
 * code that needs the raw values. The second constructor is the usual way in: it takes the kind
 * from TypeId and has Describe fill the text for that type. Passive skills are told apart by
 * IsPassive, which boss parameters check before they follow the reference in the row.
 */
using System.Globalization;

namespace Ostra.InGame.Define.Parameter;

/// <summary>What an enemy does when its turn comes. <see cref="Record"/> holds the values, as texts.</summary>
public sealed record EnemySkill(EnemySkillKind Kind, string Name, string Description, ISkillEnemyEntity? Record)
{
    /// <summary>
    /// Stands for having no skill. Its Record is null, so check the kind before reading values.
    /// </summary>
    public static readonly EnemySkill None = new(EnemySkillKind.None, "", "", null);

    public EnemySkill(string name, ISkillEnemyEntity row) : this((EnemySkillKind)row.TypeId, name, Describe(row), row) { }

    /// <summary>Whether this is a passive skill: it works only while the boss has few hit points left, and refers to the skill that the boss uses.</summary>
    public bool IsPassive => Kind is EnemySkillKind.RemainHpSkillEffectPowerUp or EnemySkillKind.RemainHpSkillTurnDown;

    static string Describe(ISkillEnemyEntity row)
    {
        var kind = (EnemySkillKind)row.TypeId;
        if (kind == EnemySkillKind.None) return "";
        // Array positions match the placeholders, not the value columns: for
        // ScorePowerUpLimitedColor, {1} is the colour from Value3. Other kinds pass all four
        // values, and Format ignores those that the text doesn't use.
        string[] values = kind switch
        {
            EnemySkillKind.PutTrapPiece => [Text("piece_name_", row.Value1), row.Value2],
            EnemySkillKind.ChangePieceColor => [Color(row.Value1), Color(row.Value2)],
            EnemySkillKind.RecoveryBossHp => [TextFormat.FormatNumber(long.Parse(row.Value1, CultureInfo.InvariantCulture))],
            EnemySkillKind.StopCharaSkillGaugeLimitedColor => [Color(row.Value1), row.Value2],
            EnemySkillKind.ScorePowerDownLimitedColor => [row.Value1, row.Value2, row.Value3, Color(row.Value4)],
            EnemySkillKind.SkillGaugeSpeedDownLimitedColor => [row.Value1, Color(row.Value2), row.Value3],
            EnemySkillKind.SetPieceStatus => [Text("piece_status_name_", row.Value1), row.Value2],
            EnemySkillKind.ScorePowerUpLimitedColor => [row.Value1, Color(row.Value3), row.Value4],
            EnemySkillKind.PlayerSkillGaugeDown => [Color(row.Value1), row.Value2, row.Value3],
            EnemySkillKind.NoDropPiece => [row.Value1, Color(row.Value2)],
            _ => [row.Value1, row.Value2, row.Value3, row.Value4],
        };
        // Particles are chosen after formatting, because the right form depends on the word
        // inserted before them.
        return KoreanParticles.ChooseForms(string.Format(CultureInfo.InvariantCulture,
            InGameTextConstants.Get($"enemy_skill_description_{row.TypeId}", ""), values));
    }

    /// <summary>
    /// The value itself serves as the default text, so a piece without a name shows its number.
    /// </summary>
    static string Text(string key, string value) => InGameTextConstants.Get(key + value, value);
    /// <summary>
    /// Looks the colour up by the text itself, without parsing it to a number.
    /// </summary>
    static string Color(string value) => InGameConst.ColorTypeNames[value];
}
