namespace Bench;

/// <summary>A frame of the battle while somebody plays it, with its drawing.</summary>
public sealed class BattleFrame : ICase
{
    public string Name => "battle frame during play";
    public double Budget => 4;
    public Task<double> MeasureAsync() => Task.FromResult(LongBattle.Played.Within(50));
}

/// <summary>Full-board chain reactions and the first sight of a cut-in included.</summary>
public sealed class SlowBattleFrame : ICase
{
    public string Name => "battle frame during play, 99 of 100";
    public double Budget => 8;
    public Task<double> MeasureAsync() => Task.FromResult(LongBattle.Played.Within(99));
}

public sealed class RaidFrame : ICase
{
    public string Name => "frame of a Big Job";
    public double Budget => 4;
    public Task<double> MeasureAsync() => Task.FromResult(LongBattle.PlayedRaid.Within(50));
}

public sealed class SlowRaidFrame : ICase
{
    public string Name => "frame of a Big Job, 99 of 100";
    public double Budget => 8;
    public Task<double> MeasureAsync() => Task.FromResult(LongBattle.PlayedRaid.Within(99));
}

public sealed class BattlePause : ICase
{
    public string Name => "battle of ten minutes, longest pause for memory";
    public double Budget => 20;
    public Task<double> MeasureAsync() => Task.FromResult(LongBattle.Played.LongestPause);
}

public sealed class BattleGarbage : ICase
{
    public string Name => "battle frame, garbage";
    public string Unit => "bytes";
    public double Budget => 20_000;
    public Task<double> MeasureAsync() => Task.FromResult(LongBattle.Played.Garbage);
}
