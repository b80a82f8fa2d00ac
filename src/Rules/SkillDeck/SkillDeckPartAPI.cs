/*
 * Manages the player's stored parts and the history of draws from the parts gacha. Parts lie in
 * one list per type, so a lookup needs both type and id, and a broken part stays stored with
 * IsLogicalDeleted set. Reads go through Find and Owned, which hide such rows; changes to a single
 * part go through Change, which finds the stored row first. AddParts copies its input into new
 * rows, saves them together with the mission progress, and then writes the log.
 */
namespace Ostra;

/// <summary>The parts that the player owns. Each type has its own sequence of ids, and ids of parts that were broken up aren't reused.</summary>
public static class SkillDeckPartAPI
{
    /// <summary>
    /// None is a filter value and not a slot. SkillDeckAPI.InitializeDeck creates a row for each
    /// type listed here, so a new type also gets a slot in new decks.
    /// </summary>
    internal static readonly SkillDeckPartsType[] AllTypes = [.. Enum.GetValues<SkillDeckPartsType>()
        .Where(type => type != SkillDeckPartsType.None)];

    public static int NextId(SkillDeckPartsType type) => Store.NextId<PlayerSkillDeckPartRecord>((int)type);

    /// <summary>
    /// Copies what defines the part, while id, date and flags come from the arguments. DivisionId
    /// repeats the type, which is also what NextId passes to the store to pick the sequence of ids.
    /// </summary>
    public static PlayerSkillDeckPartRecord BuildRecord(IPlayerSkillDeckPartRecordView part, int id, string createdAt, bool isDeleted,
        bool isNew, bool isFavorite) => new()
        {
            Id = id, IsLogicalDeleted = isDeleted, DivisionId = part.PartsType, PartsType = part.PartsType, Rarity = part.Rarity,
            Level = part.Level, PartsPowerId = part.PartsPowerId,
            SkillSlot1 = part.SkillSlot1, SkillSlot2 = part.SkillSlot2, SkillSlot3 = part.SkillSlot3, SkillSlot4 = part.SkillSlot4,
            IsNew = isNew, IsFavorite = isFavorite, CreatedAt = createdAt,
        };

    /// <summary>Adds parts and counts them for missions, wherever they come from.</summary>
    public static IReadOnlyList<IPlayerSkillDeckPartRecordView> AddParts(IReadOnlyList<IPlayerSkillDeckPartRecordView> parts,
        RewardRouteKey route)
    {
        // Id, date and flags of the input are ignored, so rows from ParseRow can be passed as they
        // are. The list is built once, because the same objects are stored, logged and returned.
        var added = parts.Select(part => BuildRecord(part, 0, NowText, isDeleted: false, isNew: true, isFavorite: false)).ToList();
        Store.InTransaction(() =>
        {
            // One call per type, since each type is a division with its own list and ids.
            foreach (var type in added.GroupBy(part => part.PartsType)) Store.AddList(type.ToList());
            foreach (var rarity in added.GroupBy(part => part.Rarity))
                PlayerMissionAPI.AddProgressByKey(MissionKeys.PartsGet, rarity.Key, amount: rarity.Count());
        });
        // Comes after the transaction, so the lines are built from the rows as they are once
        // stored.
        ActionLog.Send(ActionLogType.AcquireItem, [.. added.Select(part => SkillDeckConverter.AcquireLogLine(part, route))]);
        return added;
    }

    /// <param name="type">None for all.</param>
    /// <param name="rarities">Null or empty for all.</param>
    public static IReadOnlyList<IPlayerSkillDeckPartRecordView> GetParts(SkillDeckPartsType type,
        IReadOnlyCollection<SkillDeckPartsRarity>? rarities = null) =>
        Owned(type).Where(row => rarities is not { Count: > 0 } || rarities.Contains((SkillDeckPartsRarity)row.Rarity)).ToList();

    public static IPlayerSkillDeckPartRecordView? GetPart(SkillDeckPartsType type, int id) => Find(type, id);

    public static void ClearNewFlags(SkillDeckPartsType type) => Store.InTransaction(() =>
    {
        // Both ToList calls finish reading before rows change, because the change clears the flag
        // that the filter tests.
        foreach (var parts in Owned(type).Where(row => row.IsNew).GroupBy(row => row.PartsType).ToList())
            Store.ChangeList(parts.ToList(), row => row.IsNew = false);
    });

    /// <summary>
    /// Takes only the level from the argument, which can be a row from ToRow. Returns null if the
    /// player has no such part.
    /// </summary>
    public static IPlayerSkillDeckPartRecordView? UpdateLevel(IPlayerSkillDeckPartRecordView part) =>
        Change(part, row => row.Level = part.Level);
    public static IPlayerSkillDeckPartRecordView? SetFavorite(IPlayerSkillDeckPartRecordView part, bool isFavorite) =>
        Change(part, row => row.IsFavorite = isFavorite);
    /// <summary>
    /// Only marks the row. Later lookups skip it, so deleting the part again finds nothing and
    /// gives null.
    /// </summary>
    public static IPlayerSkillDeckPartRecordView? DeletePart(IPlayerSkillDeckPartRecordView part) =>
        Change(part, row => row.IsLogicalDeleted = true);

    public static IReadOnlyList<IPlayerSkillDeckPartRecordView> DeleteParts(IReadOnlyList<IPlayerSkillDeckPartRecordView> parts)
    {
        List<IPlayerSkillDeckPartRecordView> deleted = [];
        // ToList makes the deletions run inside the transaction; the query alone would do nothing
        // until it is read. Parts that aren't found are missing from the result.
        Store.InTransaction(() => deleted = parts.Select(DeletePart).OfType<IPlayerSkillDeckPartRecordView>().ToList());
        return deleted;
    }

    /// <summary>
    /// The argument serves only as a key, so it may be a copy. The row returned is the stored one.
    /// </summary>
    static PlayerSkillDeckPartRecord? Change(IPlayerSkillDeckPartRecordView part, Action<PlayerSkillDeckPartRecord> change)
    {
        var row = Find((SkillDeckPartsType)part.PartsType, part.Id);
        Store.Change(row, change);
        return row;
    }

    static PlayerSkillDeckPartRecord? Find(SkillDeckPartsType type, int id) =>
        Player.GetPlayerSkillDeckPartList((int)type)?.Find(row => row.Id == id && !row.IsLogicalDeleted);

    static IEnumerable<PlayerSkillDeckPartRecord> Owned(SkillDeckPartsType type)
    {
        // A type without a list counts as empty. The result is evaluated lazily, so callers make a
        // list of it before they change rows.
        var types = type == SkillDeckPartsType.None ? AllTypes : [type];
        return types.SelectMany(type => Player.GetPlayerSkillDeckPartList((int)type) ?? []).Where(row => !row.IsLogicalDeleted);
    }
}

/// <summary>What the player has drawn from the gacha of parts.</summary>
public static class SkillDeckPartsGachaHistoryAPI
{
    public static IReadOnlyList<PlayerSkillDeckPartsGachaHistoryRecord> GetAll() => Player.PlayerSkillDeckPartsGachaHistoryList;

    public static void AddResults(IReadOnlyList<SkillDeckPartsGachaResult> results)
    {
        var id = Store.NextId<PlayerSkillDeckPartsGachaHistoryRecord>();
        // Ids count up from one NextId call in the order of the results: if it returns 8, three
        // results get 8, 9 and 10. ToList runs the query once, so no id is used up twice.
        Store.AddList(results.Select(result => new PlayerSkillDeckPartsGachaHistoryRecord
        {
            HistoryId = id++, PartsGachaId = result.GachaId, PartsGachaDetailId = result.GachaDetailId, ItemType = result.ItemType,
            ItemId = result.ItemId, ItemVal = result.RewardVal, OptionalId = result.OptionalId, CreatedTime = result.CreatedTime,
        }).ToList());
    }

    /// <summary>
    /// Newest first. Results with the same time keep their stored order, as the sort is stable.
    /// </summary>
    public static List<PlayerSkillDeckPartsGachaHistoryRecord> GetLatest(int partsGachaId, int count) =>
        [.. Player.PlayerSkillDeckPartsGachaHistoryList.Where(row => row.PartsGachaId == partsGachaId).OrderByDescending(row => row.CreatedTime).Take(count)];
}
