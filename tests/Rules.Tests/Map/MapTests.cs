/*
 * Tests how maps follow one another and how stage ids are taken apart. The constructor sets up two
 * laps in country 1, the first with three maps, the last of which opens in July. The tests then
 * move the clock or pass ids alone.
 */
namespace Ostra;

public sealed class MapTests : RulesTest
{
    static MapEntity Map(int id, string start = "0") =>
        new() { MapId = id, CountryId = 1, StartDate = start, EndDate = "0", VersionAndroid = "", VersionIos = "" };

    static MapNodeEntity Node(int map, int stage) => new() { MapId = map, StageId = stage, CountryId = 1 };

    public MapTests()
    {
        // These numbers are the divisors for ids: a stage id holds its country in millions and its
        // lap in thousands.
        Constants(("country_number", 1_000_000), ("stage_lap_number", 1000), ("map_lap_number", 100));
        Master.Map.MapList1 = [Map(101), Map(102), Map(103, "2026-7-1 0:00:00")];
        Master.Map.MapNodeList1 = [Node(101, 1001), Node(102, 1002), Node(102, 1003), Node(103, 1004)];
        Master.Map.MapList2 = [Map(201)];
        Master.Map.MapNodeList2 = [Node(201, 2001)];
    }

    [Fact]
    public void The_next_map_has_no_first_stage_until_it_opens()
    {
        Assert.Equal(1002, MapMasterAPI.GetFirstStageOfNextMap(101)!.StageId);
        // Map 103 exists but is not open, so neither it nor its stage 1004 may be found yet.
        Assert.Null(MapMasterAPI.GetFirstStageOfNextMap(102));
        Assert.Null(MapMasterAPI.GetStage(1004));
        // The start date itself already counts as open.
        NowIs("2026-7-1 0:00:00");
        Assert.Equal(1004, MapMasterAPI.GetFirstStageOfNextMap(102)!.StageId);
        // Map 103 is the last of lap 1, so the search goes on with the first map of lap 2. After
        // map 201 nothing follows.
        Assert.Equal(2001, MapMasterAPI.GetFirstStageOfNextMap(103)!.StageId);
        Assert.Null(MapMasterAPI.GetFirstStageOfNextMap(201));
    }

    /// <summary>
    /// 2,003,007 is country 2 with a rest of 3,007, which is lap 3. Ids below a million belong to
    /// country 1, so 60,999 is lap 60 of it.
    /// </summary>
    [Theory]
    [InlineData(1001, 1, 1)]
    [InlineData(60_999, 1, 60)]
    [InlineData(2_003_007, 2, 3)]
    [InlineData(4_001_001, 4, 1)]
    public void Stage_ids_contain_the_country_and_the_lap(int stageId, int country, int lap) =>
        Assert.Equal(((CountryType)country, lap), (MapMasterAPI.CountryOfId(stageId), MapMasterAPI.LapOfStageId(stageId)));
}
