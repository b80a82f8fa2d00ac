using Ostra.InGame;
using Ostra.InGame.Define.Parameter;

namespace Ostra;

/// <summary>Stages of a raid event. They also give points for damage.</summary>
sealed class RaidStages : StageKind
{
    public override EventKind Event => EventKind.Raid;

    public override bool IsOpen(StageKey key) => RaidMasterAPI.GetRaidBase(key.EventId) is { IsMaintenance: false }
        && RaidMasterAPI.GetPhase(key.EventId) == EventPhase.Open
        && RaidStageMasterAPI.IsStageOpenAt(key.StageId, TimeUtility.Now);
    public override IStageData? FindRow(StageKey key) => RaidStageMasterAPI.GetStageByRaidStageId(key.StageId);

    /// <summary>Draws one of the stage's boards for each battle.</summary>
    public override StageParameter BuildParameter(StageKey key) => RaidStageMasterAPI.GetStageByRaidStageId(key.StageId) is { } stage
        ? StageMasterAPI.BuildFromStageRow(stage, withEnemies: true, RaidStageMasterAPI.DrawPuzzlePatternAsset(stage.RaidStagePuzzlePatternId))
        : StageParameter.None;

    public override StageBest? FindBest(StageKey key) =>
        RaidStageAPI.Find(key.StageId) is { } row ? new(row.ClearCount, row.ClearRank, row.Score, row.IsReceiveSRankReward) : null;
    public override void RecordClear(StageKey key, ScoreRank rank, long score, int? movesUsed = null) =>
        RaidStageAPI.RecordClear(key.StageId, score, (int)rank);
    public override IReadOnlyList<IStageRewardDetail> ListRewards(StageKey key, StageRewardKind kind) =>
        StageRewardMasterAPI.GetRaidStageRewards(key.StageId, kind);

    /// <summary>
    /// Leaves out challenge tickets. Also leaves out a reward that every clear gives if there is a temporary reward of the same type.
    /// </summary>
    public override IReadOnlyList<StageRewardDto> PreviewRewards(StageKey key)
    {
        var best = FindBest(key) ?? default;
        var kinds = StageRewardLines.KindsLeft(best.ClearCount, best.HasRankReward, withTerm: true)
            .OrderByDescending(kind => kind.Priority());
        return StageRewardLines.Preview(kinds, kind => [.. ListRewards(key, kind).Where(row => row.Type != (int)ItemType.ChallengeTicket)]);
    }

    public override IReadOnlyList<IStageRewardDetail> DrawRewards(StageKey key, StageRewardKind kind,
        (TrainingBoostKind Kind, int DropType) boost = default) =>
        StageRewardMasterAPI.DrawRaidStageRewards(key.StageId, kind);
    public override bool GivesInTerm(ItemType item) => item != ItemType.ChallengeTicket;

    public override int ClearPoints(StageKey key, ScoreRank rank, long damage, float bonusRate) =>
        RaidStageMasterAPI.GetStageByRaidStageId(key.StageId) is { } stage ? RaidPoints.OfClear(stage, rank, damage, bonusRate).Total : 0;

    public override float ScoreRate(StageKey key) => 1 + EventBonusCalculator.RateOf(EventKind.Raid, key.EventId);
    public override int LimitedEditionId(StageKey key) => RaidMasterAPI.GetRaidBase(key.EventId)?.LimitedEditionId ?? 0;
}
