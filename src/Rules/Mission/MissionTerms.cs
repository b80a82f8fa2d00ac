namespace Ostra;

/// <summary>Some main missions are there only for a time, or for several.</summary>
static class MissionTerms
{
    /// <summary>Those of whose terms none is open. A mission without a term is never closed.</summary>
    public static HashSet<int> ClosedMissions(IReadOnlyList<IMainMissionTermEntity> terms) =>
    [
        .. terms.GroupBy(term => term.MainMissionId)
            .Where(mission => !mission.Any(term => TimeUtility.IsWithinPeriodForVersion(term.StartDate, term.EndDate, term.VersionIos, term.VersionAndroid)))
            .Select(mission => mission.Key),
    ];
}
