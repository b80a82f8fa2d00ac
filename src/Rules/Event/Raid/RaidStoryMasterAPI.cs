namespace Ostra;

public static class RaidStoryMasterAPI
{
    public static IReadOnlyList<RaidStoryEntity> GetRows() => DataContainers.Instance.Raid.RaidStoryList.OrEmpty();

    public static List<IEventStory> GetStories(int eventId) => [.. GetRows().Where(row => row.EventId == eventId)];
    public static List<IEventStory> GetNonPreviewStories(int eventId) =>
        [.. GetRows().Where(row => row.EventId == eventId && row.PreviewType == 0)];

    /// <summary>Returns an empty string if the stage has no story.</summary>
    public static string GetStoryPath(int eventId, int raidStageId)
    {
        var story = GetRows().FirstOrDefault(row => row.EventId == eventId && row.RaidStageId == raidStageId && row.PreviewType == 0);
        return story is null ? "" : "RaidEvent/" + story.StoryJsonPath;
    }
}

/// <summary>The periods within a raid battle in which enemies attack.</summary>
public static class RaidTimePatternMasterAPI
{
    public static IReadOnlyList<RaidTimePatternEntity> GetRows() => DataContainers.Instance.Raid.RaidTimePatternList.OrEmpty();
    public static List<RaidTimePatternEntity> GetTimePatterns(int raidTimePatternId) =>
        [.. GetRows().Where(row => row.RaidTimePatternId == raidTimePatternId)];
}
