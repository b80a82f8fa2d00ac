/*
 * Turns rows of master data into the objects that the raffle works with, looking them up by id in
 * LotteryPorts.DataSource. An event is put together from its own row, its ticket limit and its
 * option set, and is then cached for as long as its row exists. Options, limits and campaigns are
 * created anew on each call.
 */
using System.Runtime.CompilerServices;

namespace SharedOutGame.Lottery;

public static class LotteryEventRepository
{
    /// <summary>Caches the events, as every screen asks for them. They are created again when a download has brought new rows.</summary>
    static readonly ConditionalWeakTable<LotteryEventMaster, LotteryEvent> Cache = [];

    public static LotteryEvent Get(int eventId) =>
        Of(LotteryPorts.DataSource.LotteryEvents.FirstOrDefault(row => row.LotteryEventId == eventId)
        ?? throw new LotteryDataMismatchException($"LotteryEvent is not found. id:{eventId}"));

    /// <summary>
    /// A single event that can't be made fails the whole list.
    /// </summary>
    public static List<LotteryEvent> GetAll() => [.. LotteryPorts.DataSource.LotteryEvents.Select(Of)];

    /// <summary>
    /// The table compares rows by reference, not by content. If Make throws, nothing is cached and
    /// the next call tries again.
    /// </summary>
    static LotteryEvent Of(LotteryEventMaster row) => Cache.GetValue(row, Make);

    /// <summary>
    /// The limit and the options are read once and stay with the cached event, even if their own
    /// rows are replaced while the event's row remains.
    /// </summary>
    static LotteryEvent Make(LotteryEventMaster row)
    {
        var limit = PublishLimitRepository.Find(row.DefaultPublishLimitId)
            ?? throw new LotteryDataMismatchException($"PublishLimit is not found. id:{row.DefaultPublishLimitId}");
        var dates = LotteryPorts.Environment;
        return new(row.LotteryEventId, new(dates.ParseDate(row.DistributionStartDateTime), dates.ParseDate(row.DistributionEndDateTime)),
            new(dates.ParseDate(row.PresentationStartDateTime), dates.ParseDate(row.PresentationEndDateTime)),
            new(row.MaxSet, row.MaxNumber), row.EventDisplayName, limit, row.LotteryPublishMaxLimit,
            LotteryOptionSetRepository.Find(row.LotteryOptionSetId));
    }
}

public static class LotteryOptionSetRepository
{
    /// <summary>Returns a set without options if there are no rows.</summary>
    public static LotteryOptionSet Find(int setId)
    {
        var options = LotteryPorts.DataSource.LotteryOptionSets.Where(row => row.LotteryOptionSetId == setId);
        // Throws if a set number occurs twice within the same option set.
        return new(setId, options.ToDictionary(row => row.LotterySet, row => row.OptionId));
    }
}

public static class PublishLimitRepository
{
    /// <summary>
    /// Returns null if there is no such limit, which Make turns into an exception.
    /// </summary>
    public static PublishLimit? Find(int limitId)
    {
        var limit = LotteryPorts.DataSource.PublishLimits.FirstOrDefault(row => row.LotteryPublishLimitId == limitId);
        return limit is null ? null : new(limitId, limit.PublishLimitQuantity);
    }
}

public static class PublishCampaignRepository
{
    public static PublishCampaign Get(int campaignId)
    {
        var campaign = LotteryPorts.DataSource.PublishCampaigns.FirstOrDefault(row => row.LotteryPublishCampaignId == campaignId)
            ?? throw new LotteryDataMismatchException($"campaignId: {campaignId} is not found.");
        return new(campaignId, campaign.CampaignDisplayName);
    }
}
