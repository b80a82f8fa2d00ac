namespace Ostra;

/// <summary>The player's draws. The limits of gachas are checked against them.</summary>
public static class GachaHistoryAPI
{
    const int KeptMonths = 2;

    static List<PlayerGachaHistoryRecord> Rows => Player.PlayerGachaHistoryList;

    public static IReadOnlyList<PlayerGachaHistoryRecord> GetAll() => Rows;

    public static void AddHistory(IReadOnlyList<GachaResultItemDto> results)
    {
        if (results.Count == 0) return;
        // Draws are told apart by their time in seconds, so a draw in the same second as the last one is recorded a second later.
        // Draws from future days are ignored: they were made while the clock was wrong.
        var last = Rows.Where(row => row.GachaDetailId == results[0].GachaDetailId && row.CreatedTime < Today.To)
            .Select(row => row.CreatedTime).DefaultIfEmpty().Max();
        var time = Math.Max(TimeUtility.NowSeconds, last + 1);
        var id = Store.NextId<PlayerGachaHistoryRecord>();
        Store.AddList(results.Select(result => new PlayerGachaHistoryRecord
        {
            HistoryId = id++, GachaId = result.GachaId, GachaDetailId = result.GachaDetailId, ItemType = result.ItemType,
            ConvertedItemType = result.BeforeConvertItemType, ItemId = result.ItemId, ItemVal = result.RewardVal, CreatedTime = time,
        }).ToList());
    }

    /// <summary>Returns draws that are so old that they can be deleted. Draws that may still count towards a limit on the total number are kept.</summary>
    public static List<PlayerGachaHistoryRecord> FindOld()
    {
        var limit = Math.Min(TimeUtility.ToSeconds(TimeUtility.Now.AddMonths(-KeptMonths)), LivedDays.First - 1);
        var old = Rows.FindAll(row => row.CreatedTime <= limit && !row.IsLogicalDeleted);
        if (old.Count == 0) return old;
        var open = GachaAPI.GetOpenGachas().Select(gacha => gacha.GachaId).ToHashSet();
        var limited = GachaAPI.GetGachaDetails().Cast<IGachaDetailEntity>().Concat(GachaAPI.GetStepupDetails())
            .Where(row => row.LimitPlayType == nameof(GachaLimitPlayType.TotalCount));
        var limitedFes = FesGachaMasterAPI.GetGachaDetailEntities().Where(row => row.LimitPlayType == nameof(GachaLimitPlayType.TotalCount));
        var kept = limited.Select(row => row.GachaId).Where(open.Contains).Concat(limitedFes.Select(row => row.GachaId)).ToHashSet();
        old.RemoveAll(row => kept.Contains(row.GachaId));
        return old;
    }

    public static void PurgeOldHistory()
    {
        if (Store.ChangeList(FindOld(), row => row.IsLogicalDeleted = true)) Player.LoadPlayerGachaHistoryList();
    }

    public static List<PlayerGachaHistoryRecord> GetLatest(int count) => [.. Rows.OrderByDescending(row => row.CreatedTime).Take(count)];

    static (long From, long To) Today =>
        (TimeUtility.DayStartOf(TimeUtility.NowSeconds), TimeUtility.NextDayChangeAfter(TimeUtility.NowSeconds));

    public static List<PlayerGachaHistoryRecord> GetToday()
    {
        var (from, to) = Today;
        return [.. Rows.Where(row => row.CreatedTime >= from && row.CreatedTime < to).OrderByDescending(row => row.CreatedTime)];
    }

    /// <summary>Counts draws. One draw may have given several items.</summary>
    public static int CountDraws(int gachaId, int gachaDetailId, bool isDailyCount)
    {
        // Draws from future days were made while the clock was wrong.
        var (from, to) = isDailyCount ? Today : (0, long.MaxValue);
        var times = Rows.Where(row => row.GachaId == gachaId && row.GachaDetailId == gachaDetailId).Select(row => row.CreatedTime);
        return times.Where(time => time >= from && time < to).Distinct().Count();
    }
}
