/*
 * Checks when a shop offer may be shown and what its model contains. The constructor links one
 * appeal, one pack and one pause through their ids, and the tests then change these same objects
 * before they ask ShopAppealModelFactory for a model. Player records are added only where a test
 * needs an offer to be known or a pack to be bought.
 */
namespace Ostra;

public sealed class ShopAppealTests : RulesTest
{
    /// <summary>
    /// Used as the pack's id, the appeal's id and the ShopItemId of the player's record, which is
    /// what ties the three together.
    /// </summary>
    const int Pack = 5;

    /// <summary>
    /// The price formatter is passed in, so the price text can be foreseen: product 9 at 480 gives
    /// "9: 480".
    /// </summary>
    readonly ShopAppealModelFactory _factory = new((iapId, yen) => $"{iapId}: {yen}");
    /// <summary>
    /// ShopTypeId says voice pack, yet Create gives other kinds for this row below, because the
    /// kind follows from what the pack is and sells.
    /// </summary>
    readonly ShopAppealEntity _appeal = new()
    {
        ShopTypeId = (int)ShopAppealKind.ShopPackGachaGetSkinVoiceChara, ShopAppealId = Pack, AppealRemainderId = 3,
        MapShopAppealType = (int)MapShopAppealType.Weekly,
        Description = "Fresh from the workshop", AppealTitleTextureName = "title", SaleStartDate = "0", SaleEndDate = "2026-7-1 0:00:00",
    };
    /// <summary>
    /// The master list holds this very object, so a test can change a property here and the next
    /// call to the factory sees it.
    /// </summary>
    readonly ShopPackEntity _pack = new()
    {
        ShopPackId = Pack, StartDate = "0", EndDate = "2026-7-1 0:00:00", VersionIos = "0", VersionAndroid = "0", MaxBuyableCount = 1,
    };

    public ShopAppealTests()
    {
        Master.Outgame.ShopAppealList = [_appeal];
        Master.Outgame.ShopAppealTimeList = [new() { AppealId = 3, AppealRemainderSecond = 600 }];
        Master.Outgame.ShopPackList = [_pack];
        Master.Outgame.ShopPackDetailList = [new() { ShopPackId = Pack, ItemType = (int)ItemType.OstraCoin, Amount = 100, OptionId = "0" }];
    }

    static PlayerShopAppealRecord Known(string latest = "0") => new() { Id = 1, ShopItemId = Pack, AppealedCount = 1, LatestAppealDate = latest };

    /// <summary>
    /// Turns the pack into one sold for money, linked through product 9. Both product lists are
    /// replaced, so a second call in the same test does not add to the items of the first.
    /// </summary>
    void Sells(params (ItemType Type, int Id)[] items)
    {
        _pack.IapId = 9;
        Master.Outgame.IapProductList = [new() { IapId = 9, Price = 480 }];
        Master.Outgame.IapProductDetailList =
            [.. items.Select(item => new IapProductDetailEntity { IapId = 9, ItemType = (int)item.Type, ItemId = item.Id, ItemVal = 1 })];
    }

    /// <summary>
    /// The pause is 600 seconds and the time is 12:00:00. An offer last shown at 11:50:00 is still
    /// held back, and one shown a second earlier may appear again. The Monthly type ignores the
    /// pause: it returns after one second.
    /// </summary>
    [Theory]
    [InlineData("2026-6-15 11:50:00", MapShopAppealType.Weekly, false)]
    [InlineData("2026-6-15 11:49:59", MapShopAppealType.Weekly, true)]
    [InlineData("2026-6-15 11:59:59", MapShopAppealType.Monthly, true)]
    [InlineData("", MapShopAppealType.Weekly, true)]
    public void An_offer_is_not_shown_again_before_its_pause_is_over(string latest, MapShopAppealType type, bool expected)
    {
        _appeal.MapShopAppealType = (int)type;
        Assert.Equal(expected, ShopAppealModelFactory.ShouldAppeal(Known(latest), _appeal));
        // A record of an offer that was never shown is not held back, whatever the type.
        Assert.True(ShopAppealModelFactory.ShouldAppeal(new(), _appeal));
    }

    [Fact]
    public void The_offer_of_a_plain_pack_shows_its_items_and_its_end()
    {
        // The player has no record of this offer yet, so it yields no model when it must be known.
        Assert.Null(_factory.Create(_appeal, mustBeKnown: true));
        var model = _factory.Create(_appeal, mustBeKnown: false)!;
        Assert.Equal((ShopAppealKind.ShopPackNormal, ShopCategory.Set, false, false), (model.Kind, model.ContentLayout, model.HasPeriod, model.IsSale));
        Assert.Equal([new(ItemType.OstraCoin, 100, "0")], model.Items);

        // A sale term on the pack and a start date on the appeal turn HasPeriod and IsSale from
        // false to true.
        _pack.SaleConditionType = (int)ShopAppealCondition.SaleTerm;
        _appeal.SaleStartDate = "2026-6-1 0:00:00";
        Player.PlayerShopAppealList.Add(Known("2026-6-15 11:00:00"));
        model = _factory.Create(_appeal, mustBeKnown: true)!;
        Assert.Equal((true, _pack.EndDate, true, TimeUtility.NowSeconds - 3600), (model.HasPeriod, model.PeriodText, model.IsSale, model.LatestAppealTime));
    }

    [Fact]
    public void Offers_of_packs_for_money_and_of_parts_boxes_have_their_own_layouts()
    {
        Sells((ItemType.Coin, 0));
        Assert.Equal(ShopCategory.Pack, _factory.Create(_appeal, mustBeKnown: false)!.ContentLayout);
        // One parts box among the items is enough to change the kind, even when it is not the
        // first item.
        Sells((ItemType.Coin, 0), (ItemType.ImmediatePartsGacha, 2));
        Assert.Equal(ShopAppealKind.ShopPackPartsBox, _factory.Create(_appeal, mustBeKnown: false)!.Kind);
    }

    [Fact]
    public void The_offer_of_a_voice_pack_shows_its_courier_and_no_end()
    {
        const int courier = 7;
        Sells((ItemType.HideoutVoice, 1));
        _pack.SaleConditionType = (int)ShopAppealCondition.GachaGetSkinVoiceChara;
        _pack.SaleConditionParameter = courier;
        Master.Outgame.PlayableCharacterList = [new() { UniqId = courier, PieceColor = (int)PieceColor.Red }];
        Player.PlayerShopAppealList.Add(Known());
        // One purchase reaches the MaxBuyableCount of 1, so the pack is sold out but still gets a
        // model.
        Player.PlayerShopPackList.Add(new() { ShopPackId = Pack, BuyCount = 1 });

        // There is no pack with this id, which gives null and no exception.
        Assert.Null(_factory.ForVoicePack(new(Pack + 1, courier)));
        var model = _factory.ForVoicePack(new(Pack, courier))!;
        // The courier's colour comes from the master data. OwnsCharacter is false because the
        // courier is missing from the player's inventory.
        Assert.Equal((ShopAppealKind.ShopPackGachaGetSkinVoiceChara, courier, PieceColor.Red, false),
            (model.Kind, model.BackGroundCharaId, model.CharaColor, model.OwnsCharacter));
        Assert.Equal((480, "9: 480", true, false, "0"), (model.Price, model.PriceText, model.IsSoldOut, model.HasPeriod, model.PeriodText));
        // With 0 there is no limit, so the same single purchase no longer counts as sold out.
        _pack.MaxBuyableCount = 0;
        Assert.False(_factory.ForVoicePack(new(Pack, courier))!.IsSoldOut);
    }
}
