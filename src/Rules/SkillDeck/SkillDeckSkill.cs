using System.Globalization;

namespace Ostra;

/// <summary>One skill of a motorcycle part.</summary>
/// <param name="OriginalDescription">The text with a placeholder for <paramref name="EffectValue"/>.</param>
/// <param name="OptionValue">Parameter of the condition.</param>
/// <param name="EffectValue">Size of the effect; most are percentages.</param>
/// <param name="Power">What the skill adds to its part's power.</param>
public sealed record SkillDeckSkill(
    int SkillId, int SkillEffectId, string OriginalDescription, int SkillType,
    SkillWhenType WhenType, SkillTargetType TargetType, SkillWhyType WhyType,
    int OptionValue, float EffectValue, int Power, SkillAppealType Appeal)
{
    public string Description { get; } = string.Format(CultureInfo.InvariantCulture, OriginalDescription, EffectValue);

    public bool IsWhen(SkillWhenType when) => WhenType == when;
    public bool IsTarget(SkillTargetType target) => TargetType == target;
    public bool IsWhy(SkillWhyType why) => WhyType == why;
    public bool IsWhenAndTarget(SkillWhenType when, SkillTargetType target) => WhenType == when && TargetType == target;
}
