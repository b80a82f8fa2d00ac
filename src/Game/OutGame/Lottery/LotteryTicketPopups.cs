using System.Globalization;
using Ostra.OutGame.Map;
using Ostra.Stores;
using SharedOutGame.Lottery;

namespace Ostra.OutGame.Lottery;

/// <summary>Shows where to get tickets: missions, the shop, a daily video ad, and the pass.</summary>
public sealed class LotteryGetPopup : ClosePopup
{
    Text _descriptionPanelText = null!, _cautionText = null!, _lotteryCountText = null!, _goldPassBalloonText = null!;
    Text _cmButtonLabel = null!;
    MapGoldPassView _goldPassView = null!;
    Node _goldPassBalloon = null!, _cmButtonBalloon = null!, _cmSkipButtonBalloon = null!;
    CommonButton _missionButton = null!, _shopButton = null!, _cmButton = null!, _cmSkipButton = null!;

    public IButtonInput MissionButtonInput => _missionButton;
    public IButtonInput ShopButtonInput => _shopButton;
    public IButtonInput CmButtonInput => _cmButton;
    public IButtonInput CmSkipButtonInput => _cmSkipButton;

    public void Setup(PossessionListInfo held)
    {
        var count = held.PossessionLotteries.Count;
        var limit = held.PublishLimit.LimitValue;
        var passes = VipPassStore.Instance;
        var isFull = count >= limit;
        var hasPass = passes.HasActivePass;
        _goldPassView.Setup();
        // Players who have a pass need no link to it.
        _goldPassView.Node.Active = !hasPass;
        _goldPassBalloon.Active = !hasPass;
        _goldPassBalloonText.Value = Format(LocalizedText.Get("lottery-gold-pass-button-label"),
            GoldPassConstants.GetInt("lottery_gold_pass_daily_count", 10));
        EventBus.Instance.Publish(new RequestVipPassSetAction());

        _descriptionPanelText.Value = CommonTexts.GetText("confirm_get_lottery");
        _cmButtonLabel.Value = Format(LocalizedText.Get("lottery-c-m-button-label"), CommonConstants.GetInt("lottery_ad_reward_count", 1));
        _lotteryCountText.Value = $"{count}/{limit}";
        List<string> cautions = [];
        if (isFull) cautions.Add(CommonTexts.GetText("upper_limit_possession_lottery"));
        if (!hasPass) cautions.Add(Format(CommonTexts.GetText("appeal_goldpass_lottery"), LotteryModel.GoldPassPublishLimit));
        _cautionText.Node.Active = cautions.Count > 0;
        _cautionText.Value = string.Join('\n', cautions);

        var hasAd = !isFull && LotteryStore.Instance.IsAdRewardAvailable;
        foreach (var button in (ReadOnlySpan<CommonButton>)[_missionButton, _shopButton]) button.SetInteractable(!isFull);
        foreach (var button in (ReadOnlySpan<CommonButton>)[_cmButton, _cmSkipButton]) button.SetInteractable(hasAd);
        _cmButtonBalloon.Active = hasAd;
        _cmSkipButtonBalloon.Active = hasAd;
        _cmButton.Node.Active = !passes.CanSkipAds;
        _cmSkipButton.Node.Active = passes.CanSkipAds;
        Setup(useDefaultButtonSE: true);
    }

    static string Format(string text, object value) => string.Format(CultureInfo.CurrentCulture, text, value);
}

/// <summary>Tells the player how many raffle tickets they have received.</summary>
public class LotteryAcquisitionPopup : ClosePopup
{
    Text _descriptionText = null!, _beforeCountText = null!, _afterCountText = null!;

    protected virtual string Words => "lottery-acquisition-popup-content";

    public void Setup(int before, int after)
    {
        _descriptionText.Value = LocalizedText.Format(Words, after - before);
        _beforeCountText.Value = $"{before:N0}";
        _afterCountText.Value = $"{after:N0}";
        Setup(useDefaultButtonSE: true);
    }
}
