using System.Text.Json.Serialization;

namespace Ostra.InGame.Define.Parameter;

/// <summary>One enemy of a stage: who it is, what it does and how often.</summary>
[JsonDerivedType(typeof(NormalEnemyParameter), nameof(NormalEnemyParameter))]
[JsonDerivedType(typeof(BossEnemyParameter), nameof(BossEnemyParameter))]
[JsonDerivedType(typeof(BossSubEnemyParameter), nameof(BossSubEnemyParameter))]
public interface IEnemyParameter
{
    int CharacterUniqId { get; }
    /// <summary>Turns between two uses of its skill; 0 for an enemy that never acts.</summary>
    int SkillActivateCount { get; }
    EnemyKind Type { get; }
    EnemySkill SkillParameter { get; }
    /// <summary>Only bosses can have one; otherwise <see cref="EnemySkill.None"/>.</summary>
    EnemySkill PassiveSkillParameter { get; }
}
