using System.Globalization;

namespace Ostra.Stores;

/// <summary>Describes tickets by what the player can get for them.</summary>
static class TicketContents
{
    public static string Describe(ItemType type, int id)
    {
        var own = RewardLookup.GetDescription(type, id);
        var (names, key) = type switch
        {
            ItemType.GachaTicket => (OfGacha(id), "limited_exchange_gacha_ticket_desc"),
            ItemType.TradeTicket or ItemType.TradeSupportCardTicket => (OfTrade(type, id), "limited_exchange_trade_ticket_desc"),
            _ => ([], ""),
        };
        List<string> contents = [.. names.Where(name => name != "").Distinct()];
        if (contents.Count == 0) return own;
        var format = CommonTexts.GetText(key);
        return format == "" ? string.Join('\n', contents) : string.Format(CultureInfo.CurrentCulture, format, string.Join('\n', contents));
    }

    /// <summary>The names of the rarest items that can be drawn.</summary>
    static IEnumerable<string> OfGacha(int ticketId)
    {
        if (GachaAPI.FindTicketById(ticketId) is not { } ticket) return [];
        var lineup = GachaAPI.GetNormalRates(ticket.GachaId);
        var rarest = lineup.GroupBy(rate => rate.Rarity).MaxBy(group => group.Key);
        return rarest?.Select(rate => rate.Text) ?? [];
    }

    static IEnumerable<string> OfTrade(ItemType type, int ticketId)
    {
        var trade = TradeMasterAPI.GetOpenTrades().Find(open => open.ItemType == (int)type && open.ItemId == ticketId);
        if (trade is null || TradeMasterAPI.GetTradeItems(trade.TradeId) is not { } items) return [];
        return items.Select(item => RewardLookup.GetName((ItemType)item.ItemType, item.ItemId));
    }
}
