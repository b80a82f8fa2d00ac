/*
 * Checks the order and timing of hooks, timers, awaits and scene changes by stepping the loop by
 * hand with fixed time spans. Speaker components write each hook they get into the shared list
 * _said, which the tests compare with the expected order. Small components that throw, destroy
 * their own node or add nodes while others are destroyed provoke the difficult cases. Errors from
 * hooks and subscribers are looked up in Errors instead of being caught.
 */
namespace Engine.Tests;

public sealed class LoopTests : EngineTest
{
    readonly List<string> _said = [];

    sealed class Speaker : Component
    {
        public List<string> Said = null!;
        /// <summary>
        /// Speak sets Said only after Add has returned, so a hook that runs within Add finds null
        /// here and records nothing.
        /// </summary>
        protected internal override void OnShow() => Said?.Add($"{Name} show");
        protected internal override void OnStart() => Said?.Add($"{Name} start");
        protected internal override void OnUpdate() => Said?.Add($"{Name} update");
        protected internal override void OnLateUpdate() => Said?.Add($"{Name} late");
        protected internal override void OnHide() => Said?.Add($"{Name} hide");
        protected internal override void OnDestroy() => Said?.Add($"{Name} destroy");
    }

    Speaker Speak(string name, Node? parent = null)
    {
        var speaker = Node.Create(name, parent).Add<Speaker>();
        speaker.Said = _said;
        return speaker;
    }

    [Fact]
    public void A_component_starts_updates_and_ends_in_the_order_of_the_frame()
    {
        var a = Speak("a");
        var b = Speak("b", a.Node);
        // Hidden before the list is cleared, so that b's first "show" and "start" fall into the
        // second step, one frame after those of a.
        b.Node.Active = false;
        _said.Clear();
        Loop.Step(.1f);
        b.Node.Active = true;
        Loop.Step(.1f);
        a.Node.Destroy();
        Assert.False(b.IsAlive());
        // Destroy makes the nodes count as dead at once, but the hide and destroy hooks wait for
        // the next step, where the parent's come before the child's.
        Assert.DoesNotContain("a hide", _said);
        Loop.Step(.1f);
        Assert.Equal(
        [
            "a start", "a update", "a late", "b show",
            "b start", "a update", "b update", "a late", "b late",
            "a hide", "a destroy", "b hide", "b destroy",
        ], _said);
    }

    [Fact]
    public void Callbacks_run_from_the_next_frame_on_and_timers_end_in_the_first_frame_after_their_time()
    {
        var frames = new List<(string, long)>();
        Observable.NextFrame().Subscribe(_ => frames.Add(("next", Time.Frame)));
        Observable.Timer(TimeSpan.FromSeconds(.25)).Subscribe(_ => frames.Add(("timer", Time.Frame)));
        Later.Call(.25f, () => frames.Add(("call", Time.Frame)));
        var wait = Wait.Seconds(.25f);
        wait.GetAwaiter().OnCompleted(() => frames.Add(("wait", Time.Frame)));
        // After steps of .1 the time is .1, .2 and .3, so a wait of .25 ends in frame 3, the first
        // one past it, while NextFrame already fires in frame 1.
        for (var i = 0; i < 5; i++) Loop.Step(.1f);
        Assert.Equal([("next", 1), ("timer", 3), ("call", 3), ("wait", 3)], frames);
    }

    [Fact]
    public void At_speed_0_game_time_stands_still_and_real_time_goes_on()
    {
        Time.Scale = 0;
        var game = Wait.Seconds(.1f);
        var real = Wait.RealSeconds(.1f);
        Loop.RunFor(1);
        Assert.False(game.IsCompleted);
        Assert.True(real.IsCompleted);
        Time.Scale = 2;
        // At scale 2 a step of .05 counts as .1 seconds of game time, just what the waiting call
        // needs.
        Loop.Step(.05f);
        Assert.True(game.IsCompleted);
    }

    [Fact]
    public void An_await_returns_to_the_main_thread_and_is_cancelled_with_its_node()
    {
        var main = Environment.CurrentManagedThreadId;
        var node = Node.Create("worker");
        var back = 0;
        node.Run(async () =>
        {
            await Task.Run(() => Thread.Sleep(5), TestContext.Current.CancellationToken);
            // Taken after the await of a pool thread, so it equals main only if the continuation
            // was brought back to the main thread.
            back = Environment.CurrentManagedThreadId;
            await Wait.Seconds(100, node.Life);
            back = -1;
        });
        Loop.Run(Wait.Until(() => back != 0));
        node.Destroy();
        // Runs well past the 100 seconds, so a wait that outlived its node would set back to -1
        // and fail the comparison below.
        Loop.RunFor(200);
        Assert.Equal(main, back);
        Assert.Empty(Errors);
    }

    [Fact]
    public void An_error_in_one_hook_or_subscriber_is_logged_and_the_others_still_get_their_call()
    {
        var calls = 0;
        var node = Node.Create("bad");
        node.Add<Failing>();
        Speak("good");
        Observable.EveryUpdate().Subscribe(_ => throw new InvalidOperationException("subscriber"));
        Observable.EveryUpdate().Subscribe(_ => calls++);
        Loop.Step(.1f);
        // Exactly one call shows that the subscriber that threw before this one did not end the
        // round.
        Assert.Equal(1, calls);
        Assert.Contains("good update", _said);
        Assert.Contains(Errors, e => e.Contains("hook"));
        Assert.Contains(Errors, e => e.Contains("subscriber"));
    }

    sealed class Parting : Component
    {
        public Action Say = null!;
        protected internal override void OnDestroy() => Say();
    }

    [Fact]
    public void A_node_that_is_added_while_its_parent_is_destroyed_is_destroyed_too()
    {
        var stage = Node.Create("stage");
        // The new child appears under stage from within guest's OnDestroy, while stage is already
        // being destroyed and a further child is still there.
        Node.Create("guest", stage).Add<Parting>().Say = () => Speak("notice", stage);
        Node.Create("other", stage);
        stage.Destroy();
        Loop.Step(.1f);
        Assert.Empty(Errors);
        Assert.Equal("notice destroy", _said[^1]);
    }

    sealed class Leaving : Component
    {
        protected internal override void OnShow() => Node.Destroy();
    }

    [Fact]
    public void A_node_that_destroys_itself_in_OnShow_skips_no_hook_of_its_neighbours()
    {
        var parent = Node.Create("parent");
        parent.Active = false;
        // Two leaving nodes in a row and one between the speakers: a walk by index that ignored
        // removals would pass over a neighbour. The parent is inactive until all are set up, so
        // each OnShow runs on activation.
        for (var i = 0; i < 2; i++) Node.Create("leaving", parent).Add<Leaving>();
        Speak("a", parent);
        Node.Create("leaving", parent).Add<Leaving>();
        Speak("b", parent);
        parent.Active = true;
        Assert.Equal(["a show", "b show"], _said);
    }

    sealed class Failing : Component
    {
        protected internal override void OnUpdate() => throw new InvalidOperationException("hook");
    }

    [Fact]
    public void A_scene_replaces_the_others_in_the_next_frame_and_kept_nodes_stay()
    {
        Scenes.Add("one", () => Speak("one"));
        Scenes.Add("two", () => Speak("two"));
        var kept = Node.Create("kept");
        kept.KeepAcrossScenes();
        Scenes.Load("one");
        Loop.Step(.1f);
        Scenes.Load("two");
        // An unknown name only logs an error; the pending change to "two" stays in force.
        Scenes.Load("nowhere");
        Scenes.Load("one", additive: true);
        // Loading merely requests a change, so "one" is still the only scene until the next step.
        Assert.Equal(["one"], Scenes.Names);
        Loop.Step(.1f);
        Assert.Equal(["two", "one"], Scenes.Names);
        // The scene added on top does not become the active one.
        Assert.Equal("two", Scenes.Active.Name);
        Assert.True(kept.IsAlive());
        Assert.Contains("one destroy", _said);
        Assert.Contains("no scene \"nowhere\"", Errors);
    }
}
