namespace Ostra.InGame.Define.Parameter;

/// <summary>Pieces that fill a skill gauge at one level of the skill.</summary>
public readonly record struct SkillLevelEffect(int Level, int Value);
