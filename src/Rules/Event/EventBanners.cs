namespace Ostra;

/// <summary>The events that have a banner now, even if the player can't open them yet. This needs no request to the backend.</summary>
public static class EventBanners
{
    /// <summary>
    /// Returns marathons, raids and idle events, in this order. After its end, an event is only listed if the player has enough points left to spend.
    /// </summary>
    public static IReadOnlyList<EventBannerDto> Get() =>
    [
        .. MarathonMasterAPI.GetMarathonEntitiesUntilResultEnd()
            .Where(row => IsWorthShowing(row.EndDate, MarathonAPI.Find(row.MarathonId)?.MarathonPoint, PriceOfBox(row.BoxGachaId)))
            .Select(OfMarathon),
        .. RaidMasterAPI.GetVisibleRaidBases()
            .Where(row => IsWorthShowing(row.EndDate, RaidAPI.Find(row.RaidId)?.RaidPoint, PriceOfBox(row.BoxGachaId))).Select(OfRaid),
        .. IdleEventAPI.GetEventsBeforeClosing()
            .Where(row => IsWorthShowing(row.EndDate, IdleAPI.Find(row.IdleId)?.IdlePoint, LowestPrice(row.ExchangeId))).Select(OfRide),
    ];

    /// <summary>Whether the player has ever seen the opening of an event.</summary>
    public static bool IsAnyKnown => MarathonAPI.GetAll().Any(row => row.IsShowOpening)
        || RaidAPI.GetAll().Any(row => row.IsShowOpening)
        || IdleAPI.GetAll().Any(row => row.IsShowOpening);

    static MarathonEventBannerDto OfMarathon(MarathonBaseEntity marathon)
    {
        var isOpen = !HasEnded(marathon.EndDate);
        var hasSeenOpening = MarathonAPI.Find(marathon.MarathonId) is { IsShowOpening: true };
        var balloon = marathon.IsRevival ? "event_banner_balloon_revival" : "event_banner_balloon_normal";
        return new()
        {
            EventId = marathon.MarathonId, State = MarathonMasterAPI.GetTermState(marathon.MarathonId),
            EndDate = marathon.EndDate,
            IsNew = isOpen && marathon.IsForceTransition && !hasSeenOpening && StatusAPI.IsTutorialFinished(),
            IsMaintenance = marathon.IsMaintenance,
            IsRevival = marathon.IsRevival,
            BalloonText = isOpen ? CommonTexts.GetText(balloon) : "",
        };
    }

    static RaidEventBannerDto OfRaid(RaidBaseEntity raid)
    {
        var isOpen = !HasEnded(raid.EndDate);
        var hasSeenOpening = RaidAPI.Find(raid.RaidId) is { IsShowOpening: true };
        return new()
        {
            EventId = raid.RaidId, State = RaidMasterAPI.GetPhase(raid.RaidId), EndDate = raid.EndDate,
            IsNew = isOpen && !hasSeenOpening && StatusAPI.IsTutorialFinished(),
            IsMaintenance = raid.IsMaintenance,
            IsLocked = !RaidAPI.CanJoin(),
            BalloonText = isOpen ? LocalizedText.Get("raid-store-check-raid-open-raid-event-dto-appeal-word") : "",
        };
    }

    static IdleEventBannerDto OfRide(IdleBaseEntity idle)
    {
        var isOpen = !HasEnded(idle.EndDate);
        var hasSeenOpening = IdleAPI.Find(idle.IdleId) is { IsShowOpening: true };
        var ride = isOpen ? IdleRide.Of(idle.IdleId) : null;
        return new()
        {
            EventId = idle.IdleId, State = IdleEventAPI.GetEventState(idle.IdleId),
            EndDate = idle.EndDate,
            IsNew = isOpen && !hasSeenOpening && StatusAPI.IsTutorialFinished(),
            IsMaintenance = idle.IsMaintenance,
            BannerState = ride is null ? EventBannerBadge.None : BadgeOf(ride),
            BalloonText = isOpen ? IdleEventTexts.GetText("idle_banner_word_default") : "",
        };
    }

    /// <summary>Returns the state of the ride. Normal stages count as stops, not as bosses.</summary>
    static EventBannerBadge BadgeOf(IdleRide ride)
    {
        var status = ride.StatusAt(TimeUtility.NowSeconds, includeTimeSinceUpdate: true);
        return status == EventBannerBadge.Boss && ride.Next.Kind != IdleCourseKind.BossStage ? EventBannerBadge.Stop : status;
    }

    static bool HasEnded(string endDate) => TimeUtility.SecondsUntil(endDate) < 0;

    /// <param name="points">Null if the player has never taken part.</param>
    /// <param name="price">The price of the cheapest thing that the points can buy.</param>
    static bool IsWorthShowing(string endDate, long? points, int price) => !HasEnded(endDate) || points >= price;

    static int PriceOfBox(int boxGachaId) => BoxGachaAPI.GetBoxGachaCostEntity(boxGachaId)?.CostItemVal ?? 0;
    static int LowestPrice(int exchangeId) =>
        ExchangeAPI.GetExchangeItemEntitiesOf(exchangeId).Select(item => item.CostItemValue).DefaultIfEmpty().Min();
}
