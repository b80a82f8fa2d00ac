using Kestrune;

namespace Bench;

/// <summary>Sends a new score to a ranking of 100,000 players, then reads the player's own rank and the first hundred.</summary>
public sealed class LargeRanking : ICase
{
    const int EventId = 11;

    public string Name => "ranking of 100,000";
    public double Budget => 5;

    public async Task<double> MeasureAsync()
    {
        using var bench = new BackendBench();
        await bench.JoinAsync();
        await KestruneClient.RegisterRanking(new(EventId));
        var now = bench.Backend.Data.Clock.Now;
        var ranking = bench.Backend.Data.Rankings.Of(EventId, now);
        for (var score = 100_000; score > 0; score--)
            ranking.Set(bench.Backend.Data.Players.Register(now, Guid.NewGuid().ToString("N"), "").Id, score * 10L, now);
        var mine = 0L;
        return await Median.OfAsync(600, async () =>
        {
            await KestruneClient.SendRankingScore(new SendRankingScoreRequest(EventId, mine += 4_900));
            await KestruneClient.FetchRankingUserInformation(new(EventId));
            await KestruneClient.FetchRankingUserList(new(EventId, 1, 100));
        });
    }
}
