using Ostra.Stores;

namespace Ostra.OutGame.Shop;

/// <summary>The night market, where everything that can be bought lies on five shelves.</summary>
public sealed class ShopSceneStarter : TownSceneStarter<ShopSceneContext>
{
    ShopRootView _rootView = null!;

    protected override ShopSceneContext CreateDefaultContext() => new(SceneNames.OutGameMap, ShopCategory.Pack, 0, false);
    protected override HeaderDisplayMode Header => HeaderDisplayMode.Coin;
    protected override string Music => MarketMusic;

    /// <summary>Whatever is sold here, its store takes it. The rows ask some of them whether there is room.</summary>
    protected override void SetUp()
    {
        VipPassStore.Instance.Initialize();
        LotteryStore.Instance.Initialize(VipPassStore.Instance.HasActivePass, TimeUtility.Now);
        LotteryStore.Instance.RegisterActions();
        GiftBoxStore.Instance.SetUp();
        FriendStore.Instance.RegisterActions();
        MissionStore.Instance.Initialize(MissionCategory.Daily, 0);
        GasolineStore.Instance.SetUp();
        SkillDeckPartsGachaStore.Instance.Initialize();
        SkillDeckPartsGachaStore.Instance.RegisterActions();
        TrainingBoostStore.Instance.Initialize();
        TrainingBoostStore.Instance.RegisterActions();
        StaminaStore.Instance.SetUp();
        ChallengeTicketStore.Instance.SetUp();
        TradeStore.Instance.Initialize();
        TradeStore.Instance.RegisterActions();
        CollectingStore.Instance.SetUp();
        _rootView.Setup();
        ShopPackStore.Instance.RegisterActions();
        ShopPackStore.Instance.Initialize(Context.Tab, Context.EntryIndex, Context.OpensPurchaseDirectly);
    }

    protected override async Task OnLaunchAsync(CancellationToken token)
    {
        await BadgeStore.Instance.RefreshAsync(token, fetchFriendRequests: false, NotificationType.HasNewHideOutRewards);
        ShowHeaderAndFooter();
    }

    protected override void OnLaunched() => TutorialStore.Instance.ShowTutorialIfNew(TutorialType.Shop);
}
