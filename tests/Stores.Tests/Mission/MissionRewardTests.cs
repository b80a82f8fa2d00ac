namespace Ostra.Tests.Missions;

/// <summary>A finished mission pays once, whatever the connection does.</summary>
public sealed class MissionRewardTests : OnlineTest
{
    static MissionStore Store => MissionStore.Instance;
    static MissionItemDto Login => Store.DailyMissions.Single(mission => mission is { IsClaimable: true, IsActive: true });

    static void Open()
    {
        Store.Initialize();
    }

    [Theory]
    [InlineData("", Loss.None)]
    [InlineData("/api/afc", Loss.Request)]
    [InlineData("/api/afc", Loss.Answer)]
    [InlineData("/api/rvfc", Loss.Request)]
    [InlineData("/api/rvfc", Loss.Answer)]
    public void The_gems_of_a_mission_come_once_and_stay_claimable_until_then(string operation, Loss loss) => Play(async () =>
    {
        Open();
        var mission = Login;
        var gems = Wallet.TotalCoin.CurrentValue;
        Assert.Equal(ItemType.FreeCoin, mission.ItemDto.Type);
        Connection.Lose(operation, loss);

        var first = Store.ReceiveAsync(mission);
        Assert.Empty((await Store.ReceiveAsync(mission)).Items);   // a second tap
        Assert.Equal(loss == Loss.None, (await first).Failure is null);
        if (loss != Loss.None) Assert.True(Login.IsClaimable);
        await Store.ReceiveAllAsync(MissionCategory.Daily);
        await Store.ReceiveAllAsync(MissionCategory.Daily);
        await GameApi.Instance.FetchUserInformation();
        Assert.Equal(gems + mission.ItemDto.Amount, Wallet.TotalCoin.CurrentValue);

        Reload();
        Store.Refresh();
        Assert.DoesNotContain(Store.DailyMissions, line => line.IsClaimable);
    });

    [Fact]
    public void Watching_video_ads_completes_their_daily_mission_and_updates_the_list()
    {
        static MissionItemDto Film() => Store.DailyMissions.Single(mission => mission.RewardType == MissionRewardType.Video);
        Open();
        var waiting = Store.DailyReceivableCount.CurrentValue;
        var told = Hear(Store.MissionListChanged.Select(_ => (Film().IsClaimable, Store.DailyReceivableCount.CurrentValue)));
        for (var films = Film().MaxCount; films > 0; films--) Bus.Publish(new CountMissionActionAction(Film(), ""));
        Assert.Equal((true, waiting + 1), told.LastOrDefault());
        Reload();
        Store.Refresh();
        Assert.True(Film().IsClaimable);
    }

    [Fact]
    public void A_mission_is_rewarded_once_even_if_the_player_leaves_during_the_request() => Play(async () =>
    {
        Open();
        var request = Store.ReceiveAsync(Login);
        Assert.False(request.IsCompleted);
        Bus.Destroy();
        await request;
        Reload();
        Open();
        Assert.DoesNotContain(Store.DailyMissions, line => line.IsClaimable);
    });

    [Fact]
    public void Receiving_all_rewards_includes_missions_that_only_open_by_it() => Play(async () =>
    {
        Open();
        RecordStore.Instance.ChangeList(Player.PlayerMissionMainList.FindAll(row => row.MainMissionId <= 3), row => row.Progress = row.ProgressMax);
        Store.Refresh();
        var waiting = Store.MainMissions.Where(mission => mission.IsClaimable).ToList();
        var open = waiting.Count(mission => mission.IsActive);
        Assert.InRange(open, 1, waiting.Count - 1);

        var haul = await Store.ReceiveAllAsync(MissionCategory.Main);
        Assert.Equal((waiting.Count, null, 0), (haul.Items.Count, haul.Failure, Store.MainReceivableCount.CurrentValue));
    });

    /// <summary>Only rewards that are useless after the event are left out.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Completed_event_missions_are_rewarded_after_the_event(bool opensOneAfterTheOther) => Play(async () =>
    {
        Open();
        var run = Player.PlayerMissionLimitedList
            .First(row => row.MissionKey.StartsWith(MissionKeys.ClearMarathonStage, StringComparison.Ordinal)).LimitedMissionId;
        var done = Player.PlayerMissionLimitedList.FindAll(row => row.LimitedMissionId == run);
        RecordStore.Instance.ChangeList(done, row => row.Progress = row.ProgressMax);
        if (opensOneAfterTheOther)
            foreach (var (step, next) in done.Zip(done.Skip(1)))
                MissionAPI.GetLimitedMissionDetailEntity(next.LimitedMissionPatternIndex, next.PatternId, next.MissionTemplateId)!
                    .UnlockMissionDetailId = step.MissionDetailId;
        NowIs(MissionAPI.GetLimitedMissionEntities().Single(row => row.LimitedMissionId == run).EndDate);
        Pass(3600);
        await GameApi.Instance.FetchUserInformation();

        Store.Open(MissionCategory.Limited, 0);
        var haul = await Store.ReceiveCompletedAsync();
        Assert.Equal((done.Count, 1), (haul.Items.Count, Wallet.TicketCounts.GetValueOrDefault(1)));
    });

    [Fact]
    public void No_mission_gives_what_everybody_has_from_the_beginning() =>
        Assert.DoesNotContain(MissionAPI.GetMainMissionDetailEntities(), step =>
            (ItemType)step.ItemType is ItemType.Emblem or ItemType.HideoutBackGround or ItemType.AnotherCostume
            && Holdings.Of((ItemType)step.ItemType, step.ItemId) > 0);
}
