/*
 * Answers questions about the master data of daily, main and limited missions, without touching
 * the player's progress. Lookups with a full key go through MasterIndex fields, which are given
 * the current list on each call; the rest scan the lists. What is available is decided differently
 * by kind: the first open pattern for daily missions, absence from the closed set for main ones,
 * and each row's own period for limited ones.
 */
namespace Ostra;

/// <summary>
/// Looks up missions. A mission is a task and a chain of steps with a reward each. Daily ones are replaced each day by
/// those of the open pattern, limited ones come in campaigns, main ones stay.
/// </summary>
public static class MissionAPI
{
    /// <summary>
    /// Many rows share a pattern, so this index and the next are queried with All, not Find.
    /// </summary>
    static readonly MasterIndex<LimitedMissionPatternEntity, int> TasksByPattern = new(row => row.PatternId);
    static readonly MasterIndex<LimitedMissionDetailEntity, int> StepsByPattern = new(row => row.PatternId);
    /// <summary>
    /// Templates are looked up in two ways, by id and by key, which takes two indexes over the same
    /// list.
    /// </summary>
    static readonly MasterIndex<MissionTemplateEntity, int> Templates = new(row => row.MissionTemplateId);
    static readonly MasterIndex<MissionTemplateEntity, string> TemplatesByKey = new(row => row.Key);
    /// <summary>
    /// The step id and mission id form the key together. The order in the tuple must be the same in
    /// the selector and in the lookup: both are ints, so swapped values would compile and find the
    /// wrong row or none.
    /// </summary>
    static readonly MasterIndex<MainMissionDetailEntity, (int Detail, int Mission)> MainSteps = new(row => (row.MainMissionDetailId,
        row.MainMissionId));
    /// <summary>
    /// The same detail id has to agree with pattern and template as well, so a row that has since
    /// moved to another pattern isn't found.
    /// </summary>
    static readonly MasterIndex<DailyMissionDetailEntity, (int Detail, int Pattern, int Template)> DailySteps =
        new(row => (row.DailyMissionDetailId, row.PatternId, row.MissionTemplateId));
    /// <summary>
    /// Steps of limited missions are told apart by their index within the pattern, not by an id of
    /// their own.
    /// </summary>
    static readonly MasterIndex<LimitedMissionDetailEntity, (int Index, int Pattern, int Template)> LimitedSteps =
        new(row => (row.LimitedMissionPatternIndex, row.PatternId, row.MissionTemplateId));

    /// <summary>
    /// Fetched on each use, so lookups work on the container that is current at that moment.
    /// </summary>
    static MissionMasterContainer Rows => DataContainers.Instance.Mission;

    public static IReadOnlyList<MissionTemplateEntity> GetMissionTemplateEntities() => Rows.MissionTemplateList.OrEmpty();
    public static IReadOnlyList<DailyMissionBaseEntity> GetDailyMissionPatternEntities() => Rows.DailyMissionBaseList.OrEmpty();
    public static IReadOnlyList<DailyMissionPatternEntity> GetDailyMissionEntities() => Rows.DailyMissionPatternList.OrEmpty();
    public static IReadOnlyList<DailyMissionDetailEntity> GetDailyMissionDetailEntities() => Rows.DailyMissionDetailList.OrEmpty();
    public static IReadOnlyList<MainMissionEntity> GetMainMissionEntities() => Rows.MainMissionList.OrEmpty();
    public static IReadOnlyList<MainMissionDetailEntity> GetMainMissionDetailEntities() => Rows.MainMissionDetailList.OrEmpty();
    public static IReadOnlyList<MainMissionTermEntity> GetMainMissionPeriodEntities() => Rows.MainMissionTermList.OrEmpty();
    public static IReadOnlyList<LimitedMissionBaseEntity> GetLimitedMissionEntities() => Rows.LimitedMissionBaseList.OrEmpty();
    public static IReadOnlyList<LimitedMissionPatternEntity> GetLimitedMissionPatternEntities() => Rows.LimitedMissionPatternList.OrEmpty();
    public static IReadOnlyList<LimitedMissionDetailEntity> GetLimitedMissionDetailEntities() => Rows.LimitedMissionDetailList.OrEmpty();

    /// <summary>What a task counts, and where it is done.</summary>
    public static MissionTemplateEntity? GetMissionTemplateEntity(int templateId) => Templates.Find(Rows.MissionTemplateList, templateId);
    /// <summary>
    /// Finds the template by its bare key, without the subject that is added when a player's
    /// mission key is built.
    /// </summary>
    public static MissionTemplateEntity? GetMissionTemplateEntity(string key) => TemplatesByKey.Find(Rows.MissionTemplateList, key);

    // Daily

    /// <summary>Returns the first pattern that is open. Others are ignored.</summary>
    public static DailyMissionBaseEntity? GetCurrentDailyMissionPatternEntity() =>
        GetDailyMissionPatternEntities().FirstOrDefault(row => row.IsOpen());

    /// <summary>
    /// Tasks of the current pattern; empty when no pattern is open. The pattern is looked up once,
    /// before the filter, so all rows are compared with the same one.
    /// </summary>
    public static List<DailyMissionPatternEntity> GetCurrentDailyMissionEntities() =>
        GetCurrentDailyMissionPatternEntity() is { } today ? [.. GetDailyMissionEntities().Where(row => row.PatternId == today.PatternId)] : [];

    /// <summary>
    /// Chooses the pattern in the same way as the method above, but returns the steps with their
    /// rewards.
    /// </summary>
    public static List<DailyMissionDetailEntity> GetCurrentDailyMissionDetailEntities() =>
        GetCurrentDailyMissionPatternEntity() is { } today ? [.. GetDailyMissionDetailEntities().Where(row => row.PatternId == today.PatternId)] : [];

    /// <summary>
    /// Takes the first task with this pattern and template, whether or not the pattern is open.
    /// </summary>
    public static DailyMissionPatternEntity? GetDailyMissionEntity(int patternId, int templateId) =>
        GetDailyMissionEntities().FirstOrDefault(row => row.PatternId == patternId && row.MissionTemplateId == templateId);

    /// <summary>
    /// Pass the ids in the order of the index's tuple: detail, pattern, template.
    /// </summary>
    public static DailyMissionDetailEntity? GetDailyMissionDetailEntity(int detailId, int patternId, int templateId) =>
        DailySteps.Find(Rows.DailyMissionDetailList, (detailId, patternId, templateId));

    // Main

    public static List<MainMissionEntity> GetAvailableMainMissionEntities()
    {
        // Only missions named in this set are left out; one that isn't in it stays available.
        var closed = MissionTerms.ClosedMissions(GetMainMissionPeriodEntities());
        return [.. GetMainMissionEntities().Where(row => !closed.Contains(row.MainMissionId))];
    }

    /// <summary>
    /// Doesn't look at the period, so steps of closed missions can still be read.
    /// </summary>
    public static MainMissionDetailEntity? GetMainMissionDetailEntity(int detailId, int missionId) =>
        MainSteps.Find(Rows.MainMissionDetailList, (detailId, missionId));

    /// <summary>The step that gives an emblem.</summary>
    public static MainMissionDetailEntity? GetMainMissionDetailEntityOfEmblem(int emblemId) =>
        GetMainMissionDetailEntities().FirstOrDefault(row => row.ItemType == (int)ItemType.Emblem && row.ItemId == emblemId);

    // Limited

    public static List<LimitedMissionBaseEntity> GetAvailableLimitedMissionEntities() =>
        [.. GetLimitedMissionEntities().Where(row => row.IsOpen())];

    /// <summary>
    /// The result follows the order of the given patterns. A pattern id that is passed twice yields
    /// its tasks twice, so callers should pass distinct ids.
    /// </summary>
    public static List<LimitedMissionPatternEntity> GetLimitedMissionPatternEntities(IReadOnlyCollection<int> patternIds) =>
        [.. patternIds.SelectMany(id => TasksByPattern.All(Rows.LimitedMissionPatternList, id))];

    /// <summary>
    /// Like the method above, but for steps: for patterns 3 and 1, the steps of 3 come before those
    /// of 1.
    /// </summary>
    public static List<LimitedMissionDetailEntity> GetLimitedMissionDetailEntities(IReadOnlyCollection<int> patternIds) =>
        [.. patternIds.SelectMany(id => StepsByPattern.All(Rows.LimitedMissionDetailList, id))];

    /// <summary>
    /// Scans the list, since no index covers this combination of row id, pattern and template.
    /// </summary>
    public static LimitedMissionPatternEntity? GetLimitedMissionPatternEntity(int id, int patternId, int templateId) =>
        GetLimitedMissionPatternEntities().FirstOrDefault(row => row.Id == id && row.PatternId == patternId && row.MissionTemplateId == templateId);

    /// <summary>
    /// The first argument is the step's index within the pattern, unlike the row id that the method
    /// above expects.
    /// </summary>
    public static LimitedMissionDetailEntity? GetLimitedMissionDetailEntity(int patternIndex, int patternId, int templateId) =>
        LimitedSteps.Find(Rows.LimitedMissionDetailList, (patternIndex, patternId, templateId));
}
