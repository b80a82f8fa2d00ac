namespace Ostra.InGame;

/// <summary>This file: the enemies' part of a turn. This message starts it, when the texts after a move are gone.</summary>
public sealed record EnemyPhaseStartMessage;

public sealed record EnemySkillStartMessage(EnemySkill Skill, IBattleUnit Unit);

/// <summary>The enemy's attack reaches its target: its skill takes effect and, except in a raid, the next enemy acts.</summary>
public sealed record EnemySkillHitMessage(EnemySkill Skill, EnemyModel Enemy);

/// <summary>A boss has lost enough hit points for its passive skill. Published at the end of every turn while that is so.</summary>
public sealed record BossSkillActivateMessage(EnemySkill Skill, EnemyModel Enemy);

public sealed record EnemySkillEndMessage;

/// <summary>No enemy is left to act: the turn ends. Also published after a clear, to put the last skill pieces on the board.</summary>
public sealed record EnemyPhaseEndMessage : IAsyncAction;

public sealed record AddEnemyAttackTurnsMessage(IReadOnlyList<int> EnemyIndices, int Turns);

public sealed record AddEnemyBuffsMessage(IReadOnlyList<(int EnemyIndex, IBuffModel Buff)> Buffs);

/// <summary>A skill piece with a drawback has fired. Only <see cref="SkillPieceEnemyEffect.SkillNextEnemyAttack"/> concerns the enemies.</summary>
public sealed record SkillPieceEnemyEffectMessage(SkillPieceEnemyEffect Effect, int Value);
