namespace Ostra.Tests;

/// <summary>The rewards of a stage for a first clear with rank S.</summary>
static class FirstClear
{
    public static IReadOnlyList<RewardEntry> RewardsOf(StageKey road) =>
    [
        .. from kind in new[] { StageRewardKind.First, StageRewardKind.Rank }
           from row in StageKind.Of(road.Type).DrawRewards(road, kind)
           let reward = StageRewardLines.Build(row, kind)
           select RewardEntryFactory.Create(reward.ItemDto, new(RewardRoute.Compensation, 1), reward.ValidateId,
               RewardKeyFactory.ForStage(road.Type, road.EventId, road.Level, road.StageId, reward)),
    ];
}
