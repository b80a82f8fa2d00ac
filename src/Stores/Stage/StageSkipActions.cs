using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Clears a stage with tickets instead of playing it.</summary>
/// <param name="RankSScore">The score that counts for each clear.</param>
/// <param name="TicketCost">The number of skip tickets for one clear.</param>
/// <param name="PlayCost">The usual price of playing the stage once: stamina, or the challenge tickets of a raid.</param>
/// <param name="SkillDeckSkills">The skills of the motorcycle that increase the rewards. Empty at present: skips don't get this bonus.</param>
public sealed record SkipStageAction(StageKey Stage, long RankSScore, int TicketCost, int PlayCost,
    IReadOnlyList<SkillDeckSkill> SkillDeckSkills, int SkipCount) : IAsyncAction;

public sealed record AddSkipTicketAction(int Amount);
