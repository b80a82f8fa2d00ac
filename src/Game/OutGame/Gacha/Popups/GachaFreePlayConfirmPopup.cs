using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Gacha;

/// <summary>Asks before a draw that costs nothing, but can only be made so many times.</summary>
public sealed class GachaFreePlayConfirmPopup : BasePopup
{
    const int TapGuard = 1000;

    Text _titleText = null!, _costSummary = null!, _beforeRemainCountText = null!, _afterRemainCountText = null!;
    Text _freeGachaPlayCountText = null!, _playButtonCostValueText = null!, _platinumPassCountText = null!;
    CommonTextButton _playButton = null!, _playButtonPlatinumPass = null!;
    Image _iconCostItem = null!;
    CommonButton _closeButton = null!;

    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => _closeButton;
    public CommonTextButton PlayButton => _playButton;
    public CommonTextButton PlayButtonPlatinumPass => _playButtonPlatinumPass;

    public void Setup(GachaPlayConfirmDto confirm)
    {
        var detail = confirm.Detail;
        var (count, remaining) = (detail.NormalCnt + detail.FixCnt, confirm.LimitCount - confirm.PlayedCount);
        var limit = GachaAPI.ParseLimitPlayType(detail.LimitPlayType);
        _titleText.Value = string.Format(LocalizedText.Get("gacha-play-confirm-popup-title"), count);
        _costSummary.Value = limit switch
        {
            GachaLimitPlayType.Vip => LocalizedText.Get("gacha-vip-free-play-confirm-popup-cost-summary"),
            GachaLimitPlayType.TotalCount => string.Format(LocalizedText.Get("gacha-free-play-confirm-popup-coin-cost-context"), count),
            GachaLimitPlayType.DailyCount => string.Format(LocalizedText.Get("gacha-free-play-confirm-popup-coin-cost-summary"), count),
            _ => throw new ArgumentException($"{limit}には対応しておりません", nameof(confirm)),
        };
        (_beforeRemainCountText.Value, _afterRemainCountText.Value) = ($"{remaining}", $"{remaining - 1}");

        var isPass = limit == GachaLimitPlayType.Vip;
        (_playButton.Node.Active, _playButtonPlatinumPass.Node.Active) = (!isPass && confirm.CanPlay, isPass);
        _platinumPassCountText.Value = $"{confirm.LimitCount}";
        _freeGachaPlayCountText.Value = $"{count}";
        _playButtonCostValueText.Value = LocalizedText.Get("gacha-play-button-value-text-free");
        _iconCostItem.Sprite = GachaCosts.LoadIcon(detail, confirm.TicketIconName);
        var button = isPass ? _playButtonPlatinumPass : _playButton;
        button.Setup("", SoundCatalogue.Se.Collect, TapGuard);
        button.OnClickDefendChattering.Where(_ => confirm.CanPlay).Subscribe(_ =>
        {
            EventBus.Instance.Publish(new PlayGachaAction(detail.GachaId, detail.GachaDetailId));
            Hide();
        }).AddTo(this);
        _closeButton.OnClickOnce.Subscribe(_ => Hide()).AddTo(this);
        Setup(useDefaultButtonSE: true);
    }
}
