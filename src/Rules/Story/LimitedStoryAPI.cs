namespace Ostra;

/// <summary>The limited stories that were offered to the player, and which of them were watched.</summary>
public static class LimitedStoryAPI
{
    static List<PlayerLimitedStoryRecord> Rows => Player.PlayerLimitedStoryList;

    public static IReadOnlyList<PlayerLimitedStoryRecord> GetAll() => Rows;

    public static PlayerLimitedStoryRecord GetOrCreate(int limitedStoryId) => Rows.Find(row => row.LimitedStoryId == limitedStoryId)
        ?? Store.Add(new PlayerLimitedStoryRecord { LimitedStoryId = limitedStoryId, CreatedTime = TimeUtility.NowSeconds });

    public static void SetWatched(int limitedStoryId, bool isWatched) =>
        Store.Change(GetOrCreate(limitedStoryId), story => story.IsWatched = isWatched);
}

public static class LimitedStoryLister
{
    /// <summary>The stories that are offered now and that the player has watched, or has not.</summary>
    public static List<LimitedStoryDto> ListOpenStories(bool isWatched) =>
    [
        .. LimitedEditionAPI.GetLimitedStoriesAt(TimeUtility.Now)
            .Where(row => LimitedStoryAPI.GetOrCreate(row.LimitedStoryId).IsWatched == isWatched)
            .Select(row => new LimitedStoryDto(row.LimitedStoryId, row.StoryFileName, row.Priority, row.PlayStoryButtonName)),
    ];
}
