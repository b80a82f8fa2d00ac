using ZQ.Lumenfold;

namespace Shared.Tests.Scenes;

public sealed class SceneStarterTests : ToolkitTest
{
    sealed record ShopContext(string SourceSceneName, string Player = "") : ISceneContext;
    sealed record HomeContext(string SourceSceneName = "") : ISceneContext;

    static readonly List<string> Steps = [];

    sealed class Shop : SceneStarter<ShopContext>
    {
        public override async Task PrepareLunchSceneAsync(CancellationToken token)
        {
            Steps.Add($"prepare {Context?.Player}");
            await Wait.Seconds(.2f, token);
            Steps.Add("prepared");
        }

        public override Task LunchSceneAsync(CancellationToken token)
        {
            Steps.Add("launch");
            return Task.CompletedTask;
        }
    }

    sealed class Home : SceneStarter<HomeContext>
    {
        public override async Task PrepareUnloadSceneAsync(string nextSceneName, CancellationToken token)
        {
            Steps.Add($"leave for {nextSceneName}");
            await Wait.Seconds(.1f, token);
        }
    }

    public SceneStarterTests()
    {
        Steps.Clear();
        Engine.Scenes.Add("Shop", () => Node.Create("starter").Add<Shop>());
        Engine.Scenes.Add("Home", () => Node.Create("starter").Add<Home>());
        Engine.Scenes.Load("Home");
        Loop.RunFor(.1f);
    }

    static ISceneConnect ToShop(SceneConnectMode mode, string player = "Pip") => SceneConnectProvider.Instance
        .ProvideSceneConnect("Shop", mode, new ShopContext("Home", player), Task.CompletedTask);

    [Fact]
    public void A_scene_change_runs_the_steps_of_the_old_and_the_new_scene_in_order()
    {
        Loop.Run(ToShop(SceneConnectMode.Single).ConnectAsync(TestContext.Current.CancellationToken));
        Loop.RunFor(.5f);
        Assert.Equal(["leave for Shop", "prepare Pip", "prepared", "launch"], Steps);
        Assert.Equal(["Shop"], Engine.Scenes.Names);
        Assert.False(SceneContextHolder<ShopContext>.Instance.HasValue);
    }

    [Fact]
    public void A_preloaded_scene_does_not_start_until_the_game_changes_to_it()
    {
        var context = new ShopContext("Home", "Pip");
        var way = SceneConnectProvider.Instance.ProvidePreparableSceneConnect("Shop", SceneConnectMode.Single, context, Task.CompletedTask);
        way.PrecedeLoad();
        Loop.RunFor(.5f);
        Assert.Empty(Steps);
        Loop.Run(way.ConnectAsync(TestContext.Current.CancellationToken));
        Loop.RunFor(.5f);
        Assert.Equal(["leave for Shop", "prepare Pip", "prepared", "launch"], Steps);
    }

    [Fact]
    public void A_scene_that_is_started_directly_runs_without_a_context()
    {
        Engine.Scenes.Load("Shop");
        Loop.RunFor(.5f);
        Assert.Equal(["prepare ", "prepared", "launch"], Steps);
    }

    [Theory]
    [InlineData(SceneConnectMode.Additive, "Home", "Home,Shop")]
    [InlineData(SceneConnectMode.Move, "Shop", "Home,Shop")]
    [InlineData(SceneConnectMode.Change, "Shop", "Shop")]
    public void The_mode_decides_which_scene_is_active_and_which_stay(SceneConnectMode mode, string active, string all)
    {
        Loop.Run(ToShop(mode).ConnectAsync(TestContext.Current.CancellationToken));
        Loop.RunFor(.5f);
        Assert.Equal(active, Engine.Scenes.Active.Name);
        Assert.Equal(all, string.Join(',', Engine.Scenes.Names));
    }

    [Fact]
    public void Two_quick_taps_leave_the_old_scene_once_and_end_where_the_second_leads()
    {
        var ways = new[] { "Pip", "Moss" }
            .Select(player => ToShop(SceneConnectMode.Single, player).ConnectAsync(TestContext.Current.CancellationToken)).ToArray();
        Loop.RunFor(.7f);
        Assert.Equal([true, false], ways.Select(way => way.IsCanceled));
        Assert.Equal(["leave for Shop", "prepare Moss", "prepared", "launch"], Steps);
        Assert.Equal(["Shop"], Engine.Scenes.Names);
    }

    sealed class Refusing : ISceneConnectValidator
    {
        public int Asked;

        public Task<bool> ValidateAsync(ISceneContext context, string sceneName, CancellationToken token)
        {
            Asked++;
            return Task.FromResult(false);
        }
    }

    [Fact]
    public void A_refused_scene_change_keeps_the_scene_and_leaves_no_context_behind()
    {
        var validator = new Refusing();
        SceneConnectProvider.Instance.SetValidator(validator);
        Loop.Run(ToShop(SceneConnectMode.Single).ConnectAsync(TestContext.Current.CancellationToken));
        Loop.RunFor(.5f);
        Assert.Equal(["Home"], Engine.Scenes.Names);
        Assert.Equal(1, validator.Asked);
        Assert.False(SceneContextHolder<ShopContext>.Instance.HasValue);
    }
}
