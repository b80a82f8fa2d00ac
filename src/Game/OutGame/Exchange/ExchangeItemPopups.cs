using Ostra.OutGame.Shop;
using Ostra.Stores;

namespace Ostra.OutGame.Exchange;

/// <summary>Asks how many items to exchange for something that the player has earned, not bought.</summary>
public abstract class ExchangeCountPopup : BuyCountPopup
{
    string _question = "";

    protected void Ask(string question, BuyTerms terms, (ItemType Type, int Option) cost, int? left)
    {
        _question = question;
        var affordable = terms.Price > 0 ? terms.Held / terms.Price : BuyCounter.MaxCount;
        Ask(terms, ResourceLoader.LoadGenericItemSprite(cost.Type, cost.Option),
            Math.Min(affordable, Holdings.Fits(terms.Thumbnail, terms.Amount, RewardRoute.BuyExchangeItem)), left);
    }

    protected override void OnCounted(long after) => _description.Value = after >= 0 && !HasRoom ? NoRoom : _question;
}

public sealed class ExchangeItemBuyConfirmPopup : ExchangeCountPopup
{
    public void Setup(ExchangeConfirmDto offer)
    {
        var item = offer.Item;
        Ask(ShopTexts.CurrencyName(item.CostItemType, item.CostItemOptionId) + LocalizedText.Get("exchange-item-buy-confirm-popup-set-description"),
            new(item.Name, item.Thumbnail, item.Amount, item.CostItemValue, offer.OwnedCount, offer.CostCountBefore),
            (item.CostItemType, item.CostItemOptionId), item.MaxBuyableCount > 0 ? item.RemainingCount : null);
    }
}

public sealed class ExchangeItemBuyCompletePopup : BuyResultPopup
{
    public void Setup(ExchangeResultDto result)
    {
        var item = result.Item;
        OnClose.Subscribe(_ => EventBus.Instance.Publish(new PreviewExchangeItemAction(item)));
        var done = new BuyResult(
            LocalizedText.Format("exchange-item-buy-complete-popup-item-text", item.Name), item.Thumbnail, item.Amount,
            result.BuyCount, result.TotalCost,
            Owned: (result.OwnedCount, result.OwnedCountAfter),
            Held: (result.CostCountBefore, result.CostCountAfter),
            Left: item.MaxBuyableCount > 0 ? (result.RemainingBefore, result.RemainingBuyableCount) : null);
        Tell(done, ResourceLoader.LoadGenericItemSprite(item.CostItemType, item.CostItemOptionId));
    }
}
