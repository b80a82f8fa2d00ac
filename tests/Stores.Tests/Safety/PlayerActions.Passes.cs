using LocalBackend;

namespace Ostra.Tests.Safety;

// Passes for money, and what they and events give.
static partial class PlayerActions
{
    const int TrainingPass = 2, TrainingOfCourier = 1, BottlePost = 1, FirstWeek = 1;

    static Task TrainedCourier(Backend backend)
    {
        RecordStore.Instance.Change(CharacterAPI.Find(Courier), courier => courier.Level = 12);
        OpenTraining();
        return Birthday(backend);
    }

    static void OpenTraining()
    {
        GamePassStore.Instance.SetupPassPage(TrainingPass, TrainingOfCourier);
    }

    static Task TakeTrainingRewards()
    {
        OpenTraining();
        return Bus.PublishAsync(new ReceiveAllGamePassRewardsAction());
    }

    static Task BuyTrainingPass()
    {
        OpenTraining();
        return Bus.PublishAsync(new BuyGamePassAction());
    }

    static Task BuyMapPass()
    {
        StageClearPassStore.Instance.Initialize((int)CountryType.Japan);
        return Bus.PublishAsync(new BuyStageClearPassAction());
    }

    static Task BuyVipPass()
    {
        VipPassStore.Instance.Initialize();
        Pause();
        return ShopStore.Instance.PurchaseVipPassAsync(2, useSaleIap: false);
    }

    /// <summary>A VIP pass that has ended, with most of its gems still to be paid.</summary>
    static async Task PassOfOld(Backend backend)
    {
        await VipPass(backend);
        RecordStore.Instance.Change(GoldPassAPI.GetAll()[^1], pass => pass.EndDate = TimeUtility.FormatDate(TimeUtility.NowSeconds - 1));
    }

    static Task TakeRestOfPass()
    {
        VipPassStore.Instance.Initialize();
        return Bus.PublishAsync(new ReceiveVipPassMissedLoginBonusAction());
    }

    static Task BuyBottlePass()
    {
        CollectingStore.Instance.Initialize();
        Pause();
        return ShopStore.Instance.PurchaseCollectingPassAsync(BottlePost, CollectingVipStatus.Platinum);
    }

    static Task CampaignDone(Backend backend)
    {
        MissionStore.Instance.Initialize();
        var missions = DataContainers.Instance.PlayerData.PlayerMissionLimitedList.FindAll(row => row.LimitedMissionId == FirstWeek);
        RecordStore.Instance.ChangeList(missions, row => row.Progress = row.ProgressMax);
        return Task.CompletedTask;
    }

    static Task TakeGiftForEverybody()
    {
        DataContainers.Instance.Outgame.CompensationList =
        [
            new()
            {
                Id = 5, Desc = "Sorry", ItemType = (int)ItemType.FreeCoin, ItemVal = 30, ValidateId = 30,
                StartDate = "2026-1-1 0:00:00", EndDate = "2036-1-1 0:00:00",
            },
        ];
        return CompensationActions.ReceiveCompensationsAsync(default);
    }
}
