using Ostra.OutGame.Shop;
using Ostra.Stores;

namespace Ostra.OutGame.Exchange;

public sealed class ExchangeItemBuyConfirmPopup : BuyCountPopup
{
    public void Setup(ExchangeConfirmDto offer)
    {
        var item = offer.Item;
        _description.Value = ShopTexts.CurrencyName(item.CostItemType,
            item.CostItemOptionId) + LocalizedText.Get("exchange-item-buy-confirm-popup-set-description");
        Ask(new(item.Name, item.Thumbnail, item.Amount, item.CostItemValue, offer.OwnedCount, offer.CostCountBefore),
            ResourceLoader.LoadGenericItemSprite(item.CostItemType, item.CostItemOptionId),
            item.CostItemValue > 0 ? offer.CostCountBefore / item.CostItemValue : BuyCounter.Limit,
            item.MaxBuyableCount > 0 ? item.RemainingCount : null);
    }
}

public sealed class ExchangeItemBuyCompletePopup : BuyDonePopup
{
    public void Setup(ExchangeResultDto result)
    {
        var item = result.Item;
        OnClose.Subscribe(_ => EventBus.Instance.Publish(new PreviewExchangeItemAction(item)));
        Tell(new(LocalizedText.Format("exchange-item-buy-complete-popup-item-text", item.Name), item.Thumbnail, item.Amount,
            result.BuyCount, result.TotalCost, (result.OwnedCount, result.OwnedCountAfter), (result.CostCountBefore, result.CostCountAfter),
            item.MaxBuyableCount > 0 ? (result.RemainingBefore, result.RemainingBuyableCount) : null),
            ResourceLoader.LoadGenericItemSprite(item.CostItemType, item.CostItemOptionId));
    }
}
