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
        SkipFirstSteps();
        Scenes.Load(SceneNames.OutGameMap);
        WaitForMap();
        TutorialAPI.SetCompleted(TutorialType.Shop, true);
        StatusAPI.AddOstraCoin(100_000);
        EventBus.Instance.Publish(new ValidateBirthMonthAction("199001"));
        Loop.Run(EventBus.Instance.PublishAsync(new RegisterBirthMonthAction("199001")));
        SceneNavigator.ChangeScene(new ShopSceneContext(category, entry, opensDirectly));
        WaitUntil("the market is there", () => Scenes.IsLoaded(SceneNames.OutGameShop) && Find<ShopMainView>() is not null);
        Loop.RunFor(2);
    }

    [Fact]
    public void What_was_looked_at_is_no_longer_new_also_for_who_leaves_by_the_footer()
    {
        Enter(ShopCategory.Other);
        Assert.True(ShopPackStore.Instance.NewCount(ShopCategory.Other).CurrentValue > 0);
        Tap(Find<FooterView>()!.Node.All<FooterButtonView>().First());
        WaitUntil("the crew is there", () => Scenes.IsLoaded(SceneNames.OutGameCharacterTop));
        ShopPackStore.Instance.Initialize(ShopCategory.Item, 0, sceneFlag: false);
        Assert.Equal(0, ShopPackStore.Instance.NewCount(ShopCategory.Other).CurrentValue);
    }

    [Fact]
    public void What_is_bought_for_ostra_is_counted_and_thanked_for()
    {
        Enter(ShopCategory.Item);
        var row = Find<ShopItemController>()!.Node.All<ShopItemCellView>()
            .First(cell => cell.Node.All<Button>().Any(key => key.Node.Name == "_input" && key.Interactable && key.Node.IsActive));
        var money = StatusAPI.GetOstraCoin();
        Tap(row.Node.All<Button>().First(key => key.Node.Name == "_input"));
        var confirm = Popup<ShopItemBuyConfirmPopup>();
        Tap<CommonButton>("_plusButton");
        Loop.RunFor(.2f);
        Assert.Equal(2, confirm.BuyCount);
        Tap((Component)confirm.YesButtonInput!);
        Popup<ShopItemBuyCompletePopup>();
        Assert.True(StatusAPI.GetOstraCoin() < money);
        Assert.Null(Find<ShopItemBuyConfirmPopup>());
    }

    [Fact]
    public void A_pack_for_money_is_opened_at_once_bought_and_remembered()
    {
        Enter(ShopCategory.Pack, entry: 103, opensDirectly: true);
        Tap((Component)Popup<ShopIapPackBuyConfirmPopup>().YesButtonInput!);
        Tap((Component)Popup<ShopIapPackBuyCompletePopup>().CloseButtonInput);
        Loop.RunFor(1);
        Assert.Equal(1, ShopPackAPI.GetBuyCount(103));
        Tap<CommonButton>("_historyButton");
        Assert.NotEmpty(Popup<ShopIapPackHistoryPopup>().Node.All<ShopIapPackHistoryCellView>());
        Assert.Contains(ShopIapPackHistoryAPI.GetAll(), row => row.ItemType == (int)ItemType.Coin);
    }

    [Fact]
    public void A_boost_that_was_bought_is_told_of_when_the_thanks_are_read()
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
    public void Whoever_changes_their_mind_finds_the_shelf_where_it_was()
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
    public void Who_loses_the_line_while_paying_is_told_once_and_buys_with_the_next_try()
    {
        var line = new UnreliableLine(BackendConnection.Handler);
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
            Tap(Find<ShopItemController>()!.Node.All<Button>().First(key => key.Node.Name == "_input"));
            var confirm = Popup<ShopItemBuyConfirmPopup>();
            line.IsDown = isDown;
            Tap((Component)confirm.YesButtonInput!);
        }
    }

    [Fact]
    public void Who_has_too_few_gems_is_led_to_some_and_the_door_leads_home()
    {
        Enter(ShopCategory.Other);
        Tap(Find<ShopItemController>()!.Node.All<Button>().First(key => key.Node.Name == "_input"));
        Tap((Component)Popup<ShopItemBuyConfirmPopup>().PurchaseDiaButtonInput);
        Tap((Component)Popup<PurchaseDiaPopup>().CloseButtonInput);
        Loop.RunFor(1);
        Tap<CommonButton>("_closeButton");
        WaitForMap();
    }
}
