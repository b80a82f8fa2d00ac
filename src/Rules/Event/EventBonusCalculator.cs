namespace Ostra;

/// <summary>Calculates event bonuses. Certain couriers raise the score or, in an idle event, the points. Each limit break raises their bonus.</summary>
public static class EventBonusCalculator
{
    /// <summary>Returns the bonus as a fraction: 0.25 is 25 %. The parameters are in percent.</summary>
    public static float CalcRate(int limitBreakCount, float baseRate, float limitBreakRate, float limitBreakRateMax)
    {
        var gained = limitBreakCount * limitBreakRate;
        var counted = gained < 0 ? 0 : Math.Min(gained, limitBreakRateMax);
        return (counted + baseRate) / 100;
    }

    public static List<EventBonusCharacterDto> BuildBonusList(IEnumerable<(int UniqId, float BaseRate, float LimitBreakRate)> rows,
        float limitBreakRateMax) =>
    [
        .. rows.Select(row =>
        {
            var owned = CharacterAPI.Find(row.UniqId);
            var rate = CalcRate(owned?.LimitBreakCount ?? 0, row.BaseRate, row.LimitBreakRate, limitBreakRateMax);
            return new EventBonusCharacterDto(row.UniqId, rate, owned is not null, owned);
        }),
    ];

    /// <summary>Rounds to whole percent, and halves to the even number.</summary>
    public static int ToPercent(float rate) => (int)Math.Round((double)(rate * 100));
    public static int ToPercent(EventBonusCharacterDto bonus) => ToPercent(bonus.BonusRate);

    /// <summary>Returns the couriers who earn more in an event, in the order of the master data, with their current limit breaks.</summary>
    public static IReadOnlyList<EventBonusCharacterDto> BonusOf(EventKind kind, int eventId) => kind switch
    {
        EventKind.Marathon => BuildBonusList(MarathonMasterAPI.GetOpenBonusCharacterEntities(eventId)
            .Select(row => (row.CharacterUniqId, row.BaseRate, row.LimitBreakRate)),
            MarathonEventConstants.GetFloat("limit_break_rate_max")),
        EventKind.Raid => BuildBonusList(RaidMasterAPI.GetActiveCharacterBonuses(eventId)
            .Select(row => (row.CharacterUniqId, row.BaseRate, row.LimitBreakRate)),
            RaidEventConstants.GetFloat("limit_break_rate_max")),
        EventKind.Idle => BuildBonusList(IdleEventAPI.GetBonusCharacters(eventId)
            .Select(row => (row.CharacterUniqId, row.BaseRate, row.LimitBreakRate)),
            IdleEventConstants.GetFloat("limit_break_rate_max")),
        _ => [],
    };

    /// <summary>
    /// Returns the total bonus of the couriers who take part: the current team in a
    /// marathon, all three teams in a raid, and every owned courier in an idle event.
    /// </summary>
    public static float RateOf(EventKind kind, int eventId) => kind switch
    {
        EventKind.Marathon => RateOf(kind, eventId, DeckAPI.GetCurrentDeck().Select(slot => slot.ChracterSlot)),
        EventKind.Raid => RateOf(kind, eventId, RaidDeckAPI.GetAll().Select(slot => slot.CharacterSlot)),
        _ => BonusOf(kind, eventId).Where(bonus => bonus.IsOwned).Sum(bonus => bonus.BonusRate),
    };

    /// <summary>Returns the total bonus that a team would have.</summary>
    public static float RateOf(EventKind kind, int eventId, IEnumerable<int> couriers)
    {
        var owned = BonusOf(kind, eventId).Where(bonus => bonus.IsOwned).DistinctBy(bonus => bonus.UniqId);
        var rates = owned.ToDictionary(bonus => bonus.UniqId, bonus => bonus.BonusRate);
        return couriers.Sum(courier => rates.GetValueOrDefault(courier));
    }

    /// <summary>
    /// The event whose bonus is shown in lists of couriers: the open marathon or, if no marathon is open, the
    /// current raid. If all open marathons are reruns, no bonus is shown, not even that of a raid.
    /// </summary>
    public static (EventKind Kind, int Id) Active
    {
        get
        {
            var marathons = MarathonMasterAPI.GetOpenMarathonEntities();
            if (marathons.Count > 0)
            {
                var marathon = marathons.Find(row => !row.IsRevival);
                return marathon is null ? default : (EventKind.Marathon, marathon.MarathonId);
            }
            var raid = RaidMasterAPI.GetCurrentRaidBase();
            return raid is null ? default : (EventKind.Raid, raid.RaidId);
        }
    }

    /// <summary>Sets the bonus that thumbnails of couriers show for an event, in percent. Couriers without a bonus get 0.</summary>
    public static void Mark(IEnumerable<ThumbnailDto> couriers, (EventKind Kind, int Id) work)
    {
        var percents = BonusOf(work.Kind, work.Id).DistinctBy(bonus => bonus.UniqId).ToDictionary(bonus => bonus.UniqId, ToPercent);
        foreach (var courier in couriers)
            if (courier.Growth is { } growth) growth.ExtraCount = percents.GetValueOrDefault(courier.ItemId);
    }
}
