namespace Ostra;

// Master data has an id for each amount that can be granted. The first two classes look it up. The game sends it to the
// backend together with the amount, so that a server could check the amount. The backend built into the game ignores the id.

public static class OutgameRewardValueMasterAPI
{
    static readonly MasterIndex<RewardCoinEntity, int> ByValue = new(row => row.Value);

    public static IReadOnlyList<RewardCoinEntity> GetRows() => DataContainers.Instance.Outgame.RewardCoinList.OrEmpty();

    /// <summary>0 for an amount that is never granted.</summary>
    public static int GetRewardIdByValue(int value) => ByValue.Find(DataContainers.Instance.Outgame.RewardCoinList, value)?.RewardId ?? 0;
}

public static class GachaRewardValueMasterAPI
{
    static readonly MasterIndex<RewardGachaTicketEntity, int> ByValue = new(row => row.Value);

    public static IReadOnlyList<RewardGachaTicketEntity> GetRows() => DataContainers.Instance.Gacha.RewardGachaTicketList.OrEmpty();

    /// <summary>0 for an amount that is never granted.</summary>
    public static int GetRewardIdByValue(int value) =>
        ByValue.Find(DataContainers.Instance.Gacha.RewardGachaTicketList, value)?.RewardId ?? 0;
}

public static class SpendMasterAPI
{
    static readonly MasterIndex<SpendCoinEntity, int> ById = new(row => row.SpendId);

    public static IReadOnlyList<SpendCoinEntity> GetRows() => DataContainers.Instance.Outgame.SpendCoinList.OrEmpty();

    /// <summary>The coins that a purchase costs; 0 for an id that doesn't exist.</summary>
    public static int GetValue(int spendId) => ById.Find(DataContainers.Instance.Outgame.SpendCoinList, spendId)?.Value ?? 0;
}
