/*
 * Checks that the frame pacer gives the game even time steps that still add up to real time. The
 * pacer gets its clock and its sleep as functions on one number, so no test really waits, and each
 * starts at zero because xUnit creates a new instance for it. A frame is Next, then simulated
 * work, then Wait or WaitToShow.
 */
namespace Engine.Tests.Hosting;

public sealed class FramePacerTests
{
    double _now;

    /// <summary>Simulates frames on a screen that refreshes at every multiple of its period, and returns the game's time steps.</summary>
    List<float> Play(int frames, double period, double jitter, double length)
    {
        const double work = .003;
        var pacer = new FramePacer(seconds => _now += seconds, () => _now) { Length = length };
        var steps = new List<float>();
        for (var i = 0; i < frames; i++)
        {
            steps.Add(pacer.Next());
            _now += work;
            // Moves the clock to the next refresh, as a screen would by blocking. The small
            // addition makes work that ends exactly on a refresh wait for the following one.
            // Jitter shifts frames early, not at all and late in turn; a period of 0 stands for no
            // blocking.
            if (period > 0) _now = Math.Ceiling(_now / period + 1e-6) * period + jitter * (i % 3 - 1);
            pacer.Wait();
        }
        return steps;
    }

    [Theory]
    [InlineData(0, 0, 1 / 60.0)]
    [InlineData(1 / 60.0, .002, 1 / 60.0)]
    [InlineData(1 / 59.94, .001, 1 / 60.0)]
    [InlineData(1 / 50.0, .001, 1 / 60.0)]
    [InlineData(1 / 75.0, .001, 1 / 75.0)]
    [InlineData(1 / 144.0, 0, 2 / 144.0)]
    public void The_game_gets_even_steps_that_add_up_to_real_time(double period, double jitter, double length)
    {
        var steps = Play(1200, period, jitter, length);
        // A frame cannot be shorter than a refresh: at 50 a second the steps are 1/50, although
        // 1/60 is asked for. At 144 the pacer has to wait for every second refresh.
        var even = Math.Max(period, length);
        // The pacer needs a second to find the length of a frame.
        Assert.All(steps.Skip(60), step => Assert.InRange(step, even - .0009, even + .0009));
        Assert.InRange(steps.Sum(), _now - .02, _now + .02);
        Assert.InRange(_now, 1200 * even - .1, 1200 * even + .1);
    }

    [Fact]
    public void Frames_that_take_different_times_are_shown_at_an_even_pace()
    {
        var pacer = new FramePacer(seconds => _now += seconds, () => _now) { Length = 2 / 144.0 };
        var shown = new List<double>();
        for (var i = 0; i < 100; i++)
        {
            pacer.Next();
            // The work takes 2 to 12 ms in turn, within the frame of 13.9 ms, so the waiting can
            // even it out. The first gaps are left out while the pacer settles.
            _now += .002 + i % 5 * .0025;
            pacer.WaitToShow();
            shown.Add(_now);
        }
        Assert.All(shown.Zip(shown.Skip(1), (one, next) => next - one).Skip(5), gap => Assert.Equal(2 / 144.0, gap, 6));
    }

    [Fact]
    public void A_hitch_is_cut_short_and_a_pause_does_not_count()
    {
        var pacer = new FramePacer(seconds => _now += seconds, () => _now);
        pacer.Next();
        _now += 3;
        // Three seconds are cut to .1, and the rest is not made up later: the next step is the
        // plain .05.
        Assert.Equal(.1f, pacer.Next());
        _now += .05;
        Assert.Equal(.05f, pacer.Next(), 4);
        _now += 500;
        // Restart forgets the 500 seconds, so the next step is an ordinary frame and not even the
        // capped .1.
        pacer.Restart();
        Assert.Equal(1 / 60f, pacer.Next(), 4);
    }
}
