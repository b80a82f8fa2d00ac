namespace Ostra.InGame.Define.Parameter;

/// <summary>The number of pieces that fill the skill gauge at a level of the skill.</summary>
public readonly record struct SkillLevelEffect(int Level, int Value);
