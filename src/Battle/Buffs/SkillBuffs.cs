namespace Ostra.InGame;

/// <summary>The character's gauge fills faster or slower.</summary>
public sealed class SkillSpeedBuff(BuffType kind, int turns, float rate, string description, bool countsCurrentTurn)
    : TurnBuff(kind, turns, description, countsCurrentTurn), ISkillSpeedBuff
{
    public override BuffType Type => rate >= 1 ? BuffType.SkillSpeedUp : BuffType.SkillSpeedDown;
    public float Rate => rate;
}

public sealed class PermanentSkillSpeedBuff(BuffType kind, float rate, string description)
    : PermanentBuff(kind, description), ISkillSpeedBuff
{
    public override BuffType Type => rate >= 1 ? BuffType.SkillSpeedUp : BuffType.SkillSpeedDown;
    public float Rate => rate;
}

/// <summary>Removed pieces don't fill the character's gauge. Skills still can.</summary>
public sealed class SkillStopBuff(int turns, string description, bool countsCurrentTurn)
    : TurnBuff(BuffType.SkillSpeedStop, turns, description, countsCurrentTurn);

/// <summary>Only shows that the character's skill has no uses left.</summary>
public sealed class GaugeNotChargeBuff(int turns, string description, bool countsCurrentTurn)
    : TurnBuff(BuffType.SkillGaugeNotCharge, turns, description, countsCurrentTurn);

public sealed class SkillEffectTurnBuff(int turns, string description)
    : PermanentBuff(BuffType.None, description), ISkillEffectTurnBuff
{
    public override BuffType Type => turns >= 1 ? BuffType.SkillEffectTurnUp : BuffType.SkillEffectTurnDown;
    public int Turns => turns;
}

/// <summary>A boss that has lost enough hit points hits harder.</summary>
public sealed class SkillPowerPassive(int power, string description) : PermanentBuff(BuffType.Passive, description), ISkillPowerBuff
{
    public int Power => power;
}

/// <summary>A boss that has lost enough hit points strikes sooner.</summary>
public sealed class SkillTurnDownPassive(int turns, string description) : PermanentBuff(BuffType.Passive, description), ISkillTurnDownBuff
{
    public int Turns => turns;
}
