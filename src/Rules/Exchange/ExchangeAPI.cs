namespace Ostra;

/// <summary>The exchanges of events, where the event's own currency buys items. The number of each may be limited per day, week or month.</summary>
public static class ExchangeAPI
{
    static ExchangeMasterContainer Rows => DataContainers.Instance.Exchange;

    public static IReadOnlyList<ExchangeBaseEntity> GetExchangeEntities() => Rows.ExchangeBaseList.OrEmpty();
    public static IReadOnlyList<ExchangeItemEntity> GetExchangeItemEntities() => Rows.ExchangeItemList.OrEmpty();
    public static IReadOnlyList<ExchangeConditionPatternEntity> GetExchangeConditionEntities() =>
        Rows.ExchangeConditionPatternList.OrEmpty();

    public static ExchangeBaseEntity? GetOpenExchangeEntity(int exchangeId) =>
        GetExchangeEntities().FirstOrDefault(row => row.ExchangeId == exchangeId && IsOpen(row));
    public static ExchangeBaseEntity? GetOpenExchangeEventEntity() =>
        GetExchangeEntities().FirstOrDefault(row => row.ExchangeType == (int)ExchangeType.ExchangeEvent && IsOpen(row));
    static bool IsOpen(ExchangeBaseEntity row) => TimeUtility.IsWithinPeriod(row.StartDate, row.EndDate);

    public static ExchangeItemEntity? GetExchangeItemEntity(int exchangeItemId) =>
        GetExchangeItemEntities().FirstOrDefault(row => row.ExchangeItemId == exchangeItemId);
    public static List<ExchangeItemEntity> GetExchangeItemEntitiesOf(int exchangeId) =>
        [.. GetExchangeItemEntities().Where(row => row.ExchangeId == exchangeId)];

    /// <summary>Returns the condition that the player must meet before they can get an item.</summary>
    public static ExchangeConditionPatternEntity? GetExchangeConditionEntity(int conditionId) =>
        GetExchangeConditionEntities().FirstOrDefault(row => row.ExchangeConditionId == conditionId);

    public static void ResetBuyCountsIfDue()
    {
        DateAPI.Initialize();
        var dates = DateAPI.Get()!;
        foreach (var period in ResetPeriods.Due(dates.LastWeeklyResetExchangeItemBuyCountTime,
            dates.LastMonthlyResetExchangeItemBuyCountTime, dates.LastDailyResetExchangeItemBuyCountTime)) ResetBuyCounts(period);
    }

    public static void ResetBuyCounts(ResetPeriod period)
    {
        ExchangeItemAPI.ResetBuyCounts([.. GetExchangeItemEntities().Where(row => row.ResetBuyableCountType == (int)period)
            .Select(row => row.ExchangeItemId)]);
        DateAPI.StampExchangeReset(period);
    }
}

/// <summary>The exchange that is only open for a limited time.</summary>
public static class LimitedExchangeAPI
{
    static ExchangeMasterContainer Rows => DataContainers.Instance.Exchange;

    public static IReadOnlyList<LimitedExchangeBaseEntity> GetExchanges() => Rows.LimitedExchangeBaseList.OrEmpty();
    public static IReadOnlyList<LimitedExchangeItemEntity> GetExchangeItems() => Rows.LimitedExchangeItemList.OrEmpty();

    public static LimitedExchangeBaseEntity? GetExchange(int limitedExchangeId) =>
        GetExchanges().FirstOrDefault(row => row.LimitedExchangeId == limitedExchangeId && IsOpen(row));
    public static LimitedExchangeBaseEntity? GetOpenExchange() => GetExchanges().FirstOrDefault(IsOpen);
    static bool IsOpen(LimitedExchangeBaseEntity row) => TimeUtility.IsWithinPeriod(row.StartDate, row.EndDate);

    public static List<LimitedExchangeItemEntity> GetExchangeItemsOf(int limitedExchangeId) =>
        [.. GetExchangeItems().Where(row => row.LimitedExchangeId == limitedExchangeId)];
    public static LimitedExchangeItemEntity? GetExchangeItem(int limitedExchangeItemId) =>
        GetExchangeItems().FirstOrDefault(row => row.LimitedExchangeItemId == limitedExchangeItemId);

    public static void ResetBuyCountsIfDue()
    {
        DateAPI.Initialize();
        var dates = DateAPI.Get()!;
        foreach (var period in ResetPeriods.Due(dates.LastWeeklyResetLimitedExchangeItemBuyCountTime,
            dates.LastMonthlyResetLimitedExchangeItemBuyCountTime, dates.LastDailyResetLimitedExchangeItemBuyCountTime)) ResetBuyCounts(period);
    }

    public static void ResetBuyCounts(ResetPeriod period)
    {
        LimitedExchangeItemAPI.ResetBuyCounts([.. GetExchangeItems().Where(row => row.ResetBuyableCountType == (int)period)
            .Select(row => row.LimitedExchangeItemId)]);
        DateAPI.StampLimitedExchangeReset(period);
    }
}
