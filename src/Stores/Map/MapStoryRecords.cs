namespace Ostra.Stores;

/// <param name="LockText">Says how to unlock the country's stories.</param>
public sealed record StoryCountryEntry(CountryType Country, bool IsLocked, string LockText);

/// <param name="AreaId">-1 for a country's opening and ending.</param>
public sealed record StorySection(CountryType Country, int AreaId, string Title, IReadOnlyList<StoryEntry> Entries);

/// <param name="BossCharacterId">Shown on the cell. 0 for a map without a boss, -1 for openings and endings.</param>
public sealed record StoryEntry(int MapId, int BossCharacterId, string Title, string StoryPath, bool IsLocked, StoryTiming Timing,
    StoryPosition Layout);

/// <param name="BgmPath">The music to play again after the story.</param>
public sealed record StoryButtonEntry(string Title, string StoryPath, string BgmPath, StoryPosition Layout, bool IsLocked);
