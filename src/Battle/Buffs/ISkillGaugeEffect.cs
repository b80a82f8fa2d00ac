/*
 * Describes a one-time change of a gauge as a signed share of it, with the kind of change derived
 * from the sign.
 */
namespace Ostra.InGame;

public enum SkillGaugeEffectType { SkillGaugeIncrease, SkillGaugeDecrease }

/// <summary>Changes a gauge once.</summary>
public interface ISkillGaugeEffect
{
    SkillGaugeEffectType Type { get; }
    string Description { get; }
    /// <summary>1 is a full gauge.</summary>
    float Amount { get; }
}

public sealed record SkillGaugeChange(string Description, float Amount) : ISkillGaugeEffect
{
    /// <summary>
    /// Zero counts as an increase.
    /// </summary>
    public SkillGaugeEffectType Type => Amount >= 0 ? SkillGaugeEffectType.SkillGaugeIncrease : SkillGaugeEffectType.SkillGaugeDecrease;
}
