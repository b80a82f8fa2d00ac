namespace Ostra;

/// <summary>Some main missions are only available during certain periods (terms).</summary>
static class MissionTerms
{
    /// <summary>Returns the missions that have terms, none of which is open now.</summary>
    public static HashSet<int> ClosedMissions(IReadOnlyList<IMainMissionTermEntity> terms) =>
    [
        .. terms.GroupBy(term => term.MainMissionId)
            .Where(mission => !mission.Any(IsOpen))
            .Select(mission => mission.Key),
    ];

    /// <summary>Returns when the open term of the mission began, or null if it has none.</summary>
    public static long? BeginOf(int mainMissionId)
    {
        var open = MissionAPI.GetMainMissionPeriodEntities().Where(term => term.MainMissionId == mainMissionId && IsOpen(term));
        return open.Min(term => (long?)TimeUtility.ParseToSeconds(term.StartDate));
    }

    static bool IsOpen(IMainMissionTermEntity term) =>
        TimeUtility.IsWithinPeriodForVersion(term.StartDate, term.EndDate, term.VersionIos, term.VersionAndroid);
}
