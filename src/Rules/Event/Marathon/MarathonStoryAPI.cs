/*
 * Keeps the player's story records, which are looked up by marathon and path together.
 * RegisterStories adds a record for each path that PathsOf yields, and MarkShown sets the flag on
 * such a record, so registering comes first. IsShown ignores the marathon: a story shared by two
 * marathons counts as shown once either has shown it.
 */
namespace Ostra;

/// <summary>The stories of marathons that the player has seen.</summary>
public static class MarathonStoryAPI
{
    const string Folder = "MarathonEvent/";

    static List<PlayerMarathonStoryRecord> Rows => Player.PlayerMarathonStoryList;

    public static IReadOnlyList<PlayerMarathonStoryRecord> GetAll() => Rows;
    /// <summary>Whether the story was shown in any marathon.</summary>
    public static bool IsShown(string path) => Rows.Exists(row => row.StoryJsonPath == path && row.IsShown);
    /// <summary>
    /// Takes the name without its folder: "a_op" is looked up as "MarathonEvent/a_op".
    /// </summary>
    public static bool IsShownByName(string name) => IsShown(Folder + name);
    public static void MarkShown(int marathonId, string path) => Store.Change(Find(marathonId, path), row => row.IsShown = true);

    public static void RegisterStories(int marathonId) => Store.InTransaction(() =>
    {
        foreach (var path in PathsOf(marathonId)) Register(marathonId, path);
    });

    /// <summary>
    /// Returns false if the record exists and leaves it alone, so registering again doesn't clear
    /// its shown flag.
    /// </summary>
    public static bool Register(int marathonId, string path)
    {
        if (Find(marathonId, path) is not null) return false;
        Store.Add(new PlayerMarathonStoryRecord { MarathonId = marathonId, StoryJsonPath = path });
        return true;
    }

    static PlayerMarathonStoryRecord? Find(int marathonId, string path) =>
        Rows.Find(row => row.MarathonId == marathonId && row.StoryJsonPath == path);

    static IEnumerable<string> PathsOf(int marathonId)
    {
        // Areas outside their period count too. Their paths already contain the folder, unlike the
        // rows' paths below.
        foreach (var area in MarathonMasterAPI.GetMarathonDetailEntities(marathonId, includeOutOfPeriod: true)
            .Select(row => row.MarathonDetailId))
        {
            yield return MarathonStoryMasterAPI.GetAreaStoryPath(marathonId, area);
            yield return MarathonStoryMasterAPI.GetBattleStoryPath(marathonId, area);
            yield return MarathonStoryMasterAPI.GetClearStoryPath(marathonId, area);
            yield return MarathonStoryMasterAPI.GetBossStoryPath(marathonId, area);
        }
        foreach (var story in MarathonStoryMasterAPI.GetStoryEntitiesOfMarathon(marathonId)) yield return Folder + story.StoryJsonPath;
    }
}
