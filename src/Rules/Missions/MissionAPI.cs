namespace Ostra;

/// <summary>Looks up missions in the master data.</summary>
public static partial class MissionAPI
{
    /// <summary>The limited missions that run now.</summary>
    public static IEnumerable<LimitedMissionBaseEntity> GetAvailableLimitedMissionEntities() => DataContainers.Instance.Mission.LimitedMissionBaseList.OrEmpty()
        .Where(row => TimeUtility.IsWithinPeriodForVersion(row.StartDate, row.EndDate, row.VersionIos, row.VersionAndroid));
}
