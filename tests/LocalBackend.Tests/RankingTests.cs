using LocalBackend;

namespace LocalBackendTests;

public sealed class RankingTests
{
    [Fact]
    public void Ranks_stay_correct_after_random_score_changes()
    {
        var random = new Random(7);
        var scores = new Dictionary<string, (long Score, long At)>();
        var ranking = new Ranking([]);
        for (var time = 1; time <= 3_000; time++)
        {
            var player = $"p{random.Next(40)}";
            var score = random.Next(60);
            ranking.Set(player, score, new DateTime(time));
            if (!scores.TryGetValue(player, out var old) || old.Score != score) scores[player] = (score, time);
        }

        var expected = scores.OrderByDescending(entry => entry.Value.Score).ThenBy(entry => entry.Value.At).Select(entry => entry.Key).ToArray();

        Assert.Equal(expected, ranking.Places(1, 100).Select(place => place.PlayerId));
        Assert.Equal(Enumerable.Range(1, expected.Length), expected.Select(player => ranking.PlaceOf(player).Rank));
    }
}
