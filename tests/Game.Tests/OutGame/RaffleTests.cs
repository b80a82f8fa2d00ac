using Ostra.OutGame.Lottery;
using Ostra.OutGame.UI.Popup;
using Ostra.Stores;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

public sealed class RaffleTests : GameTest
{
    [Fact]
    public void The_raffle_gives_a_ticket_for_an_ad_and_later_draws_the_prizes_when_the_player_returns_to_the_map()
    {
        Clock.Set("2027-2-5 0:00:00");   // in the days when tickets are given out
        EnterMap();
        GoTo(new LotteryTopSceneContext(), SceneNames.OutGameLotteryTop);
        TapWhenReady(() => Find<CommonButton>("_goGetItLotteryButton"));
        // The pass that gives more tickets is selected.
        TapWhenReady(() => Find<CommonButton>("_goldPassButton"));
        WaitUntil("passes are offered", () => Find<VipPassPurchasePopup>() is not null);
        Assert.True(Find<Toggle>("_goldPassToggle")!.On);
        TapWhenReady(() => Find<VipPassPurchasePopup>()?.CloseButtonInput as Component);
        TapWhenReady(() => Find<LotteryGetPopup>()?.CmButtonInput as Component);
        TapWhenReady(() => Find<LotteryAcquisitionPopup>()?.CloseButtonInput as Component);
        Assert.Equal("2", Find<Text>("_lotteryCountText")!.Value);

        Clock.Ahead += TimeSpan.FromDays(20);
        Restart();
        Scenes.Load(SceneNames.OutGameMap);
        WaitForMap();
        GoTo(new ShopSceneContext(ShopCategory.Pack, 0, false), SceneNames.OutGameShop);
        SceneNavigator.ChangeScene(new MapSceneContext());
        var frame = 0;
        WaitUntil("the draw begins", () =>
        {
            // Close the other popups of the day first.
            if (frame++ % 60 == 59 && Find<WinnerAnnouncementPopup>() is null) GoOn();
            return Find<WinnerAnnouncementPopup>() is not null;
        });
        // Fast taps must not skip a prize.
        WaitUntil("the sixth prize comes", () => Find<CommonButton>("_startAnnouncementStagingButton") is not null);
        Loop.RunFor(1);
        var finger = Find<CommonButton>("_startAnnouncementStagingButton")!.Box.MiddleOnScreen;
        var drawn = new HashSet<string?>();
        WaitUntil("all is drawn", () =>
        {
            if (frame++ % 20 == 0) TapAt(finger);
            if (Find<CommonButton>("_nextAnnouncementButton") is { } next && next.GetInteractable()) drawn.Add(Find<Image>("grade")?.Sprite?.Name);
            return Find<LotteryResultListPopup>() is not null;
        });
        Assert.Equal(6, drawn.Count);
        TapWhenReady(() => Find<LotteryResultListPopup>()?.CloseButtonInput as Component);
        WaitForMap();
        Assert.True(LotteryStore.Instance.IsWinningAnnounced);
    }
}
