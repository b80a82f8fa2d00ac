namespace Ostra;

/// <summary>What banners show of an event.</summary>
public interface IEventDto
{
    EventKind Kind { get; }
    int EventId { get; }
    EventPhase State { get; }
    /// <summary>The time until the end; negative after it.</summary>
    long RemainingSeconds { get; }
    bool IsNew { get; }
    bool IsMaintenance { get; }
    /// <summary>Whether the player can't take part yet.</summary>
    bool IsLocked { get; }
    string BalloonText { get; }
    EventBannerBadge BannerState { get; }

    /// <summary>The remaining time; empty if the end is far off.</summary>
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
    /// <summary>Whether the event is run for a second time.</summary>
    public bool IsRevival { get; set; }
}
