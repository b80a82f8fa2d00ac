using System.Globalization;

namespace Ostra;

/// <summary>One ranking of an event: of the best scores, or of all scores added up.</summary>
/// <param name="SourceId">The event, or the part of it that is ranked by itself; 0 as the part for none.</param>
/// <param name="Name">Of the event, with that of the part.</param>
/// <param name="Title">What stands above the ranking of a part; else empty.</param>
/// <param name="LimitText">More than this nobody can have played.</param>
/// <param name="IsSettled">Nobody's place changes any more.</param>
/// <param name="Rewards">In the order of the master data.</param>
public abstract record RankingBoard(EventKind Kind, int EventId, RankingType Type, int SourceId, string Name, string Title,
    string LimitText, bool IsSettled, IReadOnlyList<IRankReward> Rewards)
{
    /// <summary>Under which the backend keeps it.</summary>
    public int Number => SourceId * 10 + (Type == RankingType.HighScore ? 1 : 2);
    public bool IsPart => SourceId != EventId;
    public long Limit => long.Parse(LimitText, CultureInfo.InvariantCulture);

    /// <summary>The reward is still to come.</summary>
    public abstract bool IsRewardPending { get; }
    public abstract void MarkRewarded(bool isRewarded = true);
    /// <summary>The backend refuses to tell the place; it isn't asked again.</summary>
    public abstract void MarkFailed();

    /// <summary>The rewards of a place: those of the first bracket that reaches so far.</summary>
    public IEnumerable<IRankReward> RewardsOf(int rank) =>
        Rewards.GroupBy(reward => reward.Score).Where(bracket => bracket.Key >= rank).MinBy(bracket => bracket.Key)
        ?? Enumerable.Empty<IRankReward>();

    /// <summary>Rows of a ranking take turns in colour where the rewards change, behind the first hundred.</summary>
    public int ColorOf(int rank)
    {
        int[] borders = [.. Rewards.Select(reward => reward.Score).Where(last => last > 99).Distinct().Order()];
        return Math.Max(0, Array.FindIndex(borders, last => last >= rank));
    }
}

/// <param name="Marks">The player's row with the marks of this ranking.</param>
sealed record RankingBoard<T>(EventKind Kind, int EventId, RankingType Type, int SourceId, string Name, string Title, string LimitText,
    bool IsSettled, IReadOnlyList<IRankReward> Rewards,
    Func<T?> Marks) : RankingBoard(Kind, EventId, Type, SourceId, Name, Title, LimitText, IsSettled, Rewards) where T : class, IRecord, ITotalRankMarks
{
    public override bool IsRewardPending => Marks() switch
    {
        null => false,
        IRankMarks best when Type == RankingType.HighScore =>
            !best.IsReceiveHighScoreRankReward && !best.IsFailHighScoreRankingUserInformation,
        var total => !total.IsReceiveTotalScoreRankReward && !total.IsFailTotalScoreRankingUserInformation,
    };

    public override void MarkRewarded(bool isRewarded = true) => Store.Change(Marks(), row =>
    {
        if (Type == RankingType.HighScore && row is IRankMarks best) best.IsReceiveHighScoreRankReward = isRewarded;
        else row.IsReceiveTotalScoreRankReward = isRewarded;
    });

    public override void MarkFailed() => Store.Change(Marks(), row =>
    {
        if (Type == RankingType.HighScore && row is IRankMarks best) best.IsFailHighScoreRankingUserInformation = true;
        else row.IsFailTotalScoreRankingUserInformation = true;
    });
}
