namespace Ostra;

/// <summary>If a country's ending was shown before the last stage was cleared, marks it as not shown and unlocks the next stage.</summary>
public sealed class AmericaAllClearFix() : DataRepair("enable_fix_miid_005")
{
    const int Lap = 1, LastStage = 2001494;

    protected override bool IsDone(PlayerIncidentFixRecord record) => record.IsFixMiid005;
    protected override void Finish(PlayerIncidentFixRecord record, string outcome)
    {
        record.IsFixMiid005 = true;
        record.Miid005FixState = outcome;
    }

    protected override string Repair()
    {
        if (!MapLapAPI.IsAllClearStoryShown(Lap, CountryType.America) || StageAPI.IsStageCleared(LastStage))
            return "MIID005 fixed: nothing wrong data";
        MapLapAPI.SetAllClearStoryShown(Lap, false, CountryType.America);
        var opened = StageNodeFix.OpenNext(StageAPI.GetStages(Lap, CountryType.America));
        if (opened is null) return "MIID005 fixed: only show all clear repair complete";
        return $"MIID005 fixed: show all clear and add next {opened} complete";
    }
}
