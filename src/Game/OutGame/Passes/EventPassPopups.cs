/*
 * Compares the gems held with the price and shows one of two layouts: the purchase itself, or a
 * way to get more gems. The popup only displays and closes. The caller attaches what the play and
 * gem buttons do, and should do so before `Setup`, which ends by showing the popup.
 */
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Passes;

/// <summary>Asks before the premium track is bought with gems. Players who have too few are offered some.</summary>
public sealed class EventPassBuyConfirmPopup : BasePopup
{
    const string Texts = "event-pass-buy-confirm-popup-";

    CommonButton _closeButton = null!, _purchaseDiaButton = null!, _coinGuidLineButton = null!;
    CommonTextButton _playButton = null!;
    Text _playButtonCostValueText = null!, _desc = null!, _currentDiaAmount = null!, _afterDiaAmount = null!;
    List<Node> _objectsToHideWhenNotPlayable = [];
    Color _costColor, _costLackColor;

    public override IButtonInput? YesButtonInput => null;
    public override IButtonInput CloseButtonInput => _closeButton;
    public IButtonInput PurchaseDiaButtonInput => _purchaseDiaButton;
    public CommonTextButton PlayButton => _playButton;

    public void Setup(int held, int price)
    {
        var after = held - price;
        _currentDiaAmount.Value = $"{held:N0}";
        // The balance never shows below zero. With 300 gems and a price of 500, `after` is -200:
        // the label shows 0, the gem button appears and the nodes for paying are hidden.
        _afterDiaAmount.Value = $"{Math.Max(0, after):N0}";
        _afterDiaAmount.Color = after < 1 ? _costLackColor : _costColor;
        var canPay = after >= 0;
        _purchaseDiaButton.Node.Active = !canPay;
        foreach (var node in _objectsToHideWhenNotPlayable) node.Active = canPay;
        _desc.Value = canPay ? LocalizedText.Get(Texts + "playable-desc") : LocalizedText.Format(Texts + "not-playable-desc", price);
        _playButton.Setup(LocalizedText.Get(Texts + "button-play"), SoundCatalogue.Se.Billing);
        _playButtonCostValueText.Value = $"{price:N0}";
        _coinGuidLineButton.WhenTapped(() => RealMoneyPurchase.ShowGuidelines());
        _closeButton.SetSeEnabled(false);
        _closeButton.OnClickOnce.Subscribe(_ => Hide()).AddTo(this);
        Show();
    }
}

/// <summary>
/// Adds nothing to its base class, but gives the popup provider a type of its own to look up.
/// Reward cells choose it for offers that take gems.
/// </summary>
public sealed class EventPassItemDetailPopup : PremiumRewardPopup;
