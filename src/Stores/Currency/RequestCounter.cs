using System.Globalization;
using Ostra.Data;

namespace Ostra.Stores;

/// <summary>
/// Names a request for a reward, so that the backend can tell a repeated one from a new one: occasions that come again are
/// numbered, daily ones carry their date, all others happen once.
/// </summary>
public static class RequestCounter
{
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
    public static string BuildRequestKey(RewardKey key) => key.KeyText
        + (NeedsRequestCount(key.Source) ? string.Create(CultureInfo.InvariantCulture, $"_requestCount={ServerCurrencyRequestAPI.GetState(key.CountKeyText).Value + 1}")
            : NeedsRequestDate(key.Source) ? "_requestDate=" + TimeUtility.NowInUtcMinus7.ToString("yyyyMMdd", CultureInfo.InvariantCulture)
            : "");

    /// <summary>The player has the reward: the next request is for a new one.</summary>
    public static void CountRequest(RewardKey key)
    {
        if (!NeedsRequestCount(key.Source)) return;
        var row = ServerCurrencyRequestAPI.GetOrCreate(key.CountKeyText);
        row.RequestCount++;
        ServerCurrencyRequestAPI.Save(row);
    }
}
