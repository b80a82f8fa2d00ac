using Ostra.MiniGames;
using Ostra.Nuts.InGame;
using Ostra.Nuts.InGame.SortPuzzle;
using Ostra.OutGame.UI.Popup;
using Ostra.Stores;
using Ostra.UI;
using Ostra.UI.Ads;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.MiniGames;

public sealed class NutsPlayTests : GameTest
{
    const int Game1 = 1;

    static void OpenList()
    {
        SkipFirstSteps();
        SceneNavigator.ChangeScene(new MiniGameTopSceneContext());
        WaitForList();
    }

    static void WaitForList()
    {
        WaitUntil("the games are there", () => Find<MiniGameTopBannerCellView>() is not null);
        Loop.RunFor(2);
    }

    static SortPuzzlePresenter WaitForBench()
    {
        WaitUntil("the puzzle is ready", () => Find<SortPuzzlePresenter>() is { IsStarted: true });
        return Find<SortPuzzlePresenter>()!;
    }

    static void TapBolt(SortPuzzlePresenter bench, int bolt, int clicks = 1)
    {
        var view = bench.View[bench.State.Containers[bolt]];
        for (var click = 0; click < clicks; click++) TapAt(Camera.Main!.ToScreen(view.GetPiecePutPosition(0)));
        Loop.RunFor(.5f);
    }

    [Fact]
    public void A_player_finds_the_puzzle_solves_it_and_goes_on_where_they_stopped()
    {
        EnterMap();
        Tap<CommonButton>("_miniGameButton");
        WaitForList();
        Tap(Find<MiniGameTopBannerCellView>()!);
        WaitUntil("the entrance is open", () => Find<MiniInGameTopBaseView>() is not null);
        Loop.RunFor(1);
        if (Find<BasePopup>() is not null) GoOn();
        Loop.RunFor(1);
        Tap<CommonButton>("_goToInGameButton");

        var bench = WaitForBench();
        // A double click does the same as a click.
        TapBolt(bench, 0, clicks: 2);
        Assert.True(bench.State.HasSelection);
        TapBolt(bench, 1, clicks: 2);
        WaitUntil("it is solved", () => Find<NutsStageResultPopup>() is not null);
        Assert.Equal(2, MiniGameAPI.Find(Game1, MiniGameType.Nuts)!.CurrentStageNumber);
        Assert.Equal(1, MiniGameMissionStoreProgress());

        Tap<CommonButton>("_nextStageButton");
        WaitUntil("the next one comes", () => Find<SortPuzzlePresenter>() is { } next && next != bench);
        bench = WaitForBench();
        var first = bench.State.Containers[0];
        var free = bench.State.Containers[2];
        TapBolt(bench, 0);
        TapBolt(bench, 2);
        Loop.RunFor(1);
        Assert.Single(free.Pieces);
        Tap<CommonButton>("_revertItemButton");
        Assert.Equal((3, 0), (first.Pieces.Count, free.Pieces.Count));
        Assert.Equal(MiniGameConstants.GetInt("nuts_non_vip_pass_daily_revert_count_appeal") - 1,
            new NutsRevertLimits(Game1).GetRevertStatus(hasPass: false).FreeRemaining);

        // The button for starting over is ignored while a nut is still flying, and works afterwards.
        TapBolt(bench, 0);
        TapAt(Camera.Main!.ToScreen(bench.View[free].GetPiecePutPosition(0)));
        var startOver = Find<CommonButton>("_resetItemButton")!;
        Tap(startOver);
        Assert.True(bench.IsBusy);
        WaitUntil("the nut has landed", () => !bench.IsBusy);
        Tap(startOver);
        Assert.NotNull(Find<NutsAdConfirmPopup>());

        Restart();
        OpenList();
        Assert.Equal(2, MiniGameAPI.Find(Game1, MiniGameType.Nuts)!.CurrentStageNumber);
        Tap<CommonButton>("_backButton");
        WaitForMap();
    }

    [Fact]
    public void An_ad_gives_a_stuck_player_another_bolt_or_a_new_start()
    {
        SkipFirstSteps();
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        RecordStore.Instance.Change(MiniGameAPI.GetNuts(Game1), game => game.CurrentStageNumber = 2);
        SceneNavigator.ChangeScene(new MiniNutsInGameSceneContext(Game1));
        var bench = WaitForBench();
        var start = Layout();
        Ask("_addContainerItemButton");
        WaitUntil("the bolt is there", () => bench.State.AddedSlotCount == 1);
        TapBolt(bench, 0);
        TapBolt(bench, bench.State.Containers.ToList().IndexOf(bench.State.AddContainer!));
        WaitUntil("the nut has landed", () => !bench.IsBusy);
        Assert.Single(bench.State.AddContainer!.Pieces);
        var plays = MiniGameAPI.GetNuts(Game1).TotalPlayCount;
        Ask("_resetItemButton");
        WaitUntil("all nuts are back", () => Layout() == start);
        Assert.Equal(plays + 1, MiniGameAPI.GetNuts(Game1).TotalPlayCount);

        string Layout() => string.Join(' ', bench.State.Containers.Select(bolt => bolt.Pieces.Count));

        static void Ask(string button)
        {
            Tap<CommonButton>(button);
            Popup<NutsAdConfirmPopup>();
            Tap<CommonButton>("_adButton");
            WaitUntil("the ad is over", () => Find<NutsAdConfirmPopup>() is null && !LoadingScreen.Instance.IsShowing);
            Loop.RunFor(.5f);
        }
    }

    [Fact]
    public void A_pass_can_be_bought_from_the_popup_that_offers_help_for_an_ad()
    {
        SkipFirstSteps();
        SceneNavigator.ChangeScene(new MiniNutsInGameSceneContext(Game1));
        WaitForBench();
        NutsAdConfirmPopup.Open(Game1, NutsAdConfirmKind.Revert, () => new(true, 1, 1), () => { });
        Tap<CommonButton>("_goldPassButton");
        BuyPass();
        WaitUntil("the age is asked for", () => Find<AgeInputPopup>() is not null);
        Find<AgeInputPopup>()!.HideImmediately();

        StatusAPI.SetBirthDate("199001");
        BuyPass();
        WaitUntil("the pass is there", () => VipPassStore.Instance.HasActivePass);

        static void BuyPass()
        {
            Tap<CommonButton>("_purchaseButton");
            Loop.RunFor(1);
            Tap<CommonTextButton>("_yesButton");
        }
    }

    [Fact]
    public void An_ad_for_another_play_leads_to_the_puzzle_even_if_the_connection_breaks()
    {
        OpenList();
        TutorialAPI.SetCompleted(TutorialType.MiniNuts, true);
        Tap(Find<MiniGameTopBannerCellView>()!);
        WaitUntil("the entrance is open", () => Find<MiniInGameTopBaseView>() is not null);
        Loop.RunFor(2);
        var now = TimeUtility.NowSeconds;
        var free = MiniGameConstants.GetInt("nuts_non_vip_pass_daily_play_count_appeal");
        MiniGameAPI.SaveState(Game1, MiniGameType.Nuts, free, free, now, now, 0, currentStage: 1, currentStageNumber: 1, dailyRevertCount: 0);
        Tap<CommonButton>("_goToInGameButton");
        Tap<CommonButton>("_adButton");
        WaitUntil("the film runs", () => Find<RewardFilmView>() is not null);
        BackendConnection.Handler = new NoConnection();
        WaitForBench();
    }

    [Fact]
    public void The_count_of_daily_plays_starts_over_on_a_new_day()
    {
        OpenList();
        _ = new NutsInGameModel(Game1);
        TimeUtility.ForgetServerTime();
        Clock.Ahead += TimeSpan.FromDays(2);
        _ = new NutsInGameModel(Game1);
        Assert.Equal(1, MiniGameAPI.Find(Game1, MiniGameType.Nuts)!.DailyPlayCount);
    }

    static int MiniGameMissionStoreProgress()
    {
        MiniGameMissionStore.Instance.Reload();
        return MiniGameMissionStore.Instance.MainMissions[0].CurrentCount;
    }

    [Fact]
    public void The_rewards_of_missions_are_given_once()
    {
        OpenList();
        SceneNavigator.ChangeScene(new MiniGameMissionSceneContext(Game1, MissionCategory.Daily));
        WaitUntil("the missions are there", () => Find<MiniGameMissionBaseView>() is not null);
        Loop.RunFor(2);
        var before = StatusAPI.GetOstraCoin();
        for (var stage = 1; stage <= 3; stage++)
            EventBus.Instance.Publish(new TrackMiniGameMissionEventAction(new(MissionKeys.MiniGameClearStage, new(Game1, stage))));
        EventBus.Instance.Publish(new InitializeMiniGameMissionAction(MissionCategory.Daily));
        Loop.RunFor(2);
        Tap<CommonButton>("_allReceiveButton");
        WaitUntil("the reward is shown", () => Find<ReceivedItemPopup>() is not null);
        Assert.Equal(before + 1000, StatusAPI.GetOstraCoin());
        Assert.Equal(0, MiniGameMissionStore.Instance.TotalClaimableCount);
    }

    [Fact]
    public void Every_stage_can_be_solved_without_the_extra_bolt()
    {
        OpenList();
        foreach (var stage in MiniGameMasterAPI.GetNutsStageEntities())
        {
            var hidesNuts = MiniGameMasterAPI.GetStageOrderEntity(stage.StageId)!.EnableHideGimmick != 0;
            var data = NutsStageData.Create(stage.StageId, hidesNuts, MiniGameMasterAPI.GetContentEntities(stage.ContentId),
                MiniGameMasterAPI.GetStagePositionEntity(stage.PositionId)!, MiniGameMasterAPI.GetStagePositionDetailEntities(stage.PositionId), false);
            var way = NutsSolver.Solve(data);
            Assert.True(way is not null, $"stage {stage.StageId} has no solution");
            var state = new SortPuzzleState(data, resetsAddContainer: true);
            foreach (var (from, to) in way)
            {
                Assert.NotNull(state.PickTop(state.Containers[from]));
                Assert.True(state.PutSelected(state.Containers[to]).IsMove);
            }
            Assert.True(state.IsSolved, $"stage {stage.StageId}");
        }
    }
}
