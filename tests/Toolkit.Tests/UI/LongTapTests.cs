using Shared.UI;

namespace Shared.Tests.UI;

public sealed class LongTapTests : ToolkitTest
{
    readonly Subject<Unit> _down = new(), _up = new();

    void Press(float seconds)
    {
        _down.OnNext(Unit.Default);
        Loop.RunFor(seconds);
        _up.OnNext(Unit.Default);
        Loop.RunFor(1);
    }

    [Fact]
    public void Only_a_press_past_the_threshold_counts_and_only_once()
    {
        var taps = 0;
        using var _ = new LongTapValidate(TimeSpan.FromSeconds(.5)).Validate(_down, _up).Subscribe(_ => taps++);
        Press(.4f);
        Press(.3f);
        Assert.Equal(0, taps);
        Press(2);
        Assert.Equal(1, taps);
    }

    [Fact]
    public void A_held_press_repeats_from_one_increment_after_the_threshold_until_its_release()
    {
        var times = new List<double>();
        var start = Time.Now;
        using var _ = new LongTapContinueValidate(TimeSpan.FromSeconds(.5), TimeSpan.FromSeconds(.1))
            .Validate(_down, _up, Node.Create("button")).Subscribe(_ => times.Add(Math.Round(Time.Now - start, 1)));
        Press(.95f);
        Assert.Equal([.6, .7, .8, .9], times);
    }
}
