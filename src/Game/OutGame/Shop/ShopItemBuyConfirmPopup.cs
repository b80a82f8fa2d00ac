using Ostra.OutGame.Shop;
using Ostra.Stores;
using Ostra.UI;
using Shared.Audio;
using Shared.Utility;

namespace Ostra.OutGame.UI.Popup;

/// <summary>How many of a thing, and what remains after that.</summary>
public sealed class ShopItemBuyConfirmPopup : BasePopup
{
    const string Texts = "shop-item-buy-confirm-popup-";
    const int LargeStep = 10;
    const float PaleAlpha = .5f;

    RewardItemThumbView _thumb = null!;
    Text _name = null!, _buyCountText = null!, _minus10ButtonText = null!, _plus10ButtonText = null!, _description = null!, _costItemType = null!;
    Text _prevBuyItemAmountText = null!, _afterBuyItemAmountText = null!, _prevCostItemAmountText = null!, _afterCostItemAmountText = null!;
    Image _costItemImage = null!;
    CommonButton _minusButton = null!, _plusButton = null!, _minus10Button = null!, _plus10Button = null!, _yesButton = null!, _closeButton = null!, _purchaseDiaButton = null!;
    Color _costColor, _costLackColor;
    ShopItemBuyConfirm _offer = null!;
    BuyCounter _counter = null!;

    public override IButtonInput YesButtonInput => _yesButton;
    public override IButtonInput CloseButtonInput => _closeButton;
    public IButtonInput PurchaseDiaButtonInput => _purchaseDiaButton;
    public int BuyCount => _counter.Count;

    public void Setup(ShopItemBuyConfirm offer)
    {
        var item = (_offer = offer).Item;
        _counter = new(ShopOffers.MostOf(offer), item.MaxBuyableCount > 0 ? item.RemainBuyCount : null);
        _name.Value = item.Name;
        _thumb.Setup(item.Thumbnail, item.Amount);
        _costItemType.Value = ShopTexts.GemLabel(Texts, item.CostItemType);
        _costItemImage.Sprite = ResourceLoader.LoadGenericItemSprite(item.CostItemType, 0);
        _prevBuyItemAmountText.Value = $"{offer.OwnedItemAmount:N0}";
        ShowMoney(_prevCostItemAmountText, offer.OwnedCostAmount);
        Bind(_minusButton, -1);
        Bind(_plusButton, 1);
        Bind(_minus10Button, -LargeStep);
        Bind(_plus10Button, LargeStep);
        (_minus10ButtonText.Value, _plus10ButtonText.Value) = ($"-{LargeStep}", $"+{LargeStep}");
        _yesButton.Setup(SoundCatalogue.Se.Billing);
        _closeButton.Setup(SoundCatalogue.Se.Close);
        _purchaseDiaButton.Setup(SoundCatalogue.Se.Popshop);
        Refresh();
        Setup(useDefaultButtonSE: false);
    }

    /// <summary>Held down it goes on counting.</summary>
    void Bind(CommonButton button, int step) => button.OnClick.Merge(button.OnTapLongContinue).Subscribe(_ =>
    {
        _counter.Change(step);
        Refresh();
    }).AddTo(this);

    void Refresh()
    {
        var (item, count) = (_offer.Item, _counter.Count);
        var after = _offer.OwnedCostAmount - (long)count * item.CostItemValue;
        _buyCountText.Value = $"{count}";
        _afterBuyItemAmountText.Value = $"{_offer.OwnedItemAmount + (long)count * item.Amount:N0}";
        ShowMoney(_afterCostItemAmountText, after);

        foreach (var button in (ReadOnlySpan<CommonButton>)[_minusButton, _minus10Button]) button.SetInteractable(_counter.CanLess);
        foreach (var button in (ReadOnlySpan<CommonButton>)[_plusButton, _plus10Button]) button.SetInteractable(_counter.CanMore);
        _minus10ButtonText.Color = _minus10ButtonText.Color.WithAlpha(_counter.CanLess ? 1 : PaleAlpha);
        _plus10ButtonText.Color = _plus10ButtonText.Color.WithAlpha(_counter.CanMore ? 1 : PaleAlpha);

        var needsGems = after < 0 && _counter.IsLeft && ShopOffers.IsGems(item.CostItemType);
        (_yesButton.Node.Active, _purchaseDiaButton.Node.Active) = (!needsGems, needsGems);
        _yesButton.SetInteractable(after >= 0 && _counter.IsLeft && count <= _counter.Most);
        _description.Value = needsGems ? LocalizedText.Get(Texts + "not-purchasable") : ShopTexts.Format(Texts + "purchasable", ShopTexts.CurrencyName(item.CostItemType));
    }

    void ShowMoney(Text text, long amount) => (text.Value, text.Color) = ($"{Math.Max(0, amount):N0}", amount < 1 ? _costLackColor : _costColor);
}
