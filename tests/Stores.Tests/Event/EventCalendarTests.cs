using Ostra.InGame;

namespace Ostra.Tests.Events;

/// <summary>Checks that one event follows another for years.</summary>
public sealed class EventCalendarTests : OnlineTest
{
    const int Points = 5000;

    sealed record Run(EventKind Kind, int Id, DateTime Start, DateTime End, DateTime Closed, int MissionId, int BoxId = 0)
    {
        public StageKey FirstBattle => Kind switch
        {
            EventKind.Marathon => new(StageType.Marathon, Id * 100 + 1, Id),
            EventKind.Raid => new(StageType.Raid, Id * 100 + 1, Id, 1),
            _ => new(StageType.Idle, Id * 1000 + 20, Id),
        };
    }

    static IEnumerable<Run> Runs =>
    [
        .. from row in MarathonMasterAPI.GetMarathonEntities()
           select Make(EventKind.Marathon, row.MarathonId, row.StartDate, row.EndDate, row.ResultEndDate, row.BoxGachaId),
        .. from row in RaidMasterAPI.GetRaidBases()
           select Make(EventKind.Raid, row.RaidId, row.StartDate, row.EndDate, row.ResultEndDate, row.BoxGachaId),
        .. IdleEventAPI.GetEvents().Select(row => Make(EventKind.Idle, row.IdleId, row.StartDate, row.EndDate, row.ResultEndDate)),
    ];

    static Run Make(EventKind kind, int id, string start, string end, string closed, int boxId = 0) =>
        new(kind, id, TimeUtility.Parse(start), TimeUtility.Parse(end), TimeUtility.Parse(closed), 10_000 + id, boxId);

    static void NowIs(DateTime time) => NowIs(TimeUtility.FormatDate(time));

    static List<MissionItemDto> MissionsOf(Run run)
    {
        MissionStore.Instance.Initialize();
        return [.. MissionStore.Instance.LimitedMissions.Where(mission => mission.LimitedMissionId == run.MissionId)];
    }

    static async Task TakePart(Run run)
    {
        NowIs(run.Start.AddDays(1));
        Assert.NotEmpty(MissionsOf(run));
        EventPoints.Add(run.Kind, run.Id, Points, new(RewardRoute.StageClear));
        var stage = StageKind.Of(run.FirstBattle.Type);
        stage.Enter(run.FirstBattle);
        stage.RecordClear(run.FirstBattle, ScoreRank.S, 1000);
        string[] missions = [MissionKeys.ClearMarathonStage, MissionKeys.PlayRaidStage, MissionKeys.IdleUnlockStoryChart];
        foreach (var mission in missions) PlayerMissionAPI.AddProgressByKey(mission);
        Assert.Contains(MissionsOf(run), mission => mission.CurrentCount > 0);
        if (run.BoxId > 0) BoxGachaLapAPI.NextLap(run.BoxId);
        // Some events have a separate ranking for their second half.
        foreach (var day in new[] { run.Start.AddDays(1), run.End.AddDays(-1) })
        {
            NowIs(day);
            EventRankings.StoreScores(run.Kind, run.Id, 1000, 1000);
            await EventRankings.SendAsync(run.Kind, run.Id);
        }
    }

    /// <param name="months">How many months the player stays away.</param>
    [Theory]
    [InlineData(EventKind.Marathon, 0)]
    [InlineData(EventKind.Marathon, 7)]
    [InlineData(EventKind.Raid, 0)]
    [InlineData(EventKind.Raid, 7)]
    [InlineData(EventKind.Idle, 0)]
    [InlineData(EventKind.Idle, 7)]
    public void An_event_ends_with_its_rewards_and_the_next_one_begins_at_zero(EventKind kind, int months) => Play(async () =>
    {
        var run = Runs.First(run => run.Kind == kind && run.Id > 100 && run.MissionId > 0 && !IsEncore(run));
        // The player has only looked at it when the clock runs ahead, past its end.
        NowIs(run.Start.AddDays(1));
        EventPoints.Add(kind, run.Id, 1, new(RewardRoute.StageClear));
        NowIs(run.End.AddMonths(1));
        await RankingRewards.PayAsync();
        await TakePart(run);

        // The clock was ahead, and the run has yet to begin.
        NowIs(run.Start.AddDays(-1));
        await RankingRewards.PayAsync();
        Assert.Empty(GiftBoxAPI.GetReceivable());

        NowIs(run.End.AddDays(1).AddMonths(months));
        Restart();
        await Connect();
        Assert.Equal(months == 0, EventBanners.Get().Any(banner => banner.Kind == kind && banner.EventId == run.Id));
        await RankingRewards.PayAsync();
        await RankingRewards.PayAsync();
        Assert.Equal(RankingBoards.Of(kind, run.Id).Sum(board => board.RewardsOf(1).Count()), GiftBoxAPI.GetReceivable().Count);
        Assert.Equal(kind != EventKind.Idle, GiftBoxAPI.GetReceivable().Any(gift => gift.ItemType == (int)ItemType.FreeCoin));
        if (months == 0) Assert.True(EventPoints.TrySpend(kind, run.Id, 100));

        var next = Runs.First(other => other.Kind == kind && other.Start > TimeUtility.Now && !IsEncore(other));
        NowIs(next.Start.AddHours(1));
        var banner = Assert.Single(EventBanners.Get(), banner => banner.RemainingSeconds > 0);
        Assert.Equal((kind, next.Id), (banner.Kind, banner.EventId));
        Assert.Equal(0, EventPoints.Of(kind, next.Id).CurrentValue);
        Assert.Null(StageKind.Of(next.FirstBattle.Type).FindBest(next.FirstBattle));
        Assert.All(MissionsOf(next), mission => Assert.Equal(0, mission.CurrentCount));
        Assert.NotEmpty(MissionsOf(next));
        if (next.BoxId > 0) Assert.Equal(1, BoxGachaLapAPI.GetLap(next.BoxId));
    });

    [Theory]
    [InlineData(EventKind.Marathon)]
    [InlineData(EventKind.Raid)]
    [InlineData(EventKind.Idle)]
    public void An_event_is_new_until_its_opening_was_shown(EventKind kind)
    {
        var run = Runs.First(run => run.Kind == kind && !IsEncore(run));
        NowIs(run.Start.AddHours(1));
        RecordStore.Instance.Change(StatusAPI.GetStatus(), player => player.TutorialStatus = (int)TutorialStep.Complete);
        Assert.True(IsNew());
        RecordStore.Instance.Change(MarathonAPI.GetOrCreate(run.Id), player => player.IsShowOpening = kind == EventKind.Marathon);
        RecordStore.Instance.Change(RaidAPI.GetOrCreate(run.Id), player => player.IsShowOpening = kind == EventKind.Raid);
        RecordStore.Instance.Change(IdleAPI.GetOrCreate(run.Id), player => player.IsShowOpening = kind == EventKind.Idle);
        Assert.False(IsNew());

        bool IsNew() => EventBanners.Get().Single(banner => banner.Kind == kind && banner.EventId == run.Id).IsNew;
    }

    static bool IsEncore(Run run) => run.Kind == EventKind.Marathon && MarathonMasterAPI.GetMarathonEntity(run.Id)!.IsRevival;

    sealed record Term(DateTime Start, DateTime End);

    static IEnumerable<Term> TermsOf(Run run) => [new(run.Start, run.End), new(run.Start, run.Closed)];

    static IEnumerable<Term> TermsOf(LotteryEventEntity raffle)
    {
        var start = TimeUtility.Parse(raffle.DistributionStartDateTime);
        yield return new(start, TimeUtility.Parse(raffle.DistributionEndDateTime));
        yield return new(start, TimeUtility.Parse(raffle.PresentationEndDateTime));
    }

    [Fact]
    public void On_every_day_an_event_ends_soon_and_another_one_is_coming()
    {
        var soon = TimeSpan.FromDays(14);
        List<Term> terms = [.. Runs.SelectMany(TermsOf), .. DataContainers.Instance.Lottery.LotteryEventList!.SelectMany(TermsOf)];
        for (var day = new DateTime(2026, 12, 31, 16, 0, 0); day.Year < 2037; day = day.AddDays(1))
        {
            Assert.True(terms.Exists(term => term.Start <= day && day <= term.End && term.End <= day + soon),
                $"nothing ends soon on {day}");
            Assert.True(terms.Exists(term => day < term.Start && term.Start <= day.AddMonths(1)), $"nothing comes after {day}");
        }
    }
}
