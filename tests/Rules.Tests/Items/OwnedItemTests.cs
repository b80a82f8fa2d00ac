/*
 * Tests how owned items are listed: which ones appear, until when they are valid, which lines are
 * merged and what they are called. The tests fill the gacha, trade and word tables and then call
 * ItemCountMath or ItemWords. The end date is part of a line, so equal items with different dates
 * stay apart.
 */
namespace Ostra.Items;

public sealed class OwnedItemTests : RulesTest
{
    const string From = "2026-1-1 0:00:00", Until = "2026-7-1 0:00:00";

    [Fact]
    public void Tickets_show_until_when_they_are_valid()
    {
        // Gacha 1 is open with an end, 2 is open without one and 3 is already over.
        Master.Gacha.GachaBaseList =
        [
            new() { GachaId = 1, StartDate = From, EndDate = Until }, new() { GachaId = 2, StartDate = From, EndDate = "0" },
            new() { GachaId = 3, StartDate = From, EndDate = From },
        ];
        Master.Gacha.GachaTicketList = [.. new[] { (1, 1), (5, 1), (6, 2), (7, 3) }.Select(row =>
            new GachaTicketEntity { GachaTicketId = row.Item1, GachaId = row.Item2, StartDate = From, EndDate = "0" })];
        var owned = ItemCountMath.OwnedGachaTickets(new Dictionary<int, int> { [1] = 2, [5] = 3, [6] = 1, [7] = 4, [8] = 1 });
        // Ticket 5 takes its date from gacha 1. Ticket 1 belongs to the same gacha but shows none,
        // so its id is treated apart. Ticket 6 has no end, 7 is left out with its ended gacha, and
        // 8 has no master row.
        Assert.Equal([("1", ""), ("5", Until), ("6", "")], owned.Select(item => (item.ItemDto.OptionId, item.EndDate)));

        // A trade ticket is matched by the trade's item id, not by its trade id: option 4 is
        // listed with the end of trade 9, while option 9 is left out.
        Master.Outgame.TradeBaseList = [new() { TradeId = 9, ItemType = (int)ItemType.TradeTicket, ItemId = 4, StartDate = From, EndDate = Until }];
        ItemAmount[] items =
        [
            new(ItemType.Bolt, 1), new(ItemType.SkipTicket, 0), new(ItemType.Scratch, 1),
            new(ItemType.TradeTicket, 1, "4"), new(ItemType.TradeTicket, 1, "9"),
        ];
        // The skip ticket is left out for its amount of 0, and Scratch is not listed although one
        // is owned.
        Assert.Equal([(ItemType.Bolt, ""), (ItemType.TradeTicket, Until)],
            ItemCountMath.OwnedItems(items).Select(item => (item.ItemDto.Type, item.EndDate)));
    }

    [Fact]
    public void Equal_items_are_merged_into_one_line()
    {
        ItemAmountLabel Ticket(int count, string end) => new(new(ItemType.GachaTicket, count, "5"), end);
        var tickets = ItemCountMath.ItemsOfCategory(
            [Ticket(1, Until), Ticket(4, ""), Ticket(2, Until), new(new(ItemType.Bolt, 1))], OwnedItemCategory.Ticket);
        // The two tickets with the same end add up to 3, the one without an end keeps its own
        // line, and the bolt belongs to another category.
        Assert.Equal([Ticket(3, Until), Ticket(4, "")], tickets);

        Player.PlayerCharacterInventoryList = [new() { UniqId = 1, LimitBreakCount = 2 }];
        ThumbnailDto Mira() => new() { ItemType = ItemType.Character, ItemId = 1 };
        var merged = ItemCountMath.MergeReceived([new(Mira(), 1, "Mira"), new(Mira(), 1, "Mira"), new(Mira(), 1, "Mira (look)")]);
        // Lines merge when item and name agree, so the third stays alone. Amount is what was
        // received, while Count is 2 on both lines, the courier's limit breaks.
        Assert.Equal([(2, 2), (1, 2)], merged.Select(item => (item.Amount, item.Count)));
        // A sum beyond int.MaxValue has to fail rather than wrap to a negative amount.
        Assert.Throws<OverflowException>(() => ItemCountMath.Add(new(ItemType.Bolt, int.MaxValue), 1));
    }

    [Fact]
    public void An_item_without_a_name_of_its_own_has_that_of_its_kind()
    {
        // The first row sets no option, so it serves the tickets that have no row of their own. A
        // type without rows gives null.
        Master.Outgame.ItemWordList =
        [
            new() { ItemType = (int)ItemType.GachaTicket, Name = "Ticket" }, new() { ItemType = (int)ItemType.GachaTicket, OptionId = 2, Name = "Star ticket" },
        ];
        Assert.Equal(["Ticket", "Star ticket", null], new[] { (ItemType.GachaTicket, 1), (ItemType.GachaTicket, 2), (ItemType.Bolt, 1) }
            .Select(item => ItemWords.Find(item.Item1, item.Item2)?.Name));
    }
}
