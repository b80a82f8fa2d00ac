namespace Ostra.Data;

/// <summary>
/// The device's clock, as far as it can be right. One whose battery is dead stands years before there was anything in town: it shows the
/// day of the first year then, and time passes as it does there.
/// </summary>
public sealed class DeviceClock(TimeProvider clock) : TimeProvider
{
    /// <summary>From its first day on the tables have roads.</summary>
    const int FirstYear = 2026;

    public override long TimestampFrequency => clock.TimestampFrequency;

    public override long GetTimestamp() => clock.GetTimestamp();

    public override DateTimeOffset GetUtcNow()
    {
        var now = clock.GetUtcNow();
        return now.Year < FirstYear ? now.AddYears(FirstYear - now.Year) : now;
    }
}
