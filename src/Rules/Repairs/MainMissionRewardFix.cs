namespace Ostra;

/// <summary>Repairs missions that have the wrong step, and rewards that were marked as received but never granted.</summary>
public sealed class MainMissionRewardFix() : DataRepair(null)
{
    protected override bool IsDone(PlayerIncidentFixRecord record) => record.IsFixMiid007;
    protected override void Finish(PlayerIncidentFixRecord record, string outcome) =>
        (record.IsFixMiid007, record.Miid007FixState) = (true, outcome);

    protected override string Repair()
    {
        var steps = MissionAPI.GetMainMissionDetailEntities();
        foreach (var mission in Player.PlayerMissionMainList.Where(row => row.MainMissionDetailId is >= 562 and <= 570
            && row.MainMissionId is >= 102 and <= 110).ToArray())
            if (steps.Where(step => step.MainMissionId == mission.MainMissionId).MinBy(step => step.MainMissionDetailId) is { } first
                && first.MainMissionDetailId != mission.MainMissionDetailId)
                Store.Change(mission, row => row.MainMissionDetailId = first.MainMissionDetailId);
        Store.ChangeList(Player.PlayerMissionMainList.FindAll(row => row is { MainMissionDetailId: 562 or 563, IsReceived: true }
            && IsUnpaid(row)), row => row.IsReceived = false);
        return "Complete";

        bool IsUnpaid(PlayerMissionMainRecord row) => row.Progress < row.ProgressMax
            || steps.FirstOrDefault(step => step.MainMissionDetailId == row.MainMissionDetailId) is { ItemType: (int)ItemType.Emblem } step
            && !Player.PlayerEmblemList.Exists(emblem => emblem.EmblemId == step.ItemId);
    }
}
