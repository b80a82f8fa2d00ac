using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Gacha;

/// <summary>Asks before a free draw that is limited in number, such as a daily one or one that a pass gives.</summary>
public sealed class GachaFreePlayConfirmPopup : FreePlayConfirmPopup
{
    Text _platinumPassCountText = null!;
    CommonTextButton _playButtonPlatinumPass = null!;

    public CommonTextButton PlayButtonPlatinumPass => _playButtonPlatinumPass;

    public void Setup(GachaPlayConfirmDto confirm)
    {
        var payment = GachaPayment.Of(confirm);
        Setup(payment, confirm.LimitCount - confirm.PlayedCount);
        var isPass = payment.Limit == GachaLimitPlayType.Vip;
        _playButtonPlatinumPass.Node.Active = isPass;
        if (isPass) _playButton.Node.Active = false;
        _platinumPassCountText.Value = $"{confirm.LimitCount}";
        _playButtonPlatinumPass.Setup("", SoundCatalogue.Se.Collect);
        var shown = isPass ? _playButtonPlatinumPass : _playButton;
        shown.OnClickDefendChattering.Where(_ => confirm.CanPlay).Subscribe(_ =>
        {
            EventBus.Instance.Publish(new PlayGachaAction(confirm.Detail.GachaId, confirm.Detail.GachaDetailId));
            Hide();
        }).AddTo(this);
    }

    protected override string Summary(GachaPayment payment) =>
        payment.Limit == GachaLimitPlayType.Vip ? LocalizedText.Get("gacha-vip-free-play-confirm-popup-cost-summary") : base.Summary(payment);
}
