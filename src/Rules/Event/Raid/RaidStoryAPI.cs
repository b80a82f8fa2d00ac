namespace Ostra;

/// <summary>The stories of raids that the player has seen.</summary>
public static class RaidStoryAPI
{
    const string Folder = "RaidEvent/";

    static List<PlayerRaidStoryRecord> Rows => Player.PlayerRaidStoryList;

    public static IReadOnlyList<PlayerRaidStoryRecord> GetAll() => Rows;
    /// <summary>Whether the story was shown in any raid.</summary>
    /// <param name="path">With its folder, as it is stored.</param>
    public static bool IsShown(string path) => Rows.Exists(row => row.StoryJsonPath == path && row.IsShown);
    public static bool IsShownByName(string name) => IsShown(Folder + name);

    /// <param name="path">With its folder, as it is stored.</param>
    public static void MarkShown(int raidId, string path) => Store.Change(Find(raidId, path), row => row.IsShown = true);

    public static void RegisterStories(int raidId) => Store.InTransaction(() =>
    {
        foreach (var story in RaidStoryMasterAPI.GetStories(raidId)) RegisterStory(raidId, Folder + story.StoryJsonPath);
    });

    public static bool RegisterStory(int raidId, string path)
    {
        if (Find(raidId, path) is not null) return false;
        Store.Add(new PlayerRaidStoryRecord { RaidId = raidId, StoryJsonPath = path });
        return true;
    }

    static PlayerRaidStoryRecord? Find(int raidId, string path) => Rows.Find(row => row.RaidId == raidId && row.StoryJsonPath == path);
}
