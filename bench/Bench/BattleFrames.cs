/*
 * Reports figures of battles that LongBattle plays: Played for the ordinary battle, PlayedRaid for
 * the Big Job. The cases do no timing of their own, they pick a percentile, the longest pause or
 * the garbage and return it as a finished task.
 */
namespace Bench;

/// <summary>A frame of a battle that is being played, with its drawing.</summary>
public sealed class BattleFrame : ICase
{
    public string Name => "battle frame during play";
    public double Budget => 4;
    /// <summary>
    /// Percentile 50 is the median: half of the frames took no longer.
    /// </summary>
    public Task<double> MeasureAsync() => Task.FromResult(LongBattle.Played.FrameTimePercentile(50));
}

/// <summary>The slow frames, such as chain reactions across the board and the first display of a cut-in.</summary>
public sealed class SlowBattleFrame : ICase
{
    public string Name => "battle frame during play, 99th percentile";
    public double Budget => 8;
    /// <summary>
    /// One frame in a hundred is slower than this figure, so a single outlier doesn't decide it.
    /// </summary>
    public Task<double> MeasureAsync() => Task.FromResult(LongBattle.Played.FrameTimePercentile(99));
}

public sealed class RaidFrame : ICase
{
    public string Name => "frame of a Big Job";
    public double Budget => 4;
    public Task<double> MeasureAsync() => Task.FromResult(LongBattle.PlayedRaid.FrameTimePercentile(50));
}

public sealed class SlowRaidFrame : ICase
{
    public string Name => "frame of a Big Job, 99th percentile";
    public double Budget => 8;
    public Task<double> MeasureAsync() => Task.FromResult(LongBattle.PlayedRaid.FrameTimePercentile(99));
}

public sealed class BattlePause : ICase
{
    public string Name => "battle of ten minutes, longest garbage collection";
    public double Budget => 20;
    public Task<double> MeasureAsync() => Task.FromResult(LongBattle.Played.LongestPause);
}

public sealed class BattleGarbage : ICase
{
    /// <summary>
    /// Unit replaces the interface's default, which the other cases here keep, so this budget is
    /// 20,000 bytes and not a time.
    /// </summary>
    public string Name => "battle frame, garbage";
    public string Unit => "bytes";
    public double Budget => 20_000;
    public Task<double> MeasureAsync() => Task.FromResult(LongBattle.Played.Garbage);
}
