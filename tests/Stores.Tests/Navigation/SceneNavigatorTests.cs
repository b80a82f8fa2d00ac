using Shared.Utility;
using ZQ.Lumenfold;

namespace Ostra.Tests.Navigation;

public sealed class SceneNavigatorTests : IDisposable
{
    readonly List<string> _opened = [];

    public SceneNavigatorTests()
    {
        Log.ToConsole = false;
        Singletons.ForgetAll();
        Loop.Reset();
        Locator.Instance.Register<ISceneConnectProvider>(new Doors(_opened));
    }

    public void Dispose()
    {
        Loop.Reset();
        Singletons.ForgetAll();
    }

    [Theory]
    [InlineData("OutGame_Shop_furniture", "12", "Single OutGame_Shop ShopSceneContext { SourceSceneName = News, Tab = Furniture, EntryIndex = 12, OpensPurchaseDirectly = False }")]
    [InlineData("OutGame_Shop_furniture", "12a", "Single OutGame_Shop ShopSceneContext { SourceSceneName = News, Tab = Furniture, EntryIndex = 0, OpensPurchaseDirectly = False }")]
    [InlineData("OutGame_CharacterDetail", " 7 ", "Additive OutGame_CharacterDetail CharacterDetailSceneContext { SourceSceneName = News, SelectUniqId = 7 }")]
    [InlineData("OutGame_Nowhere", "1", null)]
    public void A_link_opens_its_scene_with_what_its_text_says(string scene, string text, string? opened)
    {
        SceneNavigator.OpenDeepLink(scene, "News", text);
        Assert.Equal(opened is null ? [] : [opened], _opened);
    }

    [Fact]
    public void An_event_that_is_not_running_leads_home()
    {
        SceneNavigator.ChangeScene(new RaidEventTopSceneContext("News", 99, 0, false, false, null), "RaidEvent_Top");
        Assert.StartsWith("Single OutGame_Map MapSceneContext { SourceSceneName = News", Assert.Single(_opened));
    }

    [Fact]
    public void The_way_back_leads_to_the_last_top_scene_and_not_in_a_circle()
    {
        SceneNavigator.SetReturnScene("OutGame_LotteryTop", new LotteryTopSceneContext("x"));
        SceneNavigator.SetReturnScene("OutGame_Shop", new ShopSceneContext("x", ShopCategory.Pack, 0, false));
        SceneNavigator.GoToReturnScene("Stage", null, null, redirect: false, isFooterTransition: false);
        SceneNavigator.GoBack<SceneContextBase>("OutGame_LotteryTop", redirect: true, null, null);
        Assert.Equal(2, _opened.Count);
        Assert.StartsWith("Single OutGame_LotteryTop", _opened[0]);
        Assert.StartsWith("Single OutGame_Map", _opened[1]);
    }
}
