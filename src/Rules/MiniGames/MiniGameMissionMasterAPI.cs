/*
 * Reads the master data of mini-game missions and decides which of them are available now. Daily
 * missions are available through their pattern, which must be open; main missions are available
 * unless MissionTerms reports them as closed. MiniGameMissionBuilder uses the available lists to
 * hand out missions and the lookups of single rows to describe those the player already has.
 */
namespace Ostra;

/// <summary>The missions of the mini-games.</summary>
public static class MiniGameMissionMasterAPI
{
    static MiniGameMasterContainer Rows => DataContainers.Instance.MiniGame;

    public static IReadOnlyList<MiniGameDailyMissionBaseEntity> GetDailyMissionPatternEntities() =>
        Rows.MiniGameDailyMissionBaseList.OrEmpty();
    public static IReadOnlyList<MiniGameDailyMissionDetailEntity> GetDailyMissionEntities() =>
        Rows.MiniGameDailyMissionDetailList.OrEmpty();
    public static IReadOnlyList<MiniGameMainMissionEntity> GetMainMissionEntities() => Rows.MiniGameMainMissionList.OrEmpty();
    public static IReadOnlyList<MiniGameMainMissionDetailEntity> GetMainMissionDetailEntities() =>
        Rows.MiniGameMainMissionDetailList.OrEmpty();
    public static IReadOnlyList<MiniGameMainMissionTermEntity> GetMainMissionPeriodEntities() => Rows.MiniGameMainMissionTermList.OrEmpty();

    /// <summary>
    /// The first open pattern in list order wins; null if none is open or the list is missing.
    /// </summary>
    public static MiniGameDailyMissionBaseEntity? GetCurrentDailyMissionPatternEntity() =>
        Rows.MiniGameDailyMissionBaseList?.Find(row => row.IsOpen());

    /// <summary>
    /// Empty when no pattern is open.
    /// </summary>
    public static List<MiniGameDailyMissionDetailEntity> GetCurrentDailyMissionEntities() =>
        GetCurrentDailyMissionPatternEntity() is { } pattern ? GetDailyMissionEntities(pattern.PatternId) : [];

    /// <summary>Returns the missions of all open patterns, not only of the first.</summary>
    public static List<MiniGameDailyMissionDetailEntity> GetAvailableDailyMissionEntities()
    {
        // The ids are gathered first, so the period of a pattern is tested once and not again for
        // each of its missions.
        var open = GetDailyMissionPatternEntities().Where(row => row.IsOpen()).Select(row => row.PatternId).ToHashSet();
        return [.. GetDailyMissionEntities().Where(row => open.Contains(row.PatternId))];
    }

    public static List<MiniGameDailyMissionDetailEntity> GetDailyMissionEntities(int patternId) =>
        [.. GetDailyMissionEntities().Where(row => row.PatternId == patternId)];

    /// <summary>
    /// All three ids must match. If a stored mission no longer fits, the result is null, and the
    /// builder's list of daily missions ends there.
    /// </summary>
    public static MiniGameDailyMissionDetailEntity? GetDailyMissionEntity(int detailId, int patternId, int templateId) =>
        Rows.MiniGameDailyMissionDetailList?.Find(row =>
        row.DailyMissionDetailId == detailId && row.PatternId == patternId && row.MissionTemplateId == templateId);

    public static List<MiniGameMainMissionEntity> GetAvailableMainMissionEntities()
    {
        // Works by exclusion: a mission that isn't in this set counts as available.
        var closed = MissionTerms.ClosedMissions(GetMainMissionPeriodEntities());
        return [.. GetMainMissionEntities().Where(row => !closed.Contains(row.MainMissionId))];
    }

    /// <summary>
    /// A step is identified by its own id together with its mission's.
    /// </summary>
    public static MiniGameMainMissionDetailEntity? GetMainMissionDetailEntity(int detailId, int missionId) =>
        Rows.MiniGameMainMissionDetailList?.Find(row => row.MainMissionDetailId == detailId && row.MainMissionId == missionId);
}
