namespace Ostra.InGame.Define.Parameter;

/// <summary>A line that tells what a skill has just done.</summary>
public readonly record struct SkillDetailTextParameter(string DetailText, SkillDetailEffectType DetailEffectType);

public enum SkillDetailEffectType { Up, Down, None }
