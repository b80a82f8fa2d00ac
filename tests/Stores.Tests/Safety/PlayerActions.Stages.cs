using LocalBackend;

namespace Ostra.Tests.Safety;

// Stages, maps and events.
static partial class PlayerActions
{
    const int Run = 1, RunStage = 101, Ride = 1;

    static Task TownRun(Backend backend)
    {
        MarathonAPI.GetOrCreate(Run);
        MarathonStageAPI.Initialize(Run);
        StatusAPI.SetStaminaCount(60);
        return Have(ItemType.SkipTicket, 3);
    }

    static async Task SkipTownRun()
    {
        var store = StageSkipStore.Instance;
        store.Initialize();
        SameDice();
        await Bus.PublishAsync(new SkipStageAction(new(StageType.Marathon, RunStage, Run), 300_000, 1, 1, [], 3));
        // As the event's screen does whenever it opens.
        await EventRankings.SendAsync(EventKind.Marathon, Run);
    }

    static Task WatchFilmAfterBattle()
    {
        EventVideoAds.Reward(EventKind.Marathon, Run, 50);
        return Task.CompletedTask;
    }

    static Task WatchFilmForTicket()
    {
        ChallengeTicketStore.Instance.Initialize();
        return Done(new ChallengeTicketAdRewardAction());
    }

    static Task Fuel(Backend backend)
    {
        RecordStore.Instance.Change(IdleAPI.GetOrCreate(Ride), row => (row.IsShowOpening, row.GasolineCount) = (true, 2));
        IdleMileageAPI.GetOrCreate(Ride);
        return Task.CompletedTask;
    }

    static Task UseFuel()
    {
        var ride = SetOut();
        Pause();
        ride.UseFuel(1);
        return Task.CompletedTask;
    }

    static async Task HearStory()
    {
        var store = SpecialStageStore.Instance;
        store.Initialize();
        var story = store.SpecialSeries.SelectMany(series => series.Stages).First(stage => stage.Kind == SpecialStageKind.Story);
        await Bus.PublishAsync(new PlaySpecialStoryAction(story));
    }

    static Task FinishLap()
    {
        MapStore.Instance.Initialize(0, false, false, "");
        return Done(new MarkAllClearStoryShownAction());
    }

    static Task ClearedMap(Backend backend)
    {
        var pass = StageClearPassMasterAPI.GetPassesOfCountry(CountryType.Japan)[0];
        var map = StageClearPassMasterAPI.GetRewardsOfPass(pass.StageClearPassId).Min(reward => reward.MapId);
        var boss = MapMasterAPI.GetStagesOfMap(map).First(node => node.NodeType == (int)NodeKind.Boss).StageId;
        StageAPI.AddStage(boss);
        StageAPI.ClearStage(boss, 1, 1);
        return Task.CompletedTask;
    }

    static Task TakeMapRewards()
    {
        StageClearPassStore.Instance.Initialize((int)CountryType.Japan);
        return Bus.PublishAsync(new ReceiveAllStageClearPassRewardsAction());
    }

    static Task Trained(Backend backend)
    {
        TrainingStageAPI.UseChallenge(TrainingStageKind.OstraCoin, 2);
        return Gems(backend);
    }

    static Task BuyTrainingTry()
    {
        var store = TrainingStageStore.Instance;
        store.Initialize();
        var stage = store.Categories.CurrentValue[TrainingStageKind.OstraCoin].Stages[0];
        return PurchaseTransaction.BuyAsync(ChallengeRecoveryDTO.PriceOf(stage.StageType),
            () => Bus.Publish(new RecoverTrainingChallengeAction(ChallengeRecoveryMethod.Coin, stage)), []);
    }

    static Task BuyStamina()
    {
        var offer = StaminaRecoveryOffer.Create(0, 0, 0, StaminaRecoveryOrigin.Header);
        Pause();
        return PurchaseTransaction.BuyAsync(offer.Price,
            () => StaminaStore.Instance.AddStamina(offer.StaminaByCoins, TimeUtility.NowSeconds), []);
    }

    static Task WatchFilmForStamina()
    {
        StaminaStore.AddStaminaForAd(CommonConstants.GetInt("ad_reward_recovery_stamina_value"));
        return Task.CompletedTask;
    }

    static Task PayForStage()
    {
        StaminaStore.PayForStage(new(StageType.Normal, 1001), 1);
        return Task.CompletedTask;
    }

    static Task PayForBigJob()
    {
        ChallengeTicketStore.Instance.TryPayForStage(RaidStageMasterAPI.GetStageByRaidStageId(202)!);
        return Task.CompletedTask;
    }
}
