namespace Ostra.InGame;

/// <summary>What a courier's skill does besides its hit on the board. Master data names these by number.</summary>
public enum SubSkillType
{
    None = 0,
    ScoreUpObstacle = 1,
    ScoreUpCharacter = 2,
    ScoreUpCharacterAll = 3,
    ScoreUpCharacterRandom = 4,
    ScoreUpColor = 5,
    ScoreUpSeries = 6,
    ScoreUpCombo = 7,
    ScoreUpKick = 8,
    ScoreUpPunch = 9,
    ScoreUpFire = 10,
    SkillGaugeUpAll = 11,
    SkillGaugeUpRandom = 12,
    EnemySkillTurnUpOneEnemy = 13,
    EnemySkillTurnUpTwoEnemy = 14,
    EnemySkillTurnUpThreeEnemy = 15,
    SkillGaugeIncreaseRandom = 16,
    SkillGaugeUpByPieceColor = 17,
    DropPieceRateUp = 18,
    ScoreUpCharacterId = 19,
    SkillGaugeUpCharacterId = 20,
    SkillGaugeIncreaseCharacterId = 21,
    DeleteDeBuffs = 22,
    TurnEndEnemyDamage = 23,
}
