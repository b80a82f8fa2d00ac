/*
 * Looks up the master data of parts and decides whether tuning the bike is open to the player. A
 * part's rarity row gives the ExtTableId, which together with a level leads to the prices in
 * GetLevel; its power row is found by PartsPowerId, or drawn by weight among rows of the same
 * rarity for a new part. The lookups of a single row return null when nothing matches, and callers
 * such as the loader then drop the part.
 */
namespace Ostra;

/// <summary>Motorcycle parts: their kinds, levels and powers, and when the player can start to tune the bike.</summary>
public static class SkillDeckPartMasterAPI
{
    static readonly MasterIndex<SkillDeckPartsEntity, int> Parts = new(row => row.PartsId);
    static readonly MasterIndex<SkillDeckPartsPowerEntity, int> Powers = new(row => row.PartsPowerId);
    /// <summary>
    /// Several rows share an ExtTableId, one for each level, so this index is read with All and not
    /// with Find.
    /// </summary>
    static readonly MasterIndex<SkillDeckPartsExtTableEntity, int> Levels = new(row => row.ExtTableId);

    static SkillDeckMasterContainer Rows => DataContainers.Instance.SkillDeck;

    /// <summary>
    /// The lists can be null, so the getters for whole tables return an empty list instead.
    /// </summary>
    public static IReadOnlyList<SkillDeckReleaseConditionEntity> GetSkillDecks() => Rows.SkillDeckReleaseConditionList.OrEmpty();
    public static IReadOnlyList<SkillDeckPartsEntity> GetParts() => Rows.SkillDeckPartsList.OrEmpty();
    public static IReadOnlyList<SkillDeckPartsRarityEntity> GetRarities() => Rows.SkillDeckPartsRarityList.OrEmpty();
    public static IReadOnlyList<SkillDeckPartsExtTableEntity> GetLevelRows() => Rows.SkillDeckPartsExtTableList.OrEmpty();
    public static IReadOnlyList<SkillDeckPartsPowerEntity> GetPowers() => Rows.SkillDeckPartsPowerList.OrEmpty();

    public static SkillDeckReleaseConditionEntity? GetSkillDeck(int skillDeckId) =>
        Rows.SkillDeckReleaseConditionList?.Find(row => row.SkillDeckId == skillDeckId);
    /// <summary>
    /// Needs a known deck, a sufficient deck rank and a release that is due. An unknown id gives
    /// false.
    /// </summary>
    public static bool IsSkillDeckReleased(int skillDeckId) =>
        GetSkillDeck(skillDeckId) is { } deck && DeckRankAPI.GetCurrentRank() >= deck.NeedDeckRank && IsDue(deck);

    /// <summary>Whether the skill deck has been released, and this version of the game supports it.</summary>
    public static bool IsDue(SkillDeckReleaseConditionEntity deck) =>
        TimeUtility.IsWithinPeriodForVersion(deck.ReleasedAt, deck.VersionIos, deck.VersionAndroid);

    public static SkillDeckPartsEntity? GetParts(int partsId) => Parts.Find(Rows.SkillDeckPartsList, partsId);
    /// <summary>
    /// Finds the same kind of part by its two properties instead of the combined id, with a search
    /// through the list.
    /// </summary>
    public static SkillDeckPartsEntity? GetParts(SkillDeckPartsType type, SkillDeckPartsRarity rarity) =>
        Rows.SkillDeckPartsList?.Find(row => row.PartsType == (int)type && row.Rarity == (int)rarity);
    public static SkillDeckPartsRarityEntity? GetRarity(SkillDeckPartsRarity rarity) =>
        Rows.SkillDeckPartsRarityList?.Find(row => row.Rarity == (int)rarity);

    /// <summary>
    /// Sorted here, so callers needn't rely on the order of the master rows.
    /// </summary>
    public static List<SkillDeckPartsExtTableEntity> GetLevels(int extTableId) =>
        [.. Levels.All(Rows.SkillDeckPartsExtTableList, extTableId).OrderBy(row => row.Level)];
    /// <summary>
    /// Null for a level that the table doesn't have.
    /// </summary>
    public static SkillDeckPartsExtTableEntity? GetLevel(int extTableId, int level) =>
        Levels.All(Rows.SkillDeckPartsExtTableList, extTableId).FirstOrDefault(row => row.Level == level);

    public static SkillDeckPartsPowerEntity? GetPower(int partsPowerId) => Powers.Find(Rows.SkillDeckPartsPowerList, partsPowerId);
    public static List<SkillDeckPartsPowerEntity> GetPowersOfParts(IEnumerable<IPlayerSkillDeckPartRecordView> parts)
    {
        // Several parts can share a power id; the set makes each power row appear once, in master
        // order and not in that of the parts.
        var ids = parts.Select(part => part.PartsPowerId).ToHashSet();
        return [.. GetPowers().Where(row => ids.Contains(row.PartsPowerId))];
    }

    /// <summary>The power of a new part.</summary>
    public static SkillDeckPartsPowerEntity? DrawPower(ISkillDeckPartsRarityEntity rarity) =>
        WeightedPick.PickOne([.. GetPowers().Where(row => row.Rarity == rarity.Rarity)], row => row.Weight);
}
