/*
 * Checks what follows from clearing a stage: newly opened stages and maps, progress of missions,
 * and drawn rewards. The constructor builds two small maps and opens the first stage, from which
 * the first test plays on. The mission tests store rows and read back the progress held in the
 * player's data, while the reward test works on master rows alone.
 */
using Ostra.InGame;

namespace Ostra;

public sealed class StageProgressTests : RulesTest
{
    /// <summary>
    /// The order matters: maps, nodes and the status row must exist before the first stage is
    /// initialised, as it is chosen from them and later clears are counted in the status.
    /// </summary>
    public StageProgressTests()
    {
        RecordStore.Instance.Setup(new GameDatabaseContext());
        Constants(("country_number", 1_000_000), ("stage_lap_number", 1000), ("map_lap_number", 100));
        Master.Map.MapList1 = [Map(101), Map(102)];
        Master.Map.MapNodeList1 =
        [
            Node(101, 1001, NodeKind.Normal), Node(101, 1002, NodeKind.Boss), Node(101, 1009, NodeKind.Secret),
            Node(102, 1003, NodeKind.Normal),
        ];
        RecordStore.Instance.Save(new PlayerStatusRecord { Id = 1 });
        StageAPI.InitializeFirstStage();
    }

    static MapEntity Map(int id) => new() { MapId = id, CountryId = 1, StartDate = "0", EndDate = "0", VersionAndroid = "0", VersionIos = "0" };
    static MapNodeEntity Node(int map, int stage, NodeKind kind) => new() { MapId = map, StageId = stage, NodeType = (int)kind, CountryId = 1 };
    /// <summary>
    /// A stage without a record counts as closed, just like one whose record says Lock.
    /// </summary>
    static bool IsOpen(int stageId) => StageAPI.GetStage(stageId) is { StageState: not (int)StageState.Lock };

    [Fact]
    public void A_first_clear_opens_the_next_stage_and_a_boss_the_next_map()
    {
        StageAPI.ClearStage(1001, (int)ScoreRank.B, 500);
        // A normal stage opens only the next one on its map. The map's record moves along to the
        // stage just opened.
        Assert.Equal((true, false), (IsOpen(1002), IsOpen(1003)));
        Assert.Equal(1002, MapAPI.GetMapRecord(101)!.StageId);

        // 1002 is the boss of map 101, so the way leads on to the first stage of map 102.
        StageAPI.ClearStage(1002, (int)ScoreRank.S, 900);
        Assert.True(IsOpen(1003));
        Assert.Equal(1003, MapAPI.GetMapRecord(102)!.StageId);
        Assert.False(StageAPI.TryUnlockSecretStage(101));       // 1001 has only rank B

        // The better rank comes with a lower score. Each is kept at its best on its own, so the
        // record ends with rank S and 500 points.
        StageAPI.ClearStage(1001, (int)ScoreRank.S, 400);
        var first = StageAPI.GetStage(1001)!;
        Assert.Equal((2, (int)ScoreRank.S, 500, true), (first.ClearCount, first.ClearRank, first.Score, first.IsReceiveSRankReward));
        // Now 1001 and 1002 both have rank S, which is what the secret stage was waiting for.
        Assert.True(StageAPI.TryUnlockSecretStage(101));
        Assert.True(IsOpen(1009));
        // Repeated clears count as well: two of 1001 and one of 1002.
        Assert.Equal(3, StatusAPI.GetStatus()!.StageClearCount);
    }

    [Fact]
    public void Progress_counts_for_matching_missions_and_stops_at_the_goal()
    {
        // A key is a name followed by four numbers. A 0 in a mission's key accepts any value,
        // while another number must match the one reported.
        PlayerMissionDailyRecord Mission(int id, string key, int goal) =>
            new() { Id = id, MissionDetailId = id, MissionKey = key, ProgressMax = goal, CompletedAt = "", ReceivedAt = "", CreatedAt = "" };
        RecordStore.Instance.SaveList<PlayerMissionDailyRecord>(
        [
            Mission(1, "clear_stage_turn.11.0.0.0", 5), Mission(2, "clear_stage_turn.12.0.0.0", 5), Mission(3, "play_stage.0.0.0.0", 2),
            Mission(4, "play_stage.5.0.0.3", 5), Mission(5, "play_stage.6.0.0.0", 5), Mission(6, "max_combo_piece.0.0.0.0", 7),
        ]);
        PlayerMissionAPI.AddProgressByKey("clear_stage_turn", 12);
        // Adds 4. Mission 3 accepts every stage but stops at its goal of 2 and is completed,
        // mission 4 matches 5 and 3 and gets all 4, and mission 5 waits for stage 6.
        PlayerMissionAPI.AddProgressByKey("play_stage", new(5, Fourth: 3), 4);
        PlayerMissionAPI.SetProgressByKey("max_combo_piece", 6);
        // Setting a lower value does not take progress back, so mission 6 stays at 6.
        PlayerMissionAPI.SetProgressByKey("max_combo_piece", 4);

        var missions = Player.PlayerMissionDailyList;
        Assert.Equal([0, 1, 2, 4, 0, 6], missions.Select(mission => mission.Progress));
        Assert.Equal([3], missions.Where(mission => mission.CompletedAt != "").Select(mission => mission.Id));
    }

    [Fact]
    public void A_pair_counts_once_for_the_missions_of_each_courier()
    {
        PlayerMissionDailyRecord Mission(int id, string key) =>
            new() { Id = id, MissionDetailId = id, MissionKey = key, ProgressMax = 9, CompletedAt = "", ReceivedAt = "", CreatedAt = "" };
        RecordStore.Instance.SaveList<PlayerMissionDailyRecord>(
        [
            Mission(1, "clear_stage_character.7.0.0.0"), Mission(2, "clear_stage_character.9.0.0.0"),
            Mission(3, "clear_stage_uniq_character.71.0.0.0"), Mission(4, "clear_stage_deck_rarity.2.0.0.0"),
        ]);
        // A second id makes a pair, a single unit that stands for two couriers.
        CharacterEntity Of(int uniqId, int id, int second = 0) => new() { UniqId = uniqId, CharacterId = id, CharacterId1 = second, Rarity = 2 };

        // Courier 7 appears in both units, yet mission 1 rises by only 1 for this team. The pair
        // also counts for courier 9 in mission 2.
        StageMissions.CountTeam(1001, [Of(71, 7), Of(72, 7, second: 9)]);
        StageMissions.CountTeam(1001, [Of(72, 7, second: 9), Of(91, 9)]);
        // Unit 71 is only in the first team, hence the 1; the other missions advance once for each
        // team.
        Assert.Equal([2, 2, 1, 2], Player.PlayerMissionDailyList.Select(mission => mission.Progress));
    }

    [Fact]
    public void Rewards_are_drawn_once_for_each_id_by_absolute_chances()
    {
        var rows = Master;
        rows.Ingame.StageList1 = [new() { StageId = 1001, FirstRewardIds = "7", StageRewardIds = "8,9", RankRewardIds = "" }];
        StageRewardEntity Header(int id, string end = "0") =>
            new() { StageRewardId = id, StartDate = "0", EndDate = end, VersionAndroid = "0", VersionIos = "0" };
        // Id 8 has two headers, one of them ended long ago. Its rewards must neither be lost
        // through the ended header nor be doubled.
        rows.Ingame.StageRewardList = [Header(7), Header(8, "2001-1-1 0:00:00"), Header(8), Header(9)];
        rows.Ingame.StageRewardDetailList =
        [
            new() { StageRewardId = 7, Amount = 1, Percent = 100 }, new() { StageRewardId = 8, Amount = 2, Percent = 100 },
            new() { StageRewardId = 8, Amount = 3, Percent = 100 }, new() { StageRewardId = 9, Amount = 4, Percent = 0 },
        ];
        // The list shows what is possible, so it includes the reward with a chance of 0 percent.
        Assert.Equal([2, 3, 4], StageRewardMasterAPI.GetStageRewards(1001, StageRewardKind.Common).Select(item => item.Amount));
        // Each id gives at most one item. For id 8 the first row at 100 percent wins and the
        // second is never reached; id 9 has a chance of 0 and gives nothing.
        Assert.Equal([2], StageRewardMasterAPI.DrawStageRewards(1001, StageRewardKind.Common).Select(item => item.Amount));
        Assert.Empty(StageRewardMasterAPI.DrawStageRewards(1001, StageRewardKind.Rank));
    }
}
