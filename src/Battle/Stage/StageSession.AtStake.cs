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
        return StageRewardLines.Preview(StageRewardLines.KindsLeft(best.ClearCount, best.HasRankReward || rank != ScoreRank.S, withTerm), kind => StageKind.Of(type).ListRewards(Setup.Key, kind));
    }
}
