/*
 * Brings three groups of main missions up to the clears the player already has. Repair first
 * corrects the keys of missions 30 to 37, then counts the clears of each group's country and lap
 * by area, and raises unfinished missions whose area has more. MissionDuplicateFix also calls
 * ClearsOfAreas, but for stages of any rank, so a change there affects both repairs.
 */
using System.Globalization;

namespace Ostra;

/// <summary>Adds earlier clears to missions that count stages cleared with the best rank.</summary>
public sealed class MissionProgressFix() : DataRepair("enable_fix_miid_006")
{
    /// <summary>
    /// First and Last are mission ids, both inclusive. Mission 102 has a row of its own because it
    /// is counted on lap 2 of another country.
    /// </summary>
    static readonly (CountryType Country, int Lap, int First, int Last)[] Groups = [(CountryType.Japan, 1, 30, 37),
        (CountryType.Hawaii, 2, 102, 102), (CountryType.Re, 1, 103, 110)];

    const int BestRank = 5;

    protected override bool IsDone(PlayerIncidentFixRecord record) => record.IsFixMiid006;
    protected override void Finish(PlayerIncidentFixRecord record, string outcome)
    {
        record.IsFixMiid006 = true;
        record.Miid006FixState = outcome;
    }

    protected override string Repair()
    {
        var masters = MissionAPI.GetMainMissionEntities();
        RepairKeys([.. masters.Where(row => row.MainMissionId is >= 30 and <= 37)]);
        foreach (var (country, lap, first, last) in Groups)
        {
            var cleared = ClearsOfAreas(country, lap, bestRankOnly: true);
            var unfinished = Player.PlayerMissionMainList
                .FindAll(row => row.MainMissionId >= first && row.MainMissionId <= last && row.Progress < row.ProgressMax);
            foreach (var mission in unfinished)
            {
                var master = masters.FirstOrDefault(row => row.MainMissionId == mission.MainMissionId);
                // Value1 of the master row is the area that the mission counts. A total that isn't
                // higher is skipped, so progress is never lowered.
                if (master is null || !cleared.TryGetValue(master.Value1, out var total) || total <= mission.Progress) continue;
                Store.Change(mission, row =>
                {
                    row.Progress = Math.Min(total, row.ProgressMax);
                    // A completion time that is already set is kept.
                    if (row.Progress == row.ProgressMax && row.CompletedAt is "" or AppConstants.UnsetText) row.CompletedAt = NowText;
                });
            }
        }
        return "Complete";
    }

    static void RepairKeys(MainMissionEntity[] masters)
    {
        // The key prefix comes from the first mission's template and is used for all the missions
        // passed in. Without a mission or a template, no key is touched.
        if (masters is not [{ MissionTemplateId: not 0 } first, ..]) return;
        if (MissionAPI.GetMissionTemplateEntity(first.MissionTemplateId)?.Key is not { } prefix) return;
        foreach (var master in masters)
        {
            // The prefix clear_stage with the values 11, 101, 0 and 0 gives
            // clear_stage.11.101.0.0.
            var key = string.Create(CultureInfo.InvariantCulture,
                $"{prefix}.{master.Value1}.{master.Value2}.{master.Value3}.{master.Value4}");
            var wrong = Player.PlayerMissionMainList.FindAll(row => row.MainMissionId == master.MainMissionId && row.MissionKey != key);
            Store.ChangeList(wrong, row => row.MissionKey = key);
        }
    }

    /// <summary>Returns how often the player has cleared the stages of each area.</summary>
    public static Dictionary<int, int> ClearsOfAreas(CountryType country, int lap, bool bestRankOnly)
    {
        // A stage adds its whole clear count, not 1. With bestRankOnly, a stage of a lower rank
        // adds nothing.
        var counted = StageAPI.GetStages(lap, country).Where(stage => !bestRankOnly || stage.ClearRank == BestRank);
        var clears = counted.ToDictionary(stage => stage.StageId, stage => stage.ClearCount);
        // Stages whose map isn't found are gathered under area 0. An area without clears still
        // gets an entry, with the sum 0.
        var areas = MapMasterAPI.GetStages(lap, country).GroupBy(node => MapMasterAPI.GetMap(node.MapId)?.AreaId ?? 0);
        return areas.ToDictionary(area => area.Key, area => area.Sum(node => clears.GetValueOrDefault(node.StageId)));
    }
}
