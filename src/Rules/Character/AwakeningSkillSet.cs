namespace Ostra;

/// <summary>The skills of a courier at one awakening status. Ids of 0 stand for none.</summary>
public sealed record AwakeningSkillSet(
    string SkillName, int MainSkillId, int SubSkillId, int MainSkillSecondId, int SubSkillSecondId, int SkillGaugeMaxPieceCount,
    int SkillLevelEffectType);
