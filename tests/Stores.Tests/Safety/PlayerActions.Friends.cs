using LocalBackend;
using Ostra.Tests.Missions;

namespace Ostra.Tests.Safety;

// Friends, boosts, and draws with something special.
static partial class PlayerActions
{
    /// <summary>The neighbour wants to be the player's friend.</summary>
    static async Task Asked(Backend backend)
    {
        await Neighbour(backend);
        var player = backend.Data.Players.FindAccount(AccountAPI.GetUserId())!;
        player.Account!.Bonds[_neighbour] = new(BondKind.WasAsked, backend.Data.Clock.Now);
        backend.Data.Players.Save(player);
        MissionProgressTests.Watch(MissionKeys.Friend);
    }

    static async Task BecomeFriends()
    {
        Pause();
        await FriendActions.AcceptFriendRequestAsync(_neighbour, default);
        // As the list does after each answer.
        await FriendActions.RefreshFriendRequestsAsync(default);
    }

    static Task TakeBoost()
    {
        TrainingBoostStore.Instance.Initialize(false);
        var gift = GiftBoxStore.ReceivableEntries().First(gift => gift.ItemType == (int)ItemType.TrainingBoost);
        return Bus.PublishAsync(new InvokeTrainingBoostAction(gift.Id));
    }

    static Task Boost(Backend backend)
    {
        GiftBoxStore.Put([new(new(ItemType.TrainingBoost, 1, ""), new(RewardRoute.Debug), "")]);
        return Task.CompletedTask;
    }

    /// <summary>A limit break with the courier's own bells, as on the courier's page.</summary>
    static Growth OwnBells()
    {
        var store = CharacterLimitBreakStore.Instance;
        store.Activate();
        var target = Ask(new StartCharacterLimitBreakAction(Courier), store.OnStartLimitBreak);
        Bus.Publish(new SelectPersonalLimitBreakCountAction(Courier, 1, 1));
        var price = Ask(new ConfirmLimitBreakAction(), store.OnConfirm);
        return new(price, () => Done(new ExecutePersonalLimitBreakAction(price, target)));
    }

    static async Task TakePurchaseRewards()
    {
        VipPassStore.Instance.Initialize();
        await Bus.PublishAsync(new ReceiveVipPassPurchaseRewardsAction());
    }

    // Recruiting that is more than a draw

    const int Anyone = 11, TenAtOnce = 1102, Card = 1, Lanterns = 3101, HalfPrice = 3201;

    /// <summary>The next stamp brings the courier whom the player has chosen.</summary>
    static async Task LastStamp(Backend backend)
    {
        await Gems10(backend);
        GachaStampAPI.GetOrCreate(Anyone, Card);
        GachaStampAPI.SetStampCount(Anyone, Card, 4);
        GachaStampAPI.SetStampCountInPhase(Anyone, Card, 4);
        GachaTopStore.Instance.Initialize(Anyone);
        GachaStampSelectFixAPI.SetSelection(Card, GachaStampCards.SlotRewardDetailOfNextStamp(Anyone, "Normal", Card), Courier);
        GachaStampSelectFixAPI.SetSelection(Card, TenAtOnce, Courier);
    }

    static async Task Tickets(Backend backend)
    {
        await Gems10(backend);
        var player = backend.Data.Players.FindAccount(AccountAPI.GetUserId())!;
        player.Account!.Purse.Add(10, ticketId: 1);
        backend.Data.Players.Save(player);
        await GameApi.Instance.FetchUserInformation();
    }

    /// <summary>Opens the gacha only for this draw.</summary>
    static async Task RecruitFor(int gachaId, Func<int> way)
    {
        var row = DataContainers.Instance.Gacha.GachaBaseList!.Find(gacha => gacha.GachaId == gachaId)!;
        var start = row.StartDate;
        var end = row.EndDate;
        row.StartDate = "2026-1-1 0:00:00";
        row.EndDate = "2099-1-1 0:00:00";
        try
        {
            var store = GachaTopStore.Instance;
            store.Initialize(gachaId);
            using var closing = store.StampCardRequested.Subscribe(request => request.Closed?.Invoke());
            SameDice();
            await Bus.PublishAsync(new PlayGachaAction(gachaId, way()));
        }
        finally
        {
            row.StartDate = start;
            row.EndDate = end;
        }
    }

    static Task TakeStep() => RecruitFor(Lanterns, () =>
    {
        GachaStepupAPI.AddStepup(Lanterns);
        var next = GachaStepupAPI.GetOrNew(Lanterns).GachaStepupCount;
        return GachaAPI.GetStepupDetailsOfGacha(Lanterns).Find(step => step.GachaStepupCount == next)!.GachaDetailId;
    });
}
