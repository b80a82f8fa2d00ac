namespace Ostra;

/// <summary>How often the player has made each trade.</summary>
public static class TradeAPI
{
    public static int GetCount(int tradeId) => Find(tradeId)?.TradeCount ?? 0;

    /// <summary>Returns how many more times the trade can be made.</summary>
    public static int GetCountLeft(TradeBaseEntity trade) =>
        trade.MaxTradeableCount == 0 ? int.MaxValue : Math.Max(0, trade.MaxTradeableCount - GetCount(trade.TradeId));

    public static void Count(int tradeId)
    {
        if (Find(tradeId) is { } row) Store.Change(row, trade => trade.TradeCount++);
        else Store.Add(new PlayerTradeRecord { TradeId = tradeId, TradeCount = 1 });
    }

    static PlayerTradeRecord? Find(int tradeId) => Player.PlayerTradeList.Find(row => row.TradeId == tradeId);
}
