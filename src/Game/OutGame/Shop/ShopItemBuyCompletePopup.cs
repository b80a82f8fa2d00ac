/*
 * Translates the result of a purchase into the BuyResult that the inherited Tell displays. A cost
 * type of None stands for an item paid with an ad: the cost areas give way to the ad text, and
 * Tell gets no currency sprite. For other items the currency labels are filled in first.
 */
using Ostra.OutGame.Shop;
using Ostra.Stores;

namespace Ostra.OutGame.UI.Popup;

/// <summary>Confirms a purchase. Some items cost nothing but a video ad.</summary>
public sealed class ShopItemBuyCompletePopup : BuyResultPopup
{
    const string Texts = "shop-item-buy-complete-popup-";

    Text _totalCostItemType = null!, _costItemType = null!;
    Node _totalCostArea = null!, _costConfirmArea = null!, _cmTextObj = null!;

    public void Setup(ShopItemBuyResult result)
    {
        var item = result.Item;
        var isPaid = item.CostItemType != ItemType.None;
        _totalCostArea.Active = isPaid;
        _costConfirmArea.Active = isPaid;
        _cmTextObj.Active = !isPaid;
        if (isPaid)
        {
            _totalCostItemType.Value = ShopTexts.GemLabel(Texts + "total-", item.CostItemType);
            _costItemType.Value = ShopTexts.GemLabel(Texts, item.CostItemType);
        }
        // Left is a pair such as (5, 3) for an item with a purchase limit, and null for one whose
        // MaxBuyableCount is 0.
        var done = new BuyResult(
            LocalizedText.Format(Texts + "description", item.Name), item.Thumbnail, item.Amount, result.BuyCount, result.SpentCost,
            Owned: (result.ItemAmountBefore, result.ItemAmountAfter),
            Held: (result.CostAmountBefore, result.CostAmountAfter),
            Left: item.MaxBuyableCount > 0 ? (result.RemainingBuyCountBefore, result.RemainingBuyCountAfter) : null);
        Tell(done, isPaid ? ResourceLoader.LoadGenericItemSprite(item.CostItemType, 0) : null);
    }
}
