using Ostra.Data;
using Shared.Extension;
using Shared.Utility;

namespace Ostra.Stores;

/// <summary>The night ride that is on, as far as its battles need it: what a cleared stage is worth.</summary>
public sealed partial class IdleEventModel : LazySingleton<IdleEventModel>
{
    readonly ReactiveProperty<long> _drivePoints = new();

    public IdleBaseEntity? EventMaster { get; private set; }
    public int EventId => EventMaster?.IdleId ?? 0;
    /// <summary>Of the boss that the player has chosen; 0 for other stages.</summary>
    public int SelectedStageLevel { get; set; }
    public ReadOnlyReactiveProperty<long> DrivePoints => _drivePoints;
    public Signal<IdleEventResultDto> StageResultReady { get; } = new();

    public void Initialize()
    {
        EventMaster = IdleEventAPI.GetOpenEvent();
        if (EventMaster is not { IsMaintenance: false }) return;
        IdleAPI.GetOrCreate(EventId);
        RefreshPoints();
    }

    public void RegisterActions()
    {
        EventBus.Instance.Register<IdleStageClearReportAction>(ComputeStageResult);
        EventBus.Instance.Register<IdleDrivePointGainAction>(AddDrivePoints);
    }

    void RefreshPoints() => _drivePoints.Value = IdleAPI.Find(EventId)?.IdlePoint ?? 0;

    /// <summary>The points themselves are given by <see cref="IdleDrivePointGainAction"/>.</summary>
    void ComputeStageResult(IdleStageClearReportAction cleared)
    {
        if (IdleStageLevelAPI.GetStageLevel(cleared.StageId, cleared.Level) is not { } stage) return;
        var boss = IdleStageAPI.GetStageValues().FirstOrDefault(row => row.BossLevel == cleared.Level);
        var gained = EventPoints.Of(stage.BasePoint, IdleEventConstants.GetFloat($"bonus_rate_clear_rank_{cleared.Rank}"), boss?.BonusRate ?? 0, cleared.BonusRate);
        var before = IdleAPI.Find(cleared.EventId)?.IdlePoint ?? 0;
        StageResultReady.Publish(new()
        {
            Score = cleared.Score, ClearRank = cleared.Rank, BossLevelBonus = boss?.BonusScore ?? 0, PointsBefore = before, PointsGained = gained, PointsAfter = before + gained,
        });
    }

    void AddDrivePoints(IdleDrivePointGainAction gain)
    {
        if (IdleAPI.Find(EventId) is not { } player) return;
        RecordStore.Instance.Change(player, row => (row.IdlePoint, row.TotalAcquiredIdlePoint) = (row.IdlePoint + gain.Amount, row.TotalAcquiredIdlePoint + gain.Amount));
        RefreshPoints();
    }
}

/// <summary>What the clear of an event's stage is worth.</summary>
static class EventPoints
{
    /// <param name="basePoint">A number as text; nothing counts as 0.</param>
    /// <param name="bossPercent">More for a boss of a higher level.</param>
    public static int Of(string? basePoint, float rankRate, float bossPercent, float bonusRate) =>
        (int)Math.Round((double)(bonusRate * ((1 + bossPercent / 100) * (rankRate * (string.IsNullOrEmpty(basePoint) ? 0 : basePoint.ToInt())))), MidpointRounding.ToEven);
}
