using Ostra.Desktop;
using Ostra.Stores;

namespace Ostra.Tests.OutGame;

public sealed class AllStoriesTests : GameTest
{
    [Theory]
    [InlineData(Language.English)]
    [InlineData(Language.Korean)]
    [InlineData(Language.TraditionalChinese)]
    [InlineData(Language.French)]
    public void Every_story_plays_to_its_end_with_all_its_pictures_and_sounds(Language language)
    {
        TextTables.Language = language;
        HeadlessGame.SkipFirstSteps();
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        Scenes.Load("BootMock");
        Loop.Step(0);
        Assert.NotEmpty(StoryReader.AllPaths);
        // Stories of the Night Ride are played on the road, where the ride notes the player's answers.
        EventBus.Instance.Register<RecordIdleStoryChoiceAction>(_ => { });
        var reader = new StoryReader();
        foreach (var story in StoryReader.AllPaths) reader.Read(story);
        Assert.Empty(reader.Faults);
    }

    /// <summary>Later laps have the same stages as the first one, but stories of their own.</summary>
    [Fact]
    public void No_story_is_repeated_on_a_later_lap()
    {
        HeadlessGame.SkipFirstSteps();
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        var told = new List<string>();
        foreach (var country in new[] { CountryType.Japan, CountryType.America, CountryType.Hawaii, CountryType.Re })
            for (var lap = 1; MapMasterAPI.GetAvailableMaps(lap, country) is { Count: > 0 } districts; lap++)
                told.AddRange([.. districts.SelectMany(district => new[] { MapStoryAPI.GetStartStoryPath(district.ResourceMapId, lap),
                    MapStoryAPI.GetBossStoryPath(district.ResourceMapId, lap), MapStoryAPI.GetClearStoryPath(district.ResourceMapId, lap) }),
                    MapStoryAPI.GetEndingPath(country, lap)]);
        Assert.Equal(told.Distinct(), told);
        Assert.Superset(StoryReader.AllPaths.Where(path => path.StartsWith("Ending/", StringComparison.Ordinal)).ToHashSet(), told.ToHashSet());
    }
}
