/*
 * Carries story data from the master rows to the code that lists and plays stories. The records
 * compare by their values, while StoryAreaDto is a class and compares by reference.
 */
namespace Ostra;

public sealed record LimitedStoryDto(int LimitedStoryId, string StoryName, int Priority, string PlayStoryButtonName);

/// <param name="CharacterUniqId">Shown on the cell.</param>
public sealed record StoryEpisodeDto(int MapId, int CharacterUniqId, string Title, string StoryJsonPath, bool IsLocked, StoryTiming Timing, StoryPosition Position);

public sealed class StoryAreaDto(CountryType country, int areaId, string areaName, IReadOnlyList<StoryEpisodeDto> episodes)
{
    public CountryType Country { get; } = country;
    public int AreaId { get; } = areaId;
    public string AreaName { get; } = areaName;
    /// <summary>
    /// The only property here with a setter: the episodes can be replaced later, while the area
    /// itself stays fixed.
    /// </summary>
    public IReadOnlyList<StoryEpisodeDto> Episodes { get; set; } = episodes;
}

/// <summary>What the story player needs of one story.</summary>
public sealed record StoryPlayDto(string StoryName, string StoryPath, string BgmPath, StoryPosition Position = StoryPosition.Middle, bool IsLocked = false);
