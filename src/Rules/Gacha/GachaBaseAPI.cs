namespace Ostra;

/// <summary>Which gachas the player has seen: new ones have a badge.</summary>
public static class GachaBaseAPI
{
    static List<PlayerGachaBaseRecord> Rows => Player.PlayerGachaBaseList;

    public static IReadOnlyList<PlayerGachaBaseRecord> GetAll() => Rows;
    public static PlayerGachaBaseRecord? Find(int gachaId) => Rows.Find(row => row.GachaId == gachaId);
    public static bool HasNew(IReadOnlyCollection<int> gachaIds) => Rows.Exists(row => row.IsNew && gachaIds.Contains(row.GachaId));

    /// <summary>Registers a gacha as seen. One that is already registered doesn't change, and may still be new.</summary>
    public static void AddGacha(int gachaId) => Add([gachaId], isNew: false);
    public static void AddNewGachas(IEnumerable<int> gachaIds) => Add(gachaIds, isNew: true);

    static void Add(IEnumerable<int> gachaIds, bool isNew) => Store.AddList<PlayerGachaBaseRecord>(
        [.. gachaIds.Distinct().Where(gacha => Find(gacha) is null)
            .Select(gacha => new PlayerGachaBaseRecord { GachaId = gacha, IsNew = isNew })]);

    public static void ClearNew(IReadOnlyCollection<int> gachaIds) => Set(gachaIds, isNew: false);
    public static void SetNew(IReadOnlyCollection<int> gachaIds) => Set(gachaIds, isNew: true);

    static void Set(IReadOnlyCollection<int> gachaIds, bool isNew) =>
        Store.ChangeList(Rows.FindAll(row => row.IsNew != isNew && gachaIds.Contains(row.GachaId)), row => row.IsNew = isNew);
}
