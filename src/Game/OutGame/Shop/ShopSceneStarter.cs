using Ostra.Stores;

namespace Ostra.OutGame.Shop;

/// <summary>The night market, where everything that can be bought lies on five shelves.</summary>
public sealed class ShopSceneStarter : OstraSceneStarter<ShopSceneContext>
{
    ShopRootView _rootView = null!;

    protected override ShopSceneContext CreateDefaultContext() => new(SceneNames.OutGameMap, ShopCategory.Pack, 0, false);

    protected override void OnStart()
    {
        base.OnStart();
        OpenHeaderAndFooter(HeaderDisplayMode.Coin);
    }

    protected override async Task OnLaunchAsync(CancellationToken token)
    {
        VipPassStore.Instance.Initialize();
        LotteryStore.Instance.Initialize(VipPassStore.Instance.HasActivePass, TimeUtility.Now);
        LotteryStore.Instance.RegisterActions();
        SetUpStores();
        _rootView.Setup();
        ShopPackStore.Instance.RegisterActions();
        ShopPackStore.Instance.Initialize(Context.Tab, Context.EntryIndex, Context.OpensPurchaseDirectly);
        await BadgeStore.Instance.RefreshAsync(token, fetchFriendRequests: false, NotificationType.HasNewHideOutRewards);
        PlayBgm("Audio/BGM/bgm_hideout");
        EventBus.Instance.Publish(new PlayHeaderAnimationAction("Show"));
        EventBus.Instance.Publish(new PlayFooterAnimationAction("Show"));
    }

    /// <summary>Whatever is sold here, its store takes it. The rows ask some of them whether there is room.</summary>
    static void SetUpStores()
    {
        CurrencyWalletStore.Instance.RegisterActions();
        CurrencyWalletStore.Instance.Initialize();
        GiftBoxStore.Instance.Initialize();
        GiftBoxStore.Instance.RegisterActions();
        FriendStore.Instance.RegisterActions();
        MissionStore.Instance.Initialize(MissionCategory.Daily, 0);
        GasolineStore.Instance.Initialize();
        GasolineStore.Instance.RegisterActions();
        SkillDeckPartsGachaStore.Instance.Initialize();
        SkillDeckPartsGachaStore.Instance.RegisterActions();
        TrainingBoostStore.Instance.Initialize();
        TrainingBoostStore.Instance.RegisterActions();
        StageSkipStore.Instance.Initialize();
        StageSkipStore.Instance.RegisterActions();
        StaminaStore.Instance.Initialize();
        StaminaStore.Instance.RegisterActions();
        InventoryStore.Instance.Initialize();
        InventoryStore.Instance.RegisterActions();
        ChallengeTicketStore.Instance.Initialize();
        ChallengeTicketStore.Instance.RegisterActions();
        CharacterStore.Instance.CharacterAnotherCostumeRegisterAction();
        TradeStore.Instance.Initialize();
        TradeStore.Instance.RegisterActions();
        CollectingStore.Instance.Initialize();
        CollectingStore.Instance.RegisterActions();
        TutorialStore.Instance.Initialize();
    }

    protected override void OnLaunched() => TutorialStore.Instance.ShowTutorialIfNew(TutorialType.Shop);

    public override Task PrepareUnloadSceneAsync(string nextSceneName, CancellationToken token)
    {
        EventBus.Instance.Publish(new PlayHeaderAnimationAction("Hide"));
        EventBus.Instance.Publish(new PlayFooterAnimationAction("Hide"));
        return base.PrepareUnloadSceneAsync(nextSceneName, token);
    }

    protected override void OnDestroy()
    {
        EventBus.Instance.Destroy();
        base.OnDestroy();
    }
}
