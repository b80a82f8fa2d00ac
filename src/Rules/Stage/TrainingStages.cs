/*
 * Serves training stages through the common StageKind calls. It holds no state: each method passes
 * key.StageId on to the API that owns the master rows, the player's records or the rewards.
 */
using Ostra.InGame;

namespace Ostra;

/// <summary>Stages that give material for upgrades. With a boost, they give more.</summary>
sealed class TrainingStages : StageKind
{
    public override IStageData? FindRow(StageKey key) => TrainingStageMasterAPI.GetAnyTrainingStage(key.StageId);
    /// <summary>
    /// Null means that the player has no record row for this stage.
    /// </summary>
    public override StageBest? FindBest(StageKey key) =>
        TrainingStageDetailAPI.Get(key.StageId) is { } row ? new(row.ClearCount, row.ClearRank, row.Score, row.IsReceiveSRankReward) : null;
    /// <summary>
    /// movesUsed isn't passed on, so training records keep no move count from here.
    /// </summary>
    public override void RecordClear(StageKey key, ScoreRank rank, long score, int? movesUsed = null) =>
        TrainingStageDetailAPI.Clear(key.StageId, (int)rank, ToIntScore(score));
    public override IReadOnlyList<IStageRewardDetail> ListRewards(StageKey key, StageRewardKind kind) =>
        StageRewardMasterAPI.GetTrainingStageRewards(key.StageId, kind);
    public override IReadOnlyList<IStageRewardDetail> DrawRewards(StageKey key, StageRewardKind kind,
        (TrainingBoostKind Kind, int DropType) boost = default) =>
        StageRewardMasterAPI.DrawTrainingStageRewards(key.StageId, kind, boost.Kind, boost.DropType);
}
