namespace Ostra.Tests.Events;

public sealed class EventRankingTests : OnlineTest
{
    const int Raid = 2, Total = Raid * 10 + 2, Best = Raid * 10 + 1;
    const string Join = "/api/grbrg", Send = "/api/grbsds", OwnPlace = "/api/grbgrwo";

    public override void Dispose()
    {
        // All tests share the rows of the master data.
        RaidMasterAPI.GetRaidBase(Raid)!.IsSplitRanking = false;
        base.Dispose();
    }

    static async Task<long> Score(int ranking) => (await GameApi.Instance.FetchRankingUserInformation(ranking)).Score;

    static Task Fight(long score)
    {
        EventRankings.StoreScores(EventKind.Raid, Raid, score, score);
        return EventRankings.SendAsync(EventKind.Raid, Raid);
    }

    [Theory]
    [InlineData("", Loss.None)]
    [InlineData(Join, Loss.Answer)]
    [InlineData(Send, Loss.Request)]
    [InlineData(Send, Loss.Answer)]
    [InlineData(OwnPlace, Loss.Request)]
    public void Each_score_counts_once_even_if_a_request_or_an_answer_is_lost(string path, Loss loss) => Play(async () =>
    {
        RaidAPI.GetOrCreate(Raid);
        EventRankings.StoreScores(EventKind.Raid, Raid, 300, 300);
        // The best score goes first, so it would be the one that gets lost.
        if (path == Send) EventPoolScoreAPI.MarkSent(EventPoolScoreAPI.GetUnsent(Best));
        Connection.Lose(path, loss);
        await EventRankings.SendAsync(EventKind.Raid, Raid);
        Restart();
        await Connect();
        await Fight(200);
        Connection.Lose(Send, Loss.Request);
        await Fight(100);
        // The total includes the score that is still to be sent.
        Assert.Equal(600, EventRankings.TotalOf(EventKind.Raid, Raid));
        await EventRankings.SendAsync(EventKind.Raid, Raid);
        Assert.Equal((600, path == Send ? 200 : 300), (await Score(Total), await Score(Best)));
        AccountAPI.SetCredentials("the next player of this device", "");
        Assert.Null(EventRankings.TotalOf(EventKind.Raid, Raid));
    });

    [Fact]
    public void An_impossible_score_is_not_sent_as_the_best_one() => Play(async () =>
    {
        RaidAPI.GetOrCreate(Raid);
        await Fight(500);
        await Fight(3_000_000_000);
        Assert.Equal((500, 3_000_000_500), (await Score(Best), await Score(Total)));
    });

    [Theory]
    [InlineData(EventKind.Raid, Raid, "2027-1-3 12:00:00")]
    [InlineData(EventKind.Marathon, 1, "2027-1-17 12:00:00")]
    public void A_rank_is_rewarded_once_after_the_event_has_ended(EventKind kind, int id, string end) => Play(async () =>
    {
        if (kind == EventKind.Raid) RaidAPI.GetOrCreate(id);
        else MarathonAPI.GetOrCreate(id);
        EventRankings.StoreScores(kind, id, 500, 500);
        await EventRankings.SendAsync(kind, id);
        await RankingRewards.PayAsync();
        Assert.Empty(GiftBoxAPI.GetReceivable());

        NowIs(end);
        Connection.Lose(OwnPlace, Loss.Answer);
        await Assert.ThrowsAsync<BackendErrorException>(() => RankingRewards.PayAsync());
        await Task.WhenAll(RankingRewards.PayAsync(), RankingRewards.PayAsync());
        Restart();
        await Connect();
        await RankingRewards.PayAsync();
        var board = RankingBoards.Of(kind, id)[0];
        Assert.Equal(RankingBoards.Of(kind, id).Sum(ranking => ranking.RewardsOf(1).Count()), GiftBoxAPI.GetReceivable().Count);
        Assert.Equal(3, board.RewardsOf(3).First().Score);
        Assert.Empty(board.RewardsOf(1_000_000));
    });

    [Fact]
    public void A_rank_is_rewarded_only_after_all_scores_of_the_player_were_sent() => Play(async () =>
    {
        RaidAPI.GetOrCreate(Raid);
        EventRankings.StoreScores(EventKind.Raid, Raid, 500, 500);
        NowIs("2027-1-3 12:00:00");
        Connection.Lose(Send, Loss.Request);   // the best score, which goes first
        await RankingRewards.PayAsync();
        Assert.Equal([false, true], RankingBoards.Of(EventKind.Raid, Raid).Select(board => !board.IsRewardPending));
        await RankingRewards.PayAsync();
        Assert.Equal(500, await Score(Best));
        Assert.Equal(RankingBoards.Of(EventKind.Raid, Raid).Sum(ranking => ranking.RewardsOf(1).Count()), GiftBoxAPI.GetReceivable().Count);
    });

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Only_players_who_took_part_get_a_ranking_reward_even_without_a_score(bool fights) => Play(async () =>
    {
        RaidAPI.GetOrCreate(Raid);
        var boards = RankingBoards.Current(EventKind.Raid, Raid);
        foreach (var board in boards) Assert.Equal(0, (await EventRankings.LoadAsync(board, RankingScope.Top100)).Mine.Rank);
        if (fights) EventRankings.Enter(EventKind.Raid, Raid);
        NowIs("2027-1-3 12:00:00");
        await RankingRewards.PayAsync();
        Assert.Equal(fights ? boards.Sum(board => board.RewardsOf(1).Count()) : 0, GiftBoxAPI.GetReceivable().Count);
        Connection.IsDown = true;
        await RankingRewards.PayAsync();
    });

    [Fact]
    public void The_parts_of_a_split_event_are_ranked_and_rewarded_separately() => Play(async () =>
    {
        var raid = RaidMasterAPI.GetRaidBase(Raid)!;
        raid.IsSplitRanking = true;
        DataContainers.Instance.Raid.RaidDetailList =
        [
            new() { Id = 1, RaidDetailId = 21, StartDate = "2026-6-1 0:00:00", EndDate = "2026-6-20 0:00:00", Name = " Quay" },
            new() { Id = 2, RaidDetailId = 22, StartDate = "2026-6-20 0:00:00", EndDate = raid.EndDate, Name = " Dock" },
        ];
        RaidAPI.GetOrCreate(Raid);
        await Fight(500);
        NowIs("2026-6-21 12:00:00");
        await Fight(70);
        Assert.Equal((500, 70), (await Score(212), await Score(222)));
        await RankingRewards.PayAsync();
        var gifts = GiftBoxAPI.GetReceivable();
        Assert.NotEmpty(gifts);
        Assert.All(gifts, gift => Assert.StartsWith("RaidEventSplitTotalScoreRankReward.21.", gift.RouteId));
    });

    [Fact]
    public void The_ranking_shows_the_players_own_row() => Play(async () =>
    {
        RaidAPI.GetOrCreate(Raid);
        await Fight(500);
        foreach (var board in RankingBoards.Current(EventKind.Raid, Raid))
            foreach (var scope in Enum.GetValues<RankingScope>())
            {
                var (_, _, rows, mine) = await EventRankings.LoadAsync(board, scope);
                Assert.Equal((1, 500, true), (mine.Rank, mine.Score, Assert.Single(rows).IsMe));
            }
        var best = RankingBoards.Current(EventKind.Raid, Raid)[0];
        Assert.Equal(best.Rewards.Count, EventRankings.RewardRows(best).Sum(row => row.Rewards.Count));
    });
}
