namespace Ostra;

/// <summary>
/// This part looks up gachas and the draws that they offer (details). The draws of step-up gachas are in a separate table, with one row
/// for each step. Draws paid with an immediate ticket are rewards of stamp cards, and aren't offered on the gacha's page.
/// </summary>
public static partial class GachaAPI
{
    static readonly MasterIndex<GachaBaseEntity, int> Gachas = new(row => row.GachaId);
    static readonly MasterIndex<GachaDetailEntity, int> Details = new(row => row.GachaDetailId), DetailsByGacha = new(row => row.GachaId);
    static readonly MasterIndex<GachaStepupDetailEntity, int> Steps = new(row => row.GachaDetailId), StepsByGacha = new(row => row.GachaId);

    static GachaMasterContainer Rows => DataContainers.Instance.Gacha;

    public static IReadOnlyList<GachaBaseEntity> GetGachas() => Rows.GachaBaseList.OrEmpty();
    public static IReadOnlyList<GachaDetailEntity> GetGachaDetails() => Rows.GachaDetailList.OrEmpty();
    public static IReadOnlyList<GachaStepupDetailEntity> GetStepupDetails() => Rows.GachaStepupDetailList.OrEmpty();
    public static IReadOnlyList<GachaTicketEntity> GetGachaTickets() => Rows.GachaTicketList.OrEmpty();
    public static IReadOnlyList<GachaStampSummaryEntity> GetGachaStamps() => Rows.GachaStampSummaryList.OrEmpty();
    public static IReadOnlyList<GachaStampPhasePatternEntity> GetStampPhasePatterns() => Rows.GachaStampPhasePatternList.OrEmpty();
    public static IReadOnlyList<GachaStampEntity> GetStampRewards() => Rows.GachaStampList.OrEmpty();
    public static IReadOnlyList<NormalTableEntity> GetNormalGroups() => Rows.NormalTableList.OrEmpty();
    public static IReadOnlyList<FixTableEntity> GetFixGroups() => Rows.FixTableList.OrEmpty();
    public static IReadOnlyList<PatternEntity> GetPatterns() => Rows.PatternList.OrEmpty();
    public static IReadOnlyList<LotteryEffectEntity> GetGachaConstants() => Rows.LotteryEffectList.OrEmpty();

    // Gachas

    public static bool IsOpen(GachaBaseEntity? gacha) => gacha is not null && MasterPeriods.IsOpen(gacha);

    /// <summary>Whether this is one of the two gachas of the tutorial, which are free and never appear in the list of open ones.</summary>
    public static bool IsTutorialGacha(int gachaId) =>
        gachaId == CommonConstants.GetInt("tutorial_chara_gacha_id") || gachaId == CommonConstants.GetInt("tutorial_card_gacha_id");

    public static List<GachaBaseEntity> GetOpenGachas() =>
        [.. GetGachas().Where(gacha => !IsTutorialGacha(gacha.GachaId) && IsOpen(gacha)).OrderBy(gacha => gacha.DisplayOrder)];

    public static IReadOnlyList<GachaBaseEntity> GetGachasById(int gachaId) => Gachas.All(Rows.GachaBaseList, gachaId);

    /// <summary>Returns a gacha. If it recurs, it has a row for each period, and the open one is preferred.</summary>
    public static GachaBaseEntity? FindGacha(int gachaId, bool onlyOpen)
    {
        var terms = Gachas.All(Rows.GachaBaseList, gachaId);
        return terms.FirstOrDefault(IsOpen) ?? (onlyOpen ? null : terms.FirstOrDefault());
    }

    // Details: the draws that a gacha offers

    public static bool IsImmediateTicket(int costItemType) =>
        (ItemType)costItemType is >= ItemType.ImmediateGachaDefinite3 and <= ItemType.ImmediateGachaRateDoubleCharacter3;
    static bool IsStepup(string gachaType) => gachaType == nameof(GachaType.StepUp);

    public static List<GachaDetailEntity> GetDetailsOfGacha(int gachaId) =>
        [.. DetailsByGacha.All(Rows.GachaDetailList, gachaId).Where(row => !IsImmediateTicket(row.CostItemType))];
    public static List<GachaStepupDetailEntity> GetStepupDetailsOfGacha(int gachaId) =>
        [.. StepsByGacha.All(Rows.GachaStepupDetailList, gachaId).Where(row => !IsImmediateTicket(row.CostItemType))];
    public static IReadOnlyList<IGachaDetailEntity> GetDetailEntriesOfGacha(int gachaId, string gachaType) =>
        IsStepup(gachaType) ? GetStepupDetailsOfGacha(gachaId) : GetDetailsOfGacha(gachaId);

    /// <summary>Returns 0 if the gacha doesn't have this step.</summary>
    public static int GetStepupDetailId(int gachaId, int step) =>
        GetStepupDetailsOfGacha(gachaId).Find(row => row.GachaStepupCount == step)?.GachaDetailId ?? 0;

    public static GachaDetailEntity? FindDetailByCostType(int gachaId, ItemType cost) =>
        DetailsByGacha.All(Rows.GachaDetailList, gachaId).FirstOrDefault(row => row.CostItemType == (int)cost);
    public static GachaStepupDetailEntity? FindStepupDetailByCostType(int gachaId, ItemType cost) =>
        StepsByGacha.All(Rows.GachaStepupDetailList, gachaId).FirstOrDefault(row => row.CostItemType == (int)cost);
    public static IGachaDetailEntity? FindDetailEntryByCostType(int gachaId, ItemType cost, string gachaType) =>
        IsStepup(gachaType) ? FindStepupDetailByCostType(gachaId, cost) : FindDetailByCostType(gachaId, cost);

    public static GachaDetailEntity? FindDetail(int gachaDetailId) => Details.Find(Rows.GachaDetailList, gachaDetailId);
    public static GachaStepupDetailEntity? FindStepupDetail(int gachaDetailId) => Steps.Find(Rows.GachaStepupDetailList, gachaDetailId);
    public static IGachaDetailEntity? FindDetailEntry(int gachaDetailId, string gachaType) =>
        IsStepup(gachaType) ? FindStepupDetail(gachaDetailId) : FindDetail(gachaDetailId);

    // Tickets

    public static bool HasTicket(int gachaId) => FindTicketByGacha(gachaId) is not null;
    public static int GetTicketId(int gachaId) => FindTicketByGacha(gachaId)?.GachaTicketId ?? 0;
    public static GachaTicketEntity? FindTicketByGacha(int gachaId) => Rows.GachaTicketList?.Find(row => row.GachaId == gachaId);
    public static GachaTicketEntity? FindTicketByDetail(int gachaDetailId) =>
        Rows.GachaTicketList?.Find(row => row.GachaDetailId == gachaDetailId);
    public static GachaTicketEntity? FindTicketById(int ticketId) => Rows.GachaTicketList?.Find(row => row.GachaTicketId == ticketId);

    /// <summary>Returns the ticket's last row that is valid now. There is a row for each draw that the ticket can pay for.</summary>
    public static GachaTicketEntity? FindOpenTicket(int ticketId) =>
        Rows.GachaTicketList?.FindLast(row => row.GachaTicketId == ticketId && TimeUtility.IsWithinPeriod(row.StartDate, row.EndDate));

    /// <summary>Returns a constant for the effects that are shown before a result, such as a chance.</summary>
    public static int GetConstant(string keyword) => Rows.LotteryEffectList?.Find(row => row.Keyword == keyword)?.Value ?? 0;
}
