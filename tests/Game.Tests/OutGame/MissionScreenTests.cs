using Ostra.OutGame.Header;
using Ostra.OutGame.Mission.View;
using Ostra.OutGame.UI.Popup;
using Ostra.Stores;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

public sealed class MissionScreenTests : GameTest
{
    static IEnumerable<MissionItemListCellView> Rows => Find<MissionItemListController>()!.VisibleCells;

    static void Enter()
    {
        EnterMap();
        TutorialAPI.SetCompleted(TutorialType.Mission, true);
        SceneNavigator.ChangeScene(new MissionSceneContext(MissionCategory.Daily, 0));
        WaitUntil("the missions are there", () => Find<MissionUIView>() is not null && Rows.Any());
        Loop.RunFor(2);
    }

    [Fact]
    public void A_claimed_mission_raises_the_gems_in_the_header_and_moves_to_the_end()
    {
        Enter();
        var mission = Rows.First().Mission!;
        Assert.True(mission.IsClaimable);
        var gems = CurrencyWalletStore.Instance.TotalCoin.CurrentValue;
        Tap<CommonButton>("_receiveButton");
        WaitUntil("the reward is told", () => Find<ReceivedItemPopup>() is not null);
        Loop.RunFor(2);
        var now = gems + mission.ItemDto.Amount;
        Assert.Equal(now, CurrencyWalletStore.Instance.TotalCoin.CurrentValue);
        Assert.Contains(Find<HeaderView>()!.Node.All<Text>(), text => text.Value == $"{now:N0}");
        Assert.DoesNotContain(Rows, line => line.Mission!.IsClaimable);
        Assert.True(MissionUIView.Order(MissionStore.Instance.DailyMissions).Last().IsReceived);
    }

    [Fact]
    public void All_rewards_that_are_due_can_be_collected_with_one_tap()
    {
        Enter();
        RecordStore.Instance.ChangeList([.. PlayerMissionAPI.GetDailyMissions().Take(3)], mission => mission.Progress = mission.ProgressMax);
        SceneNavigator.ChangeScene(new MissionSceneContext(MissionCategory.Daily, 0));
        WaitUntil("they are due", () => MissionStore.Instance.DailyMissions.Count(mission => mission.IsClaimable) > 1 && Rows.Any(row => row.Mission!.IsClaimable));
        Loop.RunFor(2);
        Tap<CommonButton>("_allReceiveButton");
        Popup<ReceivedItemPopup>();
        Assert.DoesNotContain(MissionStore.Instance.DailyMissions, mission => mission.IsClaimable);
        Assert.DoesNotContain(Rows, row => row.Mission!.IsClaimable);
    }

    [Fact]
    public void Rows_stand_straight_when_the_list_is_built_again_while_they_slide_in()
    {
        Enter();
        var list = Find<MissionItemListController>()!;
        MissionItemDto[] missions = [.. Rows.Select(row => row.Mission!)];
        list.Open(missions);
        Loop.RunFor(.33f);
        list.Open(missions, isNew: false);
        for (var i = 0; i < 5; i++, Loop.RunFor(.2f))
            Assert.All(Rows, row => Assert.Equal((0, 1), (row.Node.Find("row")!.Box!.Anchored.X, row.Get<CanvasGroup>()!.Alpha)));
    }

    [Fact]
    public void Back_closes_an_open_campaign_before_it_leaves_the_missions()
    {
        Enter();
        // The first week's missions leave when they are done: only what is seen is counted.
        RecordStore.Instance.ChangeList([.. PlayerMissionAPI.GetLimitedMissions().Where(mission => mission.LimitedMissionId == 1)],
            mission => (mission.Progress, mission.IsReceived) = (mission.ProgressMax, true));
        Tap(Find<MissionUIView>()!.Node.All<CommonToggle>().Last());
        Loop.RunFor(1);
        Assert.Equal($"0/{MissionStore.Instance.LimitedMissionHeaders.Where(campaign => campaign.LimitedMissionId != 1).Sum(campaign => campaign.MaxCount)}",
            Find<Text>("_receivedCountText")!.Value);
        Tap(Find<MissionLimitedListController>()!.Node.All<MissionLimitedListCellView>().First());
        Loop.RunFor(1);
        Assert.NotEmpty(Rows);
        Assert.Single(Rows.Select(row => row.Mission!.LimitedMissionId).Distinct());
        Tap<CommonButton>("_backButton");
        Loop.RunFor(1.1f);
        Assert.False(Find<MissionItemListController>() is { Node.IsActive: true });
        Tap<CommonButton>("_backButton");
        WaitForMap();
    }

    [Theory]
    [InlineData("2027-3-20 12:00:00")]
    [InlineData("2027-3-5 12:00:00", SceneNames.IdleEventTop)]
    public void The_button_of_an_event_mission_leads_to_its_event_while_that_is_open(string day, params string[] open)
    {
        Clock.Set(day);
        Restart();
        SkipFirstSteps();
        TutorialAPI.SetCompleted(TutorialType.Mission, true);
        Scenes.Load(SceneNames.OutGameMission);
        WaitUntil("the missions are there", () => Find<MissionUIView>() is not null && Rows.Any());
        string[] events = [SceneNames.MarathonEventMap, SceneNames.RaidEventTop, SceneNames.IdleEventTop];
        var missions = MissionStore.Instance.MainMissions.Where(mission => events.Contains(mission.DestScene));
        Find<MissionItemListController>()!.Open([.. missions.DistinctBy(mission => mission.DestScene)]);
        Loop.RunFor(1);
        Assert.Equal(events.Length, Rows.Count());
        var offered = Rows.Where(row => Challenge(row).IsInteractable).ToArray();
        Assert.Equal(open, offered.Select(row => row.Mission!.DestScene));
        if (offered is not [var row]) return;
        Tap(Challenge(row));
        ReachScene(open[0]);

        static Button Challenge(Component row) => row.Node.All<Button>().Single(button => button.Node.Name == "_challengeButton");
    }

    [Theory]
    [InlineData(false, false, "")]
    [InlineData(false, true, "~ Jan.1 08:00 (UTC-7)")]
    [InlineData(true, false, "Jan.1 08:00 (UTC-7) ~")]
    [InlineData(true, true, "Jan.1 08:00 ~ Jan.1 08:00 (UTC-7)")]
    public void A_period_shows_only_the_dates_that_are_set(bool hasStart, bool hasEnd, string term)
    {
        var date = new DateTime(2026, 1, 2);
        Assert.Equal(term, MissionUIView.FormatTerm(hasStart ? date : DateTime.MinValue, hasEnd ? date : DateTime.MaxValue));
    }
}
