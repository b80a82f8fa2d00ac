/*
 * Loads and saves the limit that applies to the player in an event. A null from FindByEvent means
 * that no config is stored yet: ChangePublishLimit then creates one, while GetConfig in the facade
 * throws.
 */
namespace SharedOutGame.Lottery;

public static class PublishLimitConfigRepository
{
    public static int NextId() => LotteryPorts.DataSource.NextPublishLimitConfigId;

    public static PublishLimitConfig? FindByEvent(int eventId)
    {
        if (LotteryPorts.DataSource.PublishLimitConfigs.FirstOrDefault(row => row.LotteryEventId == eventId) is not { } row) return null;
        var limit = PublishLimitRepository.Find(row.PublishLimitId)
            ?? throw new LotteryDataMismatchException($"entity:PublishLimit,PublishLimitId:{row.PublishLimitId}");
        // The constructor checks the limit again, so loading throws if the event's maximum is now
        // below the stored limit.
        return new(row.PublishLimitConfigId, row.LotteryEventId, limit);
    }

    /// <summary>
    /// Stores the limit's id, not its value, which is read from the master data at each load.
    /// </summary>
    public static void Save(PublishLimitConfig config) => LotteryPorts.DataSource.SavePublishLimitConfig(new Row
    {
        PublishLimitConfigId = config.PublishLimitConfigId,
        LotteryEventId = config.LotteryEventId,
        PublishLimitId = config.PublishLimit.PublishLimitId,
    });

    sealed class Row : PublishLimitConfigRecord
    {
        public int PublishLimitConfigId { get; set; }
        public int LotteryEventId { get; set; }
        public int PublishLimitId { get; set; }
    }
}
