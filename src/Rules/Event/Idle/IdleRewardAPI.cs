namespace Ostra;

/// <summary>The presents that riders bring along.</summary>
public static class IdleItemPoolAPI
{
    public static IReadOnlyList<IdleSubCharacterPresentItemPoolEntity> GetItemPoolEntities() =>
        DataContainers.Instance.Idle.IdleSubCharacterPresentItemPoolList.OrEmpty();

    public static List<ValidatedWeightedItemEntry> GetItemPool(int itemPoolSetId) =>
    [
        .. GetItemPoolEntities().Where(row => row.ItemPoolSetId == itemPoolSetId)
            .Select(row => new ValidatedWeightedItemEntry(ItemAmountConverter.FromRewardRow(row), row.TargetId, row.Weight, row.ValidateId)),
    ];
}

/// <summary>The ride points that can be found on the road, with the chances for each amount.</summary>
public static class IdleRewardAPI
{
    public static IReadOnlyList<IdleDrivePointLotteryEntity> GetRewardEntities() =>
        DataContainers.Instance.Idle.IdleDrivePointLotteryList.OrEmpty();
    public static List<WeightedItemEntry> GetRewards() =>
        [.. GetRewardEntities().Select(row => new WeightedItemEntry(ItemAmountConverter.FromRewardRow(row), row.TargetId, row.Weight))];
    public static IdleDrivePointLotteryEntity? GetReward(int targetId) =>
        GetRewardEntities().FirstOrDefault(row => row.TargetId == targetId);
}
