using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Clears a stage with tickets instead of playing it.</summary>
/// <param name="RankSScore">Counts for each clear.</param>
/// <param name="SkillDeckSkills">Of the motorcycle, which brings more.</param>
/// <param name="EventStageLevel">Of an event's boss; 0 for other stages.</param>
public sealed record SkipStageAction(StageType StageType, int StageId, long RankSScore, int SkipCostAmount, IReadOnlyList<SkillDeckSkill> SkillDeckSkills, int SkipCount,
    int EventId = 0, int EventStageLevel = 0) : IAsyncAction;

public sealed record AddSkipTicketAction(int Amount);
