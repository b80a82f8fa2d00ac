namespace Ostra;

// The idle event has two courses with tables of their own; ids tell which one they belong to.

public static class IdleChapterAPI
{
    static IdleMasterContainer Rows => DataContainers.Instance.Idle;

    public static IReadOnlyList<IdleChapterNormalEntity> GetNormalChapters() => Rows.IdleChapterNormalList.OrEmpty();
    public static IReadOnlyList<IdleChapterLimitedEntity> GetLimitedChapters() => Rows.IdleChapterLimitedList.OrEmpty();

    public static IIdleChapterData? GetChapter(int idleId, int chapterId) =>
        Of(IdleCourseUtility.GetCourseType(chapterId)).FirstOrDefault(row => row.IdleId == idleId && row.ChapterId == chapterId);
    public static IIdleChapterData? GetFirstChapter(int idleId, IdleContentKind kind) =>
        Of(kind).FirstOrDefault(row => row.IdleId == idleId);

    static IReadOnlyList<IIdleChapterData> Of(IdleContentKind kind) => kind switch
    {
        IdleContentKind.Normal => GetNormalChapters(),
        IdleContentKind.Limited => GetLimitedChapters(),
        _ => [],
    };
}

/// <summary>The chart in which the player sees which stories were found.</summary>
public static class IdleChartMasterAPI
{
    static IdleMasterContainer Rows => DataContainers.Instance.Idle;

    public static IReadOnlyList<IdleChartNormalEntity> GetNormalCharts() => Rows.IdleChartNormalList.OrEmpty();
    public static IReadOnlyList<IdleChartLimitedEntity> GetLimitedCharts() => Rows.IdleChartLimitedList.OrEmpty();

    public static List<IIdleChartData> GetCharts(IdleContentKind kind, int idleId) => [.. Of(kind).Where(row => row.IdleId == idleId)];
    public static IIdleChartData? GetChartOfChapter(int idleId, int chapterId) =>
        Of(IdleCourseUtility.GetCourseType(chapterId)).FirstOrDefault(row => row.IdleId == idleId && row.ChapterId == chapterId);
    public static IIdleChartData? GetChartOfStory(int idleId, IdleContentKind kind, int storyId) =>
        Of(kind).FirstOrDefault(row => row.IdleId == idleId && ParseIdList(row.StoryIds).Contains(storyId));

    public static int[] ParseIdList(string text) => IdLists.Parse(text);

    static IReadOnlyList<IIdleChartData> Of(IdleContentKind kind) => kind switch
    {
        IdleContentKind.Normal => GetNormalCharts(),
        IdleContentKind.Limited => GetLimitedCharts(),
        _ => [],
    };
}

public static class IdleStoryMasterAPI
{
    public static IReadOnlyList<IdleStoryEntity> GetAllStories() => DataContainers.Instance.Idle.IdleStoryList.OrEmpty();
    public static IdleStoryEntity? GetStory(int eventId, int storyId) =>
        GetAllStories().FirstOrDefault(row => row.EventId == eventId && row.StoryId == storyId);
    public static List<IdleStoryEntity> GetStories(int eventId) => [.. GetAllStories().Where(row => row.EventId == eventId)];
    public static List<IdleStoryEntity> GetStories(IdleContentKind kind, int eventId) =>
        GetStories(eventId).FindAll(row => IdleCourseUtility.GetCourseType(row.StoryId) == kind);
}
