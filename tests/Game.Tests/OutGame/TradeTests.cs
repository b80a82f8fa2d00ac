using Ostra.OutGame.Exchange;
using Ostra.OutGame.Trade;
using Ostra.OutGame.UI.Popup;
using Ostra.Stores;
using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

public sealed class TradeTests : GameTest
{
    static void ChooseWithATicket()
    {
        SkipFirstSteps();
        Scenes.Load(SceneNames.OutGameTrade);
        WaitUntil("the trades are there", () => Find<TradeItemCellView>() is not null);
        InventoryStore.Instance.Add([RewardEntryFactory.Create(new(ItemType.TradeTicket, 1, "2"), new(RewardRoute.Debug))], sendLog: false);
        EventBus.Instance.Publish(new ListTradesAction(0));
        TapWhenReady(() => Find<CommonButton>("_tradeButton"));
        WaitUntil("there is something to choose", () => Find<TradeItemSelectListCellView>() is not null);
    }

    [Fact]
    public void A_ticket_becomes_the_courier_whom_the_player_has_chosen()
    {
        ChooseWithATicket();
        var chosen = TradeMasterAPI.GetTradeItems(2)!.First(item => CharacterAPI.Find(item.ItemId) is null).ItemId;
        EventBus.Instance.Publish(new ShowTradeItemDetailAction(2, ItemType.Character, chosen));
        TapWhenReady(() => Find<CharacterDetailPopup>()?.YesButtonInput as Component);
        WaitUntil("the courier comes", () => Find<TradeItemEffectPopup>() is not null);
        Assert.NotNull(CharacterAPI.Find(chosen));
        Tap((Component)Find<TradeItemEffectPopup>()!.CloseButtonInput);
        Loop.RunFor(.5f);
        Assert.NotNull(Find<TradeItemEffectPopup>());
        WaitUntil("everything has been seen", () => Find<TradeItemEffectPopup>() is { } popup
            && !popup.Node.All<CommonTextButton>(inactive: true).Single().Node.Active);
        TapWhenReady(() => Find<TradeItemEffectPopup>()?.CloseButtonInput as Component);
        WaitUntil("the player is told", () => Find<CommonPopup>() is not null);
        Assert.False(TradeStore.BuildTradeCell(TradeMasterAPI.GetOpenTrade(2)!).IsAffordable);
    }

    [Fact]
    public void Trading_a_ticket_for_a_courier_with_all_limit_breaks_needs_confirmation()
    {
        ChooseWithATicket();
        var best = TradeMasterAPI.GetTradeItems(2)![0].ItemId;
        for (var i = 0; i <= CharacterAPI.GetLimitBreakMaxCount(); i++) CharacterAPI.AddOrLimitBreak(best);
        EventBus.Instance.Publish(new ShowTradeItemDetailAction(2, ItemType.Character, best));
        TapWhenReady(() => Find<CharacterDetailPopup>()?.YesButtonInput as Component);
        WaitUntil("the player is asked", () => Find<CommonPopup>() is not null);
        Assert.Equal(1, Holdings.Of(ItemType.TradeTicket, 2));
        var ostra = StatusAPI.GetOstraCoin();
        TapWhenReady(() => Find<CommonPopup>()?.YesButtonInput as Component);
        WaitUntil("there is something to see", () => Find<TradeItemEffectPopup>() is not null);
        Assert.Equal(0, Holdings.Of(ItemType.TradeTicket, 2));
        Assert.True(StatusAPI.GetOstraCoin() > ostra);
    }

    [Fact]
    public void The_last_item_of_an_exchange_is_confirmed_and_then_sold_out()
    {
        const int AppleStall = 4;
        EnterMap();
        InventoryStore.Instance.Add([new(new(ItemType.ExchangeEventItem, 450, "1"), new(RewardRoute.Compensation, 1))], sendLog: false);
        EventBus.Instance.Publish(new OpenExchangeAction(AppleStall));
        Popup<ExchangePopup>();
        Tap(Glasshouse());
        Tap((Component)Popup<ExchangeItemBuyConfirmPopup>().YesButtonInput!);
        var thanks = Popup<ExchangeItemBuyCompletePopup>();
        Assert.Equal(("250", "0"), (Find<Text>("_afterCostItemAmountText")!.Value, Find<Text>("_afterRemainBuyCountText")!.Value));
        Tap((Component)thanks.CloseButtonInput);
        Loop.RunFor(1);
        Assert.False(Glasshouse().Interactable);

        static Button Glasshouse() => Find<ExchangePopup>()!.Node.All<ExchangeItemCellView>().First(cell => Says(cell, "Glasshouse"))
            .Node.All<Button>().First(button => button.Node.Name == "_input");
    }
}
