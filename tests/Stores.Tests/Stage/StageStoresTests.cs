using Ostra.InGame;
using Ostra.Tests.Missions;

namespace Ostra.Tests.Stages;

public sealed class StageStoresTests : OnlineTest
{
    static SkipStageAction Skip(int stage, int count = 1, StageType type = StageType.Normal) =>
        new(new(type, stage), 50_000, TicketCost: 1, PlayCost: 2, [], count);

    static void GiveTickets(int count) => Bus.Publish(new AddSkipTicketAction(count));

    [Fact]
    public void Skip_tickets_clear_a_stage_and_give_its_rewards() => Play(async () =>
    {
        StageAPI.ClearStage(1001, 3, 10);
        GiveTickets(5);
        var store = StageSkipStore.Instance;
        var results = Hear(store.SkipResult);
        var mission = MissionProgressTests.Watch(MissionKeys.ClearStageCountry, (int)CountryType.Japan);
        StatusAPI.SetStaminaCount(20);
        await Bus.PublishAsync(Skip(1001, 3));
        await Bus.PublishAsync(Skip(1001, 3));   // not enough left
        var result = Assert.Single(results);
        Assert.Equal(20 - 3 * 2, StatusAPI.GetStaminaCount());
        Assert.Equal((3, 3 * StageMasterAPI.GetMapStage(1001)!.UserExp), (mission(), result.UserExp));
        Assert.Equal((2, 2, 50_000), (store.SkipTicketCount.CurrentValue, StageAPI.GetStage(1001)!.ClearCount, StageAPI.GetStage(1001)!.Score));
        Assert.All(result.Rewards.GroupBy(reward => reward.ItemDto.Key), same => Assert.Single(same));
        Assert.All(result.Rewards.Select(reward => reward.ItemDto).Where(item => ItemInventoryAPI.GetAmount(item.Type) > 0),
            item => Assert.Equal(item.Amount, ItemInventoryAPI.GetAmount(item.Type)));
        Reload();
        Assert.Equal(2, ItemInventoryAPI.GetAmount(ItemType.SkipTicket));

        // Skipped training counts towards its daily limit, too.
        TrainingStageStore.Instance.Initialize();
        var training = TrainingStageStore.Instance.Categories.CurrentValue[TrainingStageKind.OstraCoin];
        await Bus.PublishAsync(Skip(training.Stages[0].StageId, 2, StageType.Training));
        Assert.Equal(training.MaxCount - 2, training.RemainingChallenges.CurrentValue);
    });

    /// <summary>
    /// For every kind of stage, the best of all clears counts, and the first one unlocks the next stage.
    /// Only a clear with the best rank uses up the reward for it.
    /// </summary>
    [Theory]
    [InlineData(StageType.Normal, 1001, 1002)]
    [InlineData(StageType.Training, 210001, 210002)]
    [InlineData(StageType.Special, 301002, 301003)]
    [InlineData(StageType.Marathon, 101, 102)]
    [InlineData(StageType.Raid, 201, 202)]
    public void A_clear_is_saved_and_unlocks_the_next_stage(StageType type, int road, int next)
    {
        const int Run = 1;
        TrainingStageStore.Instance.Initialize();
        SpecialStageStore.Instance.Initialize();
        MarathonStageAPI.Initialize(Run);
        RaidStageAPI.InitializeStages(2);
        var kind = StageKind.Of(type);
        Assert.False(IsOpen(next));
        foreach (var (rank, score, hasReward) in new[] { (ScoreRank.B, 2000, false), (ScoreRank.S, 1000, true), (ScoreRank.B, 3000, true) })
        {
            kind.RecordClear(new(type, road, Run), rank, score);
            Assert.Equal(hasReward, kind.FindBest(new(type, road, Run))?.HasRankReward);
        }
        Restart();
        Assert.Equal(new(3, (int)ScoreRank.S, 3000, HasRankReward: true), kind.FindBest(new(type, road, Run)));
        Assert.True(IsOpen(next));

        bool IsOpen(int road) => type switch
        {
            StageType.Special => SpecialStageDetailAPI.Find(road)!.StageState == (int)StageState.UnLock,
            StageType.Raid => RaidStageAPI.Find(road)!.StageState == (int)StageState.UnLock,
            _ => kind.FindBest(new(type, road, Run)) is not null,
        };
    }

    [Theory]
    [InlineData(StageType.Marathon, EventKind.Marathon, 1)]
    [InlineData(StageType.Raid, EventKind.Raid, 2)]
    public void The_couriers_of_an_event_raise_its_scores(StageType type, EventKind kind, int id)
    {
        RaidDeckAPI.InitializeDecks();
        var star = EventBonusCalculator.BonusOf(kind, id)[0];
        if (!star.IsOwned) CharacterAPI.AddNew(star.UniqId);
        var rate = RateWith(0);
        Assert.True(star.BonusRate > 0);
        Assert.Equal(rate + star.BonusRate, RateWith(star.UniqId), 3);

        float RateWith(int courier)
        {
            if (kind == EventKind.Raid) RecordStore.Instance.Change(RaidDeckAPI.GetAll()[0], slot => slot.CharacterSlot = courier);
            else RecordStore.Instance.Change(DeckAPI.GetCurrentDeck()[0], slot => slot.ChracterSlot = courier);
            return StageKind.Of(type).ScoreRate(new(type, 0, id));
        }
    }

    [Fact]
    public void Boosted_rewards_are_rounded_and_halves_go_to_the_even_number()
    {
        static int Amount(int amount)
        {
            var reward = new StageRewardDetailEntity { Type = (int)ItemType.CharacterExpUpS, Amount = amount };
            return StageRewardLines.Build(reward, StageRewardKind.Common, 1.5f).ItemDto.Amount;
        }
        Assert.Equal((8, 4), (Amount(5), Amount(3)));
    }

    [Fact]
    public void Training_has_a_daily_limit_and_a_video_ad_or_gems_add_a_challenge()
    {
        var store = TrainingStageStore.Instance;
        store.Initialize();
        var category = store.Categories.CurrentValue[TrainingStageKind.OstraCoin];
        var stage = category.Stages[0];
        Assert.Equal(StageState.UnLock, stage.LockState);
        var ready = Hear(store.ChallengeReady);
        var recovery = Hear(store.RecoveryRequested);
        for (var challenge = 0; challenge < category.MaxCount; challenge++)
        {
            Bus.Publish(new SelectTrainingStageAction(stage));
            Bus.Publish(new StartTrainingStageAction(stage.StageId));
        }
        Bus.Publish(new SelectTrainingStageAction(stage));
        Assert.Equal((category.MaxCount, 0), (ready.Count, category.RemainingChallenges.CurrentValue));
        Assert.Equal(0, Assert.Single(recovery).Recovery.MovieRecoveriesUsed);
        foreach (var (method, left) in new[] { (ChallengeRecoveryMethod.Movie, 1), (ChallengeRecoveryMethod.Coin, 2) })
        {
            Bus.Publish(new RecoverTrainingChallengeAction(method, stage));
            Assert.Equal(left, category.RemainingChallenges.CurrentValue);
        }
        for (var challenge = 0; challenge < 2; challenge++) Bus.Publish(new StartTrainingStageAction(stage.StageId));
        Bus.Publish(new SelectTrainingStageAction(stage));
        Assert.Equal((1, 1), (recovery[^1].Recovery.CoinRecoveriesUsed, recovery[^1].Recovery.MovieRecoveriesUsed));
        Pass(24 * 3600);
        // Starts from details that were opened the day before.
        Bus.Publish(new StartTrainingStageAction(stage.StageId));
        store.Initialize();
        Assert.Equal(category.MaxCount - 1, store.Categories.CurrentValue[TrainingStageKind.OstraCoin].RemainingChallenges.CurrentValue);

        var details = Hear(store.StageDetail);
        Bus.Publish(new ShowTrainingStageDetailAction(stage));
        Assert.Contains(details.Single().Rewards, reward => reward.RewardType == StageRewardKind.First);
        Assert.NotEqual("", stage.LevelText);
    }

    [Fact]
    public void A_training_boost_ends_with_the_day_even_if_the_screen_stays_open()
    {
        var store = TrainingStageStore.Instance;
        StatusAPI.SetTrainingBoost(true, TimeUtility.FormatDate(TimeUtility.NowSeconds));
        store.Initialize();
        foreach (var boost in (TrainingBoostKind[])[TrainingBoostKind.TrainingBoost, TrainingBoostKind.None])
        {
            Bus.Publish(new SelectTrainingStageAction(store.Categories.CurrentValue[TrainingStageKind.OstraCoin].Stages[0]));
            Assert.Equal(boost, store.DropState.CurrentValue.Kind);
            Pass(24 * 3600);
        }
    }

    /// <summary>The texts on the training grounds promise three times the rewards, and four times with both.</summary>
    [Theory]
    [InlineData(false, false, 1, 0)]
    [InlineData(true, false, 3, 3)]
    [InlineData(false, true, 3, 1)]
    [InlineData(true, true, 4, 4)]
    public void A_boost_and_a_platinum_pass_multiply_the_rewards_of_training_and_add_challenges(bool hasBoost, bool hasPass, int times, int challenges)
    {
        var store = TrainingStageStore.Instance;
        store.Initialize();
        var before = store.Categories.CurrentValue[TrainingStageKind.OstraCoin];
        var plain = Coins();
        if (hasBoost) StatusAPI.SetTrainingBoost(true, TimeUtility.FormatDate(TimeUtility.NowSeconds));
        if (hasPass) InventoryStore.Instance.Add([new(new(ItemType.PlatinumPass, 1, "2"), new(RewardRoute.Compensation, 1))], sendLog: false);
        store.Initialize();
        Assert.Equal((times * plain, before.MaxCount + challenges), (Coins(), store.Categories.CurrentValue[TrainingStageKind.OstraCoin].MaxCount));

        int Coins() => StageKind.Of(StageType.Training).DrawRewards(new(StageType.Training, before.Stages[0].StageId), StageRewardKind.Common,
            (store.DropState.CurrentValue.Kind, store.DropState.CurrentValue.DropType))
            .Where(reward => reward.Type == (int)ItemType.OstraCoin).Sum(reward => reward.Amount);
    }

    [Fact]
    public void A_story_gives_its_reward_once() => Loop.Run(PlayStoryTwice());

    static async Task PlayStoryTwice()
    {
        await SignIn();
        var store = SpecialStageStore.Instance;
        store.Initialize();
        var story = store.SpecialSeries.SelectMany(series => series.Stages).First(stage => stage.Kind == SpecialStageKind.Story);
        SpecialStageDetailAPI.UpdateResult(story.StageId, StageState.UnLock, 0, 0);
        Assert.NotEmpty(story.Rewards);
        var shown = Hear(store.RewardsShown);
        await Bus.PublishAsync(new PlaySpecialStoryAction(story));
        await Bus.PublishAsync(new PlaySpecialStoryAction(story));
        Assert.Single(shown);
        Assert.Equal(story.Rewards.Count, InventoryStore.Instance.AcquisitionHistory.Count);
        Assert.Equal(StageState.Clear, store.SpecialSeries.SelectMany(series => series.Stages).Single(stage => stage.StageId == story.StageId).LockState);
    }

    [Fact]
    public void Each_step_of_a_special_series_tells_its_own_story()
    {
        SpecialStageStore.Instance.Initialize();
        var stories = SpecialStageStore.Instance.SpecialSeries.SelectMany(series => series.Stages).Where(stage => stage.Kind == SpecialStageKind.Story);
        Assert.NotEmpty(stories);
        Assert.Distinct(stories.Select(stage => stage.StoryPath));
    }

    [Fact]
    public void Only_the_first_stage_of_a_special_series_is_unlocked()
    {
        SpecialStageStore.Instance.Initialize();
        Assert.All(SpecialStageStore.Instance.SpecialSeries, series =>
        {
            Assert.Equal((StageState.UnLock, ""), (series.Stages[0].LockState, series.Stages[0].LockText));
            Assert.All(series.Stages.Skip(1), stage => Assert.True(stage.LockState == StageState.Lock));
            Assert.True(series.RemainingSeconds > 0);
        });
    }

    [Fact]
    public void A_lantern_walk_opens_step_by_step()
    {
        int Opened(string date)
        {
            NowIs(date);
            SpecialStageStore.Instance.Initialize();
            return SpecialStageStore.Instance.SpecialSeries.Sum(series => series.Stages.Count(stage => !stage.IsBeforePeriod));
        }
        Assert.Equal([0, 2, 3, 6, 0], new[] { 16, 17, 19, 28, 30 }.Select(day => Opened($"2027-4-{day} 12:00:00")));
        // A stage that is still on the screen when the walk ends counts as closed.
        var road = new StageKey(StageType.Special, SpecialStageMasterAPI.GetSpecialStagesOf(3)[1].SpecialStageDetailId);
        Assert.False(StageKind.Of(road.Type).IsOpen(road));
        NowIs("2027-4-28 12:00:00");
        Assert.True(StageKind.Of(road.Type).IsOpen(road));
    }
}
