using LocalBackend;
using Ostra.Tests.Hideout;
using Ostra.Tests.Missions;

namespace Ostra.Tests.Safety;

// The hideout, its visitors, and what comes by itself.
static partial class Deeds
{
    static string _neighbour = "";

    static Task Neighbour(Backend backend)
    {
        var neighbour = backend.Town.Players.Register(backend.Town.Clock.Now, "neighbour", "t");
        backend.Town.Players.Save(neighbour);
        _neighbour = neighbour.Id;
        CountedFactsTests.Watch(MissionKeys.GoodSent);
        return Task.CompletedTask;
    }

    static Task Like()
    {
        HideoutTest.Open();
        return SocialActions.SendLike(_neighbour, default);
    }

    /// <summary>Somebody is at home.</summary>
    static Task Company(Backend backend)
    {
        CountedFactsTests.Watch(MissionKeys.HideoutCharacterSet);
        return Furnish();
    }

    static Task Furnish()
    {
        HideoutTest.Open();
        HideoutTest.Put(HideoutTest.Courier(Courier, (10, 10)));
        return HideoutServices.ActionCreator.SaveLayoutAsync(default);
    }

    static Task TakePresent()
    {
        HideoutTest.Open();
        HideoutTest.Put(HideoutTest.Courier(Courier, (10, 10)));
        SameDice();
        HideoutServices.ActionCreator.LoadLayout(false);
        if (HideoutRewardStore.Instance.Present.CurrentValue is { } present) HideoutRewardActions.ReceiveReward(present.ToGift("from a friend"));
        return Task.CompletedTask;
    }

    static Task WatchFilmInGiftBox()
    {
        SameDice();
        return GiftBoxStore.Instance.ReceiveAdRewardAsync();
    }

    static Task Grant(Backend backend, GrantKind kind)
    {
        var (player, now) = (backend.Town.Players.FindAccount(AccountAPI.GetUserId())!, backend.Town.Clock.Now);
        player.Account!.Grants.Add(new(kind, "7", "For you", (int)ItemType.FreeCoin, 0, 30, 0, now.AddDays(-2), now.AddDays(2)));
        backend.Town.Players.Save(player);
        return Task.CompletedTask;
    }

    /// <summary>As whoever comes home does.</summary>
    static async Task TakeGrants()
    {
        var account = await GameApi.Instance.FetchUserInformation();
        await OfferWallRewardActions.ReceiveAsync(account, default);
        await CompensationActions.ReceivePersonalCompensationsAsync(account, default);
    }

    static async Task VipPass(Backend backend)
    {
        await Birthday(backend);
        VipPassStore.Instance.Initialize();
        await ShopStore.Instance.PurchaseVipPassAsync(2, useSaleIap: false);
    }

    static Task TakeVipBonus()
    {
        VipPassStore.Instance.Initialize();
        VipPassStore.Instance.RegisterActions();
        return Bus.PublishAsync(new ReceiveVipPassDailyLoginBonusAction());
    }

    static Task MissionsDone(Backend backend)
    {
        MissionStore.Instance.Initialize();
        RecordStore.Instance.ChangeList(DataContainers.Instance.PlayerData.PlayerMissionMainList.FindAll(row => row.MainMissionId <= 2), row => row.Progress = row.ProgressMax);
        return Task.CompletedTask;
    }

    static MiniGameMissionStore MiniGame()
    {
        var store = MiniGameMissionStore.Instance;
        store.RegisterActions();
        store.Initialize(1);
        return store;
    }

    static Task MiniGameMissionsDone(Backend backend)
    {
        MiniGame();
        return Done(new TrackMiniGameMissionEventAction(new(MissionKeys.MiniGameClearStage, 1, Count: 30)));
    }

    static Task TakeMiniGameRewards()
    {
        var store = MiniGame();
        return store.ReceiveAsync(() => store.MainMissions.Where(mission => mission.IsActive));
    }
}
