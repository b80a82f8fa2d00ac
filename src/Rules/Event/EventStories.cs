namespace Ostra;

/// <summary>The stories of an event that can be played again.</summary>
public static class EventStories
{
    /// <summary>A preview type: not a story, but the couriers calling out the event's title. It can always be played.</summary>
    public const int TitleCall = 1;

    public static EventStoryPreviewListDto Preview(EventKind kind, int eventId) => kind == EventKind.Raid
        ? Build(kind, eventId, "RaidEvent/", RaidStoryMasterAPI.GetStories(eventId), RaidStoryAPI.IsShownByName)
        : Build(kind, eventId, "MarathonEvent/", MarathonStoryMasterAPI.GetCharacterStoryEntities(eventId), MarathonStoryAPI.IsShownByName);

    static EventStoryPreviewListDto Build(EventKind kind, int eventId, string folder, IEnumerable<IEventStory> rows,
        Func<string, bool> isShown)
    {
        return new(eventId, kind,
        [
            .. rows.Select(row => new EventStoryPreviewDto(row.CharacterUniqId, row.LockLabel, row.UnlockLabel, folder + row.StoryJsonPath,
                IsUnlocked(row), row.PreviewType)),
        ]);

        bool IsUnlocked(IEventStory row) => row.PreviewType == TitleCall || row.PreviewType == 0 && isShown(row.StoryJsonPath);
    }
}
