/*
 * Stores gifts as rows and tracks them by flags: AddPresents adds them with neither flag set, and
 * MarkReceived or one of the MarkReceiveError methods sets one later. Rows are filtered here, not
 * removed, so an expired gift simply drops out of GetReceivable. Both lists for display go through
 * NewestFirst.
 */
namespace Ostra;

/// <summary>The gift box: rewards that wait there, that were received, or that couldn't be received.</summary>
public static class GiftBoxAPI
{
    const int DaySeconds = 86400;
    const string NotSet = AppConstants.UnsetText;

    static List<PlayerGiftBoxRecord> Rows => Player.PlayerGiftBoxList;

    public static IReadOnlyList<PlayerGiftBoxRecord> GetAll() => Rows;
    public static IReadOnlyList<PlayerGiftBoxRecord> GetList() => Rows;

    public static List<PlayerGiftBoxRecord> AddPresents(IEnumerable<GiftBoxEntry> presents)
    {
        // ToList builds the rows once, so the caller gets the same objects that went to the store;
        // a lazy query would build new ones at each enumeration.
        var added = presents.Select(present => new PlayerGiftBoxRecord
        {
            Description = present.Description, ItemKey = present.Key.ToString(), ItemType = (int)present.Key.Type, Amount = present.Amount,
            OptionalId = present.OptionId,
            ValidateId = present.ValidateId, PresentAt = present.PresentAt, LimitTime = present.LimitTime, RouteId = present.RouteText,
            FreeCurrencyId = present.FreeCurrencyId, ReceiveAt = NotSet, ReceiveErrorAt = NotSet, ErrorReason = NotSet,
            CurrencyAcquireRouteKeyForRepetitionId = present.RewardKey?.CountKeyText ?? "",
            ServerCurrencyPublishRouteType = (int)(present.RewardKey?.Source ?? 0),
        }).ToList();
        Store.AddList(added);
        return added;
    }

    public static void AssignFreeCurrencyIds(IReadOnlyCollection<(int Id, string FreeCurrencyId)> pairs)
    {
        var assigned = Rows.FindAll(row => pairs.Any(pair => pair.Id == row.Id));
        // The filter above guarantees that First finds a pair; if an Id occurs twice, the first
        // pair wins.
        Store.ChangeList(assigned, row => row.FreeCurrencyId = pairs.First(pair => pair.Id == row.Id).FreeCurrencyId);
    }

    public static void MarkReceived(IReadOnlyCollection<int> ids, string receivedAt) =>
        Store.ChangeList(Rows.FindAll(row => ids.Contains(row.Id)), row =>
        {
            row.IsReceived = true;
            row.ReceiveAt = receivedAt;
        });

    public static void MarkReceiveError(IReadOnlyCollection<int> ids, string reason, string failedAt) =>
        MarkFailed(row => ids.Contains(row.Id), reason, failedAt);
    public static void MarkReceiveErrorByFreeCurrency(IReadOnlyCollection<string> freeCurrencyIds, string reason, string failedAt) =>
        MarkFailed(row => freeCurrencyIds.Contains(row.FreeCurrencyId), reason, failedAt);

    static void MarkFailed(Predicate<PlayerGiftBoxRecord> failed, string reason, string failedAt) =>
        Store.ChangeList(Rows.FindAll(failed), row =>
        {
            row.IsReceiveError = true;
            row.ErrorReason = reason;
            row.ReceiveErrorAt = failedAt;
        });

    /// <summary>The newest first, like the history.</summary>
    public static List<PlayerGiftBoxRecord> GetReceivable()
    {
        var now = TimeUtility.NowSeconds;
        return NewestFirst(row => row is { IsReceived: false, IsReceiveError: false } && row.LimitTime >= now);
    }

    public static List<PlayerGiftBoxRecord> GetReceivedHistory()
    {
        // The cast to long keeps the product from overflowing int. A limit of 30 days reaches back
        // 2,592,000 seconds from now, not from the start of a day.
        var oldest = TimeUtility.NowSeconds - (long)CommonConstants.GetInt("gift_box_received_show_limit_days") * DaySeconds;
        // IsReceived is checked first, so the NotSet text in ReceiveAt isn't parsed for gifts that
        // still wait.
        return NewestFirst(row => row.IsReceived && TimeUtility.ParseToSeconds(row.ReceiveAt) >= oldest);
    }

    /// <summary>
    /// Sorts by when the gift was put in, even for the history, which is limited by ReceiveAt. Rows
    /// with ItemType 0 are hidden from both lists.
    /// </summary>
    static List<PlayerGiftBoxRecord> NewestFirst(Func<PlayerGiftBoxRecord, bool> isShown) =>
        [.. Rows.Where(row => row.ItemType != 0 && isShown(row)).OrderByDescending(row => TimeUtility.ParseToSeconds(row.PresentAt))];
}
