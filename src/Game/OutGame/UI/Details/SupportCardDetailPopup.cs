using Ostra.OutGame.Passes;
using Shared.Audio;

namespace Ostra.UI;

/// <summary>A keepsake from close up.</summary>
public sealed class SupportCardDetailPopup : BasePopup
{
    CommonTextButton _closeButton = null!, _yesButton = null!;
    Node _tradeTextArea = null!;
    PremiumKey _premiumKey = null!;
    SupportCardStatusView _supportCardStatusView = null!;
    Image _supportCardThumb = null!, _supportCardFrame = null!;

    public override IButtonInput YesButtonInput => _yesButton;
    public override IButtonInput CloseButtonInput => _closeButton;

    /// <summary>Lets the player trade for this one. Before the popup is set up; none only lets them look.</summary>
    public SupportCardDetailPopup OfferTrade(Action? trade)
    {
        (_yesButton.Node.Active, _tradeTextArea.Active) = (trade is not null, trade is not null);
        if (trade is not null) _yesButton.OnClickOnce.Subscribe(_ => trade()).AddTo(this);
        return this;
    }

    /// <summary>Leads to the premium track in which this one waits. Before the popup is set up, too.</summary>
    public SupportCardDetailPopup OfferPremium(PassOffer offer)
    {
        _premiumKey.Show(offer, this);
        return this;
    }

    /// <param name="status">None for a card as it is when it is new.</param>
    public void Setup(int cardId, SupportCardStatusDto? status = null)
    {
        _closeButton.Setup("", SoundCatalogue.Se.Close);
        if ((status ?? SupportCardAPI.BuildDetail(cardId, 0, 0)) is { } shown)
        {
            _supportCardStatusView.Setup(shown);
            _supportCardFrame.Sprite = ResourceLoader.LoadSupportCardFrame((int)shown.Rarity);
        }
        _supportCardThumb.Sprite = ResourceLoader.LoadSupportCardImage(cardId);
        Setup(useDefaultButtonSE: true);
    }
}

/// <summary>An emblem from close up.</summary>
public sealed class EmblemDetailPopup : BasePopup
{
    Image _emblemThumb = null!;
    CommonTextButton _closeButton = null!;

    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => _closeButton;

    public void Setup(int emblemId)
    {
        PaintedName.ShowEmblem(_emblemThumb, emblemId);
        Setup(useDefaultButtonSE: true);
    }
}
