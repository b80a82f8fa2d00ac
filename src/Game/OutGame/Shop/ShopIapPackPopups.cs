/*
 * Holds the popups before and after a pack is bought for real money. The first one's Setup fills
 * in contents, price and remaining purchases, but buys nothing: whoever opens it subscribes to the
 * yes button and starts the payment. The second shows the rewards it is given and plays the
 * billing sound. Both finish their own views before they call the inherited Setup.
 */
using Ostra.OutGame.Boosts;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.UI.Popup;

/// <summary>Asks before a pack is bought for real money.</summary>
public sealed class ShopIapPackBuyConfirmPopup : ChoicePopup
{
    Text _name = null!, _description = null!, _prevRemainBuyCountText = null!, _afterRemainBuyCountText = null!, _price = null!;
    Node _remainBuyCountArea = null!;
    PackContentsView _itemRoot = null!;
    CommonButton _guidelineButton = null!, _infoButton = null!;
    Color _whiteColor, _redColor;

    public void Setup(ShopPackCell pack)
    {
        var left = pack.RemainingBuyCount;
        _name.Value = TextFormat.ToNonBreakingSpaces(pack.Name);
        _itemRoot.Show(pack.Contents);
        _description.Value = pack.Desc;
        _price.Value = pack.PriceLabel;
        // A MaxBuyableCount of 0 means that there is no limit: the counts are hidden, and the yes
        // button below works whatever the remaining count is.
        _remainBuyCountArea.Active = pack.MaxBuyableCount > 0;
        _prevRemainBuyCountText.Value = $"{left}";
        _afterRemainBuyCountText.Value = $"{left - 1}";
        // The warning colour marks the last purchase: with 3 left the text is 2 in white, with 1
        // left it is 0 in red.
        _afterRemainBuyCountText.Color = left <= 1 ? _redColor : _whiteColor;
        _yesButton.SetInteractable(pack.MaxBuyableCount == 0 || left > 0);
        _infoButton.Node.Active = pack.HasTrainingBoost;

        _yesButton.Setup(SoundCatalogue.Se.Billing);
        _closeButton.Setup(SoundCatalogue.Se.Close);
        _guidelineButton.SetSeEnabled(false);
        _guidelineButton.WhenTapped(() => RealMoneyPurchase.ShowGuidelines());
        _infoButton.WhenTapped(() => TrainingBoostInfoPopup.Open());
        Setup(useDefaultButtonSE: true);
    }
}

/// <summary>Shows what was in a pack that was bought.</summary>
public sealed class ShopIapPackBuyCompletePopup : ClosePopup
{
    Text _name = null!;
    PackContentsView _itemRoot = null!;

    public void Setup(string name, IReadOnlyList<(ThumbnailDto Thumbnail, int Amount)> rewards)
    {
        _name.Value = TextFormat.ToNonBreakingSpaces(name);
        _itemRoot.Show(rewards);
        Setup(useDefaultButtonSE: true);
        PlaySe(SoundCatalogue.Se.Billing);
    }
}
