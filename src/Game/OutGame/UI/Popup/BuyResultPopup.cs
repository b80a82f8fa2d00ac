/*
 * Shows the outcome of a finished purchase. A subclass passes a BuyResult and the currency's
 * sprite to Tell, which fills the texts, switches the stock area on or off, and then opens the
 * popup through the inherited Setup. Nothing is calculated here, so the caller has to give counts,
 * costs and balances that agree with each other.
 */
using Ostra.OutGame.Trade;
using Shared.Audio;

namespace Ostra.OutGame.UI.Popup;

/// <param name="Left">How many were left in the shop before and after; null if there is no limit.</param>
public sealed record BuyResult(string Text, ThumbnailDto Thumbnail, int Amount, int Count, int Spent, (int Before, int After) Owned,
    (int Before, int After) Held, (int Before, int After)? Left);

/// <summary>Confirms a purchase: what the player had before, and has now. Its template is shared/buy-result.</summary>
public abstract class BuyResultPopup : ClosePopup
{
    RewardItemThumbView _thumb = null!;
    Text _itemText = null!, _buyCountText = null!, _totalCostItemAmountText = null!;
    Text _prevBuyItemAmountText = null!, _afterBuyItemAmountText = null!, _prevCostItemAmountText = null!, _afterCostItemAmountText = null!;
    Text _prevRemainBuyCountText = null!, _afterRemainBuyCountText = null!;
    Image _totalCostItemImage = null!, _costItemImage = null!;
    Node _remainBuyCountArea = null!;
    TradeTicketButton _tradeTicketButton = null!;
    Color _costColor, _costLackColor;

    protected void Tell(BuyResult done, Sprite? cost)
    {
        _itemText.Value = done.Text;
        _thumb.Setup(done.Thumbnail, done.Amount);
        _tradeTicketButton.Setup([done.Thumbnail]);
        _buyCountText.Value = $"{done.Count:N0}";
        _totalCostItemAmountText.Value = $"{done.Spent:N0}";
        _prevBuyItemAmountText.Value = $"{done.Owned.Before:N0}";
        _afterBuyItemAmountText.Value = $"{done.Owned.After:N0}";
        _totalCostItemImage.Sprite = _costItemImage.Sprite = cost;
        Show(_prevCostItemAmountText, done.Held.Before);
        Show(_afterCostItemAmountText, done.Held.After);
        // Without a limit, Left is null: the area is switched off, the first text becomes empty
        // and the second falls back to 0.
        _remainBuyCountArea.Active = done.Left is not null;
        _prevRemainBuyCountText.Value = $"{done.Left?.Before}";
        Show(_afterRemainBuyCountText, done.Left?.After ?? 0);
        _closeButton.Setup(SoundCatalogue.Se.Close);
        Setup(useDefaultButtonSE: true);
        PlaySe(SoundCatalogue.Se.Billing);
    }

    /// <summary>
    /// Used for the currency and for the remaining stock alike: 1 is shown in the normal colour, 0
    /// in the colour for a lack.
    /// </summary>
    void Show(Text text, int amount)
    {
        text.Value = $"{amount:N0}";
        text.Color = amount < 1 ? _costLackColor : _costColor;
    }
}
