namespace Ostra;

/// <summary>Missions that exist twice, and limited missions that forgot what the player had done. It waits for the limited ones to come.</summary>
public sealed class MissionDuplicateFix() : DataRepair("enable_fix_miid_008")
{
    protected override bool IsDone(PlayerIncidentFixRecord record) => record.IsFixMiid008;
    protected override void Finish(PlayerIncidentFixRecord record, string outcome) => (record.IsFixMiid008, record.Miid008FixState) = (true, outcome);

    protected override string? Repair()
    {
        var twice = Player.PlayerMissionMainList.Where(row => !row.IsLogicalDeleted && row.MainMissionId is >= 30 and <= 37 or >= 102 and <= 110)
            .GroupBy(row => row.MainMissionId).SelectMany(mission => mission.OrderBy(row => row.Id).Skip(1)).ToArray();
        Store.ChangeList(twice, row => row.IsLogicalDeleted = true);
        var limited = Player.PlayerMissionLimitedList.FindAll(row => row.MissionDetailId is 1 or 2);
        if (limited.Count == 0) return null;
        var areas = MissionProgressFix.ClearsOfAreas(CountryType.Japan, 1, bestRankOnly: false);
        var stages = StageAPI.GetStages(1, CountryType.Japan);
        Store.ChangeList(limited, row =>
        {
            row.MissionKey = row.MissionDetailId == 1 ? "clear_stage.11.101.0.0" : "clear_stage.11.0.0.0";
            var total = row.MissionDetailId == 1 ? stages.Where(stage => stage.MapId == 101).Sum(stage => stage.ClearCount) : areas.GetValueOrDefault(11);
            if (total <= row.Progress) return;
            row.Progress = Math.Min(total, row.ProgressMax);
            if (row.Progress == row.ProgressMax) row.CompletedAt = NowText;
        });
        return "Complete";
    }
}
