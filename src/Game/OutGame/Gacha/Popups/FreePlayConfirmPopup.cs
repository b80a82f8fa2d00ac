using Shared.Audio;

namespace Ostra.OutGame.Gacha;

/// <summary>Asks before a draw that costs nothing, but can only be made so many times.</summary>
public abstract class FreePlayConfirmPopup : BasePopup
{
    protected Text _titleText = null!, _costSummary = null!, _beforeRemainCountText = null!, _afterRemainCountText = null!;
    protected Text _freeGachaPlayCountText = null!, _playButtonCostValueText = null!;
    protected CommonTextButton _playButton = null!;
    protected Image _iconCostItem = null!;
    protected CommonButton _closeButton = null!;

    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => _closeButton;
    public CommonTextButton PlayButton => _playButton;

    /// <param name="remaining">The number of free draws left before this one.</param>
    protected void Setup(GachaPayment payment, int remaining)
    {
        _titleText.Value = LocalizedText.Format("gacha-play-confirm-popup-title", payment.Draws);
        _costSummary.Value = Summary(payment);
        _beforeRemainCountText.Value = $"{remaining}";
        _afterRemainCountText.Value = $"{remaining - 1}";
        _freeGachaPlayCountText.Value = $"{payment.Draws}";
        _playButtonCostValueText.Value = LocalizedText.Get("gacha-play-button-value-text-free");
        _iconCostItem.Sprite = GachaCosts.LoadIcon(payment.Cost, payment.TicketIcon);
        _playButton.Node.Active = payment.CanPlay;
        _playButton.Setup("", SoundCatalogue.Se.Collect);
        _closeButton.OnClickOnce.Subscribe(_ => Hide()).AddTo(this);
        Setup(useDefaultButtonSE: true);
    }

    protected virtual string Summary(GachaPayment payment) => LocalizedText.Format(payment.Limit switch
    {
        GachaLimitPlayType.TotalCount => "gacha-free-play-confirm-popup-coin-cost-context",
        GachaLimitPlayType.DailyCount => "gacha-free-play-confirm-popup-coin-cost-summary",
        _ => throw new ArgumentException($"{payment.Limit}には対応しておりません (no free draw has this limit)", nameof(payment)),
    }, payment.Draws);
}
