using System.Globalization;

namespace Ostra.InGame;

// What a clear is rewarded with.
public sealed partial class StageSession
{
    /// <summary>Several finds of one of these are shown as one.</summary>
    static readonly ItemType[] GroupedRewardTypes = [ItemType.ChallengeTicket, ItemType.Gasoline, ItemType.CollectingItem];

    /// <summary>How much more of an item the parts of the motorcycle bring.</summary>
    public static Dictionary<ItemType, float> ClearRewardRates(IEnumerable<SkillDeckSkill> effects)
    {
        var rates = new Dictionary<ItemType, float>();
        foreach (var effect in effects)
        {
            if (!effect.IsWhenAndTarget(SkillWhenType.OnClear, SkillTargetType.ClearReward) || !effect.IsWhy(SkillWhyType.AcquireItemAmount)) continue;
            var type = (ItemType)effect.OptionValue;
            rates[type] = rates.GetValueOrDefault(type, 1) + effect.EffectValue * 0.01f;
        }
        return rates;
    }

    /// <param name="clearCount">Before this clear, like the next.</param>
    public static List<StageRewardDto> BuildRewards(
        int stageId, StageType type, ScoreRank rank, int clearCount, bool hasRankReward, IReadOnlyDictionary<ItemType, float> rates)
    {
        List<StageRewardKind> kinds = [StageRewardKind.Common];
        if (clearCount < 1) kinds.Insert(0, StageRewardKind.First);
        if (rank == ScoreRank.S && !hasRankReward) kinds.Insert(0, StageRewardKind.Rank);
        if (StatusAPI.IsTutorialFinished() && type is StageType.Normal or StageType.Training or StageType.Marathon or StageType.Idle) kinds.Add(StageRewardKind.Term);

        var rewards = new List<StageRewardDto>();
        foreach (var kind in kinds)
        {
            var rows = kind == StageRewardKind.Term ? DrawTermRewards(type) : DrawRewards(type, stageId, kind);
            var isGrouped = rows.ToLookup(row => GroupedRewardTypes.Contains((ItemType)row.Type));
            rewards.AddRange(isGrouped[false].Select(row => Make(row, row.Amount)));
            rewards.AddRange(isGrouped[true].GroupBy(row => (row.Type, row.ItemId)).Select(same => Make(same.First(), same.Sum(row => row.Amount))));

            StageRewardDto Make(IStageRewardDetail row, int amount) => MakeReward(row, amount, kind, rates.GetValueOrDefault((ItemType)row.Type, 1));
        }
        return [.. rewards.OrderByDescending(reward => reward.RewardType.Priority()).ThenByDescending(reward => reward.Thumbnail.BackgroundRarity)];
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

    static StageRewardDto MakeReward(IStageRewardDetail row, int amount, StageRewardKind kind, float rate)
    {
        var (type, id) = ((ItemType)row.Type, row.ItemId);
        var item = new ItemAmount(type, (int)MathF.Round(amount * rate), id.ToString(CultureInfo.InvariantCulture));
        var thumbnail = RewardLookup.BuildDisplayRecord(type, id);
        return new(item, thumbnail, row.ValidateId, kind, RewardLookup.GetName(type, id), RewardLookup.GetDescription(type, id),
            row.StageRewardId, row.StageRewardDetailId, thumbnail.RarityInfo?.Rarity ?? 0);
    }
}
