namespace Ostra;

/// <summary>
/// This part handles stamp cards. Draws whose detail row has a stamp card add a stamp to it.
/// A card has phases; <see cref="StampPhaseMode"/> determines what follows a full one.
/// </summary>
public static partial class GachaAPI
{
    public static GachaStampSummaryEntity? FindGachaStamp(int gachaStampId)
    {
        var card = Rows.GachaStampSummaryList?.Find(row => row.GachaStampId == gachaStampId);
        if (card is null) Log.Error($"GachaStampSummaryEntity is null. stageId : {gachaStampId}");
        return card;
    }

    public static List<GachaStampEntity> GetStampPhaseRewards(int gachaStampId, int phaseId) =>
        [.. GetStampRewards().Where(row => row.GachaStampId == gachaStampId && row.PhaseId == phaseId)];
    public static GachaStampPhasePatternEntity? FindStampPhase(int phasePatternId, int phaseId) =>
        Rows.GachaStampPhasePatternList?.Find(row => row.PhasePatternId == phasePatternId && row.PhaseId == phaseId);
    public static List<GachaStampPhasePatternEntity> GetStampPhases(int phasePatternId) =>
        [.. GetStampPhasePatterns().Where(row => row.PhasePatternId == phasePatternId)];
}

/// <summary>The couriers that a player may choose for a stamp card.</summary>
public static class GachaStampSelectFixMasterAPI
{
    public static IReadOnlyList<GachaStampSelectFixTableEntity> GetSelectFixEntities() =>
        DataContainers.Instance.Gacha.GachaStampSelectFixTableList.OrEmpty();
    public static GachaStampSelectFixTableEntity? FindSelectFix(int gachaStampId, int characterId) =>
        GetSelectFixEntities().FirstOrDefault(row => row.GachaStampId == gachaStampId && row.SelectCharacterId == characterId);
}
