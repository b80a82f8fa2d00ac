namespace Ostra;

/// <summary>The idle event: when it runs, and who earns more in it.</summary>
public static class IdleEventAPI
{
    static IdleMasterContainer Rows => DataContainers.Instance.Idle;

    public static IReadOnlyList<IdleBaseEntity> GetEvents() => Rows.IdleBaseList.OrEmpty();
    public static IReadOnlyList<IdleFeatureEntity> GetBonusCharacterEntities() => Rows.IdleFeatureList.OrEmpty();

    public static IdleBaseEntity? GetEvent(int idleId) => Rows.IdleBaseList?.Find(row => row.IdleId == idleId);
    public static IdleBaseEntity? GetOpenEvent() =>
        GetEvents().FirstOrDefault(row => TimeUtility.IsWithinPeriod(row.StartDate, row.EndDate));

    /// <summary>Returns the open event, or else one that has ended, but whose points can still be exchanged.</summary>
    public static IdleBaseEntity? GetEventOfPoints() => GetOpenEvent() ?? GetEventsBeforeClosing().FirstOrDefault();

    /// <summary>Returns the open events, and those that have ended but aren't closed yet.</summary>
    public static List<IdleBaseEntity> GetEventsBeforeClosing() =>
        [.. GetEvents().Where(row => TimeUtility.IsWithinPeriod(row.StartDate, row.ResultEndDate))];

    public static EventPhase GetEventState(int idleId)
    {
        if (GetEvent(idleId) is not { } idle) return EventPhase.None;
        if (TimeUtility.IsWithinPeriod(idle.StartDate, idle.EndDate)) return EventPhase.Open;
        return TimeUtility.IsWithinPeriod(idle.EndDate, idle.ResultEndDate) ? EventPhase.Tally : EventPhase.None;
    }

    public static List<IdleFeatureEntity> GetBonusCharacters(int idleId) =>
        [.. GetBonusCharacterEntities().Where(row => row.IdleId == idleId && TimeUtility.IsWithinPeriod(row.StartDate, row.EndDate))];
}
