using Shared.Animator;
using Shared.Extension;

namespace Shared.Tests;

public sealed class AnimationTests : ToolkitTest
{
    readonly ClipPlayer _animation;
    readonly SimpleAnimationView _view;
    readonly StateAnimator _animator;
    readonly List<string> _told = [];

    public AnimationTests()
    {
        Assets.Reset();
        Assets.AddSource(new TextAssetSource
        {
            ["Prefab/Flag"] = """
                <SimpleAnimationView add="StateAnimator" in="world">
                  <Clip name="Show" x="0 0, 1 10"/>
                  <Clip name="Hide" x="0 10, 1 0"/>
                  <Clip name="Spin" rot="0 0, 1 90" loop="true"/>
                </SimpleAnimationView>
                """,
        });
        ComponentRegistry.Register(typeof(SimpleAnimationView).Assembly);
        var node = Assets.Load<Template>("Prefab/Flag")!.Create();
        (_animation, _view, _animator) = (node.Get<ClipPlayer>()!, node.Get<SimpleAnimationView>()!, node.Get<StateAnimator>()!);
    }

    public override void Dispose()
    {
        base.Dispose();
        Assets.Reset();
    }

    float X => _animation.Place.Position.X;

    [Fact]
    public void Callbacks_observables_and_tasks_report_the_end_of_a_state()
    {
        _animation.Play("Show", () => _told.Add("callback"));
        var stream = _animation.PlayAsObservable("Show");
        stream.Subscribe(_ => _told.Add("value"), _ => _told.Add("completed"));
        var task = _animation.PlayAsTask("Show", CancellationToken.None);
        Loop.Step(0);
        Loop.Step(.5f);
        Assert.Empty(_told);
        Loop.Step(.5f);
        Assert.Empty(_told);
        Loop.Step(.1f);
        Assert.Equal(["callback", "value", "completed"], _told);
        Assert.True(task.IsCompletedSuccessfully);
    }

    [Fact]
    public void The_end_of_a_state_can_be_reported_after_a_delay()
    {
        _animation.PlayAsObservable("Show").Delay(TimeSpan.FromSeconds(1)).Subscribe(_ => _told.Add("after the pause"));
        for (var i = 0; i < 30; i++) Loop.Step(.1f);
        Assert.Equal(["after the pause"], _told);
    }

    [Fact]
    public void Destroying_an_animated_object_cancels_its_tasks_and_calls_no_callback()
    {
        _animation.Play("Show", () => _told.Add("callback"));
        var task = _animation.PlayAsTask("Show");
        Loop.Step(.1f);
        _animation.Node.Destroy();
        Loop.Step(2);
        Assert.True(task.IsCanceled);
        Assert.Empty(_told);
    }

    [Fact]
    public void Playing_a_missing_state_is_logged_and_ends_at_once()
    {
        Loop.Run(_animation.PlayAsTask("Nothing"));
        Assert.Equal("Prefab/Flag: no state \"Nothing\"", Assert.Single(Lines(LogKind.Error)));
    }

    [Fact]
    public void States_can_freeze_on_their_first_frame_and_jump_to_their_last()
    {
        _animation.Play1Frame("Show");
        Loop.RunFor(.5f);
        Assert.Equal(0, X);
        _animation.Resume();
        Loop.RunFor(.5f);
        Assert.Equal(5, X, .5f);
        _animation.Play1Frame("Show");
        _animation.Play("Show");
        Loop.RunFor(.5f);
        Assert.Equal(5, X, .5f);
        Loop.Run(_animation.PlayEndFrame("Show"));
        Assert.Equal((10, false), (X, _animation.IsPlaying("Show")));
    }

    [Fact]
    public void A_view_plays_one_state_at_a_time()
    {
        Assert.False(_view.IsFinishedAnim());
        var first = _view.Play("Show", 2);
        Loop.Step(0);
        Loop.Step(.25f);
        Assert.Equal(5, X);
        var second = _view.Play("Hide", 1);
        Loop.Step(0);
        Assert.Equal((true, false), (first.IsCompletedSuccessfully, second.IsCompleted));
        Loop.RunFor(1.1f);
        Assert.Equal((true, true), (second.IsCompletedSuccessfully, _view.IsFinishedAnim()));
        Assert.True(_view.Play("None", 1).IsCompleted);
        _view.PlayOnce("Jump", 1);
        Assert.Equal(["None: ステート名が空またはnullです (a state without a name)", "Flag: Jumpアニメーションは設定されてません (no such clip)"], Lines(LogKind.Error));
    }

    [Fact]
    public void An_animator_reports_the_end_of_its_state_through_a_shared_property()
    {
        _animator.Play("Show", 0, 0, () => _told.Add("next frame"), () => _told.Add("end"));
        Loop.Step(0);
        Loop.Step(.5f);
        Assert.Equal(["next frame"], _told);
        Assert.True(_animator.IsPlay("Base Layer.Show"));
        Assert.False(_animator.IsPlay("Show"));
        Assert.Same(_animator.GetIsCompletedReactiveProperty(0), _animator.GetIsCompletedReactiveProperty(0));
        Loop.Step(.5f);
        Loop.Step(0);
        Assert.Equal(["next frame", "end"], _told);

        _animator.PlayOnlyForSecondsOnObservable("Spin", .3f).Subscribe(_ => _told.Add("time is up"));
        Loop.RunFor(.25f);
        Assert.Equal(2, _told.Count);
        Loop.RunFor(.15f);
        Assert.Equal("time is up", _told[^1]);
        _animator.Node.Active = false;
        Assert.True(_animator.IsCompleted(0));
    }

    [Fact]
    public void A_base_animator_calls_back_at_the_end_and_can_skip_to_it()
    {
        var view = _animator.Node.Add<BaseAnimator>();
        view.AfterEvent = () => _told.Add("after");
        view.Play("Show", () => _told.Add("shown"));
        Loop.RunFor(.9f);
        Assert.Empty(_told);
        Loop.RunFor(.2f);
        Assert.Equal(["after", "shown"], _told);
        view.SkipAnimation("Hide");
        Loop.Step(.1f);
        Assert.Equal((0, StateAnimator.Hash("Base Layer.Hide")), (X, view.GetCurrentNameHash()));
        Assert.Equal((1, 0), (view.GetAnimLength("how"), view.GetAnimLength("HOW")));
    }
}
