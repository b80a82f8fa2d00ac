namespace Ostra.InGame;

// What a clear would still bring.
public sealed partial class StageSession
{
    /// <summary>The rewards that the player misses by giving up now; events show none.</summary>
    public IReadOnlyList<StageRewardDto> RewardsAtStake(ScoreRank rank)
    {
        var type = Setup.StageType;
        if (type is not (StageType.Normal or StageType.Training or StageType.Special)) return [];
        var best = FindBest() ?? default;
        var withTerm = type == StageType.Training || type == StageType.Normal && StatusAPI.IsTutorialFinished();
        var kinds = StageRewardLines.KindsLeft(best.ClearCount, best.HasRankReward || rank != ScoreRank.S, withTerm);
        // Training has many rows of one kind of thing.
        return type == StageType.Training ? StageRewardLines.Preview(kinds, RowsOf) : StageRewardLines.All(kinds, RowsOf);

        IReadOnlyList<IStageRewardDetail> RowsOf(StageRewardKind kind) => StageKind.Of(type).ListRewards(Setup.Key, kind);
    }
}
