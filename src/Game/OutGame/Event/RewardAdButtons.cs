using Ostra.Stores;

namespace Ostra.OutGame.Event;

/// <summary>Shows one of two buttons for the same reward: one plays an ad first, the other is for players whose pass saves them the ad.</summary>
static class RewardAdButtons
{
    public static void Bind(CommonButton adButton, CommonButton freeButton, Component owner, Action<bool>? isFreeNow = null) =>
        VipPassStore.Instance.Passes.Subscribe(passes =>
    {
        var isFree = passes?.EnableSkipCm == true;
        freeButton.Node.Active = isFree;
        adButton.Node.Active = !isFree;
        isFreeNow?.Invoke(isFree);
    }).AddTo(owner);
}
