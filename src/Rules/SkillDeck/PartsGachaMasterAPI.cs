/*
 * Draws motorcycle parts in two steps and lists the chances of doing so. A way to draw (a detail
 * row) names a group. DrawPatternTypes or DrawFixPatternTypes picks type ids from that group, and
 * the caller passes each id to DrawPattern to get the actual item. GetRates and GetFixRates start
 * from the same Types and FixTypes lists as the draws, so a change to those lists affects both.
 * Nothing is stored here: all of it is read from the master data.
 */
using Shared.Utility;

namespace Ostra;

/// <summary>
/// The gacha of motorcycle parts. First a type is drawn by the weights of a group, then one thing
/// of this type by its own weight. The displayed chances are computed from the same weights.
/// </summary>
public static class PartsGachaMasterAPI
{
    static readonly MasterIndex<SkillDeckPartsGachaPatternEntity, int> PatternsByType = new(row => row.PartsPtnTypeId);

    static SkillDeckMasterContainer Rows => DataContainers.Instance.SkillDeck;

    public static IReadOnlyList<SkillDeckPartsGachaBaseEntity> GetGachas() => Rows.SkillDeckPartsGachaBaseList.OrEmpty();
    public static IReadOnlyList<SkillDeckPartsGachaDetailEntity> GetDetails() => Rows.SkillDeckPartsGachaDetailList.OrEmpty();
    public static IReadOnlyList<SkillDeckPartsGachaTableEntity> GetGroupRows() => Rows.SkillDeckPartsGachaTableList.OrEmpty();
    public static IReadOnlyList<SkillDeckPartsGachaFixTableEntity> GetFixGroupRows() => Rows.SkillDeckPartsGachaFixTableList.OrEmpty();
    public static IReadOnlyList<SkillDeckPartsGachaPatternEntity> GetPatterns() => Rows.SkillDeckPartsGachaPatternList.OrEmpty();
    public static IReadOnlyList<SkillDeckPartsGachaSkillDetailEntity> GetPickups() => Rows.SkillDeckPartsGachaSkillDetailList.OrEmpty();

    /// <summary>
    /// Accepts null, so the result of a lookup such as GetGacha can be passed on unchecked.
    /// </summary>
    public static bool IsOpen(ISkillDeckPartsGachaBaseEntity? gacha) =>
        gacha is not null && TimeUtility.IsWithinPeriod(gacha.StartDate, gacha.EndDate);
    public static List<SkillDeckPartsGachaBaseEntity> GetOpenGachas() => [.. GetGachas().Where(IsOpen)];
    /// <summary>
    /// Ignores the period, so a gacha that is over is found as well. Use IsOpen where that matters.
    /// </summary>
    public static SkillDeckPartsGachaBaseEntity? GetGacha(int partsGachaId) =>
        GetGachas().FirstOrDefault(row => row.PartsGachaId == partsGachaId);

    // Ways to draw

    public static List<SkillDeckPartsGachaDetailEntity> GetDetails(int partsGachaId) =>
        [.. GetDetails().Where(row => row.PartsGachaId == partsGachaId)];
    /// <summary>
    /// Takes the first row with this cost, whether or not it has guaranteed draws. GetFixDetail can
    /// therefore return a different row for the same arguments.
    /// </summary>
    public static SkillDeckPartsGachaDetailEntity? GetDetail(int partsGachaId, ItemType cost) =>
        GetDetails().FirstOrDefault(row => row.PartsGachaId == partsGachaId && row.CostItemType == (int)cost);
    public static SkillDeckPartsGachaDetailEntity? GetDetail(int partsGachaDetailId) =>
        GetDetails().FirstOrDefault(row => row.PartsGachaDetailId == partsGachaDetailId);

    /// <summary>Returns the way to draw that includes guaranteed draws, which use the weights of a separate group.</summary>
    public static SkillDeckPartsGachaDetailEntity? GetFixDetail(int partsGachaId, ItemType cost) =>
        GetDetails().FirstOrDefault(row => row.PartsGachaId == partsGachaId && row.CostItemType == (int)cost && row.FixCnt > 0 && row.PartsGachaFixGroupId > 0);

    /// <summary>Returns the skills that are featured in this gacha.</summary>
    public static List<SkillDeckPartsGachaSkillDetailEntity> GetPickups(int partsGachaId) =>
        [.. GetPickups().Where(row => row.PartsGachaId == partsGachaId)];

    // Draws

    public static List<SkillDeckPartsGachaTableEntity> GetGroupRows(int partsGachaId, int groupId) =>
        [.. GetGroupRows().Where(row => row.PartsGachaId == partsGachaId && row.PartsGachaGroupId == groupId)];
    /// <summary>
    /// Guaranteed groups are found by their id alone, while normal groups also need the id of the
    /// gacha.
    /// </summary>
    public static List<SkillDeckPartsGachaFixTableEntity> GetFixGroupRows(int fixGroupId) =>
        [.. GetFixGroupRows().Where(row => row.PartsGachaFixGroupId == fixGroupId)];
    public static IReadOnlyList<SkillDeckPartsGachaPatternEntity> GetPatterns(int patternTypeId) =>
        PatternsByType.All(Rows.SkillDeckPartsGachaPatternList, patternTypeId);

    /// <summary>
    /// Returns ids of types, not items. The same type can appear in the group of several gachas,
    /// with a different weight in each.
    /// </summary>
    public static List<int> DrawPatternTypes(int partsGachaId, int groupId, int count) => DrawTypes(Types(partsGachaId, groupId), count);
    public static List<int> DrawFixPatternTypes(int fixGroupId, int count) => DrawTypes(FixTypes(fixGroupId), count);
    /// <summary>
    /// The second step. If a type has weight 30 of 100 in its group and a pattern has weight 1 of 4
    /// in that type, the pattern comes out in 30% × 1/4 = 7.5% of draws.
    /// </summary>
    public static SkillDeckPartsGachaPatternEntity? DrawPattern(int patternTypeId) =>
        WeightedLottery.DrawOne(GetPatterns(patternTypeId), row => row.Weight);

    static List<int> DrawTypes(List<WeightedId> types, int count)
    {
        var entries = types.ConvertAll(type => new WeightedEntry<WeightedId>(type, type.Id, (int)type.Weight));
        var drawn = WeightedLottery<WeightedEntry<WeightedId>>.DrawMany(count, entries);
        // OfType skips null results, so the list can be shorter than count. Key is the type id
        // that was put into the entry above.
        return [.. drawn.OfType<WeightedEntry<WeightedId>>().Select(type => type.Key)];
    }

    // Types that contain no items are left out, both in the draw and in the displayed chances.
    static List<WeightedId> Types(int partsGachaId, int groupId) =>
        [.. GetGroupRows(partsGachaId, groupId).Where(row => GetPatterns(row.PartsPtnTypeId).Count > 0)
            .Select(row => new WeightedId(row.PartsPtnTypeId, row.Weight))];
    /// <summary>
    /// Filters like Types. If the weights are 50, 30 and 20 and the last type is empty, the others
    /// share its chance: 50/80 = 62.5% and 30/80 = 37.5%. Without the filter, a draw could end at a
    /// type from which DrawPattern has nothing to pick.
    /// </summary>
    static List<WeightedId> FixTypes(int fixGroupId) =>
        [.. GetFixGroupRows(fixGroupId).Where(row => GetPatterns(row.PartsPtnTypeId).Count > 0).Select(row => new WeightedId(row.PartsPtnTypeId, row.Weight))];

    // Chances, in percent, the rarest first

    public static List<GachaRateRowDto> GetRates(int partsGachaId, ItemType cost) =>
        GetDetail(partsGachaId, cost) is { } detail ? BuildRates(Types(detail.PartsGachaId, detail.PartsGachaGroupId)) : [];
    /// <summary>
    /// Gives an empty list if this cost has no way to draw with guaranteed draws.
    /// </summary>
    public static List<GachaRateRowDto> GetFixRates(int partsGachaId, ItemType cost) =>
        GetFixDetail(partsGachaId, cost) is { } detail ? BuildRates(FixTypes(detail.PartsGachaFixGroupId)) : [];

    /// <summary>
    /// Expects types that are already filtered. Rows of equal rarity keep their order, because the
    /// sort is stable.
    /// </summary>
    public static List<GachaRateRowDto> BuildRates(IReadOnlyCollection<WeightedId> types) =>
        [.. WeightedRates.Of(types, GetPatterns, row => row.Weight)
            .Select(rate => BuildRateItem(rate.Row, rate.Percent)).OrderByDescending(rate => rate.Rarity)];

    public static GachaRateRowDto BuildRateItem(ISkillDeckPartsGachaPatternEntity pattern, float percent)
    {
        var type = (ItemType)pattern.ItemType;
        // Only parts have a row with a rarity and a parts type. Anything else is named after its
        // item type and gets rarity 0, which puts it below parts of a higher rarity in BuildRates.
        var part = type == ItemType.Parts ? SkillDeckPartMasterAPI.GetParts(pattern.ItemId) : null;
        var name = part is not null ? SkillDeckConverter.PartsTypeName((SkillDeckPartsType)part.PartsType)
            : ItemWords.Find(type, 0)?.Name ?? "";
        return new(type, pattern.ItemId, pattern.ItemVal, percent, name, part?.Rarity ?? 0, null, null, null);
    }
}
