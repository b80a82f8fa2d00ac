using LocalBackend;
using Ostra.Tests.Hideout;
using Ostra.Tests.Missions;

namespace Ostra.Tests.Safety;

// The hideout, its visitors, and what the game gives automatically.
static partial class PlayerActions
{
    static string _neighbour = "";

    static Task Neighbour(Backend backend)
    {
        var neighbour = backend.Data.Players.Register(backend.Data.Clock.Now, "neighbour", "t");
        backend.Data.Players.Save(neighbour);
        _neighbour = neighbour.Id;
        MissionProgressTests.Watch(MissionKeys.GoodSent);
        return Task.CompletedTask;
    }

    static Task Like()
    {
        HideoutTest.Open();
        Pause();
        return SocialActions.SendLike(_neighbour, default);
    }

    /// <summary>An empty hideout.</summary>
    static Task Home(Backend backend)
    {
        MissionProgressTests.Watch(MissionKeys.HideoutCharacterSet);
        return Task.CompletedTask;
    }

    /// <summary>A hideout with a courier in it.</summary>
    static Task Company(Backend backend) => Furnish();

    static Task Furnish()
    {
        HideoutTest.Open();
        HideoutTest.Put(HideoutTest.Courier(Courier, (10, 10)));
        Pause();
        return HideoutServices.ActionCreator.SaveLayoutAsync(default);
    }

    static Task TakePresent()
    {
        HideoutTest.Open();
        HideoutTest.Put(HideoutTest.Courier(Courier, (10, 10)));
        SameDice();
        HideoutServices.ActionCreator.LoadLayout(false);
        Pause();
        if (HideoutRewardStore.Instance.Present.CurrentValue is { } present) HideoutRewardActions.ReceiveReward(present.ToGift("from a friend"));
        return Task.CompletedTask;
    }

    static Task WatchFilmInGiftBox()
    {
        SameDice();
        Pause();
        return GiftBoxStore.Instance.ReceiveAdRewardAsync();
    }

    static async Task WatchFilmForScratchCards()
    {
        ScratchStore.Instance.Initialize();
        await Bus.PublishAsync(new OpenScratchTopAction());
        await Bus.PublishAsync(new ReceiveScratchAdRewardAction());
    }

    static Task Grant(Backend backend, GrantKind kind)
    {
        var player = backend.Data.Players.FindAccount(AccountAPI.GetUserId())!;
        var now = backend.Data.Clock.Now;
        var (item, id) = kind == GrantKind.ExternalPayment ? (WebProduct, WebProduct) : ((int)ItemType.FreeCoin, 0);
        player.Account!.Grants.Add(new(kind, "7", "For you", item, id, 30, 0, now.AddDays(-2), now.AddDays(2)));
        backend.Data.Players.Save(player);
        return Task.CompletedTask;
    }

    const int WebProduct = 9;

    /// <summary>Receives grants as the home screen does.</summary>
    static async Task TakeGrants()
    {
        DataContainers.Instance.Oap.OapProductList = [new() { OapProductId = WebProduct, Description = "From the web" }];
        DataContainers.Instance.Oap.OapProductDetailList =
            [new() { OapProductDetailId = 1, OapProductId = WebProduct, ItemType = (int)ItemType.CharacterExpUpM, ItemVal = 7 }];
        var account = await GameApi.Instance.FetchUserInformation();
        await OfferWallRewardActions.ReceiveAsync(account, default);
        await CompensationActions.ReceivePersonalCompensationsAsync(account, default);
        await ExternalPaymentRewardActions.ReceiveAsync(account, default);
    }

    static Task FullJar(Backend backend)
    {
        BankStore.Instance.Initialize();
        var jar = BankStore.Instance.View!;
        BankAPI.AddSaving(jar.BankId, jar.BankRankId, jar.Saving!.FreeCoin - jar.AddSavingAmount);
        Bus.Publish(new AddBankSavingAction());
        return Birthday(backend);
    }

    static async Task BuyJar()
    {
        BankStore.Instance.Initialize();
        Pause();
        if (await ShopStore.Instance.PurchaseBankRankAsync() == PurchaseStatus.Completed) BankStore.Instance.Initialize();
    }

    static Task BuyPremiumLevels()
    {
        UserLevelPassStore.Instance.Initialize();
        return Bus.PublishAsync(new BuyUserLevelPassPremiumAction());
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
        return Bus.PublishAsync(new ReceiveVipPassDailyLoginBonusAction());
    }

    static Task MissionsDone(Backend backend)
    {
        MissionStore.Instance.Initialize();
        var missions = DataContainers.Instance.PlayerData.PlayerMissionMainList.FindAll(row => row.MainMissionId <= 2);
        RecordStore.Instance.ChangeList(missions, row => row.Progress = row.ProgressMax);
        return Task.CompletedTask;
    }

    static MiniGameMissionStore MiniGame()
    {
        var store = MiniGameMissionStore.Instance;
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
        Pause();
        return store.ReceiveAsync(() => store.MainMissions.Where(mission => mission.IsActive));
    }
}
