using System.Globalization;

namespace Ostra;

/// <summary>One ranking of an event: of the best scores, or of all scores added up.</summary>
/// <param name="SourceId">The id of the event, or of the part of it that has its own ranking.</param>
/// <param name="Name">The event's name, followed by that of the part.</param>
/// <param name="Title">The heading above the ranking of a part; otherwise empty.</param>
/// <param name="LimitText">The highest score that is possible. Higher ones aren't sent.</param>
/// <param name="IsSettled">Whether the ranks are final.</param>
/// <param name="Rewards">In the order of the master data.</param>
public abstract record RankingBoard(EventKind Kind, int EventId, RankingType Type, int SourceId, string Name, string Title,
    string LimitText, bool IsSettled, IReadOnlyList<IRankReward> Rewards)
{
    /// <summary>The number by which the backend identifies the ranking.</summary>
    public int Number => SourceId * 10 + (Type == RankingType.HighScore ? 1 : 2);
    public bool IsPart => SourceId != EventId;
    public long Limit => long.Parse(LimitText, CultureInfo.InvariantCulture);

    /// <summary>Whether the player still has to receive the reward.</summary>
    public abstract bool IsRewardPending { get; }
    public abstract void MarkRewarded(bool isRewarded = true);
    /// <summary>Marks that the backend refuses to return the player's place, so that it isn't asked again.</summary>
    public abstract void MarkFailed();

    /// <summary>Returns the rewards for a rank: those of the first range that includes it.</summary>
    public IEnumerable<IRankReward> RewardsOf(int rank)
    {
        var brackets = Rewards.GroupBy(reward => reward.Score).Where(bracket => bracket.Key >= rank);
        return brackets.MinBy(bracket => bracket.Key) ?? Enumerable.Empty<IRankReward>();
    }

    /// <summary>Returns the index of a row's colour. After the first hundred ranks, the colour changes wherever the rewards do.</summary>
    public int ColorOf(int rank)
    {
        int[] borders = [.. Rewards.Select(reward => reward.Score).Where(last => last > 99).Distinct().Order()];
        return Math.Max(0, Array.FindIndex(borders, last => last >= rank));
    }
}

/// <param name="Marks">Returns the player's record, in which the reward is marked as received or failed.</param>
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
