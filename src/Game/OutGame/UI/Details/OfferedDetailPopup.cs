using Ostra.OutGame.Passes;

namespace Ostra.UI;

/// <summary>Something from close up that the player can have. What leads to it is offered before the popup is set up.</summary>
public abstract class OfferedDetailPopup<TSelf> : BasePopup where TSelf : OfferedDetailPopup<TSelf>
{
    protected CommonTextButton _closeButton = null!;
    CommonTextButton _yesButton = null!;
    Node _tradeTextArea = null!;
    PremiumKey _premiumKey = null!;

    public override IButtonInput YesButtonInput => _yesButton;
    public override IButtonInput CloseButtonInput => _closeButton;

    /// <summary>Lets the player trade for it; none only lets them look.</summary>
    public TSelf OfferTrade(Action? trade)
    {
        (_yesButton.Node.Active, _tradeTextArea.Active) = (trade is not null, trade is not null);
        if (trade is not null) _yesButton.OnClickOnce.Subscribe(_ => trade()).AddTo(this);
        return (TSelf)this;
    }

    /// <summary>Leads to the premium track in which it waits.</summary>
    public TSelf OfferPremium(PassOffer offer)
    {
        _premiumKey.Show(offer, this);
        return (TSelf)this;
    }
}
