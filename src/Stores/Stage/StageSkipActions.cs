using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Clears a stage with tickets instead of playing it.</summary>
/// <param name="RankSScore">Counts for each clear.</param>
/// <param name="TicketCost">Of each skip, like the next.</param>
/// <param name="PlayCost">What a ride takes: stamina, or the tickets of a raid.</param>
/// <param name="SkillDeckSkills">Of the motorcycle, which brings more.</param>
public sealed record SkipStageAction(StageKey Stage, long RankSScore, int TicketCost, int PlayCost,
    IReadOnlyList<SkillDeckSkill> SkillDeckSkills, int SkipCount) : IAsyncAction;

public sealed record AddSkipTicketAction(int Amount);
