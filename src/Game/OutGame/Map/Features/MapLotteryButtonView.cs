using Ostra.Stores;

namespace Ostra.OutGame.Map;

/// <summary>The button of the raffle, shown while tickets are given out or the winners are announced.</summary>
public sealed class MapLotteryButtonView : Component
{
    CommonButton _lotteryButton = null!;
    Text _lotteryBalloonText = null!;
    Node? _lotteryButtonParentObj;

    public void Setup()
    {
        var lottery = LotteryStore.Instance;
        var isOn = !LotteryStore.IsUnderMaintenance && (lottery.IsDistributionLotteryTerm || lottery.IsPresentationLotteryTerm);
        _lotteryButton.Node.Active = isOn;
        if (_lotteryButtonParentObj is not null) _lotteryButtonParentObj.Active = isOn;
        if (!isOn) return;
        _lotteryBalloonText.Value = CommonTexts.GetText(lottery.IsDistributionLotteryTerm
            ? "distribution_lottery_balloon_text" : "presentation_lottery_balloon_text");
        _lotteryButton.WhenTapped(() => SceneNavigator.ChangeScene(new LotteryTopSceneContext()));
    }
}
