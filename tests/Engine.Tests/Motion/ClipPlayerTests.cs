namespace Engine.Tests;

public sealed class ClipPlayerTests : TemplateTest
{
    const string Xml = """
        <Knob add="ClipPlayer" in="world">
          <Words field="_view"/>
          <Clip name="Show" y="0 10, 1 20" scale="0 0, .5 2, 1 1" call="0 Tell a, .5 Tell b, 1 Tell c"/>
          <Clip name="Spin" rot="0 0, 1 360" loop="true" call="0 Raise, .5 Raise"/>
          <Clip name="Words" of="_view" value="0 one, .5 two" active="0 true, .9 false" length="2"/>
          <Clip name="Still" alpha="0 .5"/>
          <Clip name="Nod" y="0 0, 1 1" then="Spin"/>
        </Knob>
        """;

    readonly ClipPlayer _player;
    readonly Knob _knob;

    public ClipPlayerTests()
    {
        _knob = Make(Xml).Get<Knob>()!;
        _player = _knob.Get<ClipPlayer>()!;
        Assert.Empty(Errors);
    }

    float Y => _knob.Place.Position.Y;

    [Fact]
    public void A_clip_shows_its_first_frame_at_once_and_stops_setting_values_at_its_end()
    {
        _knob.Place.LocalPosition = new(0, 100, 0);
        Frames.Late.Register(new Once(() => _player.Play("Show")));
        Loop.Step(.25f);
        Assert.Equal((110, 0f, "a"), (Y, _player["Show"]!.Time, _knob.Told));
        Loop.Step(.25f);
        Assert.Equal(112.5f, Y);
        Assert.Equal(1, _knob.Place.LocalScale.X);
        Loop.Step(.5f);
        Assert.Equal((.75f, "ab"), (_player["Show"]!.Progress, _knob.Told));
        Loop.Step(.5f);
        Assert.Equal((1, false, "Show", "abc"), (_player["Show"]!.Progress, _player.IsPlaying("Show"), _player.Current, _knob.Told));
        Assert.Equal((100, 120), (_knob.Place.LocalPosition.Y, Y));
        _knob.Place.LocalScale = new(3);
        Loop.Step(.5f);
        Assert.Equal(3, _knob.Place.LocalScale.X);
    }

    [Fact]
    public void Long_frames_and_high_speeds_skip_no_event_and_jumps_fire_none()
    {
        _player.Speed = 5;
        _player.Play("Spin");
        Loop.Step(.1f);
        Assert.Equal(1, _knob.Level);
        Loop.Step(.5f);
        Assert.Equal((6, 2.5f), (_knob.Level, _player["Spin"]!.Progress));
        _player["Spin"]!.Time = 10.25f;
        Loop.Step(.01f);
        Assert.Equal(6, _knob.Level);
        Assert.Equal(90, _knob.Place.Angles.Z, .01f);

        _player.Speed = 1;
        _player.Play("Show");
        _player["Show"]!.Progress = 1;
        Loop.Step(.1f);
        Assert.Equal((20, null), (Y, _knob.Told));
    }

    [Fact]
    public void A_loop_still_runs_evenly_after_a_week()
    {
        _player.Play("Spin");
        _player["Spin"]!.Time = 700_000;
        Loop.Step(0);
        var raised = _knob.Level;
        for (var i = 0; i < 75; i++) Loop.Step(1 / 60f);
        Assert.Equal(90, _knob.Place.Angles.Z, .1f);
        Assert.Equal(2, _knob.Level - raised);
    }

    [Fact]
    public void Speeds_multiply_and_zero_freezes_a_clip_on_its_first_frame()
    {
        ClipPlayer.GlobalSpeed = 0;
        _player.Play("Show");
        Loop.Step(.5f);
        Loop.Step(.5f);
        Assert.Equal((10, 0), (Y, _player["Show"]!.Time));
        ClipPlayer.GlobalSpeed = .5f;
        _player["Show"]!.Speed = 2;
        _player.Speed = .5f;
        Loop.Step(.5f);
        Assert.Equal(.25f, _player["Show"]!.Time);
        _player.IgnoresGlobalSpeed = true;
        Time.Scale = 0;
        Loop.Step(.5f);
        Assert.Equal(.25f, _player["Show"]!.Time);
    }

    [Fact]
    public void A_clip_on_an_inactive_node_ends_by_the_next_frame_unless_the_node_is_activated()
    {
        _knob.Node.Active = false;
        _player.Play("Show");
        Assert.Equal(0, _player["Show"]!.Progress);
        Loop.Step(.1f);
        Assert.Equal((1, 0, null), (_player["Show"]!.Progress, Y, _knob.Told));
        _player.Play("Show");
        _knob.Node.Active = true;
        Loop.Step(.1f);
        Loop.Step(.1f);
        Assert.Equal(11, Y, .001f);
    }

    [Fact]
    public void A_reactivated_node_continues_its_clip_or_starts_its_default_one()
    {
        _player.Play("Show");
        Loop.Step(.1f);
        Loop.Step(.5f);
        _knob.Node.Active = false;
        Loop.Step(.5f);
        Assert.Equal(.5f, _player["Show"]!.Time);
        _knob.Node.Active = true;
        Loop.Step(0);
        Loop.Step(.1f);
        Assert.Equal(.6f, _player["Show"]!.Time, .001f);
        _player.Default = "Spin";
        _knob.Node.Active = false;
        _knob.Node.Active = true;
        Loop.Step(.1f);
        Assert.Equal(("Spin", 0), (_player.Current, _player["Spin"]!.Time));
    }

    [Theory]
    [InlineData("Show", "Show", false, 20)]
    [InlineData("Spin", "Spin", true, 0)]
    [InlineData("Nod", "Spin", true, 1)]
    public void A_clip_played_on_an_inactive_node_is_past_its_end_when_the_node_is_activated(string played, string rest, bool moves, float y)
    {
        _knob.Node.Active = false;
        _player.Play(played);
        Loop.Step(.1f);
        Loop.Step(.1f);
        _knob.Node.Active = true;
        Loop.Step(.1f);
        Loop.Step(.1f);
        Assert.Equal((rest, moves, y, null), (_player.Current, _player.IsPlaying(rest), Y, _knob.Told));
    }

    [Fact]
    public void Texts_and_visibility_change_at_their_keyframes()
    {
        _player.Play("Words");
        Loop.Step(.1f);
        Assert.Equal("one", _knob.View.Value);
        Loop.Step(.5f);
        Assert.Equal(("two", true), (_knob.View.Value, _knob.View.Node.Active));
        Loop.Step(.5f);
        Assert.False(_knob.View.Node.Active);
    }

    [Fact]
    public void Stopping_keeps_the_pose_or_restores_the_look_before_the_clip()
    {
        _player.Play("Show");
        Loop.Step(.1f);
        _player.Stop();
        Loop.Step(.5f);
        Assert.Equal(10, Y);
        _player.RestsOnStop = true;
        _knob.Place.Offset = default;
        _player.Play("Show");
        Loop.Step(.1f);
        _player.Stop("Other");
        Assert.Equal(10, Y);
        _player.Stop("Show");
        Assert.Equal(0, Y);
    }

    [Fact]
    public void A_clip_is_followed_by_its_next_one_unless_another_was_started()
    {
        _player.Play("Nod");
        Loop.Step(0);
        Loop.Step(1);
        Assert.Equal(("Spin", true), (_player.Current, _player.IsPlaying("Spin")));
        _player.Play("Nod");
        _player.Play("Show");
        for (var second = 0; second < 3; second++) Loop.Step(1);
        Assert.Equal(("Show", false), (_player.Current, _player.IsPlaying("Show")));
    }

    [Fact]
    public void Playing_a_missing_state_logs_one_error()
    {
        Assert.Null(_player["Nothing"]);
        Assert.Empty(Errors);
        _player.Play("Nothing");
        _player.Play("Nothing");
        Assert.Equal("Prefab/Test: no state \"Nothing\"", Assert.Single(Errors));
    }

    sealed class Once(Action action) : IFrameRunnerWorkItem
    {
        public bool MoveNext(long frameCount)
        {
            action();
            return false;
        }
    }
}
