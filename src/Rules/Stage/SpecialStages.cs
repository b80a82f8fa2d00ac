using Ostra.InGame;

namespace Ostra;

/// <summary>Stages of a series that is available for a limited time. They don't give the temporary rewards of other stages.</summary>
sealed class SpecialStages : StageKind
{
    public override bool IsOpen(StageKey key) => Series(key) is { } series && series.IsOpen();
    public override IStageData? FindRow(StageKey key) => SpecialStageMasterAPI.GetSpecialStage(key.StageId);
    public override StageBest? FindBest(StageKey key) =>
        SpecialStageDetailAPI.Find(key.StageId) is { } row ? new(row.ClearCount, row.ClearRank, row.Score, row.IsReceiveSRankReward) : null;
    public override void RecordClear(StageKey key, ScoreRank rank, long score, int? movesUsed = null) =>
        SpecialStageDetailAPI.RecordClear(key.StageId, (int)rank, ToIntScore(score));
    public override IReadOnlyList<IStageRewardDetail> ListRewards(StageKey key, StageRewardKind kind) =>
        kind == StageRewardKind.Term ? [] : StageRewardMasterAPI.GetSpecialStageRewards(key.StageId, kind);
    public override IReadOnlyList<IStageRewardDetail> DrawRewards(StageKey key, StageRewardKind kind,
        (TrainingBoostKind Kind, int DropType) boost = default) =>
        StageRewardMasterAPI.DrawSpecialStageRewards(key.StageId, kind);
    public override bool GivesInTerm(ItemType item) => false;
    public override int LimitedEditionId(StageKey key) => Series(key)?.LimitedEditionId ?? 0;

    static SpecialStageBaseEntity? Series(StageKey key) =>
        SpecialStageMasterAPI.GetSpecialStage(key.StageId) is { } stage ? SpecialStageMasterAPI.GetSpecialStageBase(stage.SpecialStageId) : null;
}
