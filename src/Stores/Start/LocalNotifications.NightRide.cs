namespace Ostra;

/// <summary>This part: finds out when the bike will stop in the Night Ride, and why.</summary>
partial class LocalNotifications
{
    /// <summary>Returns null if nobody is riding, or if the event ends before the bike stops.</summary>
    static (string Texts, long Seconds)? NextStopOfNightRide()
    {
        var now = TimeUtility.NowSeconds;
        if (IdleEventAPI.GetOpenEvent() is not { IsMaintenance: false } ride) return null;
        if (IdleRide.Of(ride.IdleId)?.GetNextStop(now) is not { } halt) return null;
        if (halt.Seconds >= TimeUtility.SecondsUntil(ride.EndDate)) return null;
        return (halt.IsWash ? "bike_wash" : "story", halt.Seconds);
    }
}
