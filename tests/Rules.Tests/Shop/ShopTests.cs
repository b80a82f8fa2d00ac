/*
 * Checks the player's side of the shop: sale records of packs, receipts and the gem jar. The
 * constructor opens the database and creates the status and the profile, which the conditions for
 * offering a pack depend on. The tests then call the APIs in the order of a player's actions,
 * moving the clock between them, and read the stored rows back.
 */
namespace Ostra;

public sealed class ShopTests : RulesTest
{
    /// <summary>
    /// The time that RulesTest sets, in seconds of the game clock. Sale ends are counted on that
    /// clock, so the nine hours that NowIs subtracts are not taken off here.
    /// </summary>
    static readonly long Now = TimeUtility.ToSeconds(TimeUtility.Parse("2026-6-15 12:00:00"));

    public ShopTests()
    {
        OpenStore();
        StatusAPI.InitializeStatus();
        // The profile's date lies one hour before the present time; the GameStart case counts its
        // sale from there.
        AccountAPI.SetProfile("", "", "", "2026-06-15 11:00:00", 0, "");
    }

    /// <summary>
    /// Null means that no row is made, 0 a row without an end, and any other number the seconds
    /// from now to the end. For GameStart the 100 seconds run from 11:00, so the row is made
    /// although its sale is already over.
    /// </summary>
    [Theory]
    [InlineData(ShopAppealCondition.None, 0, 0L)]
    [InlineData(ShopAppealCondition.GameStart, 0, 100L - 3600)]
    [InlineData(ShopAppealCondition.StageClear, 1001, null)]
    [InlineData(ShopAppealCondition.LoginCount, 1, 100L)]
    [InlineData(ShopAppealCondition.LoginCount, 2, null)]
    [InlineData(ShopAppealCondition.HavePurchased, 0, null)]
    [InlineData(ShopAppealCondition.NeverPurchased, 0, 0L)]
    [InlineData(ShopAppealCondition.GachaGetChara, 5, null)]
    [InlineData(ShopAppealCondition.GachaGetSkinVoiceChara, 5, 0L)]
    [InlineData(ShopAppealCondition.DeckRankUp, 2, null)]
    public void A_pack_is_offered_when_its_condition_is_met(ShopAppealCondition condition, int parameter, long? endsIn)
    {
        // Makes the login count 1, which meets the condition with parameter 1 but not the one with
        // 2.
        StatusAPI.IncrementLoginCount();
        // The fraction of the term is cut off, not rounded: 100.9 seconds become 100.
        ShopPackEntity row = new()
        {
            ShopPackId = 4, SaleConditionType = (int)condition, SaleConditionParameter = parameter, SaleTermSecond = 100.9f,
        };
        CountryShopPack pack = new(row, CountryType.Japan);
        // The pack is given twice in one call and once more in the next, and must still get a
        // single row.
        ShopPackAPI.InitializeNewPacks([pack, pack]);
        ShopPackAPI.InitializeNewPacks([pack]);
        Assert.Equal(endsIn is null ? [] : [endsIn == 0 ? 0 : Now + endsIn.Value], ShopPackAPI.GetAll().Select(row => row.SaleEndTime));
    }

    [Fact]
    public void A_pack_for_a_drawn_courier_returns_until_it_is_bought()
    {
        ShopPackEntity pack = new() { ShopPackId = 4, SaleConditionType = (int)ShopAppealCondition.GachaGetChara, SaleTermSecond = 60 };
        ShopPackAPI.RegisterGachaGetCharaPacks([pack]);
        // Clears the appeal of the first draw, so that one found later can only come from a later
        // draw.
        ShopAppealAPI.ClearNeedGachaTopAppeal(ShopAppealKind.ShopPackGachaGetChara, 4);
        // The sale runs until 12:01:00. Drawing again during it neither moves the end nor raises
        // the appeal.
        NowIs("2026-6-15 12:00:30");
        ShopPackAPI.RegisterGachaGetCharaPacks([pack]);
        Assert.Equal((Now + 60, 0), (ShopPackAPI.GetSaleEndTime(4), ShopAppealAPI.ListNeedingGachaTopAppeal().Count));
        // The sale has been over for a minute, so this draw starts a new one, from 12:02:00 to
        // 12:03:00, and the appeal returns.
        NowIs("2026-6-15 12:02:00");
        ShopPackAPI.RegisterGachaGetCharaPacks([pack]);
        Assert.Equal((Now + 180, 1), (ShopPackAPI.GetSaleEndTime(4), ShopAppealAPI.ListNeedingGachaTopAppeal().Count));
        // After a purchase a further draw changes nothing, although the sale has long ended.
        ShopPackAPI.IncrementBuyCount(4);
        NowIs("2026-6-15 13:00:00");
        ShopPackAPI.RegisterGachaGetCharaPacks([pack]);
        Assert.Equal(Now + 180, ShopPackAPI.GetSaleEndTime(4));
    }

    [Fact]
    public void A_month_of_payments_begins_with_its_first_game_day()
    {
        Constants(("date_reset_hour", 4));
        // Receipts get their ids in the order of these calls, from 1 on; the assertions at the end
        // rely on it.
        void Pay(string at, int price, PurchaseStatus status = PurchaseStatus.Completed)
        {
            NowIs(at);
            ReceiptAPI.AddReceipt(1, 0, "gems", "", price, "", status, false);
        }
        Pay("2026-6-1 3:59:59", 1);
        Pay("2026-6-1 4:00:00", 10);
        Pay("2026-6-30 12:00:00", 100, PurchaseStatus.Deferred);
        Pay("2026-7-1 3:59:59", 1000, PurchaseStatus.Restored);
        // 10 and 1000 count. The first payment falls before 4:00 and belongs to May, the deferred
        // one is not paid, and the restored one comes a second before July begins.
        Assert.Equal(1010, ReceiptAPI.GetMonthlyPaidTotal());
        NowIs("2026-7-1 4:00:00");
        // An unknown id updates nothing and gives 0; for a known one the id itself is returned.
        Assert.Equal((0, 0), (ReceiptAPI.GetMonthlyPaidTotal(), ReceiptAPI.UpdateReceipt(99, PurchaseStatus.Completed, null, null, 0, "", "")));

        Assert.Equal(3, ReceiptAPI.UpdateReceipt(3, PurchaseStatus.Completed, "t", null, 0, "", ""));
        // The receipt passed as null reads back as "0".
        Assert.Equal(("t", "0"), (ReceiptAPI.Find(3)!.TransactionId, ReceiptAPI.Find(3)!.Receipt));
        Assert.Equal([3, 1], new[] { "t", "" }.Select(transaction => ReceiptAPI.FindByStatus(PurchaseStatus.Completed, "gems", transaction)!.Id));
    }

    [Fact]
    public void The_gem_jar_grows_rank_by_rank()
    {
        Master.Bank.BankBaseList = [new() { BankId = 3, PatternId = 1, StartDate = "0", EndDate = "0" }];
        Master.Bank.BankRankList = [new() { PatternId = 1, BankRankId = 1 }, new() { PatternId = 1, BankRankId = 2 }];
        BankAPI.OpenNextRank(3);
        BankAPI.AddSaving(3, 1, 50);
        // Rank 1 has not been bought, so no further rank is opened.
        BankAPI.OpenNextRank(3);
        // Has no effect yet, because the jar has not been marked as full. The same call after
        // SetMaxSaving completes the rank and lets rank 2 open.
        BankAPI.MarkOpenBankPurchased(1);
        Assert.Equal((1, 50), (BankAPI.GetCurrentRank(3)!.BankRankId, BankAPI.GetAll().Single().SavingAmount));
        BankAPI.SetMaxSaving(3, 1, true);
        BankAPI.MarkOpenBankPurchased(1);
        BankAPI.OpenNextRank(3);
        Assert.Equal(2, BankAPI.GetCurrentRank(3)!.BankRankId);
        // Names bank and rank directly and works without the jar being full. As the pattern has
        // only two ranks, nothing is left to open afterwards.
        BankAPI.MarkPurchased(3, 2);
        BankAPI.OpenNextRank(3);
        Assert.Null(BankAPI.GetCurrentRank(3));
    }
}
