/*
 * Tests how long VIP passes run, which benefits they give together, which reward each purchase
 * earns, and how the player's level is capped. The constructor opens the store, puts the daily
 * reset at 4 o'clock and defines two passes of different types that share purchase reward group 5.
 * Purchases write player rows, which the benefit classes then read against the current time.
 */
namespace Ostra.Passes;

public sealed class VipPassTests : RulesTest
{
    const string From = "2026-1-1 0:00:00", Until = "2027-1-1 0:00:00";

    public VipPassTests()
    {
        OpenStore();
        Constants(("date_reset_hour", 4));
        Master.GoldPass.GoldPassBaseList =
        [
            new() { GoldPassId = 1, VipPassType = 1, IapId = 9, PurchaseRewardGroupId = 5, StartDate = From, EndDate = Until },
            new() { GoldPassId = 2, VipPassType = 2, PurchaseRewardGroupId = 5, StartDate = From, EndDate = Until },
        ];
        Master.GoldPass.GoldPassBenefitList =
        [
            new() { VipPassType = 1, LoginBonusEachDayFreeCoin = 50, DailyFreePlayGachaCount = 1 },
            new() { VipPassType = 2, LoginBonusEachDayFreeCoin = 100, DailyFreePlayGachaCount = 1, EnableSkipCm = true },
        ];
    }

    /// <summary>
    /// At 2:00 the game day of June 14 is still running, so 30 days lead to July 14 at 4:00; at
    /// 10:00 they lead to July 15. A second purchase while the pass runs returns null.
    /// </summary>
    [Theory]
    [InlineData("2026-6-15 2:00:00", "2026-7-14 4:00:00")]
    [InlineData("2026-6-15 10:00:00", "2026-7-15 4:00:00")]
    public void A_pass_ends_with_its_last_game_day(string now, string end)
    {
        NowIs(now);
        Assert.Equal(end, GoldPassAPI.Purchase(1, 30)!.EndDate);
        Assert.Null(GoldPassAPI.Purchase(1, 30));
    }

    [Fact]
    public void The_benefits_of_passes_add_up_while_they_run()
    {
        var benefits = new RefreshableVipPassBenefits();
        Assert.Equal((false, 0, false), (benefits.HasAnyActivePass, benefits.LoginBonusEachDayFreeCoin, benefits.EnableSkipCm));

        GoldPassAPI.Purchase(1, 30);
        GoldPassAPI.Purchase(2, 1);
        benefits.Refresh();
        // Coins add up, 50 + 100 = 150, but the two free gacha plays do not and stay at 1. The
        // purchase count is 2 because both passes belong to one reward group.
        Assert.Equal((150, 1, true, 2), (benefits.LoginBonusEachDayFreeCoin, benefits.DailyFreePlayGachaCount,
            benefits.EnableSkipCm, benefits.GoldIapEntry.GroupPurchaseCount));

        // The one-day pass ends at this very second. Its benefits vanish without another Refresh,
        // while the 30-day pass goes on.
        NowIs("2026-6-16 4:00:00");
        Assert.Equal((50, false), (benefits.LoginBonusEachDayFreeCoin, benefits.EnableSkipCm));
        Assert.True(new VipPassStatusDto(benefits).GoldInApp.IsActive);
    }

    [Fact]
    public void A_pass_without_benefits_leaves_the_others_alone()
    {
        // Removes the benefits of type 2, so the second pass runs without a benefit row and must
        // add nothing to the 50.
        Master.GoldPass.GoldPassBenefitList!.RemoveAt(1);
        GoldPassAPI.Purchase(1, 30);
        GoldPassAPI.Purchase(2, 30);
        Assert.Equal(50, new VipPassBenefits().LoginBonusEachDayFreeCoin);
    }

    [Theory]
    [InlineData(2, 2)]
    [InlineData(6, 3)]
    [InlineData(8, 5)]
    [InlineData(9, 3)]
    public void Purchase_rewards_repeat_after_the_last_one(int purchase, int rewarded)
    {
        // Beyond the last reward, 5, the purchases go round from 3 to 5: the sixth gives 3 + (6 -
        // 3) % 3 = 3, the eighth 3 + 5 % 3 = 5. The keyword contains the group id.
        Master.GoldPass.GoldPassParameterList = [new() { Keyword = "purchase_reward_group_id_5_repeat_line", Number = 3 }];
        Master.GoldPass.GoldPassPurchaseRewardList = [.. Enumerable.Range(1, 5).Select(count =>
            new GoldPassPurchaseRewardEntity { GroupId = 5, PurchaseCount = count, GoldPassRewardId = count })];
        Assert.Equal(rewarded, GoldPassMasterAPI.GetPurchaseRewards(5, purchase).Single().GoldPassRewardId);
    }

    [Fact]
    public void A_players_level_never_exceeds_the_cap()
    {
        Master.Outgame.UserExpList = [new() { Level = 1 }, new() { Level = 2, NeedExp = 100 }, new() { Level = 3, NeedExp = 250 }];
        Assert.Equal((1, 3), (UserLevelMasterAPI.GetLevelFromExp(99), UserLevelMasterAPI.GetLevelFromExp(300)));
        Master.Outgame.UserLevelMaxList = [new() { Level = 2, StartDate = From, EndDate = Until }];
        Assert.Equal(2, UserLevelMasterAPI.GetLevelFromExp(300));
        // The range runs from the threshold at or below 1 to the next one above 120, and the cap
        // of 2 does not cut off the 250.
        Assert.Equal([0, 100, 250], UserLevelMasterAPI.GetNeedExpsBetween(1, 120));
    }

    [Fact]
    public void A_pass_is_no_longer_active_at_its_end_time()
    {
        // Without an end time the state is inactive, and the end itself no longer belongs to the
        // period.
        Assert.False(new PassPeriodState().IsActive);
        Assert.False(new PassPeriodState(TimeUtility.Now).IsActive);
        Assert.True(new PassPeriodState(TimeUtility.Now.AddSeconds(1)).IsActive);
    }
}
