using System.Globalization;

namespace Ostra.Stores;

/// <summary>
/// Names a request for a reward, so that the backend can tell a repeated one from a new one: occasions that come again are
/// numbered, daily ones carry their date, all others happen once.
/// </summary>
public static class RequestCounter
{
    const string Count = "_requestCount=", Date = "_requestDate=";

    static readonly RewardSource[] CountedSources =
    [
        RewardSource.DebugNeedRequestCount, RewardSource.StageClearDrops, RewardSource.HideoutCharacterPresent, RewardSource.LoginBonus,
        RewardSource.HideoutSocialGift, RewardSource.StageClearTermDrops, RewardSource.ExchangeReward, RewardSource.IdleSubCharacterPresent,
        RewardSource.LotteryWinningPrize, RewardSource.ShopItemReward, RewardSource.SpecialStageClearDrops, RewardSource.Scratch,
    ];

    static readonly RewardSource[] DatedSources =
        [RewardSource.GiftBoxAdReward, RewardSource.ShopPackAdReward, RewardSource.MissionDailyReward, RewardSource.MiniGameMissionDailyReward];

    public static bool NeedsRequestCount(RewardSource source) => CountedSources.Contains(source);
    public static bool NeedsRequestDate(RewardSource source) => DatedSources.Contains(source);

    /// <summary>Stays the same until the request is counted.</summary>
    public static string BuildRequestKey(RewardKey key) => BuildRequestKey(key, TimeUtility.NowSeconds);

    static string BuildRequestKey(RewardKey key, long earnedAt) => key.KeyText
        + (IsNamed(key) ? ""
            : NeedsRequestCount(key.Source)
            ? string.Create(CultureInfo.InvariantCulture,
                $"{Count}{ServerCurrencyRequestAPI.FirstCount + ServerCurrencyRequestAPI.GetState(key.CountKeyText).Value + 1}")
            : NeedsRequestDate(key.Source) ? Date + TimeUtility.InUtcMinus7(earnedAt).ToString("yyyyMMdd", CultureInfo.InvariantCulture)
            : "");

    /// <summary>The player has the reward: the next request is for a new one.</summary>
    public static void CountRequest(RewardKey key)
    {
        if (IsNamed(key) || !NeedsRequestCount(key.Source)) return;
        var row = ServerCurrencyRequestAPI.GetOrCreate(key.CountKeyText);
        row.RequestCount++;
        ServerCurrencyRequestAPI.Save(row);
    }

    /// <summary>
    /// Gives a reward that waits the name of its request for good. Stored together with the reward, it can be asked for as often as it
    /// takes, also after the program has ended in between, and two of one occasion never get in each other's way.
    /// </summary>
    /// <param name="earnedAt">Daily rewards belong to the day on which they were earned.</param>
    public static RewardKey Name(RewardKey key, long earnedAt)
    {
        var name = BuildRequestKey(key, earnedAt);
        CountRequest(key);
        return RewardKey.Restore(name, key.Source, key.Item);
    }

    static bool IsNamed(RewardKey key) =>
        key.KeyText.Contains(Count, StringComparison.Ordinal) || key.KeyText.Contains(Date, StringComparison.Ordinal);
}
