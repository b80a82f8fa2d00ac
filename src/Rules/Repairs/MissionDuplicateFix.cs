/*
 * Marks surplus rows of main missions 30 to 37 and 102 to 110 as deleted, then raises the progress
 * of limited missions 1 and 2 to the clears counted from the player's stages. If the player has
 * neither limited mission, Repair stores an interim state and returns null, so Run doesn't call
 * Finish and the next start comes here again. Rows already marked are left out, so repeating the
 * first step touches only new duplicates.
 */
namespace Ostra;

/// <summary>
/// Removes duplicate missions, and restores the progress that limited missions have lost.
/// Runs again at each start until the player has these limited missions.
/// </summary>
public sealed class MissionDuplicateFix() : DataRepair("enable_fix_miid_008")
{
    protected override bool IsDone(PlayerIncidentFixRecord record) => record.IsFixMiid008;
    protected override void Finish(PlayerIncidentFixRecord record, string outcome)
    {
        record.IsFixMiid008 = true;
        record.Miid008FixState = outcome;
    }

    protected override string? Repair()
    {
        var affected = Player.PlayerMissionMainList
            .Where(row => !row.IsLogicalDeleted && row.MainMissionId is >= 30 and <= 37 or >= 102 and <= 110);
        // Of three rows with the Ids 4, 9 and 12 for one mission, 4 stays and the other two are
        // marked.
        var twice = affected.GroupBy(row => row.MainMissionId).SelectMany(mission => mission.OrderBy(row => row.Id).Skip(1)).ToArray();
        Store.ChangeList(twice, row => row.IsLogicalDeleted = true);
        var limited = Player.PlayerMissionLimitedList.FindAll(row => row.MissionDetailId is 1 or 2);
        if (limited.Count == 0)
        {
            IncidentFixAPI.Change(record => record.Miid008FixState = "repair main mission");
            return null;
        }
        var clears = StageAPI.GetStages(1, CountryType.Japan).ToDictionary(stage => stage.StageId, stage => stage.ClearCount);
        var ofMap = MapMasterAPI.GetStages(1, CountryType.Japan).Where(node => node.MapId == 101)
            .Sum(node => clears.GetValueOrDefault(node.StageId));
        var ofArea = MissionProgressFix.ClearsOfAreas(CountryType.Japan, 1, bestRankOnly: false).GetValueOrDefault(11);
        Store.ChangeList(limited, row =>
        {
            row.MissionKey = row.MissionDetailId == 1 ? "clear_stage.11.101.0.0" : "clear_stage.11.0.0.0";
            var total = row.MissionDetailId == 1 ? ofMap : ofArea;
            // Progress is only raised, while the key above is set in either case. At 3 of 10, a
            // total of 2 changes nothing, 7 gives 7, and 14 gives 10 with a completion time.
            if (total <= row.Progress) return;
            row.Progress = Math.Min(total, row.ProgressMax);
            if (row.Progress == row.ProgressMax) row.CompletedAt = NowText;
        });
        return "Complete";
    }
}
