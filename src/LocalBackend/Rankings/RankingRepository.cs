namespace LocalBackend;

/// <summary>The rankings of all events.</summary>
public sealed class RankingRepository(StateFile state, PlayerRepository players, RankingRules rules)
{
    static readonly TimeSpan SimulationInterval = TimeSpan.FromMinutes(10);

    readonly Dictionary<int, Ranking> _rankings = [];
    readonly Dictionary<int, DateTime> _simulatedAt = [];

    public sealed record Score(int EventId, string PlayerId, long Value, DateTime At);

    public Ranking Of(int eventId, DateTime now)
    {
        if (!_rankings.TryGetValue(eventId, out var ranking))
        {
            ranking = new Ranking(state.Load<Score>(KeyPrefix(eventId)).Select(score => (score.PlayerId, score.Value, score.At)));
            _rankings[eventId] = ranking;
        }
        if (rules.Find(eventId) is { } rule && now - _simulatedAt.GetValueOrDefault(eventId) >= SimulationInterval)
        {
            _simulatedAt[eventId] = now;
            if (rule.Kind == RankingKind.FirstComers) SimulateFirstPrize(eventId, ranking, rule.CardsFrom, now);
            else SimulateScores(eventId, ranking, now < rule.Until ? now : rule.Until, isTotal: rule.Kind == RankingKind.Total);
        }
        return ranking;
    }

    public void Set(int eventId, Player player, long score, DateTime now)
    {
        Of(eventId, now).Set(player.Id, score, now);
        state.Put(KeyPrefix(eventId) + player.Id, new Score(eventId, player.Id, score, now));
    }

    public void Remove(Player player)
    {
        foreach (var ranking in _rankings.Values) ranking.Remove(player.Id);
        state.RemoveAll(key => key.StartsWith("score/", StringComparison.Ordinal) && key.EndsWith($"/{player.Id}", StringComparison.Ordinal));
    }

    /// <summary>
    /// Calculates the scores of simulated players from the teams that they had when the event began: a battle brings about 50 to 110
    /// times the team's power, multiplied by a bonus that grows with the player's level. Each player takes part for some days or
    /// weeks, at most until the event is over. The backend takes the first use of an event's ranking for the event's beginning.
    /// </summary>
    void SimulateScores(int eventId, Ranking ranking, DateTime until, bool isTotal)
    {
        var began = BeganAt(eventId, until);
        var days = (until - began).TotalDays;
        foreach (var player in players.Simulated)
        {
            var random = SimulatedPlayers.RandomFor(player.Id, eventId);
            if (random.Next(4) == 0)
            {
                continue;   // not everybody cares for every event
            }
            var daysPlayed = Math.Min(days + random.NextDouble() * 3, random.Next(4, 22));
            var battles = 1 + (long)(daysPlayed * random.Next(1, 9));
            var bonus = 150 + 3 * Math.Min(player.Career!.LevelOn(began), 40);
            var usual = player.Career.PowerOn(began) * (50L + random.Next(60)) * bonus / 100;
            var best = usual + usual * Math.Min(battles, 60) / 100;
            ranking.Set(player.Id, isTotal ? usual * battles : best, until);
        }
    }

    /// <summary>Lets a simulated player win the rare prize in the second week. The sooner a card was scratched, the higher its score.</summary>
    void SimulateFirstPrize(int eventId, Ranking ranking, DateTime cardsFrom, DateTime now)
    {
        var random = new Random(eventId);
        var at = cardsFrom.AddDays(7 + 5 * random.NextDouble());
        if (now < at || players.Simulated.Count == 0) return;
        var winner = players.Simulated[random.Next(players.Simulated.Count)];
        ranking.Set(winner.Id, (long)(cardsFrom.AddMonths(6) - at).TotalSeconds * 100_000, at);
    }

    DateTime BeganAt(int eventId, DateTime now)
    {
        var key = $"event/{eventId}/";
        // Ignore a date in the future: it was saved while the clock was wrong.
        if (state.Load<DateTime>(key) is [var began] && began <= now) return began;
        state.Put(key, now);
        return now;
    }

    static string KeyPrefix(int eventId) => $"score/{eventId}/";
}
