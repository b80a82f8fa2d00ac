namespace Ostra.InGame;

/// <summary>What a buff does to the unit that holds it. Master data names these by number.</summary>
public enum BuffType
{
    ScoreUp,
    ScoreDown,
    SkillUp,
    SkillDown,
    SkillSpeedUp,
    SkillSpeedDown,
    SkillSpeedStop,
    SkillBan,
    VoidSeal,
    WeakGuard,
    SkillEffectTurnUp,
    SkillEffectTurnDown,
    SkillGaugeNotCharge,
    None,
    Passive,
}
