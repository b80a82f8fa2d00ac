namespace Ostra.Tests.Missions;

public sealed class MiniGameMissionStoreTests : StoresTest
{
    const int Nuts = 1;
    static MiniGameMissionStore Store => MiniGameMissionStore.Instance;

    public MiniGameMissionStoreTests()
    {
        Store.Open(Nuts);
    }

    [Fact]
    public void Playing_a_mini_game_advances_its_missions_and_each_reward_comes_once()
    {
        Assert.NotEmpty(Store.DailyMissions);
        Assert.Equal(0, Store.TotalClaimableCount);
        Bus.Publish(new TrackMiniGameMissionEventAction(new(MissionKeys.MiniGameClearStage, Nuts, Count: 1000)));
        Store.Reload();
        var mission = Store.MainMissions.First(line => line is { IsClaimable: true, IsActive: true });
        var waiting = Store.TotalClaimableCount;
        var changes = Hear(Store.MissionListChanged);
        Bus.Publish(new MarkMiniGameMissionShownAction(mission));
        Bus.Publish(new ReceiveMiniGameMissionRewardAction(mission, IsAll: false));
        Assert.Equal((MissionCategory.Main, waiting - 1), (changes.Single(), Store.TotalClaimableCount));
        Assert.All(Store.MainMissions.Where(line => line.UnlockMissionDetailId == mission.MissionDetailId), next => Assert.True(next.IsActive));

        Reload();
        Store.Initialize(Nuts);
        Assert.Equal(waiting - 1, Store.TotalClaimableCount);
        Assert.False(Store.MainMissions.Single(line => line.MissionDetailId == mission.MissionDetailId).IsNew);
    }

    [Fact]
    public void A_round_that_ends_after_midnight_counts_for_the_new_day()
    {
        Pass(TimeUtility.SecondsUntilNextDayChange(TimeUtility.NowSeconds) + 1);
        Bus.Publish(new TrackMiniGameMissionEventAction(new(MissionKeys.MiniGameClearStage, Nuts, Count: 1000)));
        Store.Open(Nuts);
        Assert.Contains(Store.DailyMissions, line => line.IsClaimable);
    }

    [Fact]
    public void A_mini_game_that_cannot_be_played_reports_the_reason()
    {
        var headers = Hear(Store.HeaderShown);
        var reasons = Hear(Store.Unavailable);
        Bus.Publish(new InitializeMiniGameMissionAction(MissionCategory.Main));
        Assert.Equal((MiniGameType.Nuts, MissionCategory.Main), (headers.Single().MiniGameType, headers.Single().Category));
        Store.Initialize(0);
        Bus.Publish(new InitializeMiniGameMissionAction(MissionCategory.Main));
        Assert.Equal([MiniGameUnavailableReason.NonTargetBaseData], reasons);
    }
}
