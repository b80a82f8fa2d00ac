using Shared.Extension;

namespace Ostra.Tests.Shops;

/// <summary>
/// A rich player buys everything on offer, day after day, until nothing more is sold. New shop sections, packs, exchanges and trades are tested automatically.
/// </summary>
public sealed partial class BuyEverythingTests : OnlineTest
{
    /// <summary>Something else is open on each of these days: the three events, a fair, the next event and the next fair.</summary>
    static readonly string[] Days = ["2027-1-5", "2027-2-5", "2027-3-5", "2027-3-20", "2027-4-5", "2027-6-20"];

    /// <summary>Items that aren't kept.</summary>
    static readonly ItemType[] UsedAtOnce = [ItemType.ImmediatePartsGacha, ItemType.TrainingBoost];

    /// <summary>How many copies improve a courier or keepsake. Another one becomes Ostra coins.</summary>
    const int Copies = 5;

    /// <param name="Price">The price of one; nothing for video ads and real money.</param>
    /// <param name="Left">How many can be bought; null if there is no limit.</param>
    sealed record Ware(string Name, ItemAmount Price, IReadOnlyList<ItemAmount> Goods, int? Left, Func<int, Task> Buy);

    /// <summary>What the game shows after each purchase: how many of the item the player had before and has now, and the same for the money.</summary>
    readonly List<(int, int, int, int)> _thanks = [];
    readonly List<string> _faults = [];

    [Fact]
    public void Everything_that_is_paid_for_is_received() => Play(async () =>
    {
        StatusAPI.SetBirthDate("199001");
        while (!StatusAPI.IsTutorialFinished()) StatusAPI.AdvanceTutorialStatus();
        ShopPackStore.Instance.ItemBought.Subscribe(told =>
            _thanks.Add((told.ItemAmountBefore, told.ItemAmountAfter, told.CostAmountBefore, told.CostAmountAfter)));
        ExchangeStore.Instance.BuyCompleted.Subscribe(told =>
            _thanks.Add((told.OwnedCount, told.OwnedCountAfter, told.CostCountBefore, told.CostCountAfter)));
        LimitedExchangeStore.Instance.BuyCompleted.Subscribe(told =>
            _thanks.Add((told.OwnedCount, told.OwnedCountAfter, told.CostCountBefore, told.CostCountAfter)));
        var offered = new HashSet<string>();
        var sold = new HashSet<string>();
        foreach (var day in Days)
        {
            NowIs($"{day} 12:00:00");
            await GameApi.Instance.FetchUserInformation();
            if (RaidMasterAPI.GetCurrentRaidBase() is { } job) RaidAPI.GetOrCreate(job.RaidId);
            CollectingStore.Instance.Initialize();
            foreach (var ware in Wares())
            {
                if (ware.Left != 0) offered.Add(ware.Name);
                var most = ware.Left ?? Copies + 1;
                foreach (var count in (int[])[1, most - 1, 1])
                    if (count > 0 && await IsSoldAsync(ware, count, day)) sold.Add(ware.Name);
            }
        }
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
        Assert.Equal([], offered.Except(sold));
    });

    /// <summary>Tickets for raffles, fairs and Big Jobs can be used only for a time.</summary>
    [Fact]
    public void The_shop_sells_nothing_that_no_player_can_hold() => Play(async () =>
    {
        LotteryGameAdapter.ResultScreen = (_, _) => Task.CompletedTask;
        while (!StatusAPI.IsTutorialFinished()) StatusAPI.AdvanceTutorialStatus();
        for (var date = new DateTime(2027, 1, 2, 12, 0, 0); date.Month < 4; date = date.AddDays(4))
        {
            NowIs(TimeUtility.FormatDate(date));
            await Connect();
            AllStores.Refresh();
            await Bus.PublishAsync(new LotteryLoadAction());
            (ItemType Type, string OptionId)[] wares =
            [
                .. ShopItemMasterAPI.GetItemsOnSale().Select(item => ((ItemType)item.ItemType, item.OptionId)),
                .. ShopPackMasterAPI.GetPacksOnSale().SelectMany(pack => ShopPackMasterAPI.GetPackDetails(pack.ShopPackId))
                    .Select(item => ((ItemType)item.ItemType, item.OptionId)),
            ];
            Assert.NotEmpty(wares);
            var full = wares.Where(ware => Holdings.RoomFor(ware.Type, ware.OptionId.ToInt(), RewardRoute.BuyShopItem) < 1);
            Assert.Equal([], full.Select(ware => $"{date:M-d}: {ware}"));
        }
    });

    static List<Ware> Wares()
    {
        var all = new List<Ware>();
        foreach (var trade in TradeMasterAPI.GetOpenTrades())
        {
            var price = new ItemAmount((ItemType)trade.ItemType, trade.UseAmount, $"{trade.ItemId}");
            all.AddRange(TradeMasterAPI.GetTradeItems(trade.TradeId)!.Select(item => new Ware(
                $"{trade.Name} {item.ItemId}", price, [new((ItemType)item.ItemType, item.Amount, $"{item.ItemId}")], null,
                Each(() => Bus.PublishAsync(new ExecuteTradeAction(new(trade.TradeId, (ItemType)item.ItemType, item.ItemId)))))));
        }

        var shop = ShopPackStore.Instance;
        using var packs = shop.PackList.Subscribe(list => all.AddRange(list.Packs.Select(pack => new Ware(
            pack.Name, new(pack.IsIapPack ? ItemType.None : pack.CostKind, pack.CostValue),
            [.. pack.Contents.Select(content => Item(content.Thumbnail, content.Amount))], pack.IsAvailable ? pack.RemainingBuyCount : 0,
            Each(() => pack.IsIapPack ? ShopStore.Instance.PurchasePackAsync(pack.ShopPackId) : Bus.PublishAsync(new BuyShopPackAction(pack)))))));
        using var items = shop.ItemList.Subscribe(list => all.AddRange(list.Items.Select(item => new Ware(
            $"{item.Name} for {item.CostItemType}", new(item.CostItemType, item.CostItemValue), [Item(item.Thumbnail, item.Amount)],
            item.MaxBuyableCount == 0 ? null : item.RemainBuyCount, count => Bus.PublishAsync(new BuyShopItemAction(item, count))))));
        foreach (var shelf in Enum.GetValues<ShopCategory>()) shop.Initialize(shelf, 0, false);

        var exchange = ExchangeStore.Instance;
        exchange.Initialize();
        using var swaps = exchange.ExchangeOpened.Subscribe(list => all.AddRange(list.Items
            .Where(item => item.LockText == "").Select(item => new Ware($"{list.Title}: {item.Name}",
                new(item.CostItemType, item.CostItemValue, $"{EventOf(item.CostItemType) ?? item.CostItemOptionId}"),
                [Item(item.Thumbnail, item.Amount)], item.MaxBuyableCount == 0 ? null : item.RemainingCount,
                count => Bus.PublishAsync(new BuyExchangeItemAction(item, count))))));
        foreach (var open in ExchangeAPI.GetExchangeEntities()) Bus.Publish(new OpenExchangeAction(open.ExchangeId));

        var fair = LimitedExchangeStore.Instance;
        using var prizes = fair.LineupLoaded.Subscribe(list => all.AddRange(list.Items.Select(item => new Ware(
            $"{list.Title}: {item.Name}", new(item.CostItemType, item.CostItemValue, $"{item.CostItemOptionId}"),
            [Item(item.Thumbnail, item.Amount)], item.MaxBuyableCount == 0 ? null : item.RemainingCount,
            count => Bus.PublishAsync(new BuyLimitedExchangeItemAction(item, count))))));
        fair.Initialize();
        return all;
    }

    static ItemAmount Item(ThumbnailDto thing, int amount) => new(thing.ItemType, amount, $"{thing.ItemId}");

    static Func<int, Task> Each(Func<Task> buy) => async count =>
    {
        for (var i = 0; i < count; i++) await buy();
    };

    static int? EventOf(ItemType points) => points switch
    {
        ItemType.MarathonEventPoint => MarathonMasterAPI.GetMarathonEntitiesUntilResultEnd().FirstOrDefault()?.MarathonId ?? 0,
        ItemType.IdleEventPoint => IdleEventAPI.GetEventOfPoints()?.IdleId ?? 0,
        _ => null,
    };

    async Task<bool> IsSoldAsync(Ware ware, int count, string day)
    {
        var price = ware.Price with { Amount = ware.Price.Type == ItemType.None ? 0 : ware.Price.Amount * count };
        await GiveAsync(price);
        var money = Held(price);
        var coins = StatusAPI.GetOstraCoin();
        var before = ware.Goods.Select(Held).ToList();
        _thanks.Clear();
        await ware.Buy(count);
        var paid = money - Held(price);
        var got = ware.Goods.Select((good, place) => Held(good) - before[place]).ToList();
        if (paid == 0 && got.TrueForAll(one => one == 0)) return false;

        if (paid != price.Amount) _faults.Add($"{day}: {count} {ware.Name} cost {paid} instead of {price}");
        foreach (var (good, have) in ware.Goods.Zip(got))
            if (have != good.Amount * count && !UsedAtOnce.Contains(good.Type) && !(IsComplete(good) && StatusAPI.GetOstraCoin() > coins))
                _faults.Add($"{day}: {count} {ware.Name} bring {have} of {good}");
        var happened = (before[0], Held(ware.Goods[0]), money, Held(price));
        foreach (var told in _thanks)
            if (told != happened) _faults.Add($"{day}: {count} {ware.Name} are shown as {told} instead of {happened}");
        return true;
    }

    static bool IsComplete(ItemAmount good) => good.Type is ItemType.Character or ItemType.SupportCard && Held(good) == Copies;

    static int Held(ItemAmount item) => item.Type == ItemType.None ? 0 : Holdings.Of(item.Type, item.OptionId.ToInt());

    static async Task GiveAsync(ItemAmount price)
    {
        if (price.Type == ItemType.OstraCoin) StatusAPI.AddOstraCoin(price.Amount);
        else if (price.Type is ItemType.Coin or ItemType.AllCoin)
            while (Wallet.Coin.CurrentValue < price.Amount)
            {
                await new BackendStore().BuyAsync("fernquill.gems.6", $"{Guid.NewGuid()}", default);
                await GameApi.Instance.FetchUserInformation();
            }
        else if (price.Type != ItemType.None) InventoryStore.Instance.Add([new(price, new(RewardRoute.Compensation, 1))], false);
    }
}
