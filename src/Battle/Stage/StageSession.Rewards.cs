namespace Ostra.InGame;

// What a clear is rewarded with.
public sealed partial class StageSession
{
    /// <summary>Several rewards of the same item are added up for these types, and for all types in a raid.</summary>
    static readonly ItemType[] GroupedRewardTypes = [ItemType.ChallengeTicket, ItemType.Gasoline, ItemType.CollectingItem];

    /// <param name="clearCount">Number of clears before this one.</param>
    /// <param name="hasRankReward">Whether the player had received the reward for rank S before this clear.</param>
    public static IReadOnlyList<StageRewardDto> BuildRewards(StageKey key, ScoreRank rank, int clearCount, bool hasRankReward,
        IReadOnlyDictionary<ItemType, float> rates)
    {
        var stage = StageKind.Of(key.Type);
        var host = StageHost.Current;
        var rewards = new List<StageRewardDto>();
        foreach (var kind in StageRewardLines.KindsLeft(clearCount, hasRankReward || rank != ScoreRank.S, withTerm: true))
        {
            var rows = kind == StageRewardKind.Term ? stage.DrawTermRewards(host.CanObtainCollectingItems)
                : stage.DrawRewards(key, kind, host.TrainingBoost);
            var isGrouped = rows.ToLookup(row => key.Type == StageType.Raid || GroupedRewardTypes.Contains((ItemType)row.Type));
            rewards.AddRange(isGrouped[false].Select(row => Make(row)));
            foreach (var same in isGrouped[true].GroupBy(row => (row.Type, row.ItemId)))
                rewards.Add(Make(same.First(), same.Sum(row => row.Amount)));

            StageRewardDto Make(IStageRewardDetail row, int? count = null) =>
                StageRewardLines.Build(row, kind, rates.GetValueOrDefault((ItemType)row.Type, 1), count);
        }
        return StageRewardLines.Sort(host.WithinLimit(rewards));
    }
}
