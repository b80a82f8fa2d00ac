namespace Ostra.Tests.Players;

public sealed class DataRepairTests : StoresTest
{
    static PlayerIncidentFixRecord Record => IncidentFixAPI.Get()!;

    static void SwitchOn(string key) =>
        DataContainers.Instance.Outgame.ParameterList = [new() { Keyword = key, Number = 1 }, .. DataContainers.Instance.Outgame.ParameterList!];

    [Fact]
    public void A_cleared_stage_without_a_map_is_repaired_and_the_next_one_opens()
    {
        var road = Player.GetPlayerStageList(1)!.Single();
        var stage = road.StageId;
        var map = road.MapId;
        RecordStore.Instance.Change(road, row => (row.MapId, row.NodeType, row.ClearCount) = (0, 0, 1));

        new StageNodeFix().Run();
        Assert.Equal(0, road.MapId);   // not switched on
        SwitchOn("enable_fix_miid_004");
        new StageNodeFix().Run();
        Assert.Equal((map, $"fixed: repair add next stageId {stage + 1} complete", true),
            (Player.GetPlayerStageList(1)![0].MapId, Record.Miid004FixState, Record.IsFixMiid004));
        Assert.Contains(Player.GetPlayerStageList(1)!, row => row.StageId == stage + 1);

        // Each player's data is repaired once.
        RecordStore.Instance.Change(Player.GetPlayerStageList(1)![0], row => row.MapId = 0);
        new StageNodeFix().Run();
        Assert.Equal(0, Player.GetPlayerStageList(1)![0].MapId);
    }

    [Fact]
    public void Duplicate_missions_are_removed_and_the_repair_is_complete_after_the_limited_ones()
    {
        SwitchOn("enable_fix_miid_008");
        Player.PlayerMissionMainList.Clear();
        foreach (var id in new[] { 901, 902 }) RecordStore.Instance.Save(new PlayerMissionMainRecord { Id = id, MainMissionId = 30, ProgressMax = 5 });
        new MissionDuplicateFix().Run();
        Assert.Equal(("repair main mission", false), (Record.Miid008FixState, Record.IsFixMiid008));
        Assert.Equal([901], Player.PlayerMissionMainList.Where(row => row is { MainMissionId: 30, IsLogicalDeleted: false }).Select(row => row.Id));

        RecordStore.Instance.Save(new PlayerMissionLimitedRecord { Id = 1, MissionDetailId = 2, MissionKey = "?", ProgressMax = 3 });
        new MissionDuplicateFix().Run();
        Assert.Equal(("Complete", true, "clear_stage.11.0.0.0"),
            (Record.Miid008FixState, Record.IsFixMiid008, Player.PlayerMissionLimitedList.Single(row => row.Id == 1).MissionKey));
    }

    [Fact]
    public void Old_play_data_is_deleted_and_an_unknown_state_does_not_throw()
    {
        SwitchOn("enable_fix_miid_002");
        foreach (var (id, at) in new[] { (1, "2026-3-1 0:00:00"), (2, "2026-6-1 0:00:00") })
            RecordStore.Instance.Save(new PlayerGachaHistoryRecord { Id = id, CreatedTime = TimeUtility.ParseToSeconds(at) });
        // An event without an end is never over.
        foreach (var (id, end) in new[] { (98, "0"), (99, "2026-2-1 0:00:00") })
        {
            var master = DataContainers.Instance.Marathon;
            master.MarathonBaseList =
                [new() { MarathonId = id, StartDate = "2026-1-1 0:00:00", EndDate = end, ResultEndDate = end }, .. master.MarathonBaseList!];
            RecordStore.Instance.Save(new PlayerMarathonStageRecord { Id = id, MarathonId = id });
        }

        Assert.True(PlayDataReducer.IsNeeded());
        IncidentFixAPI.Change(record => record.Miid002FixState = "abc");
        Assert.Equal(ReduceState.Uncensored, Loop.Run(PlayDataReducer.Reduce(default)));

        IncidentFixAPI.Change(record => record.Miid002FixState = nameof(ReduceState.ReducedBoxGachaHistory));
        Assert.Equal(ReduceState.Complete, Loop.Run(PlayDataReducer.Reduce(default)));
        Assert.Equal([2], Player.PlayerGachaHistoryList.Select(row => row.Id));
        Assert.Equal([98], Player.PlayerMarathonStageList.Select(row => row.Id));
        Assert.False(PlayDataReducer.IsNeeded());
    }
}
