using Ostra.OutGame.Scratch;
using Ostra.Stores;
using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

public sealed class ScratchCardTests : GameTest
{
    [Fact]
    public void Scratching_a_card_costs_one_ticket()
    {
        EnterMap();
        TutorialAPI.SetCompleted(TutorialType.Scratch, true);
        InventoryStore.Instance.Add([new(new(ItemType.Scratch, 2, "1"), new(RewardRoute.MissionDailyReward, 1))], false);
        GoTo(new ScratchTopSceneContext(), SceneNames.OutGameScratchLotteryTop);
        TapWhenReady(() => Find<CommonButton>("_doScratchButton"));
        TapWhenReady(() => Find<ScratchLotteryConfirmPopup>()?.YesButtonInput as Component);
        // The first tap frees the whole card, the second brings the prize to its place, and only the third goes on.
        for (var tap = 0; tap < 3; tap++)
        {
            WaitUntil("the card is there", () => Find<ScratchLotteryPlayPopup>() is not null);
            Loop.RunFor(.25f);
            Tap(Find<CommonButton>("_tapArea")!);
        }
        TapWhenReady(() => Find<ScratchLotteryResultPopup>()?.CloseButtonInput as Component);
        WaitUntil("the page shows the remaining ticket", () => Find<Text>("_scratchCountText")?.Value == "1");
        TapWhenReady(() => Find<CommonButton>("_historyButton"));
        WaitUntil("the prize stands in the history", () => Find<ScratchLotteryHistoryPopup>() is not null);
        Assert.Equal(1, InventoryStore.GetCount(ItemType.Scratch, "1"));
    }

    [Theory]
    [InlineData("2027-6-20 12:00:00", true)]
    [InlineData("2027-7-5 12:00:00", false)]
    public void Scratch_cards_are_explained_only_while_they_are_available(string day, bool isOpen)
    {
        Clock.Set(day);
        Restart();
        EnterMap();
        GoTo(new ScratchTopSceneContext(), SceneNames.OutGameScratchLotteryTop);
        WaitUntil("the stall is there", () => Find<Text>("_scratchCountText") is not null && !LoadingScreen.Instance.IsShowing);
        Loop.RunFor(1);
        Assert.Equal((isOpen, isOpen), (Find<BasePopup>() is TutorialSlidePopup, TutorialAPI.IsCompleted(TutorialType.Scratch)));
    }

#if DEBUG
    [Theory]
    [InlineData("_gatherButton")]
    [InlineData("_gatherButton", "_cmButton")]
    public void No_ad_is_shown_for_scratch_tickets_after_scratching_has_ended(params string[] buttons)
    {
        Clock.Set("2027-4-1 15:40:00");
        Restart();
        EnterMap();
        TutorialAPI.SetCompleted(TutorialType.Scratch, true);
        GoTo(new ScratchTopSceneContext(), SceneNames.OutGameScratchLotteryTop);
        foreach (var button in buttons[..^1]) TapWhenReady(() => Find<CommonButton>(button));
        Clock.Set("2027-4-1 16:00:00");
        TimeUtility.SetServerTime(Clock.GetUtcNow().ToUnixTimeSeconds());
        TapWhenReady(() => Find<CommonButton>(buttons[^1]));
        WaitUntil("the player is told", () => Find<BasePopup>() is CommonPopup);
        Loop.RunFor(1);
        GoOn();
        WaitUntil("the stall is closed", () => Find<BasePopup>() is null && Find<CommonButton>("_gatherButton") is null);
    }

    [Fact]
    public void Winning_the_first_scratch_prize_lowers_the_number_of_those_left()
    {
        Clock.Set("2027-3-30 12:00:00");
        EnterMap();
        TutorialAPI.SetCompleted(TutorialType.Scratch, true);
        InventoryStore.Instance.Add([new(new(ItemType.Scratch, 1, "1"), new(RewardRoute.MissionDailyReward, 1))], false);
        GoTo(new ScratchTopSceneContext(), SceneNames.OutGameScratchLotteryTop);
        WaitUntil("two are left", () => Find<Text>("_winningNum")?.Value == "2 of 3 left");
        ScratchLottery.Control = PrizeGrade.A;
        try
        {
            Loop.Run(EventBus.Instance.PublishAsync(new DoScratchAction()));
        }
        finally
        {
            ScratchLottery.Control = null;
        }
        Assert.Equal(1, InventoryStore.GetCount(ItemType.TradeTicket, "3"));
        SceneNavigator.ChangeScene(new ScratchTopSceneContext());
        WaitUntil("one is left", () => Find<Text>("_winningNum")?.Value == "1 of 3 left");
    }
#endif
}
