namespace Ostra.InGame;

/// <summary>A drawback of a courier's skill. Master data refers to it by number.</summary>
public enum SkillPieceEnemyEffect
{
    None = 0,
    /// <summary>The skill can be used only some turns after its gauge is full.</summary>
    DelayTurnSkill = 1,
    /// <summary>Once full, the gauge can't be charged again for some turns.</summary>
    NotChargeSkillTurn = 2,
    /// <summary>Some enemies use their skill in the next enemy phase, without waiting for their turn.</summary>
    SkillNextEnemyAttack = 3,
}
