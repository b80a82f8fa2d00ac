namespace LocalBackend;

/// <summary>What the scores of a ranking mean.</summary>
public enum RankingKind { BestScore, Total, FirstComers }

/// <summary>Which scores a ranking takes.</summary>
/// <param name="Until">When the event ends. From then on, simulated players score no more.</param>
/// <param name="CardsFrom">For `FirstComers`: when the first scratch card was sold.</param>
public sealed record RankingRule(RankingKind Kind, DateTime Until = default, DateTime CardsFrom = default)
{
    const long MaxBestScore = 2_000_000_000, MaxTotalScore = 900_000_000_000;

    // For a rare prize of a scratch card, the score is the time that was left until half a year after the first card, in units of 10 µs.
    const int MonthsOfCards = 6;
    const double ScorePerSecond = 100_000, MaxTransmissionSeconds = 60;

    public bool Accepts(long score, DateTime now) => score >= 0 && Kind switch
    {
        RankingKind.BestScore => score <= MaxBestScore,
        RankingKind.Total => score <= MaxTotalScore,
        _ => Math.Abs((CardsFrom.AddMonths(MonthsOfCards) - now).TotalSeconds - score / ScorePerSecond) <= MaxTransmissionSeconds,
    };
}
