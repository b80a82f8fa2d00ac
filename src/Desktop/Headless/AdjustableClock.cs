using Ostra.Data;

namespace Ostra.Desktop;

/// <summary>A clock that can be set. Whatever the real date is, it starts on a day with all three kinds of events: marathon, raid and idle.</summary>
public sealed class AdjustableClock : TimeProvider
{
    static readonly DateTimeOffset StartTime = new(2026, 12, 9, 3, 0, 0, TimeSpan.Zero);

    readonly long _started = System.GetTimestamp();

    public TimeSpan Ahead { get; set; }

    public override DateTimeOffset GetUtcNow() => StartTime + System.GetElapsedTime(_started) + Ahead;

    /// <param name="time">A time on the game's clock, in the format of the master data.</param>
    public void Set(string time) => Ahead += TimeUtility.Parse(time) - TimeUtility.FromUtc(GetUtcNow().UtcDateTime);
}
