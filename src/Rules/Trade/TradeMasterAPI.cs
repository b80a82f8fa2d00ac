namespace Ostra;

/// <summary>Trades: a ticket for a courier or a card of the player's choice.</summary>
public static class TradeMasterAPI
{
    static OutGameMasterContainer Rows => DataContainers.Instance.Outgame;

    public static IReadOnlyList<TradeBaseEntity> GetTrades() => Rows.TradeBaseList.OrEmpty();
    public static IReadOnlyList<TradeTicketEntity> GetTickets() => Rows.TradeTicketList.OrEmpty();
    public static IReadOnlyList<TradeItemEntity> GetTradeItems() => Rows.TradeItemList.OrEmpty();

    public static List<TradeBaseEntity> GetOpenTrades() =>
        [.. GetTrades().Where(row => row.IsOpen()).OrderByDescending(row => row.DisplayOrder)];
    public static TradeBaseEntity? GetOpenTrade(int tradeId) => Rows.TradeBaseList?.Find(row => row.TradeId == tradeId && row.IsOpen());
    public static TradeTicketEntity? GetTicket(int ticketId) => Rows.TradeTicketList?.Find(row => row.TicketId == ticketId);
    public static TradeItemEntity? GetTradeItem(int tradeId, ItemType type, int itemId) =>
        Rows.TradeItemList?.Find(row => row.TradeId == tradeId && row.ItemType == (int)type && row.ItemId == itemId);

    /// <summary>Returns null if the trade offers nothing.</summary>
    public static List<TradeItemEntity>? GetTradeItems(int tradeId) =>
        Rows.TradeItemList?.FindAll(row => row.TradeId == tradeId) is { Count: > 0 } items ? items : null;

    /// <summary>Whether the player has enough tickets for an open trade, and can still make it.</summary>
    public static bool CanTradeAny()
    {
        return GetTrades().Any(CanTrade);

        static bool CanTrade(TradeBaseEntity trade)
        {
            var tickets = ItemInventoryAPI.GetAmountWithOption((ItemType)trade.ItemType, trade.ItemId);
            return trade.UseAmount <= tickets && trade.IsOpen() && TradeAPI.GetCountLeft(trade) > 0;
        }
    }
}
