using Shared.Extension;

namespace Ostra.Tests.Shops;

// This part: a player who can hold no more of an item, or only one more.
partial class BuyEverythingTests
{
    /// <summary>A part of a bundle may wait in the gift box, but a single item that could only wait there must not be sold.</summary>
    [Fact, Trait("Kind", "sweep")]
    public void No_item_is_sold_to_a_player_who_cannot_hold_it() => Play(async () =>
    {
        StatusAPI.SetBirthDate("199001");
        while (!StatusAPI.IsTutorialFinished()) StatusAPI.AdvanceTutorialStatus();
        var sold = 0;
        foreach (var day in (string[])["2027-8-5", "2027-8-20", "2027-9-20"])
        {
            NowIs($"{day} 12:00:00");
            await GameApi.Instance.FetchUserInformation();
            if (RaidMasterAPI.GetCurrentRaidBase() is { } job) RaidAPI.GetOrCreate(job.RaidId);
            CollectingStore.Instance.Initialize();
            foreach (var name in Wares().Where(ware => ware.Left != 0).Select(ware => ware.Name).Distinct().ToList())
                foreach (var room in (int[])[1, 0])
                {
                    if (Wares().Find(ware => ware.Name == name) is not { Left: not 0 } ware) continue;
                    ware.Goods.ToList().ForEach(good => Fill(good, room));
                    await GiveAsync(ware.Price);
                    var money = Held(ware.Price);
                    var before = ware.Goods.Select(All).ToList();
                    var gifts = GiftBoxAPI.GetAll().Count;
                    await ware.Buy(1);
                    var paid = money - Held(ware.Price);
                    var got = ware.Goods.Select((good, place) => All(good) - before[place]).ToList();
                    if (paid == 0) continue;
                    sold++;
                    if (ware.Goods.Zip(got).Any(pair => pair.First.Type is not (ItemType.Character or ItemType.SupportCard) && pair.First.Amount != pair.Second)
                        || ware.Goods.Count == 1 && GiftBoxAPI.GetAll().Skip(gifts).Any(gift => !gift.IsReceived))
                        _faults.Add($"{day}: {name} with room for {room} costs {paid} and brings {string.Join(", ", got)}");
                }
        }
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
        Assert.NotEqual(0, sold);
    });

    static void Fill(ItemAmount good, int room)
    {
        if (Holdings.RoomFor(good.Type, good.OptionId.ToInt(), RewardRoute.BuyShopItem) is < 100_000 and var free && free > room)
            InventoryStore.Instance.Add([new(good with { Amount = free - room }, new(RewardRoute.Debug))], false);
    }

    /// <summary>How many the player has, including the gift box.</summary>
    static int All(ItemAmount good) => Held(good) + GiftBoxAPI.GetAll()
        .Where(gift => !gift.IsReceived && gift.ItemType == (int)good.Type && gift.OptionalId.ToInt() == good.OptionId.ToInt()).Sum(gift => gift.Amount);
}
