using Ostra.Stores;

namespace Ostra.OutGame.Shop;

public sealed class ShopRootView : SimpleRootView;

/// <summary>The shop, a night market with five categories.</summary>
public sealed class ShopSceneStarter : TownSceneStarter<ShopSceneContext>
{
    ShopRootView _rootView = null!;
    ShopMainView _mainView = null!;

    protected override ShopSceneContext CreateDefaultContext() => new(ShopCategory.Pack, 0, false);
    protected override HeaderDisplayMode Header => HeaderDisplayMode.Coin;
    protected override string Music => MarketMusic;

    protected override void SetUp()
    {
        SkillDeckPartsGachaStore.Instance.Initialize();
        _rootView.Setup();
        ShopPackStore.Instance.Initialize(Context.Tab, Context.EntryIndex, Context.OpensPurchaseDirectly);
    }

    protected override async Task OnLaunchAsync(CancellationToken token)
    {
        await BadgeStore.Instance.RefreshAsync(token, fetchFriendRequests: false, NotificationType.HasNewHideOutRewards);
        ShowHeaderAndFooter();
    }

    public override Task PrepareUnloadSceneAsync(string nextSceneName, CancellationToken token)
    {
        _mainView.MarkCategorySeen();
        return base.PrepareUnloadSceneAsync(nextSceneName, token);
    }

    protected override void OnLaunched() => TutorialStore.Instance.ShowTutorialIfNew(TutorialType.Shop);
}
