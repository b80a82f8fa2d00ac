using ZQ.Lumenfold;

namespace Ostra.Tests.Navigation;

public sealed class ContentLinkTests : StoresTest
{
    /// <summary>Links that open no scene: empty ones, the one to the gems, and a web page.</summary>
    static readonly string[] Elsewhere = ["", AppConstants.UnsetText, "OutGame_Shop_dia", "Twitter_Post_Page"];

    [Fact]
    public void Every_link_of_news_missions_and_items_opens_a_scene()
    {
        // A Big Job takes three teams.
        for (var courier = 1; courier <= 15; courier++) CharacterAPI.AddNew(courier);
        var opened = new List<string>();
        Locator.Instance.Register<ISceneConnectProvider>(new SceneRecorder(opened));
        var links = AnnounceQuery.GetAnnounces().Select(news => news.DestSceneName)
            .Concat(MissionAPI.GetMissionTemplateEntities().Select(mission => mission.DestScene))
            .Concat(ItemHowToGetMasterAPI.GetRows().Select(way => way.DestSceneName)).Distinct().Except(Elsewhere).ToList();
        Assert.NotEmpty(links);
        Assert.Empty(links.Where(link =>
        {
            opened.Clear();
            SceneNavigator.OpenDeepLink(link);
            return opened.Count == 0;
        }));
    }
}
