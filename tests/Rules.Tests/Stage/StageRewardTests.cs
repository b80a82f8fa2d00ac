namespace Ostra;

public sealed class StageRewardTests : RulesTest
{
    const string Ended = "2026-1-1 0:00:01";

    static TrainingStageRewardEntity Reward(int id, string end, int dropType = 0) =>
        new() { StageRewardId = id, StartDate = "0", EndDate = end, VersionIos = "", VersionAndroid = "", DropType = dropType };

    static TrainingStageRewardDetailEntity Item(int reward, int amount, float percent) => new() { StageRewardId = reward, Amount = amount, Percent = percent };

    public StageRewardTests()
    {
        Dice.Shared.Seed(5);
        Master.TrainingStage.TrainingStageDetailList =
            [new() { TrainingStageDetailId = 9, StageRewardIds = "1,2,3", FirstRewardIds = "1,1", RankRewardIds = "" }];
        // Rewards 2 and 3 have ended, so that only a boost gives them.
        Master.TrainingStage.TrainingStageRewardList = [Reward(1, Ended), Reward(1, "0", 1), Reward(2, Ended, 3), Reward(3, Ended, 4)];
        Master.TrainingStage.TrainingStageRewardDetailList = [Item(1, 10, 30), Item(1, 11, 50), Item(2, 20, 100), Item(3, 30, 100)];
    }

    static IEnumerable<int> Draw(TrainingBoostKind boost, int dropType) =>
        StageRewardMasterAPI.DrawTrainingStageRewards(9, StageRewardKind.Common, boost, dropType).Select(item => item.Amount);

    [Fact]
    public void Items_come_as_often_as_their_percentages_say()
    {
        var counts = Enumerable.Range(0, 50_000).SelectMany(_ => Draw(TrainingBoostKind.None, 0)).CountBy(amount => amount).ToDictionary();
        Assert.Equal([10, 11], counts.Keys.Order());
        Assert.InRange(counts[10], 14_500, 15_500);
        Assert.InRange(counts[11], 24_400, 25_600);
    }

    [Theory]
    [InlineData(1, new int[0])]
    [InlineData(3, new[] { 20 })]
    [InlineData(4, new[] { 20, 30 })]
    public void A_boost_adds_the_rewards_up_to_its_type(int dropType, int[] extra) =>
        Assert.Equal(extra, Draw(TrainingBoostKind.TrainingBoost, dropType).Where(amount => amount >= 20));

    [Fact]
    public void Reward_lists_show_every_possible_item_once_for_each_time_it_is_listed()
    {
        IEnumerable<int> List(StageRewardKind kind) => StageRewardMasterAPI.GetTrainingStageRewards(9, kind).Select(item => item.Amount);
        Assert.Equal([10, 11, 10, 11], List(StageRewardKind.First));
        Assert.Empty(List(StageRewardKind.Rank));
        Assert.Equal([10, 11], List(StageRewardKind.Common));
        Assert.Empty(StageRewardMasterAPI.GetTrainingStageRewards(404, StageRewardKind.Common));
    }
}
