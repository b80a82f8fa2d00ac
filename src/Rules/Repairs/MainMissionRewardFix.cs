/*
 * Works in two passes over the main missions. The first takes missions 102 to 110 that stand at
 * steps 562 to 570 and sets them to the lowest step the master data has for them. The second
 * clears the received mark of rewards that were not granted. It searches the list only after the
 * steps are corrected, so a mission just moved to step 562 is checked too.
 */
namespace Ostra;

/// <summary>Repairs missions that have the wrong step, and rewards that were marked as received but never granted.</summary>
public sealed class MainMissionRewardFix() : DataRepair(null)
{
    protected override bool IsDone(PlayerIncidentFixRecord record) => record.IsFixMiid007;
    protected override void Finish(PlayerIncidentFixRecord record, string outcome)
    {
        record.IsFixMiid007 = true;
        record.Miid007FixState = outcome;
    }

    protected override string Repair()
    {
        var steps = MissionAPI.GetMainMissionDetailEntities();
        var affected = Player.PlayerMissionMainList
            .FindAll(row => row.MainMissionDetailId is >= 562 and <= 570 && row.MainMissionId is >= 102 and <= 110);
        foreach (var mission in affected)
        {
            var first = steps.Where(step => step.MainMissionId == mission.MainMissionId).MinBy(step => step.MainMissionDetailId);
            if (first is not null && first.MainMissionDetailId != mission.MainMissionDetailId)
                Store.Change(mission, row => row.MainMissionDetailId = first.MainMissionDetailId);
        }
        var unpaid = Player.PlayerMissionMainList.FindAll(row => row is { MainMissionDetailId: 562 or 563, IsReceived: true } && IsUnpaid(row));
        Store.ChangeList(unpaid, row => row.IsReceived = false);
        return "Complete";

        bool IsUnpaid(PlayerMissionMainRecord row)
        {
            // Below its maximum a mission counts as unpaid whatever its reward is. From there on,
            // only an emblem the player doesn't own shows it.
            if (row.Progress < row.ProgressMax) return true;
            var step = steps.FirstOrDefault(step => step.MainMissionDetailId == row.MainMissionDetailId);
            return step is { ItemType: (int)ItemType.Emblem } && !Player.PlayerEmblemList.Exists(emblem => emblem.EmblemId == step.ItemId);
        }
    }
}
