namespace Ostra.Data;

/// <summary>
/// The device's clock. If it is set to a time before the game existed, for example because its battery
/// was empty, the year is replaced with the game's first, and time passes normally from there.
/// </summary>
public sealed class DeviceClock(TimeProvider clock) : TimeProvider
{
    /// <summary>The master data has stages from the first day of this year on.</summary>
    const int FirstYear = 2026;

    public override long TimestampFrequency => clock.TimestampFrequency;

    public override long GetTimestamp() => clock.GetTimestamp();

    public override DateTimeOffset GetUtcNow()
    {
        var now = clock.GetUtcNow();
        return now.Year < FirstYear ? now.AddYears(FirstYear - now.Year) : now;
    }
}
