namespace Engine.Tests;

public sealed class TweenTests : EngineTest
{
    readonly Node _node;
    readonly List<string> _told = [];

    public TweenTests() => _node = Node.Create("ball");

    float X => _node.Place.LocalPosition.X;

    [Fact]
    public void A_tween_starts_in_the_next_frame_from_where_the_node_is_then()
    {
        var tween = _node.Move(new(10, 0, 0), 1).Ease(Ease.Linear).OnStart(() => _told.Add("start")).OnEnd(() => _told.Add("end"));
        _node.Place.LocalPosition = new(2, 0, 0);
        Loop.Step(.5f);
        Assert.Equal(2, X);
        Loop.Step(.5f);
        Assert.Equal((6, true), (X, tween.IsPlaying));
        Loop.Step(.6f);
        Assert.Equal((10, false), (X, tween.IsPlaying));
        Assert.Equal(["start", "end"], _told);
    }

    [Fact]
    public void A_sequence_carries_leftover_time_over_to_the_next_step_after_the_callbacks()
    {
        Sequence sequence = null!;
        sequence = new Sequence()
            .Then(_node.Move(new(10, 0, 0), .5f).Ease(Ease.Linear)).With(_node.Scale(2, .25f))
            .Call(() => _told.Add($"first {X}"))
            .Pause(.25f)
            .Call(() => sequence.Speed = 2)
            .Then(_node.Move(new(0, 0, 0), 1).Ease(Ease.Linear).OnStart(() => _told.Add("back")))
            .Call(() => sequence.Hold())
            .Call(() => _told.Add("last"));
        Loop.Step(.1f);
        Loop.Step(1);
        Assert.Equal(["first 10", "back"], _told);
        Assert.Equal(5, X, .001f);
        Loop.Step(1);
        Assert.Equal((0, false, 2), (X, sequence.IsPlaying, _told.Count));
        sequence.Resume();
        Loop.Step(0);
        Assert.Equal("last", _told[^1]);
    }

    [Fact]
    public void Loops_can_go_back_and_forth_and_a_sequence_always_starts_where_it_first_did()
    {
        _node.Move(new(10, 0, 0), 1).Ease(Ease.Linear).Loop(-1, true);
        Loop.Step(0);
        Loop.Step(1.25f);
        Assert.Equal(7.5f, X, .001f);
        Loop.Step(1);
        Assert.Equal(2.5f, X, .001f);

        var other = Node.Create("other");
        new Sequence().Then(other.Move(new(4, 0, 0), 1).Ease(Ease.Linear)).Then(other.Move(new(4, 8, 0), 1).Ease(Ease.Linear)).Loop(3, true);
        Loop.Step(0);
        Loop.Step(2.5f);
        Assert.Equal(new(4, 4, 0), other.Place.LocalPosition);
        Loop.Step(1);
        Assert.Equal(new(2, 0, 0), other.Place.LocalPosition);
        Loop.Step(5);
        Assert.Equal(new(4, 8, 0), other.Place.LocalPosition);
    }

    [Fact]
    public void Complete_runs_all_remaining_steps_and_Kill_runs_none()
    {
        var sequence = new Sequence().Then(_node.Move(new(3, 0, 0), 1)).Call(() => _told.Add("a")).Then(_node.Move(new(5, 0, 0), 1)).Call(() => _told.Add("b"));
        sequence.OnEnd(() => _told.Add("end")).OnKill(() => _told.Add("kill"));
        Loop.Step(0);
        sequence.Complete();
        sequence.Kill();
        Assert.Equal(["a", "b", "end"], _told);
        Assert.Equal(5, X);
        _told.Clear();
        var move = _node.Move(new(9, 0, 0), 1).Ease(Ease.Linear).OnEnd(() => _told.Add("end")).OnKill(() => _told.Add("kill"));
        var wait = move.Wait();
        Loop.Step(0);
        Loop.Step(.5f);
        move.Kill();
        move.Complete();
        Loop.Step(1);
        Assert.Equal((7, true), (X, wait.IsCompletedSuccessfully));
        Assert.Equal(["kill"], _told);
    }

    [Fact]
    public void Destroying_the_target_ends_a_tween_without_callbacks()
    {
        var tween = _node.Move(new(3, 0, 0), 1).OnEnd(() => _told.Add("end")).OnKill(() => _told.Add("kill"));
        var wait = tween.Wait();
        Loop.Step(.1f);
        _node.Destroy();
        Loop.Step(2);
        Assert.True(wait.IsCanceled);
        Assert.Empty(_told);
        Assert.Empty(Errors);
    }

    [Fact]
    public void Shakes_add_up_and_end_exactly_where_they_began()
    {
        _node.Place.LocalPosition = new(.1f, .2f, .3f);
        _node.Shake(.5f, 3);
        Loop.Step(0);
        Loop.Step(.13f);
        _node.Shake(.5f, 5, vibrato: 30, snap: true);
        Loop.Step(0);
        Loop.Step(.13f);
        Assert.NotEqual(new(.1f, .2f, .3f), _node.Place.Position);
        Assert.Equal(new(.1f, .2f, .3f), _node.Place.LocalPosition);
        Loop.RunFor(.5f);
        Assert.Equal(new(.1f, .2f, .3f), _node.Place.Position);
    }

    [Fact]
    public void A_path_passes_its_points_at_even_speed()
    {
        _node.Path([new(10, 0, 0), new(10, 0, 30)], 4).Ease(Ease.Linear);
        Loop.Step(0);
        var last = _node.Place.LocalPosition;
        var steps = new List<float>();
        for (var i = 0; i < 40; i++)
        {
            Loop.Step(.1f);
            steps.Add(Vector3.Distance(last, last = _node.Place.LocalPosition));
        }
        Assert.Equal(new(10, 0, 30), last);
        Assert.InRange(steps.Max() / steps.Min(), 1, 1.15f);
    }

    [Theory]
    [InlineData(350, 10, false, 0)]
    [InlineData(0, 360, true, 180)]
    [InlineData(90, 0, false, 45)]
    public void Rotations_take_the_short_way_unless_told_otherwise(float from, float to, bool full, float middle)
    {
        _node.Place.LocalAngles = new(0, 0, from);
        _node.Rotate(new(0, 0, to), 1, full).Ease(Ease.Linear);
        Loop.Step(0);
        Loop.Step(.5f);
        Assert.Equal(middle, _node.Place.LocalAngles.Z, .01f);
    }

    [Fact]
    public void Tweens_follow_the_global_speed_and_the_time_scale()
    {
        Tween.GlobalSpeed = 3;
        Time.Scale = .5f;
        var place = 0f;
        long sum = 0;
        Tween.Value(0f, 10f, 10, v => place = v).Ease(Ease.Linear);
        Tween.Value(0L, 1L << 60, 3, v => sum = v).Ease(Ease.Linear);
        Loop.Step(0);
        Loop.Step(1);
        Assert.Equal((1.5f, 1L << 59), (place, sum));
    }
}
