namespace Ostra;

// The client sends the id of an amount with it, so that a server can check the amount. The backend inside the game ignores the id.
// The first two classes look up this id.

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
