using Ostra.InGame;

namespace Ostra;

/// <summary>Stages of the home map.</summary>
sealed class NormalStages : StageKind
{
    public override void Enter(StageKey key) => MapAPI.RecordMapReached(key.StageId);
    public override IStageData? FindRow(StageKey key) => StageMasterAPI.GetMapStage(key.StageId);
    public override StageBest? FindBest(StageKey key) =>
        StageAPI.GetStage(key.StageId) is { } row ? new(row.ClearCount, row.ClearRank, row.Score, row.IsReceiveSRankReward) : null;
    public override void RecordClear(StageKey key, ScoreRank rank, long score, int? movesUsed = null) =>
        StageAPI.ClearStage(key.StageId, (int)rank, ToIntScore(score));
    public override IReadOnlyList<IStageRewardDetail> ListRewards(StageKey key, StageRewardKind kind) =>
        StageRewardMasterAPI.GetStageRewards(key.StageId, kind);
    public override IReadOnlyList<IStageRewardDetail> DrawRewards(StageKey key, StageRewardKind kind,
        (TrainingBoostKind Kind, int DropType) boost = default) =>
        StageRewardMasterAPI.DrawStageRewards(key.StageId, kind);
}
