namespace Ostra.Tests.Characters;

public sealed class LevelUpgradeTests : StoresTest
{
    const int Courier = 1;
    static CharacterStore Store => CharacterStore.Instance;

    public LevelUpgradeTests() => Store.Activate();

    static void Give(ItemType type, int amount) => InventoryStore.Instance.Add([new(new(type, amount), new(RewardRoute.Debug))], sendLog: false);

    static void Select(int coins, params (ItemType Type, int Amount)[] items)
    {
        StatusAPI.AddOstraCoin(coins);
        foreach (var (type, amount) in items) Give(type, amount);
        Bus.Publish(new ChangeSelectCharacterAction(Courier));
    }

    [Fact]
    public void A_level_up_takes_its_items_and_coins_once()
    {
        Select(1_000_000, (ItemType.CharacterExpUpM, 5));
        Bus.Publish(new ReserveItemAction(ItemType.CharacterExpUpM, 3));
        var next = Store.NextLevel.CurrentValue;
        var cost = Store.NeedOstraCoin.CurrentValue;
        Assert.True(next > 1 && cost > 0);
        var fixes = Hear(Store.OnFixNextLevelStream);
        Bus.Publish(new ApplyExpAction());
        Bus.Publish(new ApplyExpAction());   // a second tap
        Assert.Equal(1, Assert.Single(fixes).PreviousLevel);
        Reload();
        Assert.Equal((next, 2, 1_000_000 - cost),
            (CharacterAPI.Find(Courier)!.Level, InventoryStore.GetCount(ItemType.CharacterExpUpM), StatusAPI.GetOstraCoin()));
    }

    [Fact]
    public void Without_coins_nothing_is_taken_and_nothing_given()
    {
        Select(0, (ItemType.CharacterExpUpL, 5));
        var reasons = Hear(Store.OnInvalidState);
        var refused = Hear(Store.OnForceViewUpdate);
        Bus.Publish(new ReserveItemAction(ItemType.CharacterExpUpL, 9));
        Bus.Publish(new ReserveItemAction(ItemType.CharacterExpUpL, 2));
        Bus.Publish(new ApplyExpAction());
        Assert.Equal((ItemType.CharacterExpUpL, 0), Assert.Single(refused));
        Assert.Equal(InvalidType.ShortageOstraCoin, reasons[^1]);
        Assert.Equal((1, 5), (CharacterAPI.Find(Courier)!.Level, InventoryStore.GetCount(ItemType.CharacterExpUpL)));
    }

    [Fact]
    public void No_more_than_one_item_goes_beyond_the_highest_level()
    {
        Select(100_000_000, (ItemType.CharacterExpUpXL, 9999));
        Bus.Publish(new ReserveItemAction(ItemType.CharacterExpUpXL, 9999));
        var reserved = Store.ReserveLevelupExpAmounts[ItemType.CharacterExpUpXL];
        Assert.InRange(reserved, 1, 9998);
        var exp = CommonConstants.GetInt("character_levelup_exp_extra_large");
        var rarity = CharacterMasterAPI.GetCharacterRarityEntity(CharacterMasterAPI.GetCharacterBattleEntity(Courier)!.Rarity)!;
        var top = CharacterMasterAPI.GetNeedExp(rarity, Store.CurrentLevelMax.CurrentValue);
        Assert.InRange(reserved * exp, top, top + exp - 1);
        Bus.Publish(new ApplyExpAction());
        Assert.Equal((true, top), (Store.IsMaxLevel, CharacterAPI.Find(Courier)!.Exp));
    }

    [Theory]
    [InlineData(1_000_000)]
    [InlineData(1250)]   // not a multiple of what an item costs
    [InlineData(99)]     // less than the cheapest item costs
    [InlineData(0)]
    public void A_recommendation_can_always_be_paid(int coins)
    {
        Select(coins, (ItemType.CharacterExpUpS, 30), (ItemType.CharacterExpUpM, 20), (ItemType.CharacterExpUpL, 3));
        var reasons = Hear(Store.OnInvalidState);
        Bus.Publish(new RequestRecommendLevelUpgradeAction());
        Assert.Equal((coins >= 100, coins >= 100 ? InvalidType.None : InvalidType.ShortageOstraCoin), (Store.GetReserveAllExpItemAmount() > 0, reasons[^1]));
        Assert.InRange(Store.NeedOstraCoin.CurrentValue, 0, coins);
        Assert.True(Store.CanRecommend);
        Assert.All(Store.ReserveLevelupExpAmounts, item => Assert.True(item.Value <= Store.HasLevelupExpAmounts[item.Key]));
    }

    [Theory]
    [InlineData(1705, new[] { 1, 3, 6, 0 }, new[] { 0, 0, 1, 0 })]    // the large one makes the small ones needless
    [InlineData(1705, new[] { 9, 9, 6, 0 }, new[] { 3, 3, 0, 0 })]
    [InlineData(205, new[] { 0, 0, 0, 2 }, new[] { 0, 0, 0, 1 })]     // there is nothing smaller
    [InlineData(13000, new[] { 0, 0, 0, 2 }, new[] { 0, 0, 0, 1 })]
    public void A_recommendation_for_the_highest_level_wastes_no_items(int missing, int[] owned, int[] taken)
    {
        var growth = CharacterMasterAPI.GetCharacterRarityEntity(CharacterMasterAPI.GetCharacterBattleEntity(Courier)!.Rarity)!;
        var exp = CharacterMasterAPI.GetNeedExp(growth, CharacterAPI.GetDetail(Courier)!.MaxLevel) - missing;
        CharacterAPI.SetLevelAndExp(Courier, CharacterMasterAPI.GetLevelOfExp(growth, exp), exp);
        ItemType[] sizes = [ItemType.CharacterExpUpS, ItemType.CharacterExpUpM, ItemType.CharacterExpUpL, ItemType.CharacterExpUpXL];
        Select(1_000_000, [.. sizes.Zip(owned)]);
        Bus.Publish(new RequestRecommendLevelUpgradeAction());
        Assert.Equal(taken, sizes.Select(size => Store.ReserveLevelupExpAmounts[size]));
        // What goes beyond the highest level is free.
        Assert.Equal(Store.GetExp2Currency(Math.Min(missing, Store.GetReserveAllExp())), Store.NeedOstraCoin.CurrentValue);
    }

    [Fact]
    public void Keepsakes_are_levelled_up_in_the_same_way()
    {
        var card = SupportCardMasterAPI.GetSupportCardEntities()[0].UniqId;
        SupportCardAPI.Unlock(card);
        Give(ItemType.SupportCardExpUpL, 3);
        StatusAPI.AddOstraCoin(1_000_000);
        var store = SupportCardUpgradeStore.Instance;
        store.Activate();
        Bus.Publish(new ChangeSelectSupportCardAction(SupportCardUpgradeStore.GetThumbnailDTO(card)));
        Bus.Publish(new ReserveItemAction(ItemType.SupportCardExpUpL, 3));
        Bus.Publish(new ApplyExpAction());
        Assert.True(SupportCardAPI.Get(card)!.Level > 1);
        Assert.Equal(0, InventoryStore.GetCount(ItemType.SupportCardExpUpL));
    }

    [Fact]
    public void The_sorting_and_filter_of_the_courier_list_are_remembered()
    {
        var chosen = Store.SelectCharacterConditional.CurrentValue! with
        {
            SortType = CharacterSortType.Power,
            Rarities = [Rarity.Star3],
            SelectedNameTags = ["Tamsin", "丹欣"],
        };
        Bus.Publish(new SaveSelectCharacterConditionalAction(chosen));
        Bus.Publish(new SaveSelectCharacterConditionalSortOrderAction(false));
        Reload();
        ((IRefreshedStore)Store).Initialize();
        // The name that was chosen in another language is no longer on offer.
        var restored = Store.SelectCharacterConditional.CurrentValue!;
        Assert.Equal((CharacterSortType.Power, SortOrder.DeAscending, Rarity.Star3, "Tamsin"),
            (restored.SortType, restored.OrderType, restored.Rarities.Single(), restored.SelectedNameTags.Single()));
        Assert.DoesNotContain("0", restored.NameTags);
    }
}
