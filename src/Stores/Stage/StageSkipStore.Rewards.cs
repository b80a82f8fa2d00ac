namespace Ostra.Stores;

partial class StageSkipStore
{
    /// <summary>Draws the rewards of each clear. What exceeds the daily limit of the collecting event is left out.</summary>
    static List<StageRewardDto> DrawRewards(SkipStageAction action)
    {
        var multipliers = StageRewardLines.BuildMultipliers(action.SkillDeckSkills);
        return CollectingStore.Instance.WithinLimit(Enumerable.Range(0, action.SkipCount)
            .SelectMany(_ => BuildStageRewards(action.Stage, multipliers)));
    }

    public static IReadOnlyList<StageRewardDto> BuildStageRewards(StageKey key, IReadOnlyDictionary<ItemType, float> multipliers)
    {
        var kind = StageKind.Of(key.Type);
        var boost = TrainingStageStore.Instance.DropState.CurrentValue;
        var canCollect = CollectingStore.Instance.CheckCanCollect();
        return StageRewardLines.Sort(kind.DrawRewards(key, StageRewardKind.Common, (boost.Kind, boost.DropType))
            .Select(row => Line(row, StageRewardKind.Common))
            .Concat(kind.DrawTermRewards(canCollect).Select(row => Line(row, StageRewardKind.Term))));

        StageRewardDto Line(IStageRewardDetail row, StageRewardKind kind) =>
            StageRewardLines.Build(row, kind, multipliers.GetValueOrDefault((ItemType)row.Type, 1));
    }

    /// <summary>Adds up the amounts of equal items.</summary>
    static IReadOnlyList<StageRewardDto> Summarise(IEnumerable<StageRewardDto> rewards) =>
    [
        .. rewards.GroupBy(reward => reward.ItemDto.Key).Select(same =>
        {
            var first = same.First();
            var amount = same.Sum(reward => reward.ItemDto.Amount);
            return first with { ItemDto = first.ItemDto with { Amount = amount } };
        }),
    ];

    static RewardRouteKey RouteOf(StageKey key, StageRewardDto reward) =>
        new(RewardRoute.StageClear, [(int)key.Type, reward.StageRewardDetailId, key.StageId]);

    /// <summary>Gives the rewards. Equal items are added up, except those that the backend grants one by one.</summary>
    static IReadOnlyList<PendingGrant> HandOver(StageKey key, IReadOnlyList<StageRewardDto> rewards)
    {
        var byBackend = rewards.ToLookup(reward => RewardEntryFactory.IsServerCurrency(reward.ItemDto.Type));
        return PurchaseTransaction.HandOver(
        [
            .. Summarise(byBackend[false]).Select(reward => RewardEntryFactory.Create(reward.ItemDto, RouteOf(key, reward))),
            .. byBackend[true]
                .Select(reward => RewardEntryFactory.Create(reward.ItemDto, RouteOf(key, reward), reward.ValidateId,
                    RewardKeyFactory.ForStage(key.Type, key.EventId, key.Level, key.StageId, reward))),
        ]);
    }

    static async Task FetchAsync(IReadOnlyList<PendingGrant> goods, CancellationToken cancellation)
    {
        try
        {
            await PurchaseTransaction.FetchAsync(goods, cancellation: cancellation);
        }
        catch (GiftBoxFallbackException waiting)
        {
            await waiting.ShowAsync();
        }
    }
}
