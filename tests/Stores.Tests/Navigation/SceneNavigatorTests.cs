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
        Locator.Instance.Register<ISceneConnectProvider>(new SceneRecorder(_opened));
    }

    public void Dispose()
    {
        SceneNavigator.SetReturnScene("OutGame_Map", new MapSceneContext());
        Loop.Reset();
        Singletons.ForgetAll();
    }

    [Theory]
    [InlineData("OutGame_Shop_furniture", "12",
        "Single OutGame_Shop ShopSceneContext { SourceSceneName = OutGame_Mission, Tab = Furniture, EntryIndex = 12, OpensPurchaseDirectly = False }")]
    [InlineData("OutGame_Shop_furniture", "12a",
        "Single OutGame_Shop ShopSceneContext { SourceSceneName = OutGame_Mission, Tab = Furniture, EntryIndex = 0, OpensPurchaseDirectly = False }")]
    [InlineData("OutGame_CharacterDetail", " 7 ",
        "Additive OutGame_CharacterDetail CharacterDetailSceneContext { SourceSceneName = OutGame_Mission, SelectUniqId = 7 }")]
    [InlineData("OutGame_Nowhere", "1", null)]
    public void A_link_opens_its_scene_with_the_id_in_its_text(string scene, string text, string? opened)
    {
        From("OutGame_Mission", () => SceneNavigator.OpenDeepLink(scene, text));
        Assert.Equal(opened is null ? [] : [opened], _opened);
    }

    [Fact]
    public void The_map_opens_instead_of_an_event_that_is_not_running()
    {
        From("OutGame_Mission", () => SceneNavigator.ChangeScene(new RaidEventTopSceneContext(99)));
        Assert.StartsWith("Single OutGame_Map MapSceneContext { SourceSceneName = OutGame_Mission", Assert.Single(_opened));
    }

    [Fact]
    public void Going_back_returns_through_the_previous_pages_and_never_in_a_circle()
    {
        SceneNavigator.SetReturnScene("IdleEvent_Top", new IdleEventTopSceneContext(1));
        From("IdleEvent_Top", () => SceneNavigator.ChangeScene(new LotteryTopSceneContext()));
        SceneNavigator.SetReturnScene("OutGame_LotteryTop", new LotteryTopSceneContext());
        From("OutGame_LotteryTop", () => SceneNavigator.ChangeScene(new ShopSceneContext(ShopCategory.Other, 5, true)));
        From("OutGame_Shop", () => SceneNavigator.ChangeScene(new LimitedExchangeSceneContext()));
        _opened.Clear();
        foreach (var scene in new[] { "OutGame_LimitedExchange", "OutGame_Shop", "OutGame_LotteryTop" }) From(scene, () => SceneNavigator.GoBack());
        Assert.Collection(_opened,
            shop => Assert.Equal("Single OutGame_Shop ShopSceneContext { SourceSceneName = OutGame_LimitedExchange, "
                + "Tab = Other, EntryIndex = 5, OpensPurchaseDirectly = False }", shop),
            raffle => Assert.StartsWith("Single OutGame_LotteryTop LotteryTopSceneContext { SourceSceneName = OutGame_Shop", raffle),
            // The event is over, so the map opens instead of its screen.
            home => Assert.StartsWith("Single OutGame_Map MapSceneContext { SourceSceneName = OutGame_LotteryTop", home));
    }

    [Fact]
    public void The_team_screen_returns_to_the_page_that_opened_it()
    {
        From("OutGame_Map", () => SceneNavigator.ChangeScene(new MissionSceneContext(MissionCategory.Limited, 7)));
        From("OutGame_Mission", () => SceneNavigator.ChangeScene(new DeckSceneContext(1, null, null, "")));
        From("OutGame_Deck", () => SceneNavigator.GoBack());
        Assert.StartsWith("Single OutGame_Mission MissionSceneContext { SourceSceneName = OutGame_Deck, MissionKind = Limited, MissionId = 7", _opened[^1]);

        SceneNavigator.SetReturnScene("IdleEvent_Top", new IdleEventTopSceneContext(1));
        From("IdleEvent_Top", () => SceneNavigator.ChangeScene(new DeckSceneContext(1, null, null, "")));
        From("OutGame_Deck", () => SceneNavigator.GoBack());
        // The event is over.
        Assert.StartsWith("Single OutGame_Map MapSceneContext { SourceSceneName = OutGame_Deck", _opened[^1]);
    }

    static void From(string scene, Action go)
    {
        Scenes.Active = Scenes.Create(scene);
        go();
    }
}
