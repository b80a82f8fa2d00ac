/*
 * Keeps a row for each marathon story, with a flag for whether the player has seen it.
 * RegisterStories builds the paths of a marathon and adds the rows that are missing; MarkShown
 * later sets the flag on such a row, so registration has to come first.
 */
namespace Ostra;

/// <summary>The stories of marathons that the player has seen.</summary>
public static class MarathonStoryAPI
{
    const string Folder = "MarathonEvent/";

    static List<PlayerMarathonStoryRecord> Rows => Player.PlayerMarathonStoryList;

    public static IReadOnlyList<PlayerMarathonStoryRecord> GetAll() => Rows;
    /// <summary>
    /// False both for a story not yet seen and for one never registered.
    /// </summary>
    public static bool IsShown(string path) => Rows.Find(row => row.StoryJsonPath == path) is { IsShown: true };
    public static PlayerMarathonStoryRecord? FindByName(string name) => Rows.Find(row => row.StoryJsonPath == Folder + name);
    public static void MarkShown(int marathonId, string path) => Store.Change(Find(marathonId, path), row => row.IsShown = true);

    public static void RegisterStories(int marathonId) => Store.Together(() =>
    {
        foreach (var path in PathsOf(marathonId)) Register(marathonId, path);
    });

    /// <summary>
    /// Returns false and leaves the row as it is when the story is registered already, so repeating
    /// it doesn't reset the flag.
    /// </summary>
    public static bool Register(int marathonId, string path)
    {
        if (Find(marathonId, path) is not null) return false;
        Store.Add(new PlayerMarathonStoryRecord { MarathonId = marathonId, StoryJsonPath = path });
        return true;
    }

    static PlayerMarathonStoryRecord? Find(int marathonId, string path) => Rows.Find(row => row.MarathonId == marathonId && row.StoryJsonPath == path);

    static IEnumerable<string> PathsOf(int marathonId)
    {
        var areas = MarathonMasterAPI.GetMarathonDetailEntities(marathonId, includeOutOfPeriod: true).Count;
        // Each area has four scenes, and the first opens with "op" instead of "area1". Area 2 of
        // marathon 7 gives event_007_area2, event_007_battle2, event_007_clear2 and
        // event_007_Boss20, all after the folder.
        for (var area = 1; area <= areas; area++)
            foreach (var scene in (string[])[area == 1 ? "op" : $"area{area}", $"battle{area}", $"clear{area}", $"Boss{area * 10}"])
                yield return $"{Folder}event_{marathonId:D3}_{scene}";
        foreach (var story in MarathonStoryMasterAPI.GetStoryEntitiesOfMarathon(marathonId)) yield return Folder + story.StoryJsonPath;
    }
}
