using Ostra.InGame;

namespace Ostra;

/// <summary>Stages of the idle event. Clearing one moves the player on to the next stage, chapter or lap.</summary>
sealed class IdleStages : StageKind
{
    public override EventKind Event => EventKind.Idle;

    public override bool IsOpen(StageKey key) =>
        IdleEventAPI.GetEvent(key.EventId) is { IsMaintenance: false } && IdleEventAPI.GetEventState(key.EventId) == EventPhase.Open;
    public override IStageData? FindRow(StageKey key) => Level(key) as IStageData;
    public override StageBest? FindBest(StageKey key) =>
        IdleBattleStageAPI.Find(key.StageId, key.Level) is { } row
        ? new(row.ClearCount, row.ClearRank, row.Score, row.IsReceiveSRankReward) : null;

    public override void RecordClear(StageKey key, ScoreRank rank, long score, int? movesUsed = null)
    {
        IdleBattleStageAPI.RecordClear(key.StageId, key.Level, (int)rank, ToIntScore(score));
        IdleChapters.Advance(key.EventId, key.StageId, StageType.Idle, key.Level, movesUsed);
    }

    public override IReadOnlyList<IStageRewardDetail> ListRewards(StageKey key, StageRewardKind kind) =>
        FindRow(key) is { } stage ? StageRewardMasterAPI.GetIdleStageRewards(stage, kind) : [];
    public override IReadOnlyList<IStageRewardDetail> DrawRewards(StageKey key, StageRewardKind kind,
        (TrainingBoostKind Kind, int DropType) boost = default) =>
        StageRewardMasterAPI.DrawIdleStageRewards(key.StageId, kind, key.Level);

    /// <summary>Of the temporary rewards, idle stages give only items of the collecting event.</summary>
    public override bool GivesInTerm(ItemType item) => item == ItemType.CollectingItem;

    public override int ClearPoints(StageKey key, ScoreRank rank, long damage, float bonusRate) => Level(key) is { } stage
        ? CalcPoints(stage.BasePoint, IdleEventConstants.GetFloat($"bonus_rate_clear_rank_{rank}"), LevelBonusPercent(key), bonusRate) : 0;
    public override IReadOnlyList<int> ListLevels(StageKey key) =>
        [.. IdleStageLevelAPI.GetStageLevels(key.StageId).Select(row => row.StageLevel).Where(level => level > 0)];
    public override float LevelBonusPercent(StageKey key) => Boss(key)?.BonusRate ?? 0;
    public override int LevelBonusScore(StageKey key) => Boss(key)?.BonusScore ?? 0;
    public override (int Number, string Label) BossLevel(StageKey key) =>
        (key.Level, key.Level > 0 ? IdleEventTexts.GetText($"stage_level_label_{key.Level}") : "");
    public override int LimitedEditionId(StageKey key) => IdleEventAPI.GetEvent(key.EventId)?.LimitedEditionId ?? 0;

    static IdleBossLevelRateEntity? Boss(StageKey key) =>
        IdleStageAPI.GetStageValues().FirstOrDefault(row => row.BossLevel == key.Level);
    static IIdleBattleStageData? Level(StageKey key) => IdleStageLevelAPI.GetStageLevel(key.StageId, key.Level);
}
