/*
 * Registers the ports, manages the player's ticket limits and hands out tickets. Setup has to run
 * first, because the repositories reach the data source through the registered ports and
 * publishing needs the limit config that Setup creates. Both public ways to publish end in one
 * private method, which lets LotteryPublisher draw the numbers, saves the tickets and then tells
 * the listener. What the game gets back are mostly info records, not domain objects.
 */
using Shared.Utility;

namespace SharedOutGame.Lottery;

/// <summary>
/// The game's entry point to the lottery. Tickets are handed out synchronously, so that
/// this can be a part of the transaction that saves everything else that the player gets.
/// </summary>
public static partial class LotteryFacade
{
    /// <summary>Registers the game's side of the lottery, and creates the player's records for new events. Call it once at each start.</summary>
    public static void Setup(LotteryContext context)
    {
        // The ports come first, since everything below reads the tables through LotteryPorts,
        // which throws for a port that isn't registered.
        Locator.Instance.Register(context.Environment);
        Locator.Instance.Register(context.DataSource);
        Locator.Instance.Register(context.PublishListener);

        var events = LotteryEventRepository.GetAll();
        // Only events without a config get the default, so a limit that was set earlier survives
        // the next start.
        var limited = context.DataSource.PublishLimitConfigs.Select(config => config.LotteryEventId).ToHashSet();
        foreach (var unlimited in events.Where(each => !limited.Contains(each.LotteryEventId)))
            ChangePublishLimit(unlimited.LotteryEventId, unlimited.DefaultPublishLimit.PublishLimitId);
        var known = context.DataSource.ParticipatedLotteryEvents.Select(taken => taken.LotteryEventId).ToHashSet();
        var added = events.FindAll(each => !known.Contains(each.LotteryEventId));
        if (added.Count == 0) return;
        var id = ParticipatedLotteryEventRepository.NextId();
        // The new list is filled once, so id++ runs once for each event. With a next id of 7,
        // three new events get 7, 8 and 9.
        ParticipatedLotteryEventRepository.SaveAll([.. added.Select(each => new ParticipatedLotteryEvent(id++, each))]);
    }

    /// <exception cref="LotteryDataMismatchException">Several events are on at once.</exception>
    public static LotteryEvent? FindCurrentEvent(DateTime now)
    {
        var current = LotteryEventRepository.GetAll().FindAll(each => each.IsInPeriod(now));
        // No event gives null and one gives that event. Only two or more are an error.
        if (current.Count < 2) return current.FirstOrDefault();
        throw new LotteryDataMismatchException("There are multiple lottery events within the period. "
            + $"LotteryEventIds : {string.Join(',', current.Select(each => each.LotteryEventId))} , validateAt : {now:O}.");
    }

    /// <summary>
    /// Null if no event is on. Throws like FindCurrentEvent if there are several.
    /// </summary>
    public static LotteryPrizeListInfo? GetCurrentEventPrizeList(DateTime now) =>
        FindCurrentEvent(now) is { } current ? new(current, LotteryPrizeRepository.GetByEvent(current.LotteryEventId)) : null;

    public static PossessionListInfo GetPossessionList(int lotteryEventId)
    {
        // Throws if the event has no limit config.
        var limit = GetConfig(lotteryEventId).PublishLimit;
        return new(new(LotteryEventRepository.Get(lotteryEventId)),
            [.. PossessionLotteryRepository.GetByEvent(lotteryEventId).Select(held => new PossessionLotteryInfo(held))],
            new(limit.PublishLimitId, limit.LimitValue));
    }

    public static void ChangePublishLimit(int lotteryEventId, int publishLimitId)
    {
        var limit = PublishLimitRepository.Find(publishLimitId)
            ?? throw new LotteryDataMismatchException($"limitId:{publishLimitId} is invalid");
        var config = PublishLimitConfigRepository.FindByEvent(lotteryEventId);
        // Both branches compare the limit with the event's maximum, the new config in its
        // constructor. A limit that is too high throws before anything is saved.
        if (config is null) config = new(PublishLimitConfigRepository.NextId(), lotteryEventId, limit);
        else config.SetPublishLimit(limit);
        PublishLimitConfigRepository.Save(config);
    }

    /// <param name="campaignId">What the tickets are given for.</param>
    /// <param name="attachedInfo">Any text, saved with each ticket.</param>
    public static PublishResult Publish(int lotteryEventId, int campaignId, int publishRequestCount, DateTime publishAt,
        string attachedInfo = "") =>
        Publish(LotteryEventRepository.Get(lotteryEventId), campaignId, publishRequestCount, publishAt, attachedInfo);

    /// <summary>Hands out tickets, but only within the event's distribution period.</summary>
    /// <inheritdoc cref="Publish(int, int, int, DateTime, string)"/>
    public static PublishResult PublishInDistributionPeriod(int lotteryEventId, int campaignId, int publishRequestCount,
        DateTime publishAt, string attachedInfo = "")
    {
        var publishEvent = LotteryEventRepository.Get(lotteryEventId);
        // Only this method checks the period. The public Publish hands out tickets at any time.
        if (publishEvent.DistributionPeriod.Contains(publishAt))
            return Publish(publishEvent, campaignId, publishRequestCount, publishAt, attachedInfo);
        Log.Info($"publish lottery is not within distribution period. lotteryEventId : {lotteryEventId}");
        // Being outside the period is no error: the caller gets an empty result for the requested
        // count.
        return PublishResult.Empty(publishRequestCount);
    }

    static PublishResult Publish(LotteryEvent publishEvent, int campaignId, int count, DateTime publishAt, string attachedInfo)
    {
        // The publisher gets the event's existing tickets and the player's limit along with the
        // requested count.
        var drawn = LotteryPublisher.Publish(publishEvent, count, LotteryRepository.GetByEvent(publishEvent.LotteryEventId),
            GetConfig(publishEvent.LotteryEventId));
        // Returns before the campaign is looked up, so without a drawn ticket nothing is saved and
        // the listener isn't called.
        if (drawn.Count == 0) return PublishResult.Empty(count);
        var campaign = PublishCampaignRepository.Get(campaignId);
        // Each id is asked for once and counted up in the loop, as nothing is saved until all
        // tickets are made. With next ids of 40 for tickets and 12 for held tickets, two drawn
        // numbers give the pairs 40 and 12, then 41 and 13.
        var lotteryId = LotteryRepository.NextId();
        var possessionId = PossessionLotteryRepository.NextId();
        var tickets = new List<PossessionLottery>();
        foreach (var ticket in drawn)
        {
            tickets.Add(new(possessionId, new(lotteryId, publishEvent, ticket.Set, ticket.Number), campaign, publishAt, attachedInfo));
            possessionId++;
            lotteryId++;
        }
        // A held ticket is stored with only its LotteryId and is found again by a join, so both
        // saves are needed. No transaction is opened here: they succeed or fail together only
        // within one that the caller runs.
        LotteryRepository.SaveAll(tickets.Select(ticket => ticket.Lottery));
        PossessionLotteryRepository.SaveAll(tickets);

        List<PossessionLotteryInfo> published = [.. tickets.Select(ticket => new PossessionLotteryInfo(ticket))];
        // The tickets are already saved, so a failing listener is only logged. If its exception
        // got out, it could undo the caller's transaction and with it the tickets. The port is
        // resolved inside the block, so a missing listener is logged as well.
        try
        {
            LotteryPorts.PublishListener.OnPublished(publishEvent.LotteryEventId, new(campaign), published);
        }
        catch (Exception untold)
        {
            Log.Exception(untold);
        }
        return new(published.Count, published);
    }

    /// <summary>
    /// Setup creates a config for each event in the master data, so a missing one means that it
    /// hasn't run or that the event is unknown.
    /// </summary>
    static PublishLimitConfig GetConfig(int lotteryEventId) => PublishLimitConfigRepository.FindByEvent(lotteryEventId)
        ?? throw new InvalidOperationException(
            $"PlayerPublishLimitConfig generated by setup does not exist, check if setup is called. lotteryEventId : {lotteryEventId}");
}
