/*
 * Reads the master data of prize boxes. Lap rows link a box and a lap to a prize pattern, and
 * Prizes turns that pattern into the prize rows. Both the prize list of a lap and the main prize
 * character are found along this path.
 */
namespace Ostra;

/// <summary>The prize boxes of events. A box contains each prize a certain number of times, and each lap has a new box.</summary>
public static class BoxGachaAPI
{
    static GachaMasterContainer Rows => DataContainers.Instance.Gacha;

    public static IReadOnlyList<BoxGachaBaseEntity> GetBoxGachaEntities() => Rows.BoxGachaBaseList.OrEmpty();
    public static IReadOnlyList<BoxGachaDetailEntity> GetBoxGachaCostEntities() => Rows.BoxGachaDetailList.OrEmpty();
    public static IReadOnlyList<BoxTableEntity> GetBoxGachaLapEntities() => Rows.BoxTableList.OrEmpty();

    public static BoxGachaBaseEntity? GetBoxGachaEntity(int boxGachaId) => Rows.BoxGachaBaseList?.Find(row => row.BoxGachaId == boxGachaId);
    public static BoxGachaDetailEntity? GetBoxGachaCostEntity(int boxGachaId) =>
        Rows.BoxGachaDetailList?.Find(row => row.BoxGachaId == boxGachaId);
    public static BoxTableEntity? GetLastLapEntity(int boxGachaId) =>
        GetBoxGachaLapEntities().Where(row => row.BoxGachaId == boxGachaId).MaxBy(row => row.GachaLap);

    /// <summary>The last lap repeats for ever.</summary>
    public static List<BoxPatternEntity> GetPrizeEntitiesOfLap(int boxGachaId, int lap)
    {
        // If the last lap is 5, lap 8 is read as lap 5. A box without lap rows gets a limit of 0,
        // and the result is then an empty list.
        lap = Math.Min(lap, GetLastLapEntity(boxGachaId)?.GachaLap ?? 0);
        // A lap may have several rows; the prizes of all their patterns are joined into one list.
        var rows = GetBoxGachaLapEntities().Where(row => row.BoxGachaId == boxGachaId && row.GachaLap == lap);
        return [.. rows.SelectMany(row => Prizes(row.BoxPtnTypeId))];
    }

    /// <summary>Returns the first courier among the top prizes of the first lap, or 0.</summary>
    public static int GetMainPrizeCharacterId(int boxGachaId)
    {
        var firstLap = GetBoxGachaLapEntities().FirstOrDefault(row => row.BoxGachaId == boxGachaId && row.GachaLap == 1);
        if (firstLap is null) return 0;
        // ItemId means a character only for this item type, so the type is checked before the ID
        // is returned.
        var mainPrize = Prizes(firstLap.BoxPtnTypeId).FirstOrDefault(row => row.IsResetTarget && row.ItemType == (int)ItemType.Character);
        return mainPrize?.ItemId ?? 0;
    }

    public static EventKind GetGameEventType(int boxGachaId)
    {
        var kind = (EventKind)(GetBoxGachaEntity(boxGachaId)?.GameEventType ?? 0);
        // The cast accepts any number, so a value that the enum does not define is turned into
        // None here.
        return Enum.IsDefined(kind) ? kind : EventKind.None;
    }

    static IEnumerable<BoxPatternEntity> Prizes(int patternId) => Rows.BoxPatternList.OrEmpty().Where(row => row.PtnId == patternId);
}
