namespace Ostra.Data.Time;

/// <summary>A device whose wall clock can be set wrong while its time goes on.</summary>
sealed class SetClock : TimeProvider
{
    TimeSpan _run;
    public DateTimeOffset Wall { get; set; } = new(2024, 4, 1, 10, 0, 0, TimeSpan.Zero);
    public override DateTimeOffset GetUtcNow() => Wall;
    public override long TimestampFrequency => TimeSpan.TicksPerSecond;
    public override long GetTimestamp() => _run.Ticks;

    public void Pass(TimeSpan time)
    {
        _run += time;
        Wall += time;
    }
}
