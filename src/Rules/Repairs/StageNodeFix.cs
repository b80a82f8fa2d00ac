/*
 * Goes through the player's laps from 1 upwards and fills in missing maps and types, then lets
 * OpenNext unlock what follows the last stage of the highest lap it reached. The outcome tells
 * whether rows were repaired, something was unlocked, both or neither. OpenNext depends only on
 * the stages it is given, so it can also be called without the repair.
 */
namespace Ostra;

/// <summary>Restores the missing map or type of stages from the master data, and unlocks the next stage if it should be unlocked.</summary>
public sealed class StageNodeFix() : DataRepair("enable_fix_miid_004", "MIID004")
{
    const int MaxLaps = 60;

    protected override bool IsDone(PlayerIncidentFixRecord record) => record.IsFixMiid004;
    protected override void Finish(PlayerIncidentFixRecord record, string outcome)
    {
        record.IsFixMiid004 = true;
        record.Miid004FixState = outcome;
    }

    protected override string Repair()
    {
        var isRepaired = false;
        IReadOnlyList<PlayerStageRecord> last = [];
        // Stops at the first lap without stages. The variable last then holds the lap before it,
        // or stays empty, for which OpenNext returns null.
        for (var lap = 1; lap <= MaxLaps && Player.GetPlayerStageList(lap) is { Count: > 0 } stages; lap++)
        {
            last = stages;
            var incomplete = stages.Where(stage => stage.MapId == 0 || stage.NodeType == 0);
            // Stages unknown to the master data stay as they are, so the lookup inside the change
            // below finds its node.
            var broken = incomplete.Where(stage => MapMasterAPI.GetStage(stage.StageId) is not null).ToArray();
            // The operator |= evaluates its right side even if isRepaired is already true, so
            // later laps are still repaired.
            isRepaired |= Store.ChangeList(broken, stage =>
            {
                var node = MapMasterAPI.GetStage(stage.StageId)!;
                stage.MapId = node.MapId;
                stage.NodeType = node.NodeType;
            });
        }
        var state = isRepaired ? "fixed: only repair complete" : "fixed: nothing wrong data";
        // After a repair that also unlocks stage 205, the state is "fixed: repair add next stageId
        // 205 complete".
        if (OpenNext(last) is { } opened) state = $"fixed: {(isRepaired ? "repair" : "")} add next {opened} complete";
        Log.Debug($"State: {state}");
        return state;
    }

    /// <returns>What was unlocked, or null if nothing was missing.</returns>
    public static string? OpenNext(IEnumerable<IPlayerStageRecord> stages)
    {
        var last = stages.Where(stage => stage.NodeType is (int)NodeKind.Normal or (int)NodeKind.Boss).MaxBy(stage => stage.StageId);
        if (last is not { ClearCount: > 0 }) return null;
        if (MapMasterAPI.GetStage(last.StageId) is not { } node) return null;
        // After a normal stage only the next stage is tried. After a boss the next map is tried,
        // and the next lap only if no map was unlocked. The text gives the last number plus 1, so
        // stage 204 leads to "stageId 205".
        if (last.NodeType == (int)NodeKind.Normal) return StageAPI.UnlockNextStage(last.StageId) ? $"stageId {last.StageId + 1}" : null;
        if (StageAPI.UnlockNextMap(node.MapId)) return $"MapId {node.MapId + 1}";
        return StageAPI.UnlockNextLap(node.MapId, MapMasterAPI.CountryOfId(last.StageId)) ? $"Lap {last.DivisionIndex + 1}" : null;
    }
}
