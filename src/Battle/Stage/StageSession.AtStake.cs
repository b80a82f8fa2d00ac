namespace Ostra.InGame;

// This part: the rewards that a clear would still bring.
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
        return StageRewardLines.Preview(kinds, RowsOf);

        // Leave out items for the collecting event if the player can't get more today: nobody should buy moves for them.
        IReadOnlyList<IStageRewardDetail> RowsOf(StageRewardKind kind) => [.. StageKind.Of(type).ListRewards(Setup.Key, kind)
            .Where(row => row.Type != (int)ItemType.CollectingItem || StageHost.Current.CanObtainCollectingItems)];
    }
}
