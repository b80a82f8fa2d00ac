using Ostra.Stores;

namespace Ostra.OutGame.Trade;

public sealed class TradeRootView : SimpleRootView;

/// <summary>Where tickets become couriers and keepsakes of the player's choice. Behind the market.</summary>
public sealed class TradeSceneStarter : OstraSceneStarter<TradeSceneContext>
{
    TradeRootView _rootView = null!;

    protected override TradeSceneContext CreateDefaultContext() => new(SceneNames.OutGameShop, 0);

    protected override void OnStart()
    {
        base.OnStart();
        OpenHeaderAndFooter(HeaderDisplayMode.Coin);
    }

    protected override async Task OnLaunchAsync(CancellationToken token)
    {
        TradeStore.Instance.Initialize();
        TradeStore.Instance.RegisterActions();
        InventoryStore.Instance.Initialize();
        InventoryStore.Instance.RegisterActions();
        CharacterStore.Instance.Initialize();
        GiftBoxStore.Instance.Initialize();
        GiftBoxStore.Instance.RegisterActions();
        MissionStore.Instance.Initialize();
        _rootView.Setup();
        await BadgeStore.Instance.RefreshAsync(token, fetchFriendRequests: false, NotificationType.HasNewHideOutRewards);
        PlayBgm("Audio/BGM/bgm_hideout");
    }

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
