/*
 * Checks rankings on two levels: the Ranking class alone against a simple model that is sorted
 * from scratch, and the ranking calls of KestruneClient against a running backend. The client
 * tests join a player first, then register for a ranking, since reading one's own entry before
 * that is refused. Two of them restart the backend to see what survives.
 */
using Kestrune;
using LocalBackend;

namespace LocalBackendTests;

public sealed class RankingTests : BackendTest
{
    [Fact]
    public void Ranks_stay_correct_after_random_score_changes()
    {
        // The fixed seed repeats the same changes on each run. With 40 players and scores from 0
        // to 59, ties are common.
        var random = new Random(7);
        var scores = new Dictionary<string, (long Score, long At)>();
        var ranking = new Ranking([]);
        for (var time = 1; time <= 3_000; time++)
        {
            var player = $"p{random.Next(40)}";
            var score = random.Next(60);
            ranking.Set(player, score, new DateTime(time));
            // The time moves only when the score changes. A player who gets 30 at time 5 and 30
            // again at time 9 keeps 5, and so stays ahead of one who reached 30 at time 7.
            if (!scores.TryGetValue(player, out var old) || old.Score != score) scores[player] = (score, time);
        }

        var expected = scores.OrderByDescending(entry => entry.Value.Score).ThenBy(entry => entry.Value.At).Select(entry => entry.Key).ToArray();

        Assert.Equal(expected, ranking.Places(1, 100).Select(place => place.PlayerId));
        Assert.Equal(Enumerable.Range(1, expected.Length), expected.Select(player => ranking.PlaceOf(player).Rank));
    }

    [Fact]
    public async Task Ranking_scores_are_never_negative_after_the_clock_was_ahead()
    {
        const int totals = 22;
        var (me, _) = await Join();
        Clock.Pass(TimeSpan.FromDays(30));
        await KestruneClient.RegisterRanking(new(totals));
        // The registration now lies 30 days in the future, so a score computed from the time
        // passed since then could drop below zero.
        Clock.Pass(TimeSpan.FromDays(-30));
        Restart();
        await Return(me);

        var ranked = (await KestruneClient.FetchRankingUserList(new(totals, 1, 1_000))).RankingUserList;
        Assert.All(ranked, player => Assert.True(player.Score >= 0, $"{player.Nickname} has {player.Score}"));
    }

    [Fact]
    public async Task A_ranking_takes_the_best_score_and_shows_the_ranks_around_it()
    {
        const int bestScores = 11;
        var (_, id) = await Join();
        Assert.Equal(ErrorType.RankingNotRegistedUserError, await Refused(() => KestruneClient.FetchRankingUserInformation(new(bestScores))));
        await KestruneClient.RegisterRanking(new(bestScores));
        Assert.Equal(ErrorType.RankingRegistAlreadyRegistedError, await Refused(() => KestruneClient.RegisterRanking(new(bestScores))));
        await KestruneClient.SendRankingScore(new SendRankingScoreRequest(bestScores, 1_000_000));
        // The lower score is accepted but must not replace the million, as the check of mine.Score
        // shows.
        await KestruneClient.SendRankingScore(new SendRankingScoreRequest(bestScores, 500));
        var endless = new SendRankingScoreRequest(bestScores, long.MaxValue);
        Assert.Equal(ErrorType.RankingSendScoreInvalidScoreError, await Refused(() => KestruneClient.SendRankingScore(endless)));

        var mine = await KestruneClient.FetchRankingUserInformation(new(bestScores));
        // Needs somebody ranked above and below the player, so the million must not come first or
        // last. The player's own row is then the middle one, around[1].
        var around = (await KestruneClient.FetchRankingUserList(new(bestScores, mine.Rank - 1, mine.Rank + 1))).RankingUserList;

        Assert.Equal(1_000_000, mine.Score);
        Assert.InRange(mine.RankingUserCount, 150, 400);
        Assert.Equal([mine.Rank - 1, mine.Rank, mine.Rank + 1], around.Select(row => row.Rank));
        Assert.Equal(id, around[1].UserSubId);
        Assert.Equal(around.Select(row => row.Score).OrderDescending(), around.Select(row => row.Score));
        Assert.Equal(id, Assert.Single((await KestruneClient.FetchRankingFriendList(new(bestScores))).RankingUserList).UserSubId);
        // The range is refused because it starts at rank 10 and ends at rank 1.
        Assert.Equal(ErrorType.RankingInvalidatedPageIndexError, await Refused(() => KestruneClient.FetchRankingUserList(new(bestScores, 10, 1))));
        Restart();
        Assert.Equal(1_000_000, Backend.Data.Rankings.Of(bestScores, Clock.GetUtcNow().UtcDateTime).ScoreOf(id));
    }
}
