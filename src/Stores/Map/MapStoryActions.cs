namespace Ostra.Stores;

public sealed record ShowStoryCountriesAction;
public sealed record ShowCountryStoriesAction(CountryType Country);
public sealed record PlayStoryAction(string StoryPath, StoryPosition Layout);
public sealed record ShowLimitedStoriesAction;
public sealed record ShowOpeningStoriesAction;

/// <param name="BgmPath">The music to play again after the story.</param>
public sealed record PlayStoryWithBgmAction(string StoryPath, string BgmPath, StoryPosition Layout);
