namespace Ostra;

/// <summary>The stories of limited time that the player has met, and which were watched.</summary>
public static class LimitedStoryAPI
{
    static List<PlayerLimitedStoryRecord> Rows => DataContainers.Instance.PlayerData.PlayerLimitedStoryList;

    public static IReadOnlyList<PlayerLimitedStoryRecord> GetAll() => Rows;

    public static PlayerLimitedStoryRecord GetOrCreate(int limitedStoryId)
    {
        if (Rows.Find(row => row.LimitedStoryId == limitedStoryId) is { } known) return known;
        var story = new PlayerLimitedStoryRecord { Id = RecordStore.Instance.NextId<PlayerLimitedStoryRecord>(), LimitedStoryId = limitedStoryId, CreatedTime = TimeUtility.NowSeconds };
        RecordStore.Instance.Save(story);
        return story;
    }

    public static void SetWatched(int limitedStoryId, bool isWatched)
    {
        var story = GetOrCreate(limitedStoryId);
        story.IsWatched = isWatched;
        RecordStore.Instance.Save(story);
    }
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
