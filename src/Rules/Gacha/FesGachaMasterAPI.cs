/*
 * Looks up the festival gacha's master rows and works out the chances that players see. The base,
 * normal, guaranteed and pattern rows come from GachaAPI, while the festival's own base, detail
 * and reward rows come from the Gacha container. For the chances, a detail row is chosen by gacha
 * id, and its group id then goes through GachaAPI to get weighted types and percentages. Nothing
 * here draws, charges or grants.
 */
namespace Ostra;

/// <summary>The festival gacha. Its draws also give coins, and there are rewards for certain numbers of draws.</summary>
public static class FesGachaMasterAPI
{
    /// <summary>
    /// Several detail rows can share a GachaId, so lookups by gacha use All, and those by detail id
    /// use Find.
    /// </summary>
    static readonly MasterIndex<FesGachaDetailEntity, int> Details = new(row => row.GachaDetailId), DetailsByGacha = new(row => row.GachaId);

    static GachaMasterContainer Rows => DataContainers.Instance.Gacha;

    public static IReadOnlyList<GachaBaseEntity> GetGachaEntities() => GachaAPI.GetGachas();
    public static IReadOnlyList<FesGachaBaseEntity> GetFesGachaEntities() => Rows.FesGachaBaseList.OrEmpty();
    public static IReadOnlyList<FesGachaDetailEntity> GetGachaDetailEntities() => Rows.FesGachaDetailList.OrEmpty();
    public static IReadOnlyList<FesGachaRewardEntity> GetFesRewardEntities() => Rows.FesGachaRewardList.OrEmpty();
    public static IReadOnlyList<NormalTableEntity> GetNormalGroupEntities() => GachaAPI.GetNormalGroups();
    public static IReadOnlyList<FixTableEntity> GetFixGroupEntities() => GachaAPI.GetFixGroups();
    public static IReadOnlyList<PatternEntity> GetPatternEntities() => GachaAPI.GetPatterns();

    /// <summary>
    /// GachaType is text, so it is compared with the enum member's name. If several festivals are
    /// open, the first in list order wins.
    /// </summary>
    public static GachaBaseEntity? GetOpenFesGachaEntity() =>
        GetGachaEntities().FirstOrDefault(row => row.GachaType == nameof(GachaType.Fes) && IsAvailable(row));
    public static bool IsAvailable(GachaBaseEntity gacha) => GachaAPI.IsOpen(gacha);
    public static FesGachaBaseEntity? GetFesGachaEntity(int gachaId) => Rows.FesGachaBaseList?.Find(row => row.GachaId == gachaId);

    public static FesGachaDetailEntity? GetGachaDetailEntity(int gachaDetailId) => Details.Find(Rows.FesGachaDetailList, gachaDetailId);
    public static List<FesGachaDetailEntity> GetGachaDetailEntitiesOf(int gachaId, bool includeImmediateTickets) =>
        [.. DetailsByGacha.All(Rows.FesGachaDetailList, gachaId).Where(row => includeImmediateTickets || !IsImmediateTicketCost(row.CostItemType))];
    /// <summary>
    /// Immediate tickets aren't filtered out here, so a row that costs one can be found.
    /// </summary>
    public static FesGachaDetailEntity? GetGachaDetailEntityOfCost(int gachaId, ItemType cost) =>
        DetailsByGacha.All(Rows.FesGachaDetailList, gachaId).FirstOrDefault(row => row.CostItemType == (int)cost);
    public static bool IsImmediateTicketCost(int costItemType) => GachaAPI.IsImmediateTicket(costItemType);

    /// <summary>Returns the rewards, ordered by the number of draws that they take.</summary>
    public static List<FesGachaRewardEntity> GetFesRewardEntitiesOf(int fesGachaId) =>
        [.. GetFesRewardEntities().Where(row => row.FesGachaId == fesGachaId).OrderBy(row => row.DrawCount)];

    /// <summary>
    /// Only the first remaining row's normal group counts, so row order matters.
    /// </summary>
    public static List<GachaRateRowDto> GetNormalRates(int gachaId) =>
        GetGachaDetailEntitiesOf(gachaId, includeImmediateTickets: false) is [var detail, ..]
            ? GachaAPI.ComputeRates(GachaAPI.NormalTypes(detail.NormalGroupId)) : [];

    /// <param name="cost">The ticket that pays for the guaranteed draw. With None, the first guaranteed draw counts.</param>
    public static List<GachaRateRowDto> GetFixRates(int gachaId, ItemType cost = ItemType.None)
    {
        // Immediate tickets stay in, as they may pay for a guaranteed draw.
        var guaranteed = GetGachaDetailEntitiesOf(gachaId, includeImmediateTickets: true).FindAll(row => row.FixGroupId > 0);
        // A given cost without a matching row yields an empty list, not another row's chances.
        var detail = guaranteed.Find(row => cost == ItemType.None || row.CostItemType == (int)cost);
        return detail is null ? [] : GachaAPI.ComputeRates(GachaAPI.FixTypes(detail.FixGroupId));
    }
}
