using System.Globalization;

namespace Ostra;

/// <summary>Sums of items, and the lists of what the player owns or has received.</summary>
public static class ItemCountMath
{
    /// <summary>Tickets that stay valid when their draw has ended.</summary>
    static readonly int[] NoLimitTicketIds = [1, 129];

    /// <exception cref="OverflowException">The sum is out of range.</exception>
    public static ItemAmount Add(ItemAmount item, int count) => item with { Amount = checked(item.Amount + count) };
    public static ItemAmount Subtract(ItemAmount item, int count) => item with { Amount = checked(item.Amount - count) };
    public static bool HasAtLeast(ItemAmount item, int count) => item.Amount >= count;

    /// <param name="tickets">Counts by ticket id.</param>
    public static List<ItemAmountLabel> OwnedGachaTickets(IEnumerable<KeyValuePair<int, int>> tickets)
    {
        var owned = new List<ItemAmountLabel>();
        foreach (var (id, count) in tickets)
        {
            var isLasting = NoLimitTicketIds.Contains(id);
            if (count < 1 || GachaAPI.FindOpenTicket(id) is not { } ticket) continue;
            if (GachaAPI.FindGacha(ticket.GachaId, onlyOpen: !isLasting) is not { } gacha) continue;
            var held = new ItemAmount(ItemType.GachaTicket, count, id.ToString(CultureInfo.InvariantCulture));
            owned.Add(new(held, isLasting ? "" : Limit(gacha.EndDate)));
        }
        return owned;
    }

    /// <summary>
    /// Leaves out scratch cards, which have their own screen, trade tickets for
    /// which no trade is open, and items that are used up but still have a row.
    /// </summary>
    public static List<ItemAmountLabel> OwnedItems(IEnumerable<ItemAmount> items)
    {
        var owned = new List<ItemAmountLabel>();
        foreach (var item in items)
        {
            if (item.Type == ItemType.Scratch || item.Amount < 1) continue;
            if (item.Type is not (ItemType.TradeTicket or ItemType.TradeSupportCardTicket))
            {
                owned.Add(new(item));
                continue;
            }
            var trade = DataContainers.Instance.Outgame.TradeBaseList
                ?.Find(row => row.ItemType == (int)item.Type && row.ItemId == item.Id && row.IsOpen());
            if (trade is not null) owned.Add(new(item, Limit(trade.EndDate)));
        }
        return owned;
    }

    /// <summary>Merges equal items with the same end date into one entry.</summary>
    public static List<ItemAmountLabel> ItemsOfCategory(IEnumerable<ItemAmountLabel> items, OwnedItemCategory category)
    {
        var merged = new List<ItemAmountLabel>();
        var listed = items.Where(item => OwnedItemCategoryTable.GetCategory(item.ItemDto.Type) == category);
        foreach (var group in listed.GroupBy(item => (item.ItemDto.Key, item.EndDate)))
        {
            var (key, endDate) = group.Key;
            var amount = group.Sum(item => item.ItemDto.Amount);
            merged.Add(new(new(key.Type, amount, key.OptionId), endDate));
        }
        return merged;
    }

    public static List<RewardItemDto> MergeReceived(IEnumerable<RewardItemDto> items)
    {
        var merged = new List<RewardItemDto>();
        foreach (var group in items.GroupBy(item => (item.Thumbnail.ItemType, item.Thumbnail.ItemId, item.Name)))
        {
            var (type, id, name) = group.Key;
            var amount = group.Sum(item => item.Amount);
            merged.Add(new(RewardLookup.BuildDisplayRecord(type, id), amount, name, LimitBreakCount(type, id)));
        }
        return merged;
    }

    static int LimitBreakCount(ItemType type, int id) => type switch
    {
        ItemType.Character => CharacterLook.Owned(id)?.LimitBreakCount,
        ItemType.SupportCard => Player.PlayerSupportCardInventoryList.Find(row => row.UniqId == id)?.LimitBreakCount,
        _ => null,
    } ?? 0;

    static string Limit(string endDate) => endDate == AppConstants.UnsetText ? "" : endDate;
}
