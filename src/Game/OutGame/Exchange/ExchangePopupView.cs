using Ostra.Stores;

namespace Ostra.OutGame.Exchange;

/// <summary>
/// Opens the exchange over whatever scene the player is in: put it among the scene's views, and publish
/// <see cref="OpenExchangeAction"/>.
/// </summary>
public sealed class ExchangePopupView : SimpleViewBase
{
    static IPopupProvider Popups => AppServices.PopupProvider;

    public override void Setup()
    {
        var store = ExchangeStore.Instance;
        store.ExchangeOpened.Subscribe(exchange =>
        {
            var popup = Popups.Provide<ExchangePopup>();
            popup.Setup(exchange);
            store.ExchangeUpdated.Subscribe(popup.ReloadItemList).AddTo(popup);
        }).AddTo(this);
        store.ItemSelected.Subscribe(offer =>
        {
            var popup = Popups.Provide<ExchangeItemBuyConfirmPopup>();
            popup.Setup(offer);
            popup.YesButtonInput.OnClickOnce.Subscribe(_ => Node.Run(() => BuyAsync(offer.Item, popup.BuyCount))).AddTo(popup);
        }).AddTo(this);
        store.BuyFailed.Subscribe(_ => Notices.Tell(LocalizedText.Get("exchange-popup-view-buy-fail-popup-title"),
            CommonTexts.GetText("exchange_fail_buy_popup_desc"))).AddTo(this);
        store.BuyCompleted.Subscribe(result => Popups.Provide<ExchangeItemBuyCompletePopup>().Setup(result)).AddTo(this);
    }

    static Task BuyAsync(ExchangeItemDto item, int count) =>
        DelayedLoadingScreen.CoverAsync(EventBus.Instance.PublishAsync(new BuyExchangeItemAction(item, count)));
}
