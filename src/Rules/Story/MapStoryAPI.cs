namespace Ostra;

/// <summary>The stories that maps tell, by the map's picture.</summary>
public static class MapStoryAPI
{
    static readonly MasterIndex<MapStoryEntity, int> Stories = new(row => row.ResourceMapId);
    static readonly MasterIndex<MapNpcEntity, int> Npcs = new(row => row.ResourceMapId);
    static readonly MasterIndex<MarathonMapNpcEntity, int> MarathonNpcs = new(row => row.ResourceMapId);

    static StoryMasterContainer Rows => DataContainers.Instance.Story;

    public static IReadOnlyList<MapStoryEntity> GetMapStories() => Rows.MapStoryList.OrEmpty();
    public static IReadOnlyList<MapNpcEntity> GetNpcStories() => Rows.MapNpcList.OrEmpty();
    public static IReadOnlyList<MarathonMapNpcEntity> GetExtraStories() => Rows.MarathonMapNpcList.OrEmpty();

    public static MapStoryEntity? GetMapStory(int resourceMapId) => Stories.Find(Rows.MapStoryList, resourceMapId);

    // Empty for a map that tells none.
    public static string GetStartStoryPath(int resourceMapId) => GetMapStory(resourceMapId)?.StartStoryPath ?? "";
    public static string GetClearStoryPath(int resourceMapId) => GetMapStory(resourceMapId)?.ClearStoryPath ?? "";
    public static string GetBossStoryPath(int resourceMapId) => GetMapStory(resourceMapId)?.BossStoryPath ?? "";

    public static IReadOnlyList<MapNpcEntity> GetNpcStoriesOf(int resourceMapId) => Npcs.All(Rows.MapNpcList, resourceMapId);

    /// <summary>The people on a map of the marathon.</summary>
    public static IReadOnlyList<MarathonMapNpcEntity> GetExtraStoriesOf(int resourceMapId) =>
        MarathonNpcs.All(Rows.MarathonMapNpcList, resourceMapId);
}
