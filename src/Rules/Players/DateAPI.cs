/*
 * Keeps the times of the last resets in one record, some as texts and some as seconds. The checks
 * only compare a stored time with the present game day and change nothing. After doing a reset,
 * the caller has to call the matching stamp method, or the check stays true. All stamps go through
 * Change, which creates the record first if it is missing.
 */
namespace Ostra;

/// <summary>When daily, weekly and monthly counters were last reset. A game day begins at the reset hour.</summary>
public static class DateAPI
{
    public static PlayerDateRecord? Get() => Player.PlayerDate;

    /// <summary>
    /// Creates the record of a new player. All daily resets are due at once, except those of the numbers
    /// of challenges and of video ads for stamina, because a new player hasn't used any yet.
    /// </summary>
    public static void Initialize()
    {
        // An existing record is left alone, so repeated calls don't move its dates.
        if (Get() is null)
            Store.Save(new PlayerDateRecord
            {
                Id = 1, LastRecoverChallengeCountDate = NowText, StaminaAdRewardRecoveryCountResetDate = NowText,
                NextDateUpdateAt = TimeUtility.FormatDate(TimeUtility.NextUtcMinus7DayStartAt(TimeSpan.Zero)),
            });
    }

    /// <summary>
    /// This date is stored as text and has to be parsed first. Without a record the text for an
    /// unset date is used.
    /// </summary>
    public static bool IsChallengeRecoveryDue() =>
        TimeUtility.HasDayChangedSince(TimeUtility.ParseToSeconds(Get()?.LastRecoverChallengeCountDate ?? AppConstants.UnsetText));
    /// <summary>
    /// Without a record the last time counts as second 0, the same as in a new record.
    /// </summary>
    public static bool IsGiftBoxAdDue() => TimeUtility.HasDayChangedSince(Get()?.LastGiftBoxAdRewardTime ?? 0);
    public static bool IsDailyMissionDue() => TimeUtility.HasDayChangedSince(Get()?.LastUpdateDailyMissionTime ?? 0);
    public static bool IsMiniGameDailyMissionDue() => TimeUtility.HasDayChangedSince(Get()?.LastUpdateMiniGameDailyMissionTime ?? 0);
    public static bool IsScratchAdDue() => TimeUtility.HasDayChangedSince(Get()?.LastScratchAdRewardTime ?? 0);

    /// <summary>Whether today's missions have been handed out.</summary>
    public static bool IsDailyMissionSameDay() =>
        TimeUtility.NextDayChangeAfter(TimeUtility.NowSeconds) == TimeUtility.NextDayChangeAfter(Get()?.LastUpdateDailyMissionTime ?? 0);

    /// <summary>
    /// Written as text, because IsChallengeRecoveryDue parses it. The stamps for ads store plain
    /// seconds.
    /// </summary>
    public static void StampChallengeRecovery() => Change(dates => dates.LastRecoverChallengeCountDate = NowText);
    public static void StampGiftBoxAd() => Change(dates => dates.LastGiftBoxAdRewardTime = TimeUtility.NowSeconds);
    public static void StampStaminaAdReset() => Change(dates => dates.StaminaAdRewardRecoveryCountResetDate = NowText);
    public static void StampScratchAd() => Change(dates => dates.LastScratchAdRewardTime = TimeUtility.NowSeconds);

    public static void SetNextDateUpdate(DateTime date) => Change(dates => dates.NextDateUpdateAt = TimeUtility.FormatDate(date));

    /// <returns>The seconds since the previous update.</returns>
    public static long StampDailyMissionUpdate()
    {
        // Must be read before the change overwrites it. With 1000 stored and 4600 now, the result
        // is 3600. If there was no update yet, the result is the whole present time in seconds.
        var before = Get()?.LastUpdateDailyMissionTime ?? 0;
        Change(dates => dates.LastUpdateDailyMissionTime = TimeUtility.NowSeconds);
        return TimeUtility.NowSeconds - before;
    }

    /// <inheritdoc cref="StampDailyMissionUpdate"/>
    public static long StampMiniGameDailyMission()
    {
        // Works like the daily missions but has its own field, so the two can be updated
        // independently.
        var before = Get()?.LastUpdateMiniGameDailyMissionTime ?? 0;
        Change(dates => dates.LastUpdateMiniGameDailyMissionTime = TimeUtility.NowSeconds);
        return TimeUtility.NowSeconds - before;
    }

    /// <summary>
    /// Stamps only the field of the given period. A daily reset leaves the weekly and monthly times
    /// alone.
    /// </summary>
    public static void StampShopReset(ResetPeriod period) => Change(dates =>
    {
        if (period == ResetPeriod.Daily) dates.LastDailyResetShopItemBuyCountTime = TimeUtility.NowSeconds;
        if (period == ResetPeriod.Weekly) dates.LastWeeklyResetShopItemBuyCountTime = TimeUtility.NowSeconds;
        if (period == ResetPeriod.Monthly) dates.LastMonthlyResetShopItemBuyCountTime = TimeUtility.NowSeconds;
    });

    /// <summary>
    /// Exchanges have their own three times, so resetting the shop doesn't count as resetting them.
    /// </summary>
    public static void StampExchangeReset(ResetPeriod period) => Change(dates =>
    {
        if (period == ResetPeriod.Daily) dates.LastDailyResetExchangeItemBuyCountTime = TimeUtility.NowSeconds;
        if (period == ResetPeriod.Weekly) dates.LastWeeklyResetExchangeItemBuyCountTime = TimeUtility.NowSeconds;
        if (period == ResetPeriod.Monthly) dates.LastMonthlyResetExchangeItemBuyCountTime = TimeUtility.NowSeconds;
    });

    /// <summary>
    /// Limited exchanges are again kept apart from both the shop and the ordinary exchanges.
    /// </summary>
    public static void StampLimitedExchangeReset(ResetPeriod period) => Change(dates =>
    {
        if (period == ResetPeriod.Daily) dates.LastDailyResetLimitedExchangeItemBuyCountTime = TimeUtility.NowSeconds;
        if (period == ResetPeriod.Weekly) dates.LastWeeklyResetLimitedExchangeItemBuyCountTime = TimeUtility.NowSeconds;
        if (period == ResetPeriod.Monthly) dates.LastMonthlyResetLimitedExchangeItemBuyCountTime = TimeUtility.NowSeconds;
    });

    /// <summary>
    /// Get is called after Initialize so that it finds the new record. A first stamp therefore also
    /// sets the starting dates of a new player.
    /// </summary>
    static void Change(Action<PlayerDateRecord> change)
    {
        Initialize();
        Store.Change(Get(), change);
    }
}
