namespace Ostra.InGame;

// What a clear is rewarded with.
public sealed partial class StageSession
{
    /// <summary>Several finds of one of these are shown as one.</summary>
    static readonly ItemType[] GroupedRewardTypes = [ItemType.ChallengeTicket, ItemType.Gasoline, ItemType.CollectingItem];

    /// <param name="clearCount">Before this clear, like the next.</param>
    public static IReadOnlyList<StageRewardDto> BuildRewards(
        int stageId, StageType type, ScoreRank rank, int clearCount, bool hasRankReward, IReadOnlyDictionary<ItemType, float> rates)
    {
        var withTerm = StatusAPI.IsTutorialFinished() && type is StageType.Normal or StageType.Training or StageType.Marathon or StageType.Idle;
        var rewards = new List<StageRewardDto>();
        foreach (var kind in StageRewardLines.KindsLeft(clearCount, hasRankReward || rank != ScoreRank.S, withTerm))
        {
            var rows = kind == StageRewardKind.Term ? DrawTermRewards(type) : DrawRewards(type, stageId, kind);
            var isGrouped = rows.ToLookup(row => GroupedRewardTypes.Contains((ItemType)row.Type));
            rewards.AddRange(isGrouped[false].Select(row => Make(row)));
            rewards.AddRange(isGrouped[true].GroupBy(row => (row.Type, row.ItemId)).Select(same => Make(same.First(), same.Sum(row => row.Amount))));

            StageRewardDto Make(IStageRewardDetail row, int? count = null) => StageRewardLines.Build(row, kind, rates.GetValueOrDefault((ItemType)row.Type, 1), count);
        }
        return StageRewardLines.Sort(rewards);
    }

    static List<IStageRewardDetail> DrawRewards(StageType type, int stageId, StageRewardKind kind)
    {
        var host = StageHost.Current;
        return type switch
        {
            StageType.Normal => StageRewardMasterAPI.DrawStageRewards(stageId, kind),
            StageType.Training => StageRewardMasterAPI.DrawTrainingStageRewards(stageId, kind, host.TrainingBoost.Boost, host.TrainingBoost.DropType),
            StageType.Marathon => StageRewardMasterAPI.DrawMarathonStageRewards(stageId, kind, host.BossStageLevel),
            StageType.Special => StageRewardMasterAPI.DrawSpecialStageRewards(stageId, kind),
            StageType.Idle => StageRewardMasterAPI.DrawIdleStageRewards(stageId, kind, host.IdleStageLevel),
            _ => [],
        };
    }

    // An idle event has nothing but what is collected at this time.
    static List<IStageRewardDetail> DrawTermRewards(StageType type)
    {
        var canCollect = StageHost.Current.CanObtainCollectingItems;
        return StageRewardMasterAPI.DrawTermRewards().FindAll(row => (ItemType)row.Type == ItemType.CollectingItem ? canCollect : type != StageType.Idle);
    }
}
