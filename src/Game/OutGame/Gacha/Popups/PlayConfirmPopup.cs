using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Gacha;

/// <summary>
/// Asks before a draw that costs something: what the player has now, and what will be left. Players who have too little are shown where to get more.
/// </summary>
public abstract class PlayConfirmPopup : BasePopup
{
    protected const string Texts = "gacha-play-confirm-popup-";
    protected Text _titleText = null!, _costSummary = null!;
    protected Node _coinAttention = null!, _guidLineText = null!;
    protected Place _listContent = null!;
    protected Template _listItem = null!;
    protected CommonTextButton _playButton = null!, _discountPlayButton = null!;
    protected Image _buttonBg = null!, _discountButtonBg = null!, _iconCostItem = null!, _discountIconCostItem = null!;
    protected Text _playButtonCostValueText = null!, _discountPlayButtonCostValueText = null!;
    protected Text _discountPlayButtonBeforeCostValueText = null!;
    protected Sprite _bgPinkSprite = null!, _bgOrangeSprite = null!;
    protected CommonButton _closeButton = null!, _purchaseDiaButton = null!, _coinGuidLineButton = null!;
    protected Node[] _objectsToHideWhenNotPlayable = [];
    bool _isSetUp;

    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => _closeButton;
    public IButtonInput PurchaseDiaButtonInput => _purchaseDiaButton;
    public CommonTextButton PlayButton =>
        !_isSetUp ? throw new InvalidOperationException("ボタンのSetUpが未完了です (PlayButton was used before Setup)") : Shown;

    protected bool IsDiscount { get; private set; }
    CommonTextButton Shown => IsDiscount ? _discountPlayButton : _playButton;

    protected void Setup(GachaPayment payment)
    {
        IsDiscount = payment.BeforeDiscount > 0;
        _purchaseDiaButton.Node.Active = _coinAttention.Active = _guidLineText.Active = _coinGuidLineButton.Node.Active = false;
        _playButton.Node.Active = !IsDiscount;
        _discountPlayButton.Node.Active = IsDiscount;
        _titleText.Value = LocalizedText.Format(Texts + "title", payment.Draws);
        var (costName, sound) = ShowCost(payment);
        Shown.Setup(LocalizedText.Format(Texts + "label", costName), sound);
        var background = IsDiscount ? _discountButtonBg : _buttonBg;
        var costIcon = IsDiscount ? _discountIconCostItem : _iconCostItem;
        var costText = IsDiscount ? _discountPlayButtonCostValueText : _playButtonCostValueText;
        var isSpecial = GachaCosts.IsSpecial(payment.Cost, payment.Limit, countsPass: false);
        background.Sprite = isSpecial ? _bgPinkSprite : _bgOrangeSprite;
        costIcon.Sprite = GachaCosts.LoadIcon(payment.Cost, payment.TicketIcon);
        costText.Value = $"{payment.Amount:N0}";
        _discountPlayButtonBeforeCostValueText.Value = $"<s>{payment.BeforeDiscount:N0}</s>";
        _coinGuidLineButton.WhenTapped(() => InfoPages.Open(CommonTexts.GetText("precautions_url")));
        _closeButton.OnClickOnce.Subscribe(_ => Hide()).AddTo(this);
        if (payment.State is GachaPlayState.LackAllCoin or GachaPlayState.LackCoin or GachaPlayState.LackGachaTicket) ShowLack(payment);
        Setup(useDefaultButtonSE: true);
        _isSetUp = true;
    }

    /// <returns>The name of the currency or ticket, and the sound of the button.</returns>
    (string CostName, string Sound) ShowCost(GachaPayment payment)
    {
        var cost = payment.Amount;
        switch (payment.Cost)
        {
            case ItemType.GachaTicket:
                AddRow(ItemType.GachaTicket, payment.Tickets, payment.Tickets - cost, payment.TicketIcon);
                if (payment.TicketItemName.Length == 0) return Told("ticket", SoundCatalogue.Se.Collect);
                var unit = payment.TicketUnit.Length > 0 ? payment.TicketUnit : LocalizedText.Get(Texts + "ticket-default-unit-name");
                _costSummary.Value = LocalizedText.Format(Texts + "ticket-name-cost-summary", payment.TicketName, cost, unit);
                return (payment.TicketItemName, SoundCatalogue.Se.Collect);
            case ItemType.AllCoin:
                // Free gems are spent first.
                var rest = payment.FreeCoins - cost;
                AddRow(ItemType.FreeCoin, payment.FreeCoins, payment.CanPlay ? Math.Max(rest, 0) : 0);
                AddRow(ItemType.Coin, payment.PaidCoins, payment.CanPlay ? payment.PaidCoins + Math.Min(rest, 0) : 0);
                return Told("all-coin", SoundCatalogue.Se.Billing);
            case ItemType.Coin:
                AddRow(ItemType.Coin, payment.PaidCoins, payment.PaidCoins - cost);
                return Told("coin", SoundCatalogue.Se.Billing);
            default:
                _costSummary.Value = "";
                return ("", "");
        }

        (string, string) Told(string kind, string sound)
        {
            _costSummary.Value = LocalizedText.Format($"{Texts}{kind}-cost-summary", cost);
            return (LocalizedText.Get($"{Texts}{kind}-cost-name"), sound);
        }
    }

    void AddRow(ItemType cost, int current, int after, string ticketIcon = "") =>
        _listItem.Create<GachaCostConfirm>(_listContent.Node).Setup(cost, current, after, ticketIcon);

    protected virtual void ShowLack(GachaPayment payment)
    {
        if (payment.State == GachaPlayState.LackGachaTicket)
            _costSummary.Value = LocalizedText.Format(Texts + "ticket-lack-description",
                payment.TicketName.Length > 0 ? payment.TicketName : LocalizedText.Get(Texts + "ticket-cost-name"));
        else
        {
            _purchaseDiaButton.Node.Active = true;
            _costSummary.Value = LocalizedText.Format(Texts + "description",
                LocalizedText.Get(Texts + (payment.Cost == ItemType.Coin ? "coin-cost-name" : "all-coin-cost-name")));
        }
        foreach (var part in _objectsToHideWhenNotPlayable) part.Active = false;
    }
}
