namespace Ostra.InGame;

/// <summary>What an enemy's skill does. Master data names kinds by these numbers.</summary>
public enum EnemySkillKind
{
    None = 0,
    PutTrapPiece = 1,
    ChangePieceColor = 2,
    RecoveryBossHp = 3,
    StopCharaSkillGauge = 4,
    StopCharaSkillGaugeLimitedColor = 5,
    ScorePowerDown = 6,
    ScorePowerDownLimitedColor = 7,
    SkillGaugeSpeedDown = 8,
    SkillGaugeSpeedDownLimitedColor = 9,
    EnemySkillCountDownBoss = 10,
    EnemySkillCountDownOne = 11,
    EnemySkillCountDownAll = 12,
    EnemyWeakCancel = 13,
    SetPieceStatus = 14,
    ScorePowerUp = 15,
    ScorePowerUpLimitedColor = 16,
    PlayerBuffReset = 17,
    AttackTurnCountDown = 18,
    PlayerSkillGaugeDown = 19,
    NoDropPiece = 20,
    PlayerMoveCountDecrease = 21,
    /// <summary>This and the next are passive skills of bosses. Their rows also refer to the skill that the boss uses.</summary>
    RemainHpSkillEffectPowerUp = 22,
    RemainHpSkillTurnDown = 23,
}
