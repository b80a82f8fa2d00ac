using Ostra.Stores;
using Shared.Audio;
using ZQ.Lumenfold;

namespace Ostra.OutGame.Gacha;

/// <summary>Asks before a draw that costs something: what the player has now, and what will be left. Whoever has too little is shown where to get more.</summary>
public sealed class GachaPlayConfirmPopup : BasePopup
{
    const string Texts = "gacha-play-confirm-popup-";
    const int TapGuard = 1000;

    Text _titleText = null!, _costSummary = null!;
    Node _coinAttention = null!, _guidLineText = null!, _ticketAcquisitionArea = null!, _stepLabel = null!, _discountStepLabel = null!;
    Place _listContent = null!;
    Template _listItem = null!;
    CommonTextButton _playButton = null!, _discountPlayButton = null!;
    Image _buttonBg = null!, _discountButtonBg = null!, _iconCostItem = null!, _discountIconCostItem = null!, _stepupBanner = null!;
    Text _playButtonCostValueText = null!, _discountPlayButtonCostValueText = null!, _discountPlayButtonBeforeCostValueText = null!, _stepLabelText = null!, _discountStepLabelText = null!;
    Sprite _bgPinkSprite = null!, _bgOrangeSprite = null!;
    CommonButton _closeButton = null!, _purchaseDiaButton = null!, _shopButton = null!, _specialStageButton = null!, _coinGuidLineButton = null!;
    Node[] _objectsToHideWhenNotPlayable = [];
    bool _isSetUp, _isDiscount;

    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => _closeButton;
    public IButtonInput PurchaseDiaButtonInput => _purchaseDiaButton;
    public CommonTextButton PlayButton => !_isSetUp ? throw new InvalidOperationException("ボタンのSetUpが未完了です") : Shown;

    CommonTextButton Shown => _isDiscount ? _discountPlayButton : _playButton;

    public void Setup(GachaPlayConfirmDto confirm, bool isOnResultScreen)
    {
        var detail = confirm.Detail;
        _isDiscount = detail.BeforeDiscountItemVal > 0;
        _purchaseDiaButton.Node.Active = _shopButton.Node.Active = _specialStageButton.Node.Active = _ticketAcquisitionArea.Active = false;
        _coinAttention.Active = _guidLineText.Active = _coinGuidLineButton.Node.Active = false;
        (_playButton.Node.Active, _discountPlayButton.Node.Active) = (!_isDiscount, _isDiscount);
        _titleText.Value = string.Format(LocalizedText.Get(Texts + "title"), detail.NormalCnt + detail.FixCnt);
        ShowStep(confirm, isOnResultScreen);
        var (costName, sound) = ShowCost(confirm);
        Shown.Setup(string.Format(LocalizedText.Get(Texts + "label"), costName), sound, TapGuard);
        (_isDiscount ? _discountButtonBg : _buttonBg).Sprite = GachaCosts.IsSpecial(detail, countsPass: false) ? _bgPinkSprite : _bgOrangeSprite;
        (_isDiscount ? _discountIconCostItem : _iconCostItem).Sprite = GachaCosts.LoadIcon(detail, confirm.TicketIconName);
        (_isDiscount ? _discountPlayButtonCostValueText : _playButtonCostValueText).Value = $"{detail.CostItemVal:N0}";
        _discountPlayButtonBeforeCostValueText.Value = $"<s>{detail.BeforeDiscountItemVal:N0}</s>";
        _coinGuidLineButton.Setup("", TapGuard);
        _coinGuidLineButton.OnClickDefendChattering.Subscribe(_ => App.Open(CommonTexts.GetText("precautions_url"))).AddTo(this);
        if (!confirm.CanPlay) ShowLack(confirm);
        Setup(useDefaultButtonSE: true);
        _closeButton.OnClickOnce.Subscribe(_ => Hide()).AddTo(this);
        _isSetUp = true;
    }

    void ShowStep(GachaPlayConfirmDto confirm, bool isOnResultScreen)
    {
        _stepupBanner.Node.Active = _stepLabel.Active = _discountStepLabel.Active = false;
        if (confirm.Detail is not GachaStepupDetailEntity step) return;
        (_isDiscount ? _discountStepLabel : _stepLabel).Active = true;
        (_isDiscount ? _discountStepLabelText : _stepLabelText).Value = step.StepupLabel;
        _stepupBanner.Node.Active = isOnResultScreen && (confirm.PlayerStepUp?.GachaCount ?? 0) < confirm.StepDetails.Count;
        if (_stepupBanner.Node.Active) _stepupBanner.Sprite = GachaStepPictures.Load(confirm.Gacha, step);
    }

    /// <returns>What is paid with, and how the button sounds.</returns>
    (string CostName, string Sound) ShowCost(GachaPlayConfirmDto confirm)
    {
        var cost = confirm.Detail.CostItemVal;
        switch ((ItemType)confirm.Detail.CostItemType)
        {
            case ItemType.GachaTicket:
                AddRow(ItemType.GachaTicket, confirm.TicketCount, confirm.TicketCount - cost, confirm.TicketIconName);
                if (confirm.Gacha.GachaType != nameof(GachaType.TicketOnlyVisible) || confirm.TicketName.Length == 0)
                {
                    _costSummary.Value = string.Format(LocalizedText.Get(Texts + "ticket-cost-summary"), cost);
                    return (LocalizedText.Get(Texts + "ticket-cost-name"), SoundCatalogue.Se.Collect);
                }
                var unit = confirm.TicketUnitName.Length > 0 ? confirm.TicketUnitName : LocalizedText.Get(Texts + "ticket-default-unit-name");
                _costSummary.Value = string.Format(LocalizedText.Get(Texts + "ticket-name-cost-summary"), confirm.TicketName, cost, unit);
                return (confirm.TicketItemName, SoundCatalogue.Se.Collect);
            case ItemType.AllCoin:
                // Free gems go first.
                var rest = confirm.FreeCoins - cost;
                AddRow(ItemType.FreeCoin, confirm.FreeCoins, confirm.CanPlay ? Math.Max(rest, 0) : 0);
                AddRow(ItemType.Coin, confirm.PaidCoins, confirm.CanPlay ? confirm.PaidCoins + Math.Min(rest, 0) : 0);
                _costSummary.Value = string.Format(LocalizedText.Get(Texts + "all-coin-cost-summary"), cost);
                return (LocalizedText.Get(Texts + "all-coin-cost-name"), SoundCatalogue.Se.Billing);
            case ItemType.Coin:
                AddRow(ItemType.Coin, confirm.PaidCoins, confirm.PaidCoins - cost);
                _costSummary.Value = string.Format(LocalizedText.Get(Texts + "coin-cost-summary"), cost);
                return (LocalizedText.Get(Texts + "coin-cost-name"), SoundCatalogue.Se.Billing);
            default:
                _costSummary.Value = "";
                return ("", "");
        }
    }

    void AddRow(ItemType cost, int current, int after, string ticketIcon = "") => _listItem.Create<GachaCostConfirm>(_listContent.Node).Setup(cost, current, after, ticketIcon);

    void ShowLack(GachaPlayConfirmDto confirm)
    {
        switch (confirm.Status)
        {
            case GachaPlayState.LackAllCoin or GachaPlayState.LackCoin:
                _purchaseDiaButton.Node.Active = true;
                _costSummary.Value = LocalizedText.Get(Texts + "description");
                break;
            case GachaPlayState.LackGachaTicket:
                _ticketAcquisitionArea.Active = _shopButton.Node.Active = _specialStageButton.Node.Active = true;
                _costSummary.Value = string.Format(LocalizedText.Get(Texts + "ticket-lack-description"), confirm.TicketName.Length > 0 ? confirm.TicketName : LocalizedText.Get(Texts + "ticket-cost-name"));
                var source = Scenes.Active.Name;
                Lead(_shopButton, SceneNames.OutGameShop, () => new ShopSceneContext(source, ShopCategory.Pack, 0, false));
                Lead(_specialStageButton, SceneNames.OutGameTrainingStage, () => new TrainingStageSceneContext(source, false));
                break;
            default: return;
        }
        foreach (var part in _objectsToHideWhenNotPlayable) part.Active = false;
    }

    void Lead<TContext>(CommonButton button, string scene, Func<TContext> context) where TContext : SceneContextBase =>
        button.OnClick.Where(_ => Ostra.UI.Doors.IsOpen(scene)).Take(1).Subscribe(_ =>
        {
            Hide();
            SceneNavigator.ChangeScene(scene, SceneConnectMode.Single, context(), null, false);
        }).AddTo(this);
}
