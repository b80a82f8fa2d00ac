namespace Ostra;

/// <summary>What every screen with event banners knows of an event.</summary>
public interface IEventDto
{
    EventKind Kind { get; }
    int EventId { get; }
    EventPhase State { get; }
    /// <summary>From now; negative after the end.</summary>
    long RemainingSeconds { get; }
    bool IsNew { get; }
    bool IsMaintenance { get; }
    /// <summary>The player can't take part yet.</summary>
    bool IsLocked { get; }
    string BalloonText { get; }
    EventBannerBadge BannerState { get; }

    /// <summary>How long it still goes on; empty while that is nothing to hurry for.</summary>
    (string Value, string Unit) Term =>
        TimeUtility.IsFarOff(RemainingSeconds) ? ("", "") : TimeUtility.RemainingTimePartsOrEnd(RemainingSeconds);
}

public abstract class EventBannerDto(EventKind kind) : IEventDto
{
    public EventKind Kind { get; } = kind;
    public int EventId { get; set; }
    public EventPhase State { get; set; }
    public required string EndDate { get; init; }
    public long RemainingSeconds => TimeUtility.SecondsUntil(EndDate);
    public bool IsNew { get; set; }
    public bool IsMaintenance { get; set; }
    public bool IsLocked { get; set; }
    public string BalloonText { get; set; } = "";
    public EventBannerBadge BannerState { get; set; }
}

public sealed class IdleEventBannerDto() : EventBannerDto(EventKind.Idle);

public sealed class RaidEventBannerDto() : EventBannerDto(EventKind.Raid);

public sealed class MarathonEventBannerDto() : EventBannerDto(EventKind.Marathon)
{
    /// <summary>The event runs a second time.</summary>
    public bool IsRevival { get; set; }
}
