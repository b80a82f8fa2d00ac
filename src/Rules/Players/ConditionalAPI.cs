/*
 * Stores one row of settings per list, and for stages with limited couriers one row per stage.
 * Initialize creates the single rows; their setters only change what is there, so it has to run
 * before them. The rows for stages are instead created by the first setter that needs them. Each
 * list has a short setter for the order alone and a full one that overwrites the sorting and
 * filters too.
 */
namespace Ostra;

/// <summary>
/// How the player last sorted and filtered each list. Filters are stored as the screens' own texts; an empty one lets everything through.
/// </summary>
public static class ConditionalAPI
{
    /// <summary>
    /// Creates just the rows that are missing, so settings already saved survive a repeated call.
    /// One transaction covers all five checks.
    /// </summary>
    public static void Initialize() => Store.InTransaction(() =>
    {
        if (Player.PlayerCharacterConditional is null) Store.Save(new PlayerCharacterConditionalRecord { Id = 1 });
        if (Player.PlayerAwakeningCharacterSortConditional is null)
            Store.Save(new PlayerAwakeningCharacterSortConditionalRecord { Id = 1 });
        if (Player.PlayerSupportCardConditional is null) Store.Save(new PlayerSupportCardConditionalRecord { Id = 1 });
        if (Player.PlayerHideoutConditional is null) Store.Save(new PlayerHideoutConditionalRecord { Id = 1 });
        if (Player.PlayerSkillDeckPartsConditional is null) Store.Save(new PlayerSkillDeckPartsConditionalRecord { Id = 1 });
    });

    // Couriers

    public static PlayerCharacterConditionalRecord? GetCharacterConditional() => Player.PlayerCharacterConditional;
    /// <summary>
    /// Changes the order alone and leaves the sorting and filters as they are.
    /// </summary>
    public static void SetCharacterOrder(int order) => Store.Change(GetCharacterConditional(), row => row.OrderType = order);

    /// <summary>
    /// Every argument overwrites its field, so pass the present value for a setting that should
    /// stay. An empty text removes that filter.
    /// </summary>
    public static void SetCharacterConditional(int order, int sort, string rarity, string pieceColor, string nameTag, string seriesTag,
        bool hasAwakening) => Store.Change(GetCharacterConditional(), row =>
    {
        row.OrderType = order;
        row.SortType = sort;
        row.RarityFilterOn = rarity;
        row.PieceColorFilterOn = pieceColor;
        row.NameTagFilterOn = nameTag;
        row.SeriesTagFilterOn = seriesTag;
        row.HasAwakeningFilterOn = hasAwakening;
    });

    public static PlayerAwakeningCharacterSortConditionalRecord? GetAwakeningSortConditional() =>
        Player.PlayerAwakeningCharacterSortConditional;
    public static void SetAwakeningSortOrder(int order) => Store.Change(GetAwakeningSortConditional(), row => row.OrderType = order);

    /// <summary>
    /// Unlike the setter for the courier list, this one has no filter for awakening.
    /// </summary>
    public static void SetAwakeningSortConditional(int order, int sort, string rarity, string pieceColor, string nameTag,
        string seriesTag) => Store.Change(GetAwakeningSortConditional(), row =>
    {
        row.OrderType = order;
        row.SortType = sort;
        row.RarityFilterOn = rarity;
        row.PieceColorFilterOn = pieceColor;
        row.NameTagFilterOn = nameTag;
        row.SeriesTagFilterOn = seriesTag;
    });

    // Cards, furniture, parts

    public static PlayerSupportCardConditionalRecord? GetSupportCardConditional() => Player.PlayerSupportCardConditional;
    public static void SetSupportCardOrder(int order) => Store.Change(GetSupportCardConditional(), row => row.OrderType = order);
    public static void SetSupportCardConditional(int order, int sort, string rarity, string effectTag) =>
        Store.Change(GetSupportCardConditional(), row =>
        {
            row.OrderType = order;
            row.SortType = sort;
            row.RarityFilterOn = rarity;
            row.EffectTagFilterOn = effectTag;
        });

    public static PlayerHideoutConditionalRecord? GetHideoutConditional() => Player.PlayerHideoutConditional;
    /// <summary>
    /// Furniture and backgrounds keep separate orders in the same row, so changing one doesn't
    /// affect the other.
    /// </summary>
    public static void SetHideoutFurnitureOrder(int order) => Store.Change(GetHideoutConditional(), row => row.FurnitureOrderType = order);
    public static void SetHideoutBackgroundOrder(int order) =>
        Store.Change(GetHideoutConditional(), row => row.BackGroundOrderType = order);
    /// <summary>
    /// Sets the order of the furniture, but leaves that of the backgrounds untouched.
    /// </summary>
    public static void SetHideoutConditional(FurnitureListCondition condition) => Store.Change(GetHideoutConditional(), row =>
    {
        // The order and the sort type are stored as numbers, so changing the numbers behind them
        // would change the meaning of saved rows.
        row.FurnitureOrderType = (int)condition.Order;
        row.SortType = (int)condition.SortType;
        // Repeated choices are dropped before joining: A, B, A becomes "A,B". No choice at all
        // gives an empty text, which lets everything through.
        row.SizeFilterOn = string.Join(',', condition.SizeFilters.Distinct());
        row.SeriesTagFilterOn = string.Join(',', condition.SelectedSeriesTags.Distinct());
    });

    public static PlayerSkillDeckPartsConditionalRecord? GetSkillDeckPartsConditional() => Player.PlayerSkillDeckPartsConditional;

    /// <summary>
    /// Reads the row again after the change and returns it as a view. The result is null while
    /// there is no row.
    /// </summary>
    public static IPlayerSkillDeckPartsConditionalRecordView? SetSkillDeckPartsOrder(int order)
    {
        Store.Change(GetSkillDeckPartsConditional(), row => row.OrderType = order);
        return GetSkillDeckPartsConditional();
    }

    /// <summary>
    /// Overwrites all five settings, then returns the row like SetSkillDeckPartsOrder.
    /// </summary>
    public static IPlayerSkillDeckPartsConditionalRecordView? SetSkillDeckPartsConditional(int order, int sort, string rarity,
        string partsType, bool favorite)
    {
        Store.Change(GetSkillDeckPartsConditional(), row =>
        {
            row.OrderType = order;
            row.SortType = sort;
            row.RarityFilterOn = rarity;
            row.PartsTypeFilterOn = partsType;
            row.FavoriteFilterOn = favorite;
        });
        return GetSkillDeckPartsConditional();
    }

    // Couriers for stages that admit only some of them. Each of these stages has its own settings.

    public static IReadOnlyList<PlayerLimitCharacterConditionalRecord> GetLimitCharacterConditionals() =>
        Player.PlayerLimitCharacterConditionalList;
    /// <summary>
    /// Skips rows marked as deleted, though GetLimitCharacterConditionals still returns them.
    /// </summary>
    public static PlayerLimitCharacterConditionalRecord? FindLimitCharacterConditional(int stageDetailId) =>
        Player.PlayerLimitCharacterConditionalList.Find(row => row.StageDetailId == stageDetailId && !row.IsLogicalDeleted);
    /// <summary>
    /// Hands the rows over as they are. Nothing here checks that a stage has only one row that
    /// isn't deleted, and the search takes the first it finds.
    /// </summary>
    public static void SaveLimitCharacterConditionals(IReadOnlyList<PlayerLimitCharacterConditionalRecord> rows) => Store.SaveList(rows);

    /// <summary>
    /// The first call for a stage also creates its row, with the sorting and filters still at their
    /// defaults.
    /// </summary>
    public static void SetLimitCharacterOrder(int order, int stageDetailId) =>
        Store.Change(FindOrNew(stageDetailId), row => row.OrderType = order);

    public static void SetLimitCharacterConditional(int order, int sort, string rarity, string pieceColor, string nameTag,
        string seriesTag, int stageDetailId, bool hasAwakening) =>
        Store.Change(FindOrNew(stageDetailId), row =>
        {
            row.OrderType = order;
            row.SortType = sort;
            // These fields take the same kind of filter texts as the FilterOn fields of the other
            // lists, under different names.
            row.RaritySplitSource = rarity;
            row.PieceColorSplitSource = pieceColor;
            row.NameTagSplitSource = nameTag;
            row.SeriesTagSplitSource = seriesTag;
            row.HasAwakeningFilterOn = hasAwakening;
        });

    /// <summary>
    /// A new row isn't stored here; that happens when the caller passes it to Store.Change. If
    /// stage 12 has only a deleted row, it gets a new one with its own id, and the deleted one
    /// isn't revived.
    /// </summary>
    static PlayerLimitCharacterConditionalRecord FindOrNew(int stageDetailId) =>
        FindLimitCharacterConditional(stageDetailId) ?? new() { Id = Store.NextId<PlayerLimitCharacterConditionalRecord>(), StageDetailId = stageDetailId };
}
