using Ostra.InGame;

namespace Ostra;

/// <summary>Stages of a marathon event. Its bosses have several levels.</summary>
sealed class MarathonStages : StageKind
{
    public override EventKind Event => EventKind.Marathon;

    public override bool IsOpen(StageKey key) =>
        MarathonMasterAPI.GetMarathonEntity(key.EventId) is { IsMaintenance: false }
        && MarathonMasterAPI.GetTermState(key.EventId) == EventPhase.Open;
    public override void Enter(StageKey key) => Store.InTransaction(() =>
    {
        // If the player has moved on to another district, the map no longer shows the effect for a first clear in the old one.
        if (DistrictOf(key.EventId, MarathonAPI.Find(key.EventId)?.StayMarathonStageId ?? 0) != DistrictOf(key.EventId, key.StageId))
            MarathonAPI.SetFirstClearStage(key.EventId, false);
        MarathonAPI.SetStayStage(key.EventId, key.StageId);
    });
    public override IStageData? FindRow(StageKey key) => MarathonStageMasterAPI.GetStageEntity(key.EventId, key.StageId, key.Level);
    public override StageBest? FindBest(StageKey key) =>
        MarathonStageAPI.FindLevel(key.EventId, key.StageId, key.Level) is { } row
            ? new(row.ClearCount, row.ClearRank, row.Score, row.IsReceiveSRankReward) : null;
    public override void RecordClear(StageKey key, ScoreRank rank, long score, int? movesUsed = null) => Store.InTransaction(() =>
    {
        MarathonStageAPI.RecordClear(key.EventId, key.StageId, key.Level, (int)rank, ToIntScore(score));
        MarathonStageAPI.UnlockNextLevel(key.EventId, key.StageId, key.Level);
    });
    public override IReadOnlyList<IStageRewardDetail> ListRewards(StageKey key, StageRewardKind kind) =>
        StageRewardMasterAPI.GetMarathonStageRewards(key.StageId, key.Level, kind);
    public override IReadOnlyList<IStageRewardDetail> DrawRewards(StageKey key, StageRewardKind kind,
        (TrainingBoostKind Kind, int DropType) boost = default) =>
        StageRewardMasterAPI.DrawMarathonStageRewards(key.StageId, kind, key.Level);

    public override int ClearPoints(StageKey key, ScoreRank rank, long damage, float bonusRate) => FindRow(key) is MarathonStageEntity stage
        ? CalcPoints(stage.BasePoint, MarathonEventConstants.GetFloat($"bonus_rate_clear_rank_{rank}"), LevelBonusPercent(key), bonusRate) : 0;
    public override float ScoreRate(StageKey key) => 1 + EventBonusCalculator.RateOf(EventKind.Marathon, key.EventId);
    public override long ClearBonusScore(StageKey key) => Boss(key)?.BonusScore ?? 0;
    public override IReadOnlyList<int> ListLevels(StageKey key) =>
        [.. MarathonStageMasterAPI.GetStageLevels(key.EventId, key.StageId).Select(row => row.StageLevel).Where(level => level > 0)];
    /// <summary>Each victory unlocks the next level.</summary>
    public override int HighestLevel(StageKey key) => MarathonStageAPI.FindHighestLevel(key.EventId, key.StageId)?.StageLevel ?? 0;
    public override float LevelBonusPercent(StageKey key) => Boss(key)?.BonusRate ?? 0;
    public override (int Number, string Label) BossLevel(StageKey key) => (key.Level, "");
    public override int LimitedEditionId(StageKey key) => DistrictOf(key.EventId, key.StageId)?.LimitedEditionId ?? 0;

    static MarathonDetailEntity? DistrictOf(int runId, int stageId) => MarathonMasterAPI.GetMarathonDetailEntityOfStage(runId, stageId);

    static MarathonBossLevelRateEntity? Boss(StageKey key) =>
        MarathonStageMasterAPI.GetBossBonusEntities().FirstOrDefault(row => row.BossLevel == key.Level);
}
