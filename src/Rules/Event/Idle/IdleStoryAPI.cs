/*
 * Keeps which idle stories the player was shown and which answers were chosen in them. Reads scan
 * the player's lists directly, while new rows and changes go through Store. Both classes look
 * before they add, which keeps one record per event and story, and one per event, story and
 * answer.
 */
namespace Ostra;

/// <summary>The stories of the idle event that the player has seen.</summary>
public static class IdleStoryAPI
{
    public static IReadOnlyList<PlayerIdleStoryRecord> GetAll() => Player.PlayerIdleStoryList;
    public static List<PlayerIdleStoryRecord> GetStories(int idleId) => Player.PlayerIdleStoryList.FindAll(row => row.IdleId == idleId);

    /// <summary>Whether the story was shown in any ride, as rides share their stories.</summary>
    public static bool IsShownByName(string name) =>
        Player.PlayerIdleStoryList.Exists(row => row.IsShown && IdleStoryMasterAPI.GetStory(row.IdleId, row.StoryId)?.StoryJsonPath == name);

    /// <summary>
    /// This can write: a missing record is added through Store, so use GetAll or GetStories where a
    /// plain read is meant.
    /// </summary>
    public static PlayerIdleStoryRecord GetOrCreate(int idleId, int storyId) =>
        Player.PlayerIdleStoryList.Find(row => row.IdleId == idleId && row.StoryId == storyId)
        ?? Store.Add(new PlayerIdleStoryRecord { IdleId = idleId, StoryId = storyId });

    /// <summary>
    /// Creates the record if needed, then sets the flag only if it is still false, so a repeated
    /// call changes nothing.
    /// </summary>
    public static void MarkShown(int idleId, int storyId)
    {
        if (GetOrCreate(idleId, storyId) is { IsShown: false } story) Store.Change(story, row => row.IsShown = true);
    }
}

/// <summary>The player's answers in the stories.</summary>
public static class IdleStorySelectAPI
{
    public static IReadOnlyList<PlayerIdleStorySelectRecord> GetAll() => Player.PlayerIdleStorySelectList;
    public static IReadOnlyList<PlayerIdleStorySelectRecord> GetSelections(int idleId, int storyId) =>
        Player.PlayerIdleStorySelectList.FindAll(row => row.IdleId == idleId && row.StoryId == storyId);
    public static bool HasSelection(int idleId, int storyId, int selectId) =>
        GetSelections(idleId, storyId).Any(row => row.SelectId == selectId);

    /// <summary>
    /// Repeating an answer adds nothing, but a different selectId in the same story gets its own
    /// row, so one story can hold several answers.
    /// </summary>
    public static void AddSelection(int idleId, int storyId, int selectId)
    {
        if (!HasSelection(idleId, storyId, selectId))
            Store.Add(new PlayerIdleStorySelectRecord { IdleId = idleId, StoryId = storyId, SelectId = selectId });
    }
}
