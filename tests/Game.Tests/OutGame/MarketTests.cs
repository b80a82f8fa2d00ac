using System.Globalization;
using Ostra.OutGame.Boosts;
using Ostra.OutGame.Footer;
using Ostra.OutGame.Shop;
using Ostra.OutGame.UI.Popup;
using Ostra.Stores;
using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

public sealed class MarketTests : GameTest
{
    static void Enter(ShopCategory category, int entry = 0, bool opensDirectly = false)
    {
        EnterMap();
        TutorialAPI.SetCompleted(TutorialType.Shop, true);
        StatusAPI.AddOstraCoin(100_000);
        EventBus.Instance.Publish(new ValidateBirthMonthAction("199001"));
        Loop.Run(EventBus.Instance.PublishAsync(new RegisterBirthMonthAction("199001")));
        SceneNavigator.ChangeScene(new ShopSceneContext(category, entry, opensDirectly));
        WaitUntil("the market is there", () => Scenes.IsLoaded(SceneNames.OutGameShop) && Find<ShopMainView>() is not null);
        Loop.RunFor(2);
    }

    /// <summary>The money that remains after the purchase, as the top popup shows it.</summary>
    static string MoneyLeft => Find<Text>("_afterCostItemAmountText")!.Value;

    [Fact]
    public void Packs_are_no_longer_new_after_leaving_the_shop_by_the_footer()
    {
        Enter(ShopCategory.Other);
        Assert.True(ShopPackStore.Instance.NewCount(ShopCategory.Other).CurrentValue > 0);
        Tap(Find<FooterView>()!.Node.All<FooterButtonView>().First());
        WaitUntil("the crew is there", () => Scenes.IsLoaded(SceneNames.OutGameCharacterTop));
        ShopPackStore.Instance.Initialize(ShopCategory.Item, 0, sceneFlag: false);
        Assert.Equal(0, ShopPackStore.Instance.NewCount(ShopCategory.Other).CurrentValue);
    }

    [Fact]
    public void Two_items_bought_for_coins_are_paid_and_confirmed()
    {
        Enter(ShopCategory.Item);
        var row = Find<ShopItemController>()!.Node.All<ShopItemCellView>()
            .First(cell => cell.Node.All<Button>().Any(button => button.Node.Name == "_input" && button.Interactable && button.Node.IsActive));
        var price = int.Parse(row.Node.Find("_costItemValue")!.Get<Text>()!.Value, NumberStyles.AllowThousands, CultureInfo.InvariantCulture);
        var left = StatusAPI.GetOstraCoin() - 2 * price;
        Tap(row.Node.All<Button>().First(button => button.Node.Name == "_input"));
        var confirm = Popup<ShopItemBuyConfirmPopup>();
        Tap<CommonButton>("_plusButton");
        Loop.RunFor(.2f);
        Assert.Equal((2, $"{left:N0}"), (confirm.BuyCount, MoneyLeft));
        Tap((Component)confirm.YesButtonInput!);
        Popup<ShopItemBuyCompletePopup>();
        Assert.Equal((left, $"{left:N0}"), (StatusAPI.GetOstraCoin(), MoneyLeft));
        Assert.Null(Find<ShopItemBuyConfirmPopup>());
    }

    [Fact]
    public void A_pack_that_opens_directly_can_be_bought_and_is_listed_in_the_history()
    {
        Enter(ShopCategory.Pack, entry: 103, opensDirectly: true);
        Tap((Component)Popup<ShopIapPackBuyConfirmPopup>().YesButtonInput!);
        Tap((Component)Popup<ShopIapPackBuyCompletePopup>().CloseButtonInput);
        Loop.RunFor(1);
        Assert.Equal(1, ShopPackAPI.GetBuyCount(103));
        Tap<CommonButton>("_historyButton");
        var bought = Popup<ShopIapPackHistoryPopup>().Node.All<ShopIapPackHistoryCellView>();
        Assert.NotEmpty(bought);
        Assert.All(bought, row => Assert.True(Says(row, ShopPackMasterAPI.GetPack(103)!.Name)));
        Assert.Contains(ShopIapPackHistoryAPI.GetAll(), row => row.ItemType == (int)ItemType.Coin);
    }

    [Fact]
    public void A_pack_for_gems_costs_what_its_confirmation_says()
    {
        Enter(ShopCategory.Set);
        Loop.Run(Gems.GiveAsync(300));
        SceneNavigator.ChangeScene(new ShopSceneContext(ShopCategory.Set, 405, true));
        var confirm = Popup<ShopPackBuyConfirmPopup>();
        var left = confirm.Node.Find("_afterCostItemAmountText")!.Get<Text>()!.Value;
        Tap((Component)confirm.YesButtonInput!);
        WaitUntil("it is bought", () => ShopPackAPI.GetBuyCount(405) == 1);
        Assert.Equal(left, $"{CurrencyWalletStore.Instance.TotalCoin.CurrentValue:N0}");
        Assert.Contains(Popup<CommonPopup>().Node.All<Text>(),
            text => text.Value.StartsWith("You paid 100 gems and received:\n\nBolts", StringComparison.Ordinal));
    }

    [Fact]
    public void An_item_and_a_pack_are_given_for_watching_an_ad()
    {
        Enter(ShopCategory.Item);
        var noodles = InventoryStore.GetCount(ItemType.CharacterExpUpM);
        Tap(Find<ShopItemController>()!.Node.All<CommonButton>().First(button => button.Node is { Name: "_adButton", IsActive: true }));
        Popup<ShopItemBuyCompletePopup>();
        Assert.Equal(noodles + 3, InventoryStore.GetCount(ItemType.CharacterExpUpM));

        SceneNavigator.ChangeScene(new ShopSceneContext(ShopCategory.Set, 401, true));
        Tap((Component)Popup<ShopPackBuyConfirmPopup>().WatchCmButtonInput);
        WaitUntil("the pack is there", () => ShopPackAPI.GetBuyCount(401) == 1);
    }

    [Fact]
    public void Players_with_a_pass_get_the_item_without_an_ad()
    {
        Enter(ShopCategory.Item);
        VipPassStore.Instance.Activate((int)VipPassType.Gold, silent: true);
        Tap(Find<ShopItemController>()!.Node.All<CommonButton>().First(button => button.Node is { Name: "_adButton", IsActive: true }));
        Loop.RunFor(2);    // an ad takes longer
        Assert.NotNull(Find<ShopItemBuyCompletePopup>());
    }

    [Fact]
    public void A_bought_boost_is_announced_after_the_purchase_popup_is_closed()
    {
        Enter(ShopCategory.Pack, entry: 106, opensDirectly: true);
        Tap((Component)Popup<ShopIapPackBuyConfirmPopup>().YesButtonInput!);
        Tap((Component)Popup<TrainingBoostConfirmPopup>().YesButtonInput);
        var thanks = Popup<ShopIapPackBuyCompletePopup>();
        var boost = SceneSearch.All<TrainingBoostInvokePopup>().Single();
        Assert.Equal(0, boost.Get<CanvasGroup>()!.Alpha);
        Tap((Component)thanks.CloseButtonInput);
        Loop.RunFor(1);
        Assert.Equal(1, boost.Get<CanvasGroup>()!.Alpha);
    }

    [Fact]
    public void The_shop_list_keeps_its_position_when_a_purchase_is_cancelled()
    {
        Enter(ShopCategory.Pack, entry: 103, opensDirectly: true);
        var popup = Popup<ShopIapPackBuyConfirmPopup>();
        var shelf = Find<ShopPackController>()!.Node.Below<RecyclingList>()!;
        var place = shelf.Position;
        Assert.True(place > 0);
        Tap((Component)popup.CloseButtonInput!);
        Loop.RunFor(1);
        Assert.Equal(place, shelf.Position, 1f);
    }

    [Fact]
    public void A_connection_lost_while_paying_is_reported_once_and_the_next_try_succeeds()
    {
        var line = new UnreliableConnection(BackendConnection.Handler);
        BackendConnection.Handler = line;
        Enter(ShopCategory.Other);
        Loop.Run(new BackendStore().BuyAsync("fernquill.gems.3", "t", default));
        GameApi.Instance.Setup(BackendConnection.Settings() with { MaxRetryCount = 0 }, new ApiErrorHandler(), LoadingScreen.Instance);
        Loop.Run(GameApi.Instance.RegisterOrLoginServer());
        Loop.Run(GameApi.Instance.FetchUserInformation());
        Buy(isDown: true);
        WaitUntil("the player is told", () => Find<CommonPopup>() is not null);
        Loop.RunFor(2);
        Tap((Component)Assert.Single(SceneSearch.All<CommonPopup>()).CloseButtonInput);
        Loop.RunFor(1);
        Buy(isDown: false);
        Popup<ShopItemBuyCompletePopup>();

        void Buy(bool isDown)
        {
            Tap(Find<ShopItemController>()!.Node.All<Button>().First(button => button.Node.Name == "_input"));
            var confirm = Popup<ShopItemBuyConfirmPopup>();
            line.IsDown = isDown;
            Tap((Component)confirm.YesButtonInput!);
        }
    }

    [Fact]
    public void Players_with_too_few_gems_are_offered_more_and_can_return_to_the_map()
    {
        Enter(ShopCategory.Other);
        Tap(Find<ShopItemController>()!.Node.All<Button>().First(button => button.Node.Name == "_input"));
        Tap((Component)Popup<ShopItemBuyConfirmPopup>().PurchaseDiaButtonInput);
        Tap((Component)Popup<PurchaseDiaPopup>().CloseButtonInput);
        Loop.RunFor(1);
        Tap<CommonButton>("_closeButton");
        WaitForMap();
    }
}
