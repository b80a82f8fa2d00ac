/*
 * Checks which mission rows count as current when their periods are kept in a separate list. Both
 * tests fill static master lists with ended and unlimited periods and compare the ids that
 * MissionAPI returns.
 */
namespace Ostra;

public sealed class OpenMissionsTests : RulesTest
{
    const string Ended = "2026-1-1 0:00:00";

    static MainMissionTermEntity Term(int mission, string end) =>
        new() { MainMissionId = mission, StartDate = "0", EndDate = end, VersionAndroid = "", VersionIos = "" };

    [Fact]
    public void A_main_mission_is_available_while_any_of_its_periods_is_open()
    {
        Master.Mission.MainMissionList = [.. Enumerable.Range(1, 4).Select(id => new MainMissionEntity { MainMissionId = id })];
        // Mission 1 has no period at all and counts as open. Mission 3 has an ended and an open
        // one and is returned once.
        Master.Mission.MainMissionTermList = [Term(2, Ended), Term(3, Ended), Term(3, "0"), Term(4, "0")];
        Assert.Equal([1, 3, 4], MissionAPI.GetAvailableMainMissionEntities().Select(row => row.MainMissionId));
    }

    [Fact]
    public void Daily_missions_come_from_the_first_open_pattern_only()
    {
        static DailyMissionBaseEntity Pattern(int id, string end) =>
            new() { PatternId = id, StartDate = "0", EndDate = end, VersionAndroid = "", VersionIos = "" };
        Master.Mission.DailyMissionBaseList = [Pattern(1, Ended), Pattern(3, "0"), Pattern(5, "0")];
        // Ids are places from 0, so pattern 3 owns rows 1 and 3. Pattern 5 is open, too, but comes
        // later.
        Master.Mission.DailyMissionPatternList =
            [.. new[] { 1, 3, 5, 3 }.Select((pattern, place) => new DailyMissionPatternEntity { Id = place, PatternId = pattern })];
        Assert.Equal([1, 3], MissionAPI.GetCurrentDailyMissionEntities().Select(row => row.Id));
    }
}
