/*
 * Fills in what the draw buttons have in common: background, cost icon, price, discount and
 * labels. A derived button calls the protected Setup with its offer's values, then uses Show for
 * labels that may have no words.
 */
using Shared.Audio;

namespace Ostra.OutGame.Gacha;

/// <summary>One way to draw: how many things it brings, and what it costs.</summary>
public abstract class DrawButton : CommonButton
{
    protected Node _dailyLimitLabel = null!, _countLabel = null!;
    protected Text _dailyLimitCountText = null!, _playCountText = null!, _paidLabel = null!, _costValueText = null!;
    protected Text? _costFreeText, _beforeDiscountCostValueText;
    protected Image _buttonBg = null!, _iconCostItem = null!;
    protected Sprite _bgPinkSprite = null!, _bgOrangeSprite = null!;

    /// <param name="isSpecial">Whether the draw stands out from those that are always available.</param>
    protected void Setup(bool isSpecial, ItemType cost, int amount, int beforeDiscount, string? ticketIcon)
    {
        Setup(SoundCatalogue.Se.Collect);
        _buttonBg.Sprite = isSpecial ? _bgPinkSprite : _bgOrangeSprite;
        _paidLabel.Value = GachaCosts.PaidLabel(cost);
        _iconCostItem.Sprite = GachaCosts.LoadIcon(cost, ticketIcon);
        // Without a text for free draws, an amount of 0 is shown as the number 0, so that the
        // button never lacks a price.
        var saysFree = amount == 0 && _costFreeText is not null;
        _costValueText.Node.Active = !saysFree;
        _costValueText.Value = $"{amount:N0}";
        if (_costFreeText is not null)
        {
            _costFreeText.Node.Active = saysFree;
            _costFreeText.Value = LocalizedText.Get("gacha-play-button-value-text-free");
        }
        if (_beforeDiscountCostValueText is null) return;
        // A former price of 0 means there is no discount to show; a free draw hides the former
        // price as well.
        _beforeDiscountCostValueText.Node.Active = !saysFree && beforeDiscount > 0;
        _beforeDiscountCostValueText.Value = $"<s>{beforeDiscount:N0}</s>";
    }

    protected static void Show(Node label, Text text, string words)
    {
        // The label disappears along with its background when there are no words, or only the
        // placeholder for unset text.
        label.Active = words is not ("" or AppConstants.UnsetText);
        text.Value = words;
    }
}
