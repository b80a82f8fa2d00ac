namespace Ostra;

/// <summary>The stories of the marathon: by area, by stage, and the list of those that can be played again.</summary>
public static class MarathonStoryMasterAPI
{
    static MarathonMasterContainer Rows => DataContainers.Instance.Marathon;

    public static IReadOnlyList<MarathonLevelStoryEntity> GetStoryEntities() => Rows.MarathonLevelStoryList.OrEmpty();
    public static IReadOnlyList<IEventStory> GetCharacterStoryEntities() => Rows.MarathonStoryList.OrEmpty();
    public static List<MarathonLevelStoryEntity> GetStoryEntitiesOfMarathon(int marathonId) =>
        [.. GetStoryEntities().Where(row => row.MarathonId == marathonId)];
    public static List<IEventStory> GetCharacterStoryEntities(int marathonId) =>
        [.. GetCharacterStoryEntities().Where(row => row.EventId == marathonId)];

    /// <summary>Returns the story at the beginning of an area. For the first area, this is the event's opening.</summary>
    public static string GetAreaStoryPath(int marathonId, int marathonDetailId) =>
        AreaNumber(marathonDetailId) == 1 ? EventPrefix(marathonId) + "op" : $"{EventPrefix(marathonId)}area{AreaNumber(marathonDetailId)}";

    public static string GetBattleStoryPath(int marathonId, int marathonDetailId) => $"{EventPrefix(marathonId)}battle{AreaNumber(marathonDetailId)}";
    public static string GetClearStoryPath(int marathonId, int marathonDetailId) => $"{EventPrefix(marathonId)}clear{AreaNumber(marathonDetailId)}";
    public static string GetBossStoryPath(int marathonId, int marathonDetailId) => $"{EventPrefix(marathonId)}Boss{AreaNumber(marathonDetailId) * 10}";

    /// <summary>Returns an empty string if the stage has no story at that level.</summary>
    public static string GetStageStoryPath(int marathonStageId, int stageLevel)
    {
        var story = GetStoryEntities().FirstOrDefault(row => row.MarathonStageId == marathonStageId && row.StageLevel == stageLevel);
        return story is null ? "" : "MarathonEvent/" + story.StoryJsonPath;
    }

    /// <summary>Returns the common prefix of an event's story paths. It is taken from the event's rows, as marathons can share their stories.</summary>
    static string EventPrefix(int marathonId)
    {
        var story = GetCharacterStoryEntities().FirstOrDefault(row => row.EventId == marathonId);
        if (story is null) return $"MarathonEvent/event_{marathonId:D3}_";
        var path = story.StoryJsonPath;
        return $"MarathonEvent/{path[..(path.LastIndexOf('_') + 1)]}";
    }

    static int AreaNumber(int marathonDetailId) => MarathonMasterAPI.GetAreaNumber(marathonDetailId);
}
