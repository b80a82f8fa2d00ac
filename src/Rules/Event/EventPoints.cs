using Shared.Utility;

namespace Ostra;

/// <summary>The points that the player has in each event, to be spent on its prize box or exchange.</summary>
public sealed class EventPoints : LazySingleton<EventPoints>
{
    readonly Dictionary<(EventKind Kind, int Id), ReactiveProperty<long>> _points = [];

    /// <summary>Returns the points as an observable value. It is 0 as long as the player hasn't joined the event.</summary>
    public static ReadOnlyReactiveProperty<long> Of(EventKind kind, int id) => Instance.Refresh(kind, id);

    /// <summary>Updates all values after a failed transaction has been rolled back.</summary>
    public static void Recount()
    {
        foreach (var (kind, id) in Instance._points.Keys.ToList()) Instance.Refresh(kind, id);
    }

    /// <summary>Adds points. If the player hasn't joined the event yet, they join it now.</summary>
    public static void Add(EventKind kind, int id, int amount, RewardRouteKey route)
    {
        if (amount <= 0 || !Join(kind, id)) return;
        Store.InTransaction(() =>
        {
            switch (kind)
            {
                case EventKind.Marathon: MarathonAPI.AddPoints(id, amount); break;
                case EventKind.Raid:
                    RaidAPI.AddRaidPoint(id, amount);
                    RaidAPI.SetTotalRaidPoint(id, RaidAPI.Find(id)!.TotalRaidPoint + amount);
                    break;
                case EventKind.Idle:
                    Store.Change(IdleAPI.Find(id), row =>
                    {
                        row.IdlePoint += amount;
                        row.TotalAcquiredIdlePoint += amount;
                    });
                    break;
            }
        });
        var held = Instance.Refresh(kind, id).CurrentValue;
        var (log, sum) = kind switch
        {
            EventKind.Raid => (ActionLogType.AcquireRaidEventPoint, RaidAPI.Find(id)!.TotalRaidPoint),
            EventKind.Idle => (ActionLogType.AcquireIdleEventPoint, held),
            _ => (ActionLogType.AcquireEventPoint, held),
        };
        ActionLog.Send(log, FormattableString.Invariant($"{id},{amount},{sum},{route.Type},{route.SuffixText}"));
    }

    /// <summary>Spends points. If there aren't enough, it takes none and returns false.</summary>
    public static bool TrySpend(EventKind kind, int id, int amount)
    {
        if (amount < 0 || ReadPoints(kind, id) < amount) return false;
        Store.InTransaction(() =>
        {
            switch (kind)
            {
                case EventKind.Marathon: MarathonAPI.SpendPoints(id, amount); break;
                case EventKind.Raid: RaidAPI.SpendRaidPoint(id, amount); break;
                case EventKind.Idle:
                    IdleAPI.SpendIdlePoint(id, amount);
                    PlayerMissionAPI.AddProgressByKey(MissionKeys.IdleTotalSpendDrivePoint, amount: amount);
                    break;
            }
        });
        var left = Instance.Refresh(kind, id).CurrentValue;
        if (kind != EventKind.Idle)
            ActionLog.Send(kind == EventKind.Raid ? ActionLogType.SpendRaidEventPoint : ActionLogType.SpendEventPoint,
                FormattableString.Invariant($"{id},{amount},{left}"));
        return true;
    }

    static bool Join(EventKind kind, int id) => kind switch
    {
        EventKind.Marathon => MarathonAPI.GetOrCreate(id) is not null,
        EventKind.Raid => RaidAPI.GetOrCreate(id) is not null,
        EventKind.Idle => IdleAPI.GetOrCreate(id) is not null,
        _ => false,
    };

    static long ReadPoints(EventKind kind, int id) => kind switch
    {
        EventKind.Marathon => MarathonAPI.Find(id)?.MarathonPoint ?? 0,
        EventKind.Raid => RaidAPI.Find(id)?.RaidPoint ?? 0,
        EventKind.Idle => IdleAPI.Find(id)?.IdlePoint ?? 0,
        _ => 0,
    };

    ReactiveProperty<long> Refresh(EventKind kind, int id)
    {
        if (!_points.TryGetValue((kind, id), out var held)) _points[(kind, id)] = held = new();
        held.Value = ReadPoints(kind, id);
        return held;
    }
}
