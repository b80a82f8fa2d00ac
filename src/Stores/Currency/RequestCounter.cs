using System.Globalization;

namespace Ostra.Stores;

/// <summary>
/// Builds the key of a reward request, so that the backend can tell a repeated request from a new one. Rewards
/// that can be earned repeatedly are numbered, daily ones carry their date, and all others are given only once.
/// </summary>
public static class RequestCounter
{
    const string CountLabel = "_requestCount=", DateLabel = "_requestDate=";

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

    /// <summary>Returns the key of the next request. If it is numbered, it stays the same until the request is counted.</summary>
    public static string BuildRequestKey(RewardKey key) => BuildRequestKey(key, TimeUtility.NowSeconds);

    static string BuildRequestKey(RewardKey key, long earnedAt)
    {
        if (IsNamed(key)) return key.KeyText;
        if (NeedsRequestCount(key.Source))
        {
            var number = ServerCurrencyRequestAPI.FirstCount + ServerCurrencyRequestAPI.GetState(key.CountKeyText).Value + 1;
            return key.KeyText + CountLabel + number.ToString(CultureInfo.InvariantCulture);
        }
        if (!NeedsRequestDate(key.Source)) return key.KeyText;
        return key.KeyText + DateLabel + TimeUtility.InUtcMinus7(earnedAt).ToString("yyyyMMdd", CultureInfo.InvariantCulture);
    }

    /// <summary>Counts a numbered request, so that the next one gets a new key.</summary>
    public static void CountRequest(RewardKey key)
    {
        if (IsNamed(key) || !NeedsRequestCount(key.Source)) return;
        var row = ServerCurrencyRequestAPI.GetOrCreate(key.CountKeyText);
        row.RequestCount++;
        ServerCurrencyRequestAPI.Save(row);
    }

    /// <summary>
    /// Gives a pending reward its final request key, to be saved with it. The request can then be repeated as
    /// often as necessary, even after a restart, and the next reward from the same source gets a key of its own.
    /// </summary>
    /// <param name="earnedAt">Daily rewards belong to the day on which they were earned.</param>
    public static RewardKey Name(RewardKey key, long earnedAt)
    {
        var name = BuildRequestKey(key, earnedAt);
        CountRequest(key);
        return RewardKey.Restore(name, key.Source, key.Item);
    }

    static bool IsNamed(RewardKey key) =>
        key.KeyText.Contains(CountLabel, StringComparison.Ordinal) || key.KeyText.Contains(DateLabel, StringComparison.Ordinal);
}
