using Ostra.Desktop;
using Ostra.UI.Ads;

namespace Ostra.Tests.UI;

public sealed class FilmAdServiceTests : GameTest
{
    const string Folder = "Movie/Reward";

    /// <summary>Starts the game's ads several times, watches the first one to its end each time, and returns their names.</summary>
    static List<string> Watch(int starts, Action<FilmAdService> choose)
    {
        List<string> seen = [];
        for (var i = 0; i < starts; i++)
        {
            var films = new FilmAdService();
            films.GiveConsent();
            choose(films);
            films.Load(Folder);
            films.Show(Folder);
            seen.Add(HeadlessGame.Find<VideoPlayer>()!.Clip!.Name);
            var isSeen = false;
            using var end = films.Rewarded.Subscribe(_ => isSeen = true);
            for (var second = 0; !isSeen && second < 60; second++) Loop.RunFor(1);
            Assert.True(isSeen);
        }
        return seen;
    }

    [Fact]
    public void Seen_ads_are_remembered_only_if_the_player_allows_it()
    {
        EnterMap();
        var all = Template.AllPaths.Count(path => path.StartsWith(Folder + '/', StringComparison.Ordinal));
        Assert.Equal(all, Watch(all, films => films.SetDoNotSell(false)).Distinct().Count());

        Watch(1, films => films.SetDoNotSell(false));
        Assert.True(Settings.Has("seen_films"));
        Watch(1, films => films.SetDataProcessing(["LDU"], 0, 0));
        Assert.False(Settings.Has("seen_films"));
    }
}
