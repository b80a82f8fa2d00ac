namespace Ostra.InGame;

/// <summary>What a courier's skill brings with it after its use. Master data names these by number.</summary>
public enum SkillPieceEnemyEffect
{
    None = 0,
    /// <summary>The skill is ready only some turns after its gauge is full.</summary>
    DelayTurnSkill = 1,
    /// <summary>The gauge rests for some turns after it was filled.</summary>
    NotChargeSkillTurn = 2,
    /// <summary>Some enemies strike at once.</summary>
    SkillNextEnemyAttack = 3,
}
