using Ostra.OutGame.Passes;

namespace Ostra.UI;

/// <summary>The details of a courier or keepsake. They can come with an offer, which has to be added before the popup is set up.</summary>
public abstract class OfferedDetailPopup<TSelf> : BasePopup where TSelf : OfferedDetailPopup<TSelf>
{
    protected CommonTextButton _closeButton = null!;
    CommonTextButton _yesButton = null!;
    Node _tradeTextArea = null!;
    BuyPremiumButton _buyPremiumButton = null!;

    public override IButtonInput YesButtonInput => _yesButton;
    public override IButtonInput CloseButtonInput => _closeButton;

    /// <summary>Adds a button for trading. If `trade` is null, the player can only look at the item.</summary>
    public TSelf OfferTrade(Action? trade)
    {
        _yesButton.Node.Active = trade is not null;
        _tradeTextArea.Active = trade is not null;
        if (trade is not null) _yesButton.OnClickOnce.Subscribe(_ => trade()).AddTo(this);
        return (TSelf)this;
    }

    /// <summary>Adds a button for buying the premium track, which contains the item.</summary>
    public TSelf OfferPremium(PassOffer offer)
    {
        _buyPremiumButton.Show(offer, this);
        return (TSelf)this;
    }
}
