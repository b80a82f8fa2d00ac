/*
 * Checks when TimeModel runs its timed events and what its clock shows meanwhile. Each event made
 * by At writes its name to a shared list, so the list shows both order and number of runs. A test
 * adds the events, sets the border, starts the clock and then advances the loop by hand.
 */
namespace Ostra.InGame;

public sealed class TimeModelTests : BattleTest
{
    readonly List<string> _calls = [];

    TimerSequence At(int time, TimeSequenceType kind, string name) => new(kind, time, () =>
    {
        _calls.Add(name);
        // The task is already complete, so an event never holds up the next one.
        return Task.CompletedTask;
    });

    [Fact]
    public void Due_events_run_in_order_and_the_clock_goes_on()
    {
        // Events wait until the player may move.
        using var battle = new ScreenlessBattle(() => RandomStage.Build(1), seed: 1);
        using var clock = new TimeModel();
        clock.SetTimeLimit(60);
        clock.AddSequence(At(0, TimeSequenceType.Start, "start"));
        clock.AddSequence(At(10, TimeSequenceType.ChangeDeck, "second team"));
        clock.AddSequence(At(10, TimeSequenceType.BossAttack, "attack"));
        // Added last but due first, so the list shows that time decides the order; the two events
        // at 10 keep the order in which they were added.
        clock.AddSequence(At(5, TimeSequenceType.Countdown, "countdown"));
        clock.SetNextBorder(0);
        clock.Start();

        Loop.RunFor(1);
        Assert.Equal(["start"], _calls);
        Assert.Equal(10 - clock.Elapsed, clock.TimeToNextDeckChange.CurrentValue, 0.01f);
        // About 12 have now passed, so the events at 5 and 10 are all due.
        Loop.RunFor(11);
        Assert.Equal(["start", "countdown", "second team", "attack"], _calls);
        Assert.True(clock.IsRunning.CurrentValue);
        // No other team follows, so this counts down to the end.
        Assert.Equal(60 - clock.Elapsed, clock.TimeToNextDeckChange.CurrentValue, 0.01f);

        clock.Pause();
        var elapsed = clock.Elapsed;
        Loop.RunFor(2);
        // Equality is exact here, because a paused clock must not advance at all.
        Assert.Equal(elapsed, clock.Elapsed);
    }

    [Fact]
    public void An_event_that_waits_for_the_board_runs_once_even_if_the_clock_is_started_again()
    {
        DataContainers.Instance.Raid.RaidParameterList = [];
        using var battle = new ScreenlessBattle(() => RandomStage.Build(1), seed: 1);
        using var clock = new TimeModel();
        clock.AddSequence(At(1, TimeSequenceType.BossAttack, "attack"));
        clock.SetNextBorder(0);
        clock.Start();
        // The player's move keeps the board busy, so the event that falls due at 1 has to wait.
        Publish(new PlayerMovedMessage());
        Loop.RunFor(2);
        // Starting again while the event waits must not queue it a second time.
        clock.Start();
        Loop.RunFor(1);
        Publish(new EnemyPhaseEndMessage());
        // Leaves time for a second run to show up after the enemy phase has released the event.
        Loop.RunFor(3);
        Assert.Equal(["attack"], _calls);
    }
}
