using Ostra.OutGame.Collecting;
using Ostra.OutGame.Map;
using Ostra.Stores;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

public sealed class CollectingEventTests : GameTest
{
    [Fact]
    public void An_ad_gives_bottles_up_to_a_daily_limit_that_the_platinum_pass_lifts()
    {
        EnterMap();
        StatusAPI.SetBirthDate("199001");
        TapWhenReady(() => Find<CommonButton>("_openButton"));
        TapWhenReady(() => Find<MapCollectingView>()?.CollectingButton);
        TapWhenReady(() => Find<CollectingUIView>()?.Node.Find("_collectingButton")?.Get<CommonButton>());
        TapWhenReady(() => Find<CommonButton>("_cmButton"));
        TapWhenReady(() => Find<CollectingAcquisitionPopup>()?.CloseButtonInput as Component);
        Assert.Equal((10, 10), (CollectingStore.Instance.HeldItemCount.CurrentValue, CollectingStore.Instance.TodayCollectedCount.CurrentValue));

        // First with room for four more bottles today, then for none.
        foreach (var (room, canWatch, label) in new[] { (4, true, "+4"), (0, false, "+10") })
        {
            CollectingStore.Instance.Collect(CollectingStore.Instance.RoomFor() - room);
            TapWhenReady(() => Find<CommonButton>("_collectingButton"));
            WaitUntil("more bottles are offered", () => Find<CollectingPopup>() is not null);
            Assert.Equal(canWatch, Find<CommonButton>("_cmButton")!.GetInteractable());
            Assert.Contains(label, Find<Text>("_getMovieRewardTicketCountText")!.Value, StringComparison.Ordinal);
            TapWhenReady(() => Find<CollectingPopup>()?.CloseButtonInput as Component);
        }

        TapWhenReady(() => Find<CommonButton>("_vipButton"));
        TapWhenReady(() => Find<CommonButton>("_buyPlatinumVipPassButton"));
        TapWhenReady(() => Find<CollectingVipConfirmPopup>()?.YesButtonInput as Component);
        TapWhenReady(() => Find<CommonPopup>()?.CloseButtonInput as Component);
        CollectingStore.Instance.Receive(500, RewardRoute.MissionDailyReward);
        Assert.Equal(600, CollectingStore.Instance.HeldItemCount.CurrentValue);
    }
}
