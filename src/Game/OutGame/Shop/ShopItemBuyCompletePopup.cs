using Ostra.OutGame.Shop;
using Ostra.Stores;
using Ostra.UI;
using Shared.Audio;

namespace Ostra.OutGame.UI.Popup;

/// <summary>Bought: what the player had before, and has now.</summary>
public sealed class ShopItemBuyCompletePopup : BasePopup
{
    const string Texts = "shop-item-buy-complete-popup-";

    RewardItemThumbView _thumb = null!;
    Text _itemText = null!, _buyCountText = null!, _totalCostItemType = null!, _totalCostItemAmountText = null!, _costItemType = null!;
    Text _prevBuyItemAmountText = null!, _afterBuyItemAmountText = null!, _prevCostItemAmountText = null!, _afterCostItemAmountText = null!, _prevRemainBuyCountText = null!, _afterRemainBuyCountText = null!;
    Image _totalCostItemImage = null!, _costItemImage = null!;
    Node _remainBuyCountArea = null!, _totalCostArea = null!, _costConfirmArea = null!, _cmTextObj = null!;
    CommonButton _closeButton = null!;
    Color _costColor, _costLackColor;

    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => _closeButton;

    public void Setup(ShopItemBuyResult result)
    {
        var item = result.Item;
        _itemText.Value = ShopTexts.Format(Texts + "description", item.Name);
        _thumb.Setup(item.Thumbnail, item.Amount);
        (_buyCountText.Value, _totalCostItemAmountText.Value) = ($"{result.BuyCount:N0}", $"{result.SpentCost:N0}");
        (_prevBuyItemAmountText.Value, _afterBuyItemAmountText.Value) = ($"{result.ItemAmountBefore:N0}", $"{result.ItemAmountAfter:N0}");

        var isPaid = item.CostItemType != ItemType.None;
        (_totalCostArea.Active, _costConfirmArea.Active, _cmTextObj.Active) = (isPaid, isPaid, !isPaid);
        if (isPaid)
        {
            (_totalCostItemType.Value, _costItemType.Value) = (ShopTexts.GemLabel(Texts + "total-", item.CostItemType), ShopTexts.GemLabel(Texts, item.CostItemType));
            _totalCostItemImage.Sprite = _costItemImage.Sprite = ResourceLoader.LoadGenericItemSprite(item.CostItemType, 0);
            Show(_prevCostItemAmountText, result.CostAmountBefore);
            Show(_afterCostItemAmountText, result.CostAmountAfter);
        }
        _remainBuyCountArea.Active = item.MaxBuyableCount > 0;
        _prevRemainBuyCountText.Value = $"{result.RemainingBuyCountBefore}";
        Show(_afterRemainBuyCountText, result.RemainingBuyCountAfter);
        _closeButton.Setup(SoundCatalogue.Se.Close);
        Setup(useDefaultButtonSE: true);
        PlaySe(SoundCatalogue.Se.Billing);
    }

    void Show(Text text, int amount) => (text.Value, text.Color) = ($"{amount:N0}", amount < 1 ? _costLackColor : _costColor);
}
