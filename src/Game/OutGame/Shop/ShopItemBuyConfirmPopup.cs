/*
 * Prepares an item offer for the inherited count popup, and reacts when the chosen count changes.
 * Setup hands the price, the player's amounts, the highest count and the stock to Ask. OnCounted
 * then picks the visible button and the description from the balance that would remain.
 */
using Ostra.OutGame.Shop;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.UI.Popup;

/// <summary>Asks how many of an item to buy. Players who have too few gems are offered some.</summary>
public sealed class ShopItemBuyConfirmPopup : BuyCountPopup
{
    const string Texts = "shop-item-buy-confirm-popup-";

    Text _costItemType = null!;
    CommonButton _purchaseDiaButton = null!;
    ItemType _cost;

    public IButtonInput PurchaseDiaButtonInput => _purchaseDiaButton;

    public void Setup(ShopItemBuyConfirm offer)
    {
        var item = offer.Item;
        // OnCounted reads this field, so it has to be set before Ask starts the counting.
        _cost = item.CostItemType;
        _costItemType.Value = ShopTexts.GemLabel(Texts, _cost);
        _purchaseDiaButton.Setup(SoundCatalogue.Se.Popshop);
        Ask(new(item.Name, item.Thumbnail, item.Amount, item.CostItemValue, offer.OwnedItemAmount, offer.OwnedCostAmount),
            ResourceLoader.LoadGenericItemSprite(_cost, 0), ShopPurchaseRules.MostOf(offer),
            item.MaxBuyableCount > 0 ? item.RemainBuyCount : null);
    }

    protected override void OnCounted(long after)
    {
        // With 50 gems and a cost of 80, after is -30 and the gem button replaces the yes button.
        // If the item is out of stock or costs another currency, the yes button stays visible.
        var needsGems = after < 0 && IsInStock && ShopPurchaseRules.IsGems(_cost);
        _yesButton.Node.Active = !needsGems;
        _purchaseDiaButton.Node.Active = needsGems;
        if (needsGems) _description.Value = LocalizedText.Get(Texts + "not-purchasable");
        else if (after >= 0 && !HasRoom) _description.Value = NoRoom;
        else _description.Value = LocalizedText.Format(Texts + "purchasable", TextFormat.InSentence(ShopTexts.CurrencyName(_cost)));
    }
}
