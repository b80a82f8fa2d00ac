/*
 * Exercises training, level and stage clear passes through GamePassModelSet, which joins pass
 * master data with the player's rows. Building a set is more than reading: it creates the player's
 * reward rows and dates the rewards reached so far, so tests build one before they receive rewards
 * and another to see the next part or pass. In each kind of pass, rewards of type 2 are premium
 * and need a purchase before they can be received.
 */
namespace Ostra.Passes;

public sealed class GamePassTests : RulesTest
{
    const string From = "2026-1-1 0:00:00", Until = "2027-1-1 0:00:00";
    /// <summary>
    /// Two unique ids of one courier: OtherLook has a CharacterId of its own but refers to the
    /// Courier's through CharacterId1.
    /// </summary>
    const int Courier = 10, OtherLook = 11;

    public GamePassTests() => OpenStore();

    static GamePassBaseEntity Pass(int id, GamePassType type) => new() { GamePassId = id, GamePassType = (int)type, StartDate = From, EndDate = Until };

    /// <summary>
    /// Sets up one pass with two parts for the same courier, 30 and then 32. Part 30 has a free and
    /// a premium reward at level 10 and a free one at level 50. The store has to be open already.
    /// </summary>
    static void Training()
    {
        Master.GamePass.GamePassBaseList = [Pass(3, GamePassType.CharaTrainingPass)];
        Master.GamePass.GamePassDetailList =
        [
            new() { GamePassId = 3, GamePassDetailId = 30, ReferenceDivisionIndex = 2, OptionId = Courier, StartDate = From, EndDate = Until },
            new() { GamePassId = 3, GamePassDetailId = 32, ReferenceDivisionIndex = 2, OptionId = Courier, StartDate = From, EndDate = Until },
        ];
        Master.GamePass.GamePassRewardList2 =
        [
            new() { GamePassRewardId = 1, DivisionIndex = 2, GamePassDetailId = 30, Level = 10 },
            new() { GamePassRewardId = 2, DivisionIndex = 2, GamePassDetailId = 30, Level = 10, GamePassRewardType = 2 },
            new() { GamePassRewardId = 3, DivisionIndex = 2, GamePassDetailId = 30, Level = 50 },
            new() { GamePassRewardId = 4, DivisionIndex = 2, GamePassDetailId = 32, Level = 60 },
        ];
        Master.Outgame.CharacterList = [new() { UniqId = Courier, CharacterId = 1 }, new() { UniqId = OtherLook, CharacterId = 9, CharacterId1 = 1 }];
        Player.PlayerCharacterInventoryList = [new() { UniqId = Courier, Level = 7 }, new() { UniqId = OtherLook, Level = 5 }];
    }

    [Fact]
    public void Levels_of_a_courier_in_any_look_count_towards_the_training_pass()
    {
        Training();
        var set = new GamePassModelSet();
        // Level 12 is 7 + 5, the sum over both looks. That reaches the free reward at level 10;
        // the premium one is not bought, and the third needs 50.
        Assert.Equal((true, true, 12), (set.AnyNew(), set.AnyReceivable(), set.FindCharaTrainingPass(3)!.Views[0].CurrentLevel));
        var reached = Player.PlayerGamePassRewardList2.Single(row => row.ClearDate > 0);
        Assert.Equal((1, TimeUtility.NowSeconds), (reached.GamePassRewardId, reached.ClearDate));

        // After the purchase, premium rewards count as reached, too. The earlier ones keep their dates.
        GamePassAPI.SetPremium(3, 30);
        NowIs("2026-6-16 12:00:00");
        // Built only for its effect of dating rewards that are now reached. Reward 2 gets today's
        // date while reward 1 keeps yesterday's, hence the difference of 24 hours below.
        _ = new GamePassModelSet();
        Reload();
        Assert.Equal([1, 2], Player.PlayerGamePassRewardList2.Where(row => row.ClearDate > 0).Select(row => row.GamePassRewardId));
        Assert.Equal(24 * 3600, Player.PlayerGamePassRewardList2[1].ClearDate - Player.PlayerGamePassRewardList2[0].ClearDate);
    }

    [Fact]
    public void The_next_part_of_a_pass_opens_when_all_rewards_are_received()
    {
        Training();
        // A part for another courier lies in between.
        Master.GamePass.GamePassDetailList!.Add(new() { GamePassId = 3, GamePassDetailId = 31, ReferenceDivisionIndex = 1, StartDate = From, EndDate = Until });
        // Creates the reward rows that the next call marks as received.
        _ = new GamePassModelSet();
        // These are all the rewards of part 30, the premium one included, which is what lets part
        // 32 take its place.
        GamePassAPI.ReceiveRewards(2, [1, 2, 3]);
        GamePassAPI.SetPremium(3, 30);
        var pass = new GamePassModelSet().FindCharaTrainingPass(3)!;
        // Part 32 opens although 31 is unfinished, since 31 belongs to another courier. The
        // purchase applies to part 30 alone, so 32 is not premium below.
        Assert.Equal([32, 31], pass.OpenDetails.Select(detail => detail.GamePassDetailId));
        // The player can look back at the previous part.
        Assert.Equal([(30, true), (32, false), (31, false)], pass.Views.Select(view => (view.DetailId, view.IsPremium)));
    }

    [Fact]
    public void Level_passes_follow_one_another_although_their_ids_have_gaps()
    {
        // Two level passes are on offer but only one runs at a time, so the set counts 1. Their
        // rewards hang on UserLevelPassId 1 and 4.
        Master.GamePass.GamePassBaseList = [Pass(1, GamePassType.UserLevelPass), Pass(2, GamePassType.UserLevelPass)];
        Master.Outgame.UserLevelPassBaseList = [new() { UserLevelPassId = 1 }, new() { UserLevelPassId = 4 }];
        Master.Outgame.UserLevelPassRewardList =
        [
            new() { UserLevelPassRewardId = 7, UserLevelPassId = 1, Level = 5 },
            new() { UserLevelPassRewardId = 8, UserLevelPassId = 1, Level = 5, UserLevelPassRewardType = 2 },
            new() { UserLevelPassRewardId = 9, UserLevelPassId = 4, Level = 5 },
        ];
        Player.PlayerStatus = new() { Level = 5 };
        var set = new GamePassModelSet();
        Assert.Equal((1, true, true), (set.Count, set.HasReceivableReward(1), set.IsNew(1)));
        UserLevelPassAPI.ReceiveReward(7);
        // The same set sees the change without being rebuilt. Reward 8 is left, but it is premium
        // and not bought.
        Assert.False(set.HasReceivableReward(1));
        UserLevelPassAPI.ReceiveReward(8);

        // Still asked for 1 although the current level pass is 4: the argument is not a
        // UserLevelPassId. A new set is needed to move on.
        Assert.True(new GamePassModelSet().HasReceivableReward(1));
        Assert.Equal(4, UserLevelPassAPI.GetCurrent().UserLevelPassId);
        UserLevelPassAPI.ReceiveReward(9);
        _ = new GamePassModelSet();
        // After the last pass has been finished, building a set adds no further row.
        Assert.Equal(2, Player.PlayerUserLevelPassList.Count);
    }

    [Fact]
    public void The_stage_clear_pass_rewards_the_cleared_maps_of_its_country()
    {
        Constants(("country_number", 1000), ("map_lap_number", 100), ("stage_lap_number", 100));
        Master.GamePass.GamePassBaseList = [Pass(5, GamePassType.StageClearPass)];
        Master.GamePass.StageClearPassBaseList = [new() { StageClearPassId = 50, CountryId = 1 }];
        Master.GamePass.StageClearPassRewardList =
        [
            new() { StageClearPassRewardId = 1, StageClearPassId = 50, MapId = 101 },
            new() { StageClearPassRewardId = 2, StageClearPassId = 50, MapId = 101, StageClearPassRewardType = 2 },
        ];
        // Map 101 counts as cleared through stage 111 on its node of type 2; the player has no row
        // for stage 110.
        Master.Map.MapNodeList1 = [new() { MapId = 101, NodeType = 1, StageId = 110 }, new() { MapId = 101, NodeType = 2, StageId = 111 }];
        var pass = new GamePassModelSet().StageClearPass!;
        Assert.Equal((false, false, false), (pass.HasReceivableReward, pass.IsNew, pass.IsAllReceived));

        Player.PlayerStatusMapList = [new() { CountryId = 1, IsClearTutorial = true }];
        Player.PlayerStageList1 = [new() { StageId = 111, ClearCount = 1 }];
        // The pass object was built before the player rows were set, so it works out its answers
        // on each read. America has no rewards here.
        Assert.Equal((true, true, false), (pass.HasReceivableReward, pass.IsNew, pass.HasReceivableRewardIn(CountryType.America)));
        StageClearPassAPI.MarkRewardsReceived([1]);
        Assert.False(pass.HasReceivableReward);
        StageClearPassAPI.SetPremium(50);
        // The free reward is already received, so it is the premium one that becomes receivable.
        Assert.True(pass.HasReceivableReward);
    }
}
