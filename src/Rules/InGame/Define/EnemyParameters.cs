using System.Globalization;
using System.Text.Json.Serialization;

namespace Ostra.InGame.Define.Parameter;

/// <summary>Beaten by collecting what it wants.</summary>
public sealed record NormalEnemyParameter(
    [property: JsonPropertyName("_characterUniqId")] int CharacterUniqId,
    [property: JsonPropertyName("_skillId")] int SkillId,
    IReadOnlyList<TargetPieceParameter> TargetPieceParameters,
    [property: JsonPropertyName("_skillActivateCount")] int SkillActivateCount) : IEnemyParameter
{
    [JsonIgnore] public EnemyKind Type => EnemyKind.Normal;
    [JsonIgnore] public EnemySkill SkillParameter => SkillMasterAPI.GetEnemySkillOfCharacter(SkillId, CharacterUniqId);
    [JsonIgnore] public EnemySkill PassiveSkillParameter => EnemySkill.None;
}

/// <summary>Beaten by damage. Weak pieces hurt it more, void pieces not at all.</summary>
public sealed record BossEnemyParameter(
    [property: JsonPropertyName("_characterUniqId")] int CharacterUniqId,
    [property: JsonPropertyName("_skillId")] int SkillId,
    [property: JsonPropertyName("_type")] EnemyKind Type,
    int Hp,
    IReadOnlyList<PieceData> WeakPieces,
    IReadOnlyList<PieceData> VoidPieces,
    [property: JsonPropertyName("_skillActivateCount")] int SkillActivateCount,
    float WeakRate) : IEnemyParameter
{
    /// <summary>A boss whose skill is a passive one uses the skill that the passive one names.</summary>
    [JsonIgnore]
    public EnemySkill SkillParameter
    {
        get
        {
            var skill = SkillMasterAPI.GetEnemySkillOfCharacter(SkillId, CharacterUniqId);
            return skill.IsPassive
                ? SkillMasterAPI.GetEnemySkillOfCharacter(int.Parse(skill.Record!.Value3, CultureInfo.InvariantCulture), CharacterUniqId)
                : skill;
        }
    }

    [JsonIgnore]
    public EnemySkill PassiveSkillParameter
    {
        get
        {
            var skill = SkillMasterAPI.GetEnemySkill(SkillId,
                LocalizedText.Get("boss-enemy-parameter-get-enemy-passive-skill-parameter-skill-name"));
            return skill.IsPassive ? skill : EnemySkill.None;
        }
    }
}

/// <summary>Stands beside a boss and falls with it.</summary>
public sealed record BossSubEnemyParameter(
    [property: JsonPropertyName("_characterUniqId")] int CharacterUniqId,
    [property: JsonPropertyName("_skillId")] int SkillId,
    [property: JsonPropertyName("_skillActivateCount")] int SkillActivateCount) : IEnemyParameter
{
    [JsonIgnore] public EnemyKind Type => EnemyKind.BossSub;
    [JsonIgnore] public EnemySkill SkillParameter => SkillMasterAPI.GetEnemySkillOfCharacter(SkillId, CharacterUniqId);
    [JsonIgnore] public EnemySkill PassiveSkillParameter => EnemySkill.None;
}
