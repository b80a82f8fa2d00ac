using Ostra.OutGame.Boosts;
using Ostra.OutGame.Gacha;
using Ostra.OutGame.Hideout;
using Ostra.OutGame.Offers;
using Ostra.OutGame.UI;
using Ostra.OutGame.UI.Popup;
using Ostra.Stores;
using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

/// <summary>The offers that the game shows automatically, and where.</summary>
public sealed class OfferTests : GameTest
{
    const int Tamsin = 1, Welcome = 201, Wardrobe = 301, Voice = 321, FirstSnow = 25, PlatinumPass = 2;

    static void OfferPacks() => ShopPackAPI.InitializeNewPacks(
        [.. new[] { Wardrobe, Voice }.Select(pack => new CountryShopPack(ShopPackMasterAPI.GetPack(pack)!, CountryType.NonContry))]);

    [Fact]
    public void Every_offer_hangs_beside_the_map_and_is_marked_until_it_was_looked_at()
    {
        EnterMap();
        // While there are many events, only the first offer is shown until the player expands the list.
        Assert.Single(Tags());
        Tap<CommonButton>("_arrowButton");
        Assert.Equal(ShopPackStore.Instance.AllAppeals.Count, Tags().Length);
        Assert.Contains(ShopPackStore.Instance.AllAppeals, gems => gems.Kind == ShopAppealKind.ShopCurrency);
        Assert.True(StatusAPI.GetIsExpandedShopAppeal());
        var offer = ShopPackStore.Instance.AllAppeals[0];
        Assert.False(offer.IsCheckedByButton);
        Assert.True(IsMarked(Tags()[0]));
        Tap(Tags()[0]);
        var details = Popup<ShopAppealPopup>();
        Assert.All(offer.Items.Where(item => item.Amount > 1), item => Assert.True(Says(details, $"x{item.Amount:N0}")));
        Tap((Component)details.CloseButtonInput);
        WaitForMap();
        Assert.False(IsMarked(Tags()[0]));

        // The offer leads to its pack in the shop.
        Tap(Tags()[0]);
        Popup<ShopAppealPopup>();
        Tap<CommonButton>("_shopButton");
        Popup<ShopIapPackBuyConfirmPopup>();

        static bool IsMarked(ShopAppealIconButtonView tag) => tag.Node.All<Noti>().Any(mark => mark.Node.IsActive);
    }

    static ShopAppealIconButtonView[] Tags() => [.. Find<ShopAppealIconListView>()!.Node.All<ShopAppealIconButtonView>().Where(tag => tag.Node.IsActive)];

    [Fact]
    public void Returning_players_see_the_gem_jar_and_two_offers_and_hear_of_a_purchase_that_was_interrupted()
    {
        var line = new HeldResponses(BackendConnection.Handler);
        BackendConnection.Handler = line;
        SkipFirstSteps();
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        for (var stage = 1001; StageAPI.IsBeginner; stage++) StageAPI.ClearStage(stage, 1, 1);
        SkipRunOpenings();
        Loop.Run(Gems.GiveAsync(300));
        line.Hold("/api/sp");
        _ = PurchaseTransaction.BuyAsync(StaminaRecoveryOffer.Create(0, 0, 0, StaminaRecoveryOrigin.Header).Price, () => { }, []);
        WaitUntil("it is paid", () => line.HasAnswer);
        Restart();

        BasePopup? last = null;
        var popups = new List<Type>();
        var isToldOfPurchase = false;
        using var watch = Observable.EveryUpdate().Where(_ => TopPopup() != last).Subscribe(_ =>
        {
            last = TopPopup();
            if (last is BankPopup or ShopAppealPopup) popups.Add(last.GetType());
            isToldOfPurchase |= last is not null && Says(last, "Purchase restored");
        });
        Scenes.Load(SceneNames.OutGameTitle);
        TapToStart();
        WaitForMap();
        // One offer is for a pack, and one for gems.
        Assert.Equal([typeof(BankPopup), typeof(ShopAppealPopup), typeof(ShopAppealPopup)], popups);
        Assert.True(isToldOfPurchase);
        // The purchase is added to a full bar, as stamina has recovered meanwhile.
        Assert.Equal(CommonConstants.GetInt("stamina_recovery_max_count") + CommonConstants.GetInt("coin_recovery_stamina_value"),
            StatusAPI.GetStaminaCount());
    }

    [Fact]
    public void When_an_offer_is_over_the_next_one_hangs_in_its_place()
    {
        EnterMap();
        var first = ShopPackStore.Instance.AllAppeals[0];
        TimeUtility.SetServerTime(TimeUtility.ParseToSeconds(first.PeriodText) + 1);
        Loop.RunFor(6);
        Assert.DoesNotContain(ShopPackStore.Instance.AllAppeals, offer => offer.TargetId == first.TargetId);
        Assert.Single(Tags());
    }

    [Fact]
    public void An_offer_of_gems_closes_only_when_they_are_bought()
    {
        EnterMap();
        OfferPopup.Open(ShopPackStore.Instance.AllAppeals.First(offer => offer.Kind == ShopAppealKind.ShopCurrency));
        var gems = Popup<ShopAppealPopup>();
        Tap<CommonButton>("_purchaseButton");
        Tap((Component)Popup<AgeInputPopup>().CloseButtonInput);
        // As when another offer ends.
        ShopStore.Instance.LookForOffers();
        Loop.RunFor(2);
        Assert.True(gems.IsAlive());

        StatusAPI.SetBirthDate("199001");
        Tap<CommonButton>("_purchaseButton");
        Popup<PurchaseDiaCompletePopup>();
        Assert.False(gems.IsAlive());
    }

    [Fact]
    public void Offers_lead_to_the_shop_on_the_web_from_the_day_on_which_that_opens()
    {
        EnterMap();
        OfficialSiteBannerStore.Instance.CurrentBanner = new(1, "", "", "", "https://example.com/shop");
        Assert.False(HasBanner());
        TimeUtility.SetServerTime(CommonConstants.GetLong("official_site_banner_enable_start_date"));
        Assert.True(HasBanner());
        TimeUtility.ForgetServerTime();

        static bool HasBanner()
        {
            var popup = OfferPopup.Open(new(ShopAppealKind.ShopPackNormal, Welcome)
            {
                TitleTextureName = "OutGame/Appeal/starter_pack", IsShowOfficialLink = true,
            });
            var banner = popup.Node.All<OfficialSiteBannerView>(inactive: true).Single();
            popup.HideImmediately();
            return banner.Node.Active;
        }
    }

    [Fact]
    public void Packs_for_a_newly_recruited_courier_are_offered_once_and_can_be_bought()
    {
        SkipFirstSteps();
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        EventBus.Instance.Publish(new ValidateBirthMonthAction("199001"));
        Loop.Run(EventBus.Instance.PublishAsync(new RegisterBirthMonthAction("199001")));
        OfferPacks();
        GachaAPI.BuildDrawResults(FirstSnow, FirstSnow * 100 + 1, nameof(GachaType.Normal),
            [GachaAPI.GetPatterns().First(pattern => (ItemType)pattern.ItemType == ItemType.Character && pattern.ItemId == Tamsin)]);
        var entrances = new List<int>();
        CharacterStore.Instance.OnShowAnotherCostumePopup.Subscribe(outfit => entrances.Add(outfit.VoiceNumber));

        SceneNavigator.ChangeScene(new GachaTopSceneContext(FirstSnow));
        var offer = Popup<ShopPickupCharaPopup>();
        Assert.Equal(2, offer.Node.All<Text>().Count(text => text.Value is "Lv.90" or "+4"));    // as high as the pack's bells allow
        Tap((Component)offer.CloseButtonInput);
        Popup<VoicePackAppealPopup>();
        Tap<CommonButton>("_purchaseButton");
        Popup<ShopIapPackBuyCompletePopup>();
        Assert.Equal([1], entrances);
        Assert.Equal(1, ShopPackAPI.GetBuyCount(Wardrobe));
        Assert.Equal(0, ShopPackAPI.GetBuyCount(Welcome));
        Assert.Empty(ShopAppealAPI.ListNeedingGachaTopAppeal());
    }

    [Fact]
    public void The_courier_for_the_stamp_card_is_chosen_after_all_offers_are_closed()
    {
        const int everybody = 11;
        SkipFirstSteps();
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        var couriers = GachaAPI.GetPatterns().Where(pattern => (ItemType)pattern.ItemType == ItemType.Character && pattern.ItemId is 1 or 8);
        GachaAPI.BuildDrawResults(everybody, everybody * 100 + 1, nameof(GachaType.Normal), [.. couriers.DistinctBy(pattern => pattern.ItemId)]);
        SceneNavigator.ChangeScene(new GachaTopSceneContext(everybody));
        for (var offer = 0; offer < 2; offer++)
        {
            Tap((Component)Popup<ShopPickupCharaPopup>().CloseButtonInput);
            Loop.RunFor(1);
        }
        Popup<GachaStampSelectFixCharacterSelectListPopup>();
    }

    [Fact]
    public void The_hideout_offers_one_voice_pack_a_day()
    {
        EnterMap();
        SkipLessons();
        for (var road = 1001; StageAPI.IsBeginner; road++) StageAPI.ClearStage(road, 1, 1);
        CharacterAPI.Acquire(2, isGacha: false, 0, sendLog: false);
        var packs = VoicePackAppeal.AppealablePacks(TimeUtility.Now).Count;
        Assert.True(packs > 1);
        for (var left = packs - 1; left >= packs - 2; left--)
        {
            SceneNavigator.ChangeScene(new HideoutSceneContext());
            Tap((Component)Popup<VoicePackAppealPopup>().CloseButtonInput);
            ComeAgain();
            Assert.Equal((null, left), (Find<VoicePackAppealPopup>(), VoicePackAppeal.AppealablePacks(TimeUtility.Now).Count));
            foreach (var offer in ShopAppealAPI.GetAll()) offer.LatestAppealDate = TimeUtility.FormatDate(TimeUtility.Now.AddDays(-1));
            Scenes.Load(SceneNames.OutGameMap);
            WaitForMap();
        }

        void ComeAgain()
        {
            Loop.RunFor(2);
            Scenes.Load(SceneNames.OutGameMap);
            WaitForMap();
            SceneNavigator.ChangeScene(new HideoutSceneContext());
            WaitUntil("the room is open", () => Find<HideoutGestureHandler>() is { BlockMode: GestureBlockMode.None });
        }
    }

    [Fact]
    public void Players_who_own_an_outfit_are_offered_only_its_voices_until_they_have_them()
    {
        SkipFirstSteps();
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        OfferPacks();
        Assert.Equal([Wardrobe], Offered());
        AnotherCostumeAPI.Acquire(Tamsin * 100 + 1, RewardRoute.Debug);
        Assert.Equal([Voice], Offered());
        InventoryStore.Instance.Add([RewardEntryFactory.Create(new(ItemType.VoicePack, 1, $"{Tamsin}"), new(RewardRoute.Debug))], sendLog: false);
        Assert.Equal([], Offered());

        static IEnumerable<int> Offered() => ShopPackMasterAPI.GetPacksOnSale().Select(pack => pack.ShopPackId).Where(pack => pack is Wardrobe or Voice);
    }

    [Fact]
    public void A_boost_from_the_gift_box_starts_only_after_confirmation()
    {
        EnterMap();
        Assert.True(VipPassStore.Instance.Activate(PlatinumPass, silent: true));
        var route = new RewardRouteKey(RewardRoute.LoginBonus, 1);
        GiftBoxStore.Put([new(new(ItemType.TrainingBoost, 1), route, "A present"), new(new(ItemType.Stamina, 1), route, "A snack")]);
        Tap<CommonButton>("_giftBoxButton");
        var gifts = Popup<GiftBoxPopup>();
        // Collecting all gifts includes neither of them, unless the player ticks the box.
        Assert.False(Find<CommonButton>("_yesButton")!.GetInteractable());
        Tap(gifts.Node.All<Toggle>().First(toggle => toggle.Node.Name == "_receiveStaminaToggle"));
        Assert.True(Find<CommonButton>("_yesButton")!.GetInteractable());
        var boost = gifts.Node.All<GiftBoxCellView>()
            .First(cell => cell.Node.All<Text>().Any(line => line.Value.Contains("A present", StringComparison.Ordinal)));
        Tap(boost.Node.All<Button>().First(button => button.Node.Name == "_input"));
        var question = Popup<TrainingBoostConfirmPopup>();
        Assert.Contains(question.Node.All<Text>(), text => text.Value.Contains("four times the items instead of three", StringComparison.Ordinal));
        Assert.False(StatusAPI.GetIsTrainingBoost());
        Tap((Component)question.YesButtonInput);
        Popup<TrainingBoostInvokePopup>();
        Assert.True(StatusAPI.GetIsTrainingBoost());
        Assert.DoesNotContain(GiftBoxAPI.GetAll(), gift => gift.ItemType == (int)ItemType.TrainingBoost && !gift.IsReceived);
    }

    [Fact]
    public void With_a_pass_the_surprise_parcel_opens_without_an_ad()
    {
        SkipFirstSteps();
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        Assert.True(VipPassStore.Instance.Activate(PlatinumPass, silent: true));
        Scenes.Load(SceneNames.OutGameMap);
        WaitForMap();
        Tap<CommonButton>("_giftBoxButton");
        Tap(Popup<GiftBoxPopup>().Node.All<GiftBoxCellView>()[0].Node.All<Button>().First(button => button.Node.Name == "_input"));
        Assert.NotEmpty(Popup<GiftBoxCmPopup>().Node.All<GiftBoxCmCellView>());
        Tap<CommonButton>("_skipMovieButton");
        Popup<ReceivedItemPopup>();
        Assert.False(DateAPI.IsGiftBoxAdDue());
    }

    [Fact]
    public void Rewards_for_renewing_passes_are_listed_with_the_passes_and_in_a_popup_of_their_own()
    {
        SkipFirstSteps();
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        Scenes.Load(SceneNames.OutGameMap);
        WaitForMap();
        IReadOnlyList<VipPassRewardRowDto> rows = [];
        using var list = VipPassStore.Instance.RewardList.Subscribe(told => rows = told);
        EventBus.Instance.Publish(new ShowVipPassPurchaseAction(VipPassType.Gold));
        var passes = Popup<VipPassPurchasePopup>();
        passes.Node.All<Toggle>()[^1].On = true;
        Assert.Equal(GoldPassMasterAPI.GetGoldPassRewards().Count, rows.Sum(row => row.Rewards.Count));
        Assert.Equal(rows.Count, passes.Node.All<GoldPassRewardListCellView>().Length);
        Tap((Component)passes.CloseButtonInput);
        AppServices.PopupProvider.Provide<GoldPassRewardListPopup>().Setup(rows);
        var alone = Popup<GoldPassRewardListPopup>();
        Assert.Equal(rows.Count, alone.Node.All<GoldPassRewardListCellView>().Length);
    }
}
