using Ostra.InGame.View;

namespace Ostra.InGame;

/// <summary>The clock of a timed battle on the screen.</summary>
public sealed class BattleTimerTests
{
    [Fact]
    public void The_clock_warns_before_each_team_and_stands_still_while_the_player_reads()
    {
        using var screen = new BattleScreen();
        var raid = RaidInGameModel.Instance;
        raid.RegisterHandlers();
        raid.SetSchedule([12], timeLimit: 20);
        var hud = Scenes.Active.Roots.First(root => root.Name == "hud");
        var timer = Assets.Load<Template>("shared/battle-timer")!.Create<TimeCountView>(hud)!;
        timer.Setup();
        var countdowns = 0;
        raid.CountdownStarted.Subscribe(_ => countdowns++);
        string Shown() => timer.Node.All<Text>().First(text => text.Node.Name == "_countText").Value;

        BattleScreen.Publish(new RaidTimerResumeMessage());
        Loop.RunFor(5);
        var left = Shown();
        Assert.StartsWith("7.", left);
        BattleScreen.Publish(new RaidTimerPauseMessage());
        Loop.RunFor(5);
        Assert.Equal((left, 0), (Shown(), countdowns));

        BattleScreen.Publish(new RaidTimerResumeMessage());
        Loop.RunFor(2.5f);
        Assert.Equal(1, countdowns);
        // The next team has the rest.
        Loop.RunFor(5.5f);
        Assert.InRange(raid.RemainingToNextProperty.CurrentValue, 6, 8);
        Loop.RunFor(4);
        Assert.Equal(2, countdowns);
    }
}
