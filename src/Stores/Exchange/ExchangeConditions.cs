using System.Globalization;

namespace Ostra.Stores;

public enum ExchangeConditionType
{
    None = 0, IdleChapterClear = 1, IdleStoryClear = 2, IdleOverLimitedClearCount = 3, IdleClearCount = 4,
    CharacterInventory = 5, Date = 6
}

/// <summary>What must be done before a thing can be exchanged.</summary>
static class ExchangeConditions
{
    public static bool IsLocked(int conditionId) =>
        ExchangeAPI.GetExchangeConditionEntity(conditionId) is { } condition && IsLocked(condition);

    static bool IsLocked(ExchangeConditionPatternEntity condition)
    {
        var option = condition.ExchangeConditionOption;
        var idle = IdleEventAPI.GetEventOfPoints()?.IdleId ?? 0;
        return (ExchangeConditionType)condition.ExchangeConditionType switch
        {
            ExchangeConditionType.IdleChapterClear => !IsChapterCleared(idle, option),
            ExchangeConditionType.IdleStoryClear => !IdleStoryAPI.GetStories(idle).Exists(row => row.StoryId == option && row.IsShown),
            ExchangeConditionType.IdleOverLimitedClearCount => IdleAPI.GetMileageLap(idle, IdleContentKind.Limited) < option,
            ExchangeConditionType.IdleClearCount =>
                IdleAPI.GetMileageLap(idle, IdleContentKind.Normal) < option
                && IdleAPI.GetMileageLap(idle, IdleContentKind.Limited) < option,
            ExchangeConditionType.CharacterInventory => CharacterAPI.Find(option) is null,
            ExchangeConditionType.Date => TimeUtility.IsBefore(condition.OpenDate),
            _ => false,
        };
    }

    static bool IsChapterCleared(int idleId, int chapterId)
    {
        if (IdleChartMasterAPI.GetChartOfChapter(idleId, chapterId) is not { } chart) return false;
        return IdleChartAPI.GetCharts(idleId).Exists(row => row.ChartId == chart.ChartId && row.IsClear);
    }

    /// <summary>Explains what unlocks the item; empty if it isn't locked.</summary>
    public static string LockText(int conditionId)
    {
        if (ExchangeAPI.GetExchangeConditionEntity(conditionId) is not { } condition || !IsLocked(condition)) return "";
        return (ExchangeConditionType)condition.ExchangeConditionType switch
        {
            ExchangeConditionType.Date => string.Format(CultureInfo.CurrentCulture, condition.LockText,
                TimeUtility.IsDate(condition.OpenDate) ? TimeUtility.FormatDateTime(condition.OpenDate, withZone: true) : "…"),
            ExchangeConditionType.CharacterInventory =>
                string.Format(CultureInfo.CurrentCulture, condition.LockText,
                    RewardLookup.GetName(ItemType.Character, condition.ExchangeConditionOption)),
            // These can't be met any more once the event has ended.
            ExchangeConditionType.IdleChapterClear or ExchangeConditionType.IdleStoryClear
                or ExchangeConditionType.IdleOverLimitedClearCount or ExchangeConditionType.IdleClearCount
                when IdleEventAPI.GetOpenEvent() is null => LocalizedText.Get("exchange-next-ride"),
            _ => condition.LockText,
        };
    }
}
