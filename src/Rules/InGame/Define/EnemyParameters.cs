using System.Globalization;
using System.Text.Json.Serialization;

namespace Ostra.InGame.Define.Parameter;

/// <summary>An enemy that is beaten by collecting its targets.</summary>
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

/// <summary>A boss, beaten by damage. Weak pieces hurt it more, void pieces not at all.</summary>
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
    /// <summary>The skill that the boss uses. If <see cref="SkillId"/> is a passive skill, this is the one that the passive skill refers to.</summary>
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

/// <summary>A helper beside a boss, defeated together with it.</summary>
public sealed record BossSubEnemyParameter(
    [property: JsonPropertyName("_characterUniqId")] int CharacterUniqId,
    [property: JsonPropertyName("_skillId")] int SkillId,
    [property: JsonPropertyName("_skillActivateCount")] int SkillActivateCount) : IEnemyParameter
{
    [JsonIgnore] public EnemyKind Type => EnemyKind.BossSub;
    [JsonIgnore] public EnemySkill SkillParameter => SkillMasterAPI.GetEnemySkillOfCharacter(SkillId, CharacterUniqId);
    [JsonIgnore] public EnemySkill PassiveSkillParameter => EnemySkill.None;
}
