using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.UI.Popup;

/// <summary>
/// The item to buy, with the amount and price of one purchase. `Owned` is how many of the item the player has, `Held` how much of the currency.
/// </summary>
public sealed record BuyTerms(string Name, ThumbnailDto Thumbnail, int Amount, int Price, int Owned, int Held);

/// <summary>Asks how many of an item to buy, and shows what remains after that. Its template is shared/buy-count.</summary>
public abstract class BuyCountPopup : ChoicePopup
{
    const int LargeStep = 10;
    const float PaleAlpha = .5f;

    RewardItemThumbView _thumb = null!;
    Text _name = null!, _buyCountText = null!, _minus10ButtonText = null!, _plus10ButtonText = null!;
    Text _prevBuyItemAmountText = null!, _afterBuyItemAmountText = null!, _prevCostItemAmountText = null!, _afterCostItemAmountText = null!;
    Image _costItemImage = null!;
    CommonButton _minusButton = null!, _plusButton = null!, _minus10Button = null!, _plus10Button = null!;
    protected Text _description = null!;
    Color _costColor, _costLackColor;
    BuyTerms _terms = null!;
    BuyCounter _counter = null!;

    public int BuyCount => _counter.Count;
    protected bool IsInStock => _counter.IsInStock;
    /// <summary>Whether the number isn't too high. Even if the player can pay, some items can only be held up to a limit.</summary>
    protected bool HasRoom => BuyCount <= _counter.Most;
    protected static string NoRoom => LocalizedText.Get("shop-item-buy-confirm-popup-no-room");

    /// <param name="most">The most that the player can pay for and hold.</param>
    /// <param name="left">How many are left in the shop; null if there is no limit.</param>
    protected void Ask(BuyTerms terms, Sprite? cost, int most, int? left)
    {
        _terms = terms;
        _counter = new(most, left);
        _name.Value = terms.Name;
        _thumb.Setup(terms.Thumbnail, terms.Amount);
        _costItemImage.Sprite = cost;
        _prevBuyItemAmountText.Value = $"{terms.Owned:N0}";
        ShowMoney(_prevCostItemAmountText, terms.Held);
        Bind(_minusButton, -1);
        Bind(_plusButton, 1);
        Bind(_minus10Button, -LargeStep);
        Bind(_plus10Button, LargeStep);
        _minus10ButtonText.Value = $"-{LargeStep}";
        _plus10ButtonText.Value = $"+{LargeStep}";
        _yesButton.Setup(SoundCatalogue.Se.Billing);
        _closeButton.Setup(SoundCatalogue.Se.Close);
        Refresh();
        Setup(useDefaultButtonSE: true);
    }

    /// <summary>Changes the number by a tap, and repeatedly while the button is held down.</summary>
    void Bind(CommonButton button, int step) => button.OnClick.Merge(button.OnTapLongContinue).Subscribe(_ =>
    {
        _counter.Change(step);
        Refresh();
    }).AddTo(this);

    void Refresh()
    {
        var count = _counter.Count;
        var after = _terms.Held - (long)count * _terms.Price;
        _buyCountText.Value = $"{count}";
        _afterBuyItemAmountText.Value = $"{_terms.Owned + (long)count * _terms.Amount:N0}";
        ShowMoney(_afterCostItemAmountText, after);

        foreach (var button in (ReadOnlySpan<CommonButton>)[_minusButton, _minus10Button]) button.SetInteractable(_counter.CanDecrease);
        foreach (var button in (ReadOnlySpan<CommonButton>)[_plusButton, _plus10Button]) button.SetInteractable(_counter.CanIncrease);
        _minus10ButtonText.Color = _minus10ButtonText.Color.WithAlpha(_counter.CanDecrease ? 1 : PaleAlpha);
        _plus10ButtonText.Color = _plus10ButtonText.Color.WithAlpha(_counter.CanIncrease ? 1 : PaleAlpha);
        _yesButton.SetInteractable(after >= 0 && _counter.IsInStock && HasRoom);
        OnCounted(after);
    }

    /// <param name="after">What remains of the currency; negative if the player doesn't have enough.</param>
    protected virtual void OnCounted(long after) { }

    void ShowMoney(Text text, long amount)
    {
        text.Value = $"{Math.Max(0, amount):N0}";
        text.Color = amount < 1 ? _costLackColor : _costColor;
    }
}
