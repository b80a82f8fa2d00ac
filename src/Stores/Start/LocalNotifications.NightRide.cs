namespace Ostra;

/// <summary>In the Night Ride the bike rides on by itself; this part finds out when it will stop, and why.</summary>
partial class LocalNotifications
{
    /// <summary>None when nobody rides, or when the ride ends before.</summary>
    static (string Texts, long Seconds)? NextStopOfNightRide()
    {
        var now = TimeUtility.NowSeconds;
        if (IdleEventAPI.GetOpenEvent() is not { IsMaintenance: false } ride || IdleRide.Of(ride.IdleId)?.NextHalt(now) is not { } halt)
            return null;
        return halt.Seconds < TimeUtility.SecondsUntil(ride.EndDate) ? (halt.IsWash ? "bike_wash" : "story", halt.Seconds) : null;
    }
}
