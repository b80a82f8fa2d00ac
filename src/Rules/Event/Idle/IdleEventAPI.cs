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

    /// <summary>The one that is on; after its end its points can still be swapped for a while.</summary>
    public static IdleBaseEntity? GetEventOfPoints() => GetOpenEvent() ?? GetEventsBeforeClosing().FirstOrDefault();

    /// <summary>Also those that only wait for their results.</summary>
    public static List<IdleBaseEntity> GetEventsBeforeClosing() =>
        [.. GetEvents().Where(row => TimeUtility.IsWithinPeriod(row.StartDate, row.ResultEndDate))];

    public static EventPhase GetEventState(int idleId) =>
        GetEvent(idleId) is not { } row ? EventPhase.None
        : TimeUtility.IsWithinPeriod(row.StartDate, row.EndDate) ? EventPhase.Open
        : TimeUtility.IsWithinPeriod(row.EndDate, row.ResultEndDate) ? EventPhase.Tally
        : EventPhase.None;

    public static List<IdleFeatureEntity> GetBonusCharacters(int idleId) =>
        [.. GetBonusCharacterEntities().Where(row => row.IdleId == idleId && TimeUtility.IsWithinPeriod(row.StartDate, row.EndDate))];
}
