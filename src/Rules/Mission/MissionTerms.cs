namespace Ostra;

/// <summary>Some main missions are there only for a time, or for several.</summary>
static class MissionTerms
{
    /// <summary>Those of whose terms none is open. A mission without a term is never closed.</summary>
    public static HashSet<int> ClosedMissions(IReadOnlyList<IMainMissionTermEntity> terms) =>
    [
        .. terms.GroupBy(term => term.MainMissionId)
            .Where(mission => !mission.Any(IsOpen))
            .Select(mission => mission.Key),
    ];

    /// <summary>When the term began that is open now; none for a mission that is always there.</summary>
    public static long? BeginOf(int mainMissionId) => MissionAPI.GetMainMissionPeriodEntities()
        .Where(term => term.MainMissionId == mainMissionId && IsOpen(term)).Min(term => (long?)TimeUtility.ParseToSeconds(term.StartDate));

    static bool IsOpen(IMainMissionTermEntity term) =>
        TimeUtility.IsWithinPeriodForVersion(term.StartDate, term.EndDate, term.VersionIos, term.VersionAndroid);
}
