/*
 * Checks which shop packs, gacha appeals and banners a player sees, and when exchange limits start
 * again. Each test fills the master lists and the player's lists that all APIs read through
 * DataContainers, calls the API and compares ids. Time stands still between calls to NowIs, so a
 * sale end can be placed exactly on the present second or one second after it. RulesTest clears
 * the singletons before each test, so lists set here do not reach the next one.
 */
namespace Ostra;

public sealed class OnSaleTests : RulesTest
{
    /// <summary>
    /// The base constructor has run by now, so the database is created in the new data folder and
    /// not in the folder of another test.
    /// </summary>
    public OnSaleTests() => RecordStore.Instance.Setup(new GameDatabaseContext());

    /// <summary>
    /// A max of 0 means no purchase limit: pack 2 below was bought nine times and is still on sale.
    /// The term of 3600 seconds makes a sale started at 12:00:00 end at 13:00:00. Of the two lists
    /// of gacha ids only the second contains 12, the number that the drawing tests pass.
    /// </summary>
    static ShopPackEntity Pack(int id, ShopAppealCondition condition, int max = 0, ResetPeriod reset = ResetPeriod.None, int parameter = 0) => new()
    {
        ShopPackId = id, DisplayOrder = id, MaxBuyableCount = max, ResetBuyableCountType = (int)reset,
        SaleConditionType = (int)condition, SaleConditionParameter = parameter, SaleTermSecond = 3600,
        SkinVoicePackSaleConditionGetCharaGachaIds = "11", SaleConditionGetCharaGachaId = "11,12",
        StartDate = "0", EndDate = "0", VersionAndroid = "", VersionIos = "",
    };

    /// <summary>
    /// One number serves as record id and pack id, so Record(n) belongs to Pack(n). A saleEnd of 0
    /// does not mean that the sale has ended, as packs 2, 8 and 10 show.
    /// </summary>
    static PlayerShopPackRecord Record(int id, int bought = 0, long saleEnd = 0) =>
        new() { Id = id, ShopPackId = id, BuyCount = bought, SaleEndTime = saleEnd };

    [Fact]
    public void Packs_are_on_sale_as_their_conditions_say()
    {
        // The clock is stopped, so this value is still exact when the packs are read. A sale that
        // ends at now is over (pack 4), one that ends at now + 1 is still running (pack 5).
        var now = TimeUtility.NowSeconds;
        // Rank reward 5 and courier 7 are what the player has; packs 9 and 11 ask for 6 and 8 and
        // so stay hidden.
        Player.PlayerDeckRankList = [new() { DeckRankRewardId = 5 }];
        Player.PlayerCharacterInventoryList = [new() { UniqId = 7 }];
        (bool OnSale, ShopPackEntity Pack, PlayerShopPackRecord? Record)[] cases =
        [
            (false, Pack(1, ShopAppealCondition.None), null),                                                   // not offered yet
            (true, Pack(2, ShopAppealCondition.None), Record(2, bought: 9)),
            (false, Pack(3, ShopAppealCondition.None, max: 1), Record(3, bought: 1)),
            (false, Pack(4, ShopAppealCondition.StageClear), Record(4, saleEnd: now)),
            (true, Pack(5, ShopAppealCondition.StageClear), Record(5, saleEnd: now + 1)),
            (false, Pack(6, ShopAppealCondition.HavePurchased), Record(6)),
            (true, Pack(7, ShopAppealCondition.NeverPurchased, max: 1, reset: ResetPeriod.Daily), null),        // comes back every day
            (true, Pack(8, ShopAppealCondition.DeckRankUp, parameter: 5), Record(8)),
            (false, Pack(9, ShopAppealCondition.DeckRankUp, parameter: 6), Record(9)),
            (true, Pack(10, ShopAppealCondition.GachaGetSkinVoiceChara, parameter: 7), Record(10)),             // has the courier
            (false, Pack(11, ShopAppealCondition.GachaGetSkinVoiceChara, parameter: 8), Record(11)),
        ];
        Master.Outgame.ShopPackList = [.. cases.Select(one => one.Pack)];
        // OfType drops the nulls, so packs 1 and 7 have no player record at all. That alone hides
        // pack 1, while pack 7 is on sale without one.
        Player.PlayerShopPackList = [.. cases.Select(one => one.Record).OfType<PlayerShopPackRecord>()];
        // The order is checked too: the highest DisplayOrder comes first, here 10, 8, 7, 5, 2.
        Assert.Equal(cases.Where(one => one.OnSale).Select(one => one.Pack.ShopPackId).Reverse(),
            ShopPackMasterAPI.GetPacksOnSale().Select(pack => pack.ShopPackId));
    }

    [Fact]
    public void Drawing_a_courier_puts_its_packs_on_sale_for_a_while()
    {
        // The packs differ only in the courier they wait for, so drawing courier 7 must start pack
        // 1 and leave pack 2 alone.
        Master.Outgame.ShopPackList = [Pack(1, ShopAppealCondition.GachaGetChara, parameter: 7), Pack(2, ShopAppealCondition.GachaGetChara, parameter: 8)];
        ShopPackMasterAPI.StartGachaCharaPackSales(12, 7);
        Assert.Equal(1, Assert.Single(ShopPackMasterAPI.GetPacksOnSale()).ShopPackId);
        Assert.Equal(1, Assert.Single(ShopAppealAPI.ListNeedingGachaTopAppeal()).ShopItemId);
        // Exactly 3600 seconds after the draw, the first second in which the sale no longer
        // counts.
        NowIs("2026-6-15 13:00:00");
        Assert.Empty(ShopPackMasterAPI.GetPacksOnSale());
        // GetPacksOnSale looks at the time itself, whereas the list of appeals is read here only
        // after the ended ones have been cleared.
        ShopAppealAPI.ClearEndedGachaTopAppeals();
        Assert.Empty(ShopAppealAPI.ListNeedingGachaTopAppeal());
    }

    [Fact]
    public void Bells_are_sold_only_while_their_courier_has_a_limit_to_break()
    {
        Constants(("character_limit_break_max_count", 4), ("limit_break_count_limit", 4));
        Master.Outgame.ShopPackList = [Pack(1, ShopAppealCondition.GachaGetChara, parameter: 7)];
        // OptionId names the courier whose limit the bells break, here the same courier 7 that
        // starts the sale.
        Master.Outgame.ShopPackDetailList = [new() { ShopPackId = 1, ItemType = (int)ItemType.CharacterLimitBreakPersonal, OptionId = "7" }];
        Player.PlayerCharacterInventoryList = [new() { UniqId = 7, LimitBreakCount = 3 }];
        ShopPackMasterAPI.StartGachaCharaPackSales(12, 7);
        Assert.Single(ShopPackMasterAPI.GetPacksOnSale());

        // The sale would run until 13:00 and the clock has not moved, so the pack can vanish only
        // because the courier went from 3 to 4 of 4 limit breaks.
        Player.PlayerCharacterInventoryList[0].LimitBreakCount = 4;
        ShopAppealAPI.ClearEndedGachaTopAppeals();
        Assert.Equal((0, 0), (ShopPackMasterAPI.GetPacksOnSale().Count, ShopAppealAPI.ListNeedingGachaTopAppeal().Count));
        // With the old record gone, an empty list after the next draw proves that no sale is even
        // started for a courier at the limit.
        Player.PlayerShopPackList.Clear();
        ShopPackMasterAPI.StartGachaCharaPackSales(12, 7);
        Assert.Empty(Player.PlayerShopPackList);
    }

    [Fact]
    public void Banners_for_packs_that_are_not_on_sale_are_hidden()
    {
        var now = TimeUtility.NowSeconds;
        Master.Outgame.ShopPackList =
            [Pack(1, ShopAppealCondition.GameStart), Pack(2, ShopAppealCondition.GameStart), Pack(3, ShopAppealCondition.None, max: 1)];
        Player.PlayerShopPackList = [Record(1, saleEnd: now + 1), Record(2, saleEnd: now), Record(3, bought: 1)];
        // Banner 0 names no existing pack and is shown. Of the others, only banner 1 remains: the
        // sale of pack 2 ends this very second, and pack 3 has been bought as often as allowed.
        Master.Outgame.BannerList = [.. new[] { 0, 1, 2, 3 }.Select(pack => new BannerEntity
        {
            PlaceId = 1, DestSceneId = (int)BannerDestination.ShopScene, DestSceneParam = $"{pack}",
            StartDate = "0", EndDate = "0", VersionAndroid = "", VersionIos = "",
        })];
        Assert.Equal(["0", "1"], BannerAPI.GetShownBannerEntities(1).Select(banner => banner.DestSceneParam));
    }

    [Fact]
    public void Exchange_limits_are_reset_daily_on_Monday_and_on_the_first()
    {
        Constants(("date_reset_hour", 0));
        ResetPeriod[] periods = [ResetPeriod.None, ResetPeriod.Weekly, ResetPeriod.Monthly, ResetPeriod.Daily];
        Master.Exchange.ExchangeItemList =
            [.. periods.Select(period => new ExchangeItemEntity { ExchangeItemId = 1 + (int)period, ResetBuyableCountType = (int)period })];
        // Returns the initials of the periods whose count survived the reset, in the order of the
        // periods array, and then buys one of each. Every call therefore starts from the counts
        // left by the call before, and the order of the assertions matters.
        string Left(string now)
        {
            NowIs(now);
            ExchangeAPI.ResetBuyCountsIfDue();
            var left = string.Concat(periods.Where(period => ExchangeItemAPI.GetBuyCount(1 + (int)period) > 0).Select(period => period.ToString()[0]));
            foreach (var period in periods) ExchangeItemAPI.AddBuyCount(1 + (int)period, 1);
            return left;
        }
        Assert.Equal("", Left("2026-6-14 23:00:00"));       // a Sunday; all were due
        Assert.Equal("NWMD", Left("2026-6-14 23:59:59"));
        // The daily count went at midnight of the game clock, but the weekly one lasts until 16:00
        // on Monday, as the next step shows.
        Assert.Equal("NWM", Left("2026-6-15 15:59:59"));
        Assert.Equal("NMD", Left("2026-6-15 16:00:00"));    // for players, Monday begins now
        Assert.Equal("NWMD", Left("2026-6-15 17:00:00"));
        // By now a Monday and the first of a month have passed, so only the count without a reset
        // is left.
        Assert.Equal("N", Left("2026-7-1 16:00:00"));
    }
}
