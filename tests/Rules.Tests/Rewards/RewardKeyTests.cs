/*
 * Protects the texts that identify rewards and the routes by which they are received. Stored
 * routes are parsed and written again, and sample keys are compared letter by letter. A reflection
 * test then changes the numbers given to the methods of RewardKeyFactory one at a time, so that a
 * new method is covered without being listed. The last test compares two ways to build the same
 * pass reward.
 */
namespace Ostra.Rewards;

public sealed class RewardKeyTests : RulesTest
{
    /// <summary>
    /// The amount of 50 appears in none of the expected keys; only the item type does.
    /// </summary>
    static readonly ItemAmount Coin = new(ItemType.FreeCoin, 50);

    /// <summary>
    /// Reading and writing isn't always an exact round trip. A lone dot at the end disappears, an
    /// empty id after "12." becomes 0, and an unknown route becomes Debug but keeps its 5. For
    /// external payments, the text after the first dot is kept whole as the option and there are no
    /// ids.
    /// </summary>
    [Theory]
    [InlineData("StageClear", RewardRoute.StageClear, null, "", "StageClear")]
    [InlineData("StageClear.", RewardRoute.StageClear, null, "", "StageClear")]
    [InlineData("StageClear.12.3", RewardRoute.StageClear, new[] { 12, 3 }, "", "StageClear.12.3")]
    [InlineData("StageClear.12.", RewardRoute.StageClear, new[] { 12, 0 }, "", "StageClear.12.0")]
    // The ids of external payments can have any form.
    [InlineData("AppPayReward.12.x", RewardRoute.AppPayReward, null, "12.x", "AppPayReward.12.x")]
    [InlineData("AppPayReward.a.b.c", RewardRoute.AppPayReward, null, "a.b.c", "AppPayReward.a.b.c")]
    [InlineData("Nowhere.5", RewardRoute.Debug, new[] { 5 }, "", "Debug.5")]
    public void Stored_routes_are_read_back(string text, RewardRoute route, int[]? ids, string option, string written)
    {
        var key = RewardRouteKey.Parse(text);
        Assert.Equal((route, option, written), (key.Type, key.OptionId, key.RouteText));
        // Compared apart from the tuple, because tuple equality would compare the arrays by
        // reference and not by content.
        Assert.Equal(ids, key.Ids);
    }

    [Fact]
    public void The_id_of_a_route_is_never_empty_in_the_log()
    {
        // Without ids or an option, the text falls back to "0".
        Assert.Equal("0", new RewardRouteKey(RewardRoute.Debug).IdText);
        Assert.Equal("abc", new RewardRouteKey(RewardRoute.Compensation, "abc").IdText);
        Assert.Equal("Gacha.105", new SpendRouteKey(SpendRoute.Gacha, 105).RouteText);
    }

    // The backend recognises rewards by these texts: if one letter changes, a reward is granted twice.
    public static TheoryData<string, RewardKey> Keys => new()
    {
        { "StageClearDrops_FreeCoin__stageId=101_stageRewardId=5_stageRewardDetailId=12", RewardKeyFactory.ForStageClearDrops(101, 5, 12, Coin) },
        { "LoginBonus_GachaTicket_3__loginBonusId=2_loginCount=7", RewardKeyFactory.ForLoginBonus(2, 7, new(ItemType.GachaTicket, 1, "3")) },
        { "CollectingVipPassReward_FreeCoin_collectingId=4_vipStatus=1", RewardKeyFactory.ForCollectingVipPassReward(4, 1, Coin) },
        { "StageClearFirstReward_FreeCoin__stageId=7_rewardType=StageClearFirstReward", RewardKeyFactory.ForStageClearReward(7, StageRewardKind.Term, Coin) },
        { "RaidEventStageClearScoreRankReward_FreeCoin__raid_eventId=1_level=2_stageId=3_rewardType=RaidEventStageClearScoreRankReward",
            RewardKeyFactory.ForRaidEventStageClearReward(1, 2, 3, StageRewardKind.Rank, Coin) },
        { "IdleEventStageClearDrops_FreeCoin__idle_eventId=1_level=2_stageId=3_stageRewardId=4_stageRewardDetailId=5",
            RewardKeyFactory.ForIdleEventStageClearDrops(1, 2, 3, 4, 5, Coin) },
        { "BoxGachaReward_FreeCoin__boxGachaId=1_lap=2_boxPatternPrimaryIndex=9_count3",
            RewardKeyFactory.ForBoxGachaReward(1, new(3, new BoxPatternEntity { Id = 9 }), 2, Coin) },
        { "MissionDailyReward_FreeCoin__MiniGameMissionLimited_missionDetailId=12",
            RewardKeyFactory.ForMiniGameMissionReward(MissionCategory.Limited, 12, Coin) },
        { "LotteryWinningPrize_FreeCoin_lotteryEventId=1_grade2_lotterySet=3_lotteryNumber=4", RewardKeyFactory.ForLotteryWinningPrize(2, 1, 3, 4, Coin) },
        { "CharaTrainingPassReward_FreeCoin__charaTrainingPassDetailId=3_charaTrainingPassRewardId=15",
            RewardKeyFactory.ForGamePassReward(RewardSource.CharaTrainingPassReward, 3, 15, Coin) },
        { "ShopItemReward_FreeCoin__shopItemId=-1", RewardKeyFactory.ForShopItemReward(-1, Coin) },
    };

    /// <summary>
    /// Irregular spots are part of the contract: "count3" and "grade2" have no equals sign, and
    /// some keys have one underscore after the item where others have two. Argument order can
    /// differ from text order: the lottery method takes grade 2 before event 1. Ticket option 3 is
    /// joined to the item name.
    /// </summary>
    [Theory, MemberData(nameof(Keys))]
    public void The_key_texts_of_rewards_never_change(string text, RewardKey key) => Assert.Equal(text, key.KeyText);

    /// <summary>If a number were missing, the backend would refuse a reward, because it takes it for another one that the player has already.</summary>
    [Fact]
    public void Every_number_of_a_reward_is_part_of_its_key()
    {
        // Filtering by return type also leaves out the methods inherited from object.
        foreach (var method in typeof(RewardKeyFactory).GetMethods().Where(method => method.ReturnType == typeof(RewardKey)))
        {
            var parameters = method.GetParameters();
            // These take the numbers that the other methods need.
            if (method.Name is nameof(RewardKeyFactory.ForStage) or nameof(RewardKeyFactory.ForGamePassReward)) continue;
            // Builds one valid argument for each parameter by its type. Types not named here get a
            // box slot, so a method with another kind of parameter makes Invoke fail until a case
            // is added for it.
            object?[] values = [.. parameters.Select(parameter => parameter.ParameterType switch
            {
                { IsEnum: true } type => Enum.GetValues(type).GetValue(0),
                var type when type == typeof(int) => 1,
                var type when type == typeof(string) => "1",
                var type when type == typeof(ItemAmount) => Coin,
                _ => new BoxGachaSlotDto(3, new BoxPatternEntity { Id = 9 }),
            })];
            // Reads the array at each call, so a changed number shows up in the next key. The null
            // target works because the methods are static.
            string Key() => ((RewardKey)method.Invoke(null, values)!).KeyText;
            var before = Key();
            // Only plain int arguments are varied. The numbers inside the box slot stay fixed and
            // are covered just by the sample key above.
            foreach (var (i, parameter) in parameters.Index().Where(parameter => values[parameter.Index] is int))
            {
                values[i] = 2;
                Assert.True(Key() != before, $"{method.Name} ignores {parameter.Name}");
                // Restores the number so that the next key differs from the first in one place.
                // Otherwise an ignored parameter would go unnoticed behind the earlier change.
                values[i] = 1;
            }
        }
    }

    [Fact]
    public void A_pass_reward_has_the_same_key_whichever_way_it_is_received()
    {
        // The 1 is a pass number that the specific method doesn't take. The general method must
        // leave it out for these two passes, or one reward would have two keys.
        Assert.Equal(RewardKeyFactory.ForStageClearPassReward(15, Coin).KeyText,
            RewardKeyFactory.ForGamePassReward(RewardSource.StageClearPassReward, 1, 15, Coin).KeyText);
        Assert.Equal(RewardKeyFactory.ForUserLevelPassReward(15, Coin).KeyText,
            RewardKeyFactory.ForGamePassReward(RewardSource.UserLevelPassReward, 1, 15, Coin).KeyText);
    }
}
