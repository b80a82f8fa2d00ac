using Ostra.Data;

namespace Ostra.Desktop;

/// <summary>Begins on a day on which all three events are on, whatever the date is, and lets days pass.</summary>
public sealed class MovedClock : TimeProvider
{
    static readonly DateTimeOffset First = new(2026, 12, 9, 3, 0, 0, TimeSpan.Zero);

    readonly long _started = System.GetTimestamp();

    public TimeSpan Ahead { get; set; }

    public override DateTimeOffset GetUtcNow() => First + System.GetElapsedTime(_started) + Ahead;

    /// <param name="time">Of the game's clock, as the master data have it.</param>
    public void Set(string time) => Ahead += TimeUtility.Parse(time) - TimeUtility.FromUtc(GetUtcNow().UtcDateTime);
}
