/*
 * Buys at the exchange on the map and at the festival stall and compares the inventory with the
 * prices. The tests put currency straight into the inventory, then tap from the shop to the
 * confirmation and on to the popup after it. The lookups handed to TapWhenReady give null while a
 * view is missing, so a step waits for the one before it to take effect.
 */
using Ostra.OutGame.Exchange;
using Ostra.Stores;
using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

public sealed class ExchangeTests : GameTest
{
    [Fact]
    public void The_exchange_on_the_map_sells_items_for_apples()
    {
        EnterMap();
        // 40 apples, of which two packets at 15 take 30, so 10 must be left at the end.
        InventoryStore.Instance.Add([new(new(ItemType.ExchangeEventItem, 40, "1"), new(RewardRoute.Compensation, 1))], false);
        TapWhenReady(() => Find<CommonButton>("_openButton"));
        TapWhenReady(() => Find<CommonButton>("_exchangeButton"));
        TapWhenReady(() => Find<ExchangePopup>()?.Node.All<Button>().FirstOrDefault(button => button.Node.Name == "_input" && button.Interactable));
        // Raises the amount from one packet to two before the purchase is confirmed.
        TapWhenReady(() => Find<ExchangeItemBuyConfirmPopup>()?.Node.All<CommonButton>().First(button => button.Node.Name == "_plusButton"));
        TapWhenReady(() => Find<ExchangeItemBuyConfirmPopup>()?.YesButtonInput as Component);
        TapWhenReady(() => Find<ExchangeItemBuyCompletePopup>()?.CloseButtonInput as Component);
        // Two packets of five oil cans, for 15 apples each.
        Assert.Equal((10, 10), (InventoryStore.GetCount(ItemType.PartsExpUp), InventoryStore.GetCount(ItemType.ExchangeEventItem, "1")));
        // The text on the stall is updated apart from the inventory, so it gets a wait of its own.
        WaitUntil("the exchange shows the remaining apples", () => Find<Text>("_playerPoint")?.Value == "10");
    }

    [Fact]
    public void The_exchange_sells_nothing_that_the_player_has_no_room_for()
    {
        EnterMap();
        // Fills the oil cans up to one below the limit. There is room for a single can, but a
        // packet holds five.
        InventoryStore.Instance.Add([new(new(ItemType.ExchangeEventItem, 40, "1"), new(RewardRoute.Compensation, 1)),
            new(new(ItemType.PartsExpUp, Holdings.RoomFor(ItemType.PartsExpUp, 0) - 1), new(RewardRoute.Compensation, 1))], false);
        TapWhenReady(() => Find<CommonButton>("_openButton"));
        TapWhenReady(() => Find<CommonButton>("_exchangeButton"));
        TapWhenReady(() => Find<ExchangePopup>()?.Node.All<Button>().FirstOrDefault(button => button.Node.Name == "_input" && button.Interactable));
        WaitUntil("the stall asks", () => Find<ExchangeItemBuyConfirmPopup>() is not null);
        // The confirmation still opens, but its yes button is disabled and a text gives the
        // reason.
        Assert.False(((CommonButton)Find<ExchangeItemBuyConfirmPopup>()!.YesButtonInput!).GetInteractable());
        Assert.Contains(LocalizedText.Get("shop-item-buy-confirm-popup-no-room"),
            Find<ExchangeItemBuyConfirmPopup>()!.Node.All<Text>().Select(text => text.Value));
    }

    [Fact]
    public void The_festival_stall_hands_over_what_its_coins_buy()
    {
        EnterMap();
        InventoryStore.Instance.Add([new(new(ItemType.FesGachaCoin, 300), new(RewardRoute.Compensation, 1))], false);
        BuyFirst();
        // The most expensive item is a ticket for any courier. The popup offers to go to the trades.
        TapWhenReady(() => Find<CommonPopup>()?.YesButtonInput as Component);
        WaitUntil("the trades are there", () => Scenes.IsLoaded(SceneNames.OutGameTrade) && !LoadingScreen.Instance.IsShowing);
        Assert.Equal(1, InventoryStore.GetCount(ItemType.TradeTicket, "3"));
        // The second visit gets a different item, the furniture checked below. Its popup is closed
        // instead of followed.
        BuyFirst();
        TapWhenReady(() => Find<CommonPopup>()?.CloseButtonInput as Component);
        // Both purchases together cost 260 of the 300 coins.
        Assert.Equal(40, InventoryStore.GetCount(ItemType.FesGachaCoin));
        Assert.NotNull(HideoutAPI.GetOwnedFurniture(36));

        // Opens the stall anew and takes the first item whose button can be pressed. It stops
        // after the confirmation, because the popup that follows differs between the two purchases
        // and is left to the caller.
        static void BuyFirst()
        {
            GoTo(new LimitedExchangeSceneContext(), SceneNames.OutGameLimitedExchange);
            TapWhenReady(() => Find<LimitedExchangeMainView>()?.Node.All<Button>().FirstOrDefault(button => button.Node.Name == "_input" && button.Interactable));
            TapWhenReady(() => Find<LimitedExchangeConfirmPopup>()?.YesButtonInput as Component);
        }
    }
}
