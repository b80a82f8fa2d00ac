/*
 * Tests the rules of a marathon event: its phase at a given time, the brackets that ranks fall
 * into, and its current area. The constructor puts marathon 1 into the master tables. Each test
 * then sets the clock or adds the rows it needs before it asks the static rules.
 */
namespace Ostra;

public sealed class MarathonMasterDataTests : RulesTest
{
    public MarathonMasterDataTests() => Master.Marathon.MarathonBaseList =
    [
        new()
        {
            MarathonId = 1, StartDate = "2026-6-15 10:00:00", EndDate = "2026-6-15 20:00:00",
            ResultStartDate = "2026-6-15 21:00:00", ResultEndDate = "2026-6-16 21:00:00",
        },
    ];

    /// <summary>
    /// The open term includes its last second, 20:00:00, but the results begin only after their
    /// start date: 21:00:00 is still Tally and 21:00:01 is Result.
    /// </summary>
    [Theory]
    [InlineData("2026-6-15 9:59:59", EventPhase.None)]
    [InlineData("2026-6-15 20:00:00", EventPhase.Open)]
    [InlineData("2026-6-15 21:00:00", EventPhase.Tally)]
    [InlineData("2026-6-15 21:00:01", EventPhase.Result)]
    [InlineData("2026-6-16 21:00:01", EventPhase.None)]
    public void A_marathon_is_open_then_tallied_then_shows_its_results(string now, EventPhase phase)
    {
        NowIs(now);
        Assert.Equal(phase, MarathonMasterAPI.GetTermState(1));
    }

    /// <summary>
    /// The limits may be unsorted and repeated: 1, 3 and 10 give the brackets 1-1, 2-3 and 4-10.
    /// Rank 11 is past the last limit, so its bracket has no end, which is written as 0.
    /// </summary>
    [Theory]
    [InlineData(1, 1, 1)]
    [InlineData(2, 2, 3)]
    [InlineData(10, 4, 10)]
    [InlineData(11, 11, 0)]
    public void Ranks_share_rewards_by_brackets(int rank, int first, int last) => Assert.Equal((first, last), RankBrackets.Of([3, 10, 1, 3], rank));

    [Fact]
    public void The_total_score_has_brackets_of_its_own()
    {
        // With this limit of 10, rank 20 would get (11, 0), so the results below show that high
        // score rows are not used for total scores.
        Master.Marathon.MarathonHightScoreRankRewardList = [new() { MarathonId = 1, Score = 10 }];
        Master.Marathon.MarathonTotalScoreRankRewardList =
            [new() { MarathonId = 1, MarathonDetailId = 11, Score = 50 }, new() { MarathonId = 1, MarathonDetailId = 12, Score = 70 }];
        Assert.Equal((1, 50), MarathonMasterAPI.GetTotalScoreRankRange(1, 20));
        Assert.Equal((1, 70), MarathonMasterAPI.GetDetailTotalScoreRankRange(12, 20));
        Assert.Empty(MarathonMasterAPI.GetTotalScoreRankRewardEntities(1));     // the event gives none
    }

    [Fact]
    public void The_current_area_is_the_last_that_is_open()
    {
        static MarathonDetailEntity Area(int id, string start = "0") => new() { MarathonDetailId = id, StartDate = start, EndDate = "0" };
        // Area 12 wins by its id, although 11 comes later in the list. Area 13 has not started
        // yet, and 21 must not count for marathon 1.
        Master.Marathon.MarathonDetailList = [Area(12), Area(11), Area(13, "2026-7-1 0:00:00"), Area(21)];
        Assert.Equal(12, MarathonMasterAPI.GetCurrentMarathonDetailEntity(1)!.MarathonDetailId);
    }
}
