namespace Ostra.OutGame.Exchange;

/// <summary>An offer with its price above the button. Its template is content/shared/exchange-offer.xml.</summary>
public abstract class OfferCellView<TOffer, TCell> : SelectableScrollListView.AnimationCellView<TOffer, TCell> where TOffer : class
    where TCell : OfferCellView<TOffer, TCell>
{
    const float SoldAlpha = .5f, LockedAlpha = .2f;

    protected RewardItemThumbView _thumb = null!;
    Text _name = null!, _remainBuyCountText = null!, _costItemType = null!, _costItemValue = null!;
    Image _costItemImage = null!;
    CanvasGroup _content = null!;
    Color _costColor, _costLackColor;

    protected void Show(ThumbnailDto thumbnail, int amount, string name, string remaining)
    {
        _thumb.Setup(thumbnail, amount);
        _name.Value = TextFormat.ToNonBreakingSpaces(name);
        _remainBuyCountText.Value = remaining;
    }

    /// <param name="label">The name of the currency.</param>
    /// <param name="tellsLack">Whether the button works even if the player can't pay: the popup then tells how much is missing.</param>
    protected void ShowPrice(string label, ItemType type, int option, int price, int held, bool isLeft, bool tellsLack = false, bool isLocked = false)
    {
        _costItemType.Value = label;
        var canPay = held >= price;
        _costItemImage.Sprite = ResourceLoader.LoadGenericItemSprite(type, option);
        _costItemValue.Value = $"{price:N0}";
        _costItemValue.Color = canPay ? _costColor : _costLackColor;
        _input.Interactable = !isLocked && isLeft && (canPay || tellsLack);
        var openAlpha = isLeft ? 1 : SoldAlpha;
        _content.Alpha = isLocked ? LockedAlpha : openAlpha;
    }
}
