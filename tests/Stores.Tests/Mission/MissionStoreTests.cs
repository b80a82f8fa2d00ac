namespace Ostra.Tests.Missions;

public sealed class MissionStoreTests : StoresTest
{
    static MissionStore Store => MissionStore.Instance;

    public MissionStoreTests() => Store.Initialize();

    [Fact]
    public void There_are_daily_missions_and_each_day_counts_as_one_login()
    {
        static int Row() => PlayerMissionAPI.GetActiveMainMissions()
            .Concat<IPlayerMissionRecord>(PlayerMissionAPI.GetActiveLimitedMissions()).Concat(PlayerMissionAPI.GetActiveDailyMissions())
            .Where(mission => mission.MissionKey.StartsWith(MissionKeys.AllLoginCount, StringComparison.Ordinal))
            .Select(mission => mission.Progress).DefaultIfEmpty(-1).Max();
        Assert.NotEmpty(Store.DailyMissions);
        Assert.Equal(1, StatusAPI.GetLoginCount());
        Store.Initialize();
        Assert.Equal(1, StatusAPI.GetLoginCount());
        var first = Row();
        Pass(24 * 3600);
        Store.Initialize();
        Assert.Equal(2, StatusAPI.GetLoginCount());
        Assert.True(Row() >= first);
    }

    [Fact]
    public void A_finished_mission_waits_for_its_reward_and_opens_the_next()
    {
        var mission = Store.MainMissions.First(line => line is { IsActive: true, IsClaimable: false }
            && Store.MainMissions.Any(next => next.UnlockMissionDetailId == line.MissionDetailId));
        var record = Player.PlayerMissionMainList.Find(row => row.MainMissionDetailId == mission.MissionDetailId);
        RecordStore.Instance.Change(record, row => row.Progress = row.ProgressMax);
        var before = Store.MainReceivableCount.CurrentValue;
        Store.Refresh();
        Assert.Equal(before + 1, Store.MainReceivableCount.CurrentValue);
        var next = Store.MainMissions.First(line => line.UnlockMissionDetailId == mission.MissionDetailId);
        Assert.False(next.IsActive);

        Bus.Publish(new ReceiveMissionAction(mission));
        Assert.True(Store.MainMissions.Single(line => line.MissionDetailId == next.MissionDetailId).IsActive);
        Assert.Equal(before, Store.MainReceivableCount.CurrentValue);
        Reload();                                            // the reward was never granted
        Store.Refresh();
        Assert.Equal(before + 1, Store.MainReceivableCount.CurrentValue);
        Bus.Publish(new ReceiveMissionAction(mission));
        Bus.Publish(new SaveMissionsAction(MissionCategory.Main));
        Reload();
        Store.Refresh();
        Assert.Equal(before, Store.MainReceivableCount.CurrentValue);
    }

    /// <summary>A campaign that comes again has the same steps, and the last one may still wait to be collected.</summary>
    [Fact]
    public void Each_raffle_has_new_missions_even_if_those_of_an_earlier_one_are_uncollected()
    {
        static bool IsRaffle(int id) => MissionAPI.GetLimitedMissionEntities().Single(each => each.LimitedMissionId == id).Title == "Raffle";
        PlayerMissionLimitedRecord[] Steps() => [.. PlayerMissionAPI.GetActiveLimitedMissions().Where(row => IsRaffle(row.LimitedMissionId))];
        var june = Steps();
        RecordStore.Instance.Change(june[0], row => row.Progress = row.ProgressMax);
        NowIs("2026-9-2 12:00:00");
        Store.Initialize();
        var september = Steps().Except(june).ToList();
        Assert.Equal(june.Select(row => row.MissionDetailId), september.Select(row => row.MissionDetailId));
        Assert.All(september, row => Assert.Equal(0, row.Progress));

        Store.Open(MissionCategory.Limited, 0);
        Bus.Publish(new RecordLimitedMissionReceiptAction(Assert.Single(Store.CompletedLimitedMissions)));
        Assert.Equal((true, false), (june[0].IsReceived, september[0].IsReceived));
    }

    [Fact]
    public void Each_daily_mission_that_is_done_counts_for_the_one_that_asks_for_several()
    {
        var missions = PlayerMissionAPI.GetActiveDailyMissions();
        var counter = missions.Single(row => row.MissionKey.Contains(MissionKeys.ClearMission));
        foreach (var row in missions.Where(row => row != counter && row.Progress < row.ProgressMax).Take(2).ToList())
        {
            var before = counter.Progress;
            RecordStore.Instance.Change(row, done => done.Progress = done.ProgressMax);
            Store.Refresh();
            Assert.Equal(before + 1, counter.Progress);
        }
    }

    [Fact]
    public void The_mission_badge_is_updated_as_soon_as_a_mission_is_completed()
    {
        var before = Store.TotalReceivableCount;
        PlayerMissionAPI.RaiseProgressTo(MissionKeys.PlayerLevel, 99);
        Loop.Step(.1f);
        Assert.True(Store.TotalReceivableCount > before);
    }

    [Fact]
    public void Stages_of_every_district_count_for_the_missions_of_the_Town_Run()
    {
        const int TownRun = 1;
        foreach (var district in MarathonMasterAPI.GetMarathonDetailEntities(TownRun, includeOutOfPeriod: true))
        {
            var road = MarathonMasterAPI.GetMapNodeEntities().First(node => node.MarathonDetailId == district.MarathonDetailId).MarathonStageId;
            var missions = Player.PlayerMissionLimitedList
                .FindAll(row => row.MissionKey.StartsWith(MissionKeys.ClearMarathonStage + ".", StringComparison.Ordinal));
            Assert.NotEmpty(missions);
            List<int> before = [.. missions.Select(row => row.Progress)];
            StageMissions.CountClear(new(new(StageType.Marathon, road, TownRun), IsBoss: false), InGame.ScoreRank.S, []);
            Assert.Equal(before.Select(count => count + 1), missions.Select(row => row.Progress));
        }
    }

    [Fact]
    public void Limited_missions_show_open_steps_and_count_waiting_rewards()
    {
        Assert.NotEmpty(Store.LimitedMissionHeaders);
        Assert.All(Store.LimitedMissions, mission => Assert.True(mission.IsActive && mission.Title != "" && mission.RewardName != ""));
        var open = Store.LimitedMissions.First(mission => !mission.IsClaimable);
        var record = Player.PlayerMissionLimitedList.Find(row => row.MissionDetailId == open.MissionDetailId);
        RecordStore.Instance.Change(record, row => row.Progress = row.ProgressMax);
        Store.Open(MissionCategory.Limited, open.LimitedMissionId);
        Assert.Equal(1, Store.LimitedReceivableCounts.CurrentValue[open.LimitedMissionId]);
        Assert.Equal(1, Store.LimitedMissionHeaders.Single(header => header.LimitedMissionId == open.LimitedMissionId).BadgeCount);
        Bus.Publish(new RecordLimitedMissionReceiptAction(Assert.Single(Store.CompletedLimitedMissions)));
        Assert.Empty(Store.LimitedReceivableCounts.CurrentValue);
    }

    [Fact]
    public void Rewards_of_an_ended_campaign_show_no_badge_but_can_still_be_received()
    {
        const int Ended = 999;
        var open = Store.LimitedMissions.First(mission => !mission.IsClaimable);
        var step = Player.PlayerMissionLimitedList.Find(row => row.MissionDetailId == open.MissionDetailId)!;
        RecordStore.Instance.Change(step, row => (row.LimitedMissionId, row.Progress) = (Ended, row.ProgressMax));
        Store.Refresh();
        Assert.Empty(Store.LimitedReceivableCounts.CurrentValue);
        Store.Open(MissionCategory.Daily, 0);
        Assert.Equal(Ended, Assert.Single(Store.CompletedLimitedMissions).LimitedMissionId);

        RecordStore.Instance.Change(step, row => row.IsReceived = true);
        Store.Open(MissionCategory.Daily, 0);
        Assert.DoesNotContain(PlayerMissionAPI.GetActiveLimitedMissions(), row => row.LimitedMissionId == Ended);
    }
}
