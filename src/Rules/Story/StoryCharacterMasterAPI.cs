/*
 * Finds story speakers by StoryCharacterId. Find hands the current list to the index at every
 * call; its result can be null.
 */
namespace Ostra;

/// <summary>Who speaks in stories.</summary>
public static class StoryCharacterMasterAPI
{
    static readonly MasterIndex<StoryCharacterEntity, int> Characters = new(row => row.StoryCharacterId);

    public static IReadOnlyList<StoryCharacterEntity> GetRows() => DataContainers.Instance.Story.StoryCharacterList.OrEmpty();
    public static StoryCharacterEntity? Find(int storyCharacterId) =>
        Characters.Find(DataContainers.Instance.Story.StoryCharacterList, storyCharacterId);
}
