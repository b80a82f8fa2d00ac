/*
 * Checks the social side of the hideout: gifts for likes, presents that couriers bring, the layout
 * score and remembered list filters. Tests usually hire couriers, call Open, place elements
 * through the action creator, then save and load the layout, because presents and scores are
 * looked at after those steps. Results are read from the singleton stores or from records. Time is
 * moved with Pass and NowIs, so waits and weekly terms can be crossed within one test. Tests that
 * await social calls run inside Play, while the others drive single saves with Loop.Run.
 */
namespace Ostra.Tests.Hideout;

public sealed class HideoutSocialTests : HideoutTest
{
    /// <summary>
    /// Counts the gift records anew on each read, so a test can compare it before and after an
    /// action.
    /// </summary>
    static int Gifts => RecordStore.Instance.Count<PlayerGiftBoxRecord>();

    /// <summary>
    /// The expected counts match min(today / needed, limit) - received in whole numbers. 7 likes at
    /// 3 per gift earn 2, and 1 was received, so 1 is left; 30 likes earn 10 but are cut to 2. A
    /// needed count of zero must give 0 instead of a division error.
    /// </summary>
    [Theory]
    [InlineData(7, 3, 1, 2, 1)]
    [InlineData(9, 0, 0, 2, 0)]
    [InlineData(9, 3, 2, 2, 0)]
    [InlineData(30, 3, 0, 2, 2)]
    [InlineData(2, 3, 0, 2, 0)]
    public void Likes_earn_gifts_up_to_a_limit(int today, int needed, int received, int limit, int gifts) =>
        Assert.Equal(gifts, LikeRewardChecker.Compute(new(100, today, needed, received, limit)).ReceivableCount);

    [Fact]
    public void A_gift_for_likes_is_only_given_if_the_backend_has_counted_them() => Play(async () =>
    {
        Open();
        var refused = await Assert.ThrowsAsync<SocialException>(() => SocialActions.ReceiveSocialGift(default));   // nobody has liked anything
        // Gifts is compared together with the code, so a refusal that still stored a gift would
        // fail here.
        Assert.Equal(("12006", 0), (refused.Code, Gifts));

        Assert.NotNull(SocialActions.ReceiveBonusSocialGift());
        Assert.Equal(1, Gifts);
        NowIs("2100-1-1 12:00:00");   // after the last day of gifts
        Assert.Null(SocialActions.ReceiveBonusSocialGift());
        Assert.Equal(1, Gifts);
    });

    [Fact]
    public void A_like_that_fails_names_its_target() => Play(async () =>
    {
        Open();
        var failure = await Assert.ThrowsAsync<SendLikeException>(() => SocialActions.SendLike("nobody", default));
        // The exception carries the target's id beside the code, so a caller can tell which like
        // failed when it sends several.
        Assert.Equal(("12003", "nobody"), (failure.Code, failure.TargetUserId));
        Assert.EndsWith("\n code: 12003", failure.Message);
    });

    [Fact]
    public void A_present_comes_from_a_courier_in_the_room_and_the_next_one_hours_later()
    {
        Hire(2);
        Open();
        var tamsin = Put(Courier(1, (10, 10)));
        // The present turns up on LoadLayout, so the room with Tamsin in it is saved first and
        // then loaded.
        Loop.Run(Hideout.SaveLayoutAsync(default));
        Hideout.LoadLayout(false);
        var rewards = HideoutRewardStore.Instance;
        Assert.Equal(1, rewards.Present.CurrentValue!.ResourceId);

        var oskar = Put(Courier(2, (20, 10)));
        Hideout.RemoveElement(tamsin);   // hands it on
        var present = rewards.Present.CurrentValue!;
        Assert.Equal(2, present.ResourceId);
        // Tamsin comes back and leaves again while Oskar holds the present. Assert.Same shows that
        // neither step replaces or moves it.
        Put(tamsin);
        Hideout.RemoveElement(tamsin);
        Assert.Same(present, rewards.Present.CurrentValue);

        HideoutRewardActions.ReceiveReward(present.ToGift("from Oskar"));
        Assert.Equal((1, null), (Gifts, rewards.Present.CurrentValue));
        // The wait starts at the receipt. After 3:59:59 there is nothing yet; the second step
        // makes it 14399 + 14401 = 28800 seconds, or eight hours, and a present is there.
        Pass(4 * 3600 - 1);
        Hideout.LoadLayout(false);
        Assert.Null(rewards.Present.CurrentValue);
        Pass(4 * 3600 + 1);
        Hideout.LoadLayout(false);
        Assert.NotNull(rewards.Present.CurrentValue);
        // No other courier is left to take the present over, so it disappears with Oskar.
        Hideout.RemoveElement(oskar);
        Assert.Null(rewards.Present.CurrentValue);
    }

    [Fact]
    public void A_courier_in_a_costume_brings_presents_too()
    {
        Hire(4);
        HideoutAPI.GrantAnotherCostume(401);
        // The costume is entered twice, once for the hideout and once in the player's own list,
        // before the hideout is opened.
        Player.PlayerAnotherCostumeList.Add(new() { AnotherCostumeUniqId = 401 });
        Open();
        Put(new Element(LayoutElementCategory.AnotherCostume, 401, "3_401", (2, 2)) { AnchorIndex = (10, 10) });
        Loop.Run(Hideout.SaveLayoutAsync(default));
        Hideout.LoadLayout(false);
        var present = HideoutRewardStore.Instance.Present.CurrentValue!;
        // The present names the costume, category and id 401, and not courier 4 who wears it.
        Assert.Equal((HideoutResourceCategory.AnotherCostume, 401), (present.Category, present.ResourceId));
    }

    /// <summary>The list has by how many hours the clock moves, and whether a courier has a present then.</summary>
    [Fact]
    public void A_clock_that_was_ahead_brings_no_present_twice()
    {
        Open();
        Put(Courier(1, (10, 10)));
        Loop.Run(Hideout.SaveLayoutAsync(default));
        // Presents are taken at 0 and at +2400 hours. Going back 2400 puts the clock before the
        // last receipt, and neither that nor one more hour brings anything. After 16 more hours
        // one comes, then none after 1 hour, and one again after 8 more.
        foreach (var (hours, comes) in new[] { (0, true), (2400, true), (-2400, false), (1, false), (16, true), (1, false), (8, true) })
        {
            Pass(hours * 3600);
            Hideout.LoadLayout(false);
            Assert.Equal(comes, HideoutRewardStore.Instance.Present.CurrentValue is not null);
            // Each present is taken at once; one left lying would still be there in the next round
            // and hide whether a new one came.
            if (HideoutRewardStore.Instance.Present.CurrentValue is { } present) HideoutRewardActions.ReceiveReward(present.ToGift("from Tamsin"));
        }
    }

    [Fact]
    public void The_score_of_a_room_counts_stars_and_the_actions_of_couriers()
    {
        Hire(2);
        Open();
        var score = LayoutScoreCalculator.FromMaster();
        var sofa = Furniture(1, (4, 2), (10, 10));
        var seat = new CellGroup(sofa.LayoutId + "_1", (4, 2));
        sofa.Conditionals = [new OnFurnitureActionTrigger(seat, "", "Sit")];
        // The seat must be known as a cell group before a courier can be placed on it by its id.
        Hideout.AddCellGroups([seat]);
        var stars = CharacterMasterAPI.GetCharacterEntity(1)!.Rarity * 10000;

        Assert.Equal(0, Score());
        var tamsin = Put(Courier(1, (20, 10)));
        Assert.Equal(stars, Score());
        Hideout.RemoveElement(tamsin);
        Put(sofa);
        // The anchor (0, 0) counts from the seat's own corner, not from the floor. The sofa adds
        // 10000, and sitting on it adds the bonus from the master data.
        Put(Courier(1, (0, 0), seat.Id));
        Assert.Equal(stars + 10000 + score.OnFurnitureBonus, Score());

        static int Score()
        {
            // Saving comes first, so the score that is read belongs to what is placed at the
            // moment of the call.
            Loop.Run(Hideout.SaveLayoutAsync(default));
            return HideoutSocialStore.Instance.LayoutScore.CurrentValue;
        }
    }

    /// <summary>The score rises even if nothing is moved that week, and only until the week ends.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void The_courier_of_the_week_raises_the_score_in_any_costume_and_location(bool isInOutfit, bool hasMovedOut) => Play(async () =>
    {
        Hire(4);
        HideoutAPI.GrantAnotherCostume(401);
        Player.PlayerAnotherCostumeList.Add(new() { AnotherCostumeUniqId = 401 });
        Open();
        Put(isInOutfit ? new Element(LayoutElementCategory.AnotherCostume, 401, "3_401", (2, 2)) { AnchorIndex = (10, 10) } : Courier(4, (10, 10)));
        await Hideout.SaveLayoutAsync(default);
        // The courier was saved in the first location before the home moves to location 2, so the
        // boost has to be found although the home is now elsewhere.
        if (hasMovedOut)
        {
            HideoutLocationService.ReleaseNextLocation();
            Hideout.SetHomeLocation(2);
        }
        var usual = await ComeHome();
        // A score of zero would mean that the courier wasn't counted, and the later comparisons
        // would say little.
        Assert.True(usual > 0);
        var group = HideoutAPI.GetHideoutCharacter(4)!.ScoreBoostId;
        var week = DataContainers.Instance.Hideout.SocialLayoutScoreTermBoostList!.First(row => row.ScoreBoostId == group);
        // Two days after the start lies inside the term, and two days after the end lies outside
        // it, so the boost must come and go again.
        NowIs(TimeUtility.FormatDate(TimeUtility.Parse(week.StartDate).AddDays(2)));
        Assert.Equal(usual + week.BoostAmount, await ComeHome());
        NowIs(TimeUtility.FormatDate(TimeUtility.Parse(week.EndDate).AddDays(2)));
        Assert.Equal(usual, await ComeHome());

        // Loads and refreshes without saving, then reads the score from the player's status. That
        // way a changed score comes from the clock and not from an edit.
        static async Task<int> ComeHome()
        {
            Hideout.LoadLayout(false);
            await SocialActions.RefreshHideoutScore(default);
            return StatusAPI.GetHideoutLayoutScore();
        }
    });

    [Fact]
    public void The_sorting_and_filters_of_the_hideout_lists_are_remembered()
    {
        Open();
        var store = LayoutSelectFilterStore.Instance;
        LayoutSelectFilterActions.SetCondition(store.Condition with
        {
            SortType = FurnitureSortType.Size,
            SizeFilters = [FurnitureSize.Small, FurnitureSize.Large],
            SelectedSeriesTags = ["Dockside", "Le stand de nouilles"],
        });
        LayoutSelectFilterActions.SetFurnitureOrder(SortOrder.DeAscending);
        LayoutSelectFilterActions.SetBackgroundOrder(SortOrder.DeAscending);
        Restart();
        Open();
        // The store is fetched anew, since the variable above was taken before the restart.
        var condition = LayoutSelectFilterStore.Instance.Condition;
        Assert.Equal((SortOrder.DeAscending, FurnitureSortType.Size, SortOrder.DeAscending),
            (condition.Order, condition.SortType, LayoutSelectFilterStore.Instance.BackgroundOrder));
        Assert.Equal([FurnitureSize.Small, FurnitureSize.Large], condition.SizeFilters);
        // The second tag was chosen in another language.
        Assert.Equal(["Dockside"], condition.SelectedSeriesTags);
        Assert.Contains("Home", condition.SeriesTags);
    }
}
