namespace Ostra;

/// <summary>The stories of each map, found by the id of the map's picture.</summary>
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

    // Empty if the map has no such story.
    public static string GetStartStoryPath(int resourceMapId, int lap) => InLap(GetMapStory(resourceMapId)?.StartStoryPath ?? "", lap);
    public static string GetClearStoryPath(int resourceMapId, int lap) => InLap(GetMapStory(resourceMapId)?.ClearStoryPath ?? "", lap);
    public static string GetBossStoryPath(int resourceMapId, int lap) => InLap(GetMapStory(resourceMapId)?.BossStoryPath ?? "", lap);

    /// <summary>The story for completing a lap of a country.</summary>
    public static string GetEndingPath(CountryType country, int lap) => InLap(
        country == CountryType.Japan ? CommonTexts.GetText("all_clear_story_path")
            : CommonTexts.Format("all_clear_country_story_path", country.ToString().ToLowerInvariant()), lap);

    /// <summary>In later laps, the same maps return, and can have a different story.</summary>
    static string InLap(string path, int lap) =>
        lap > 1 && Assets.Has($"Story/{path}_{lap}_{TextTables.Language.Code()}") ? $"{path}_{lap}" : path;

    public static IReadOnlyList<MapNpcEntity> GetNpcStoriesOf(int resourceMapId) => Npcs.All(Rows.MapNpcList, resourceMapId);

    /// <summary>Returns the people on a map of the marathon, with their stories.</summary>
    public static IReadOnlyList<MarathonMapNpcEntity> GetExtraStoriesOf(int resourceMapId) =>
        MarathonNpcs.All(Rows.MarathonMapNpcList, resourceMapId);
}
