using Ostra.Stores;

namespace Ostra.OutGame.Lottery;

/// <summary>The raffle has the whole screen. Whoever goes on from it comes back to it.</summary>
public sealed class LotteryTopSceneStarter : OstraSceneStarter<LotteryTopSceneContext>
{
    LotteryTopRootView _rootView = null!;

    protected override bool ClearsBus => true;
    protected override LotteryTopSceneContext CreateDefaultContext() => new(SceneNames.OutGameMap);

    protected override void OnLaunch()
    {
        UserProfileStore.Instance.RegisterActions();
        CurrencyWalletStore.Instance.SetUp();
        VipPassStore.Instance.SetUp();
        // Passes are sold here without a header, which asks for the player's age elsewhere.
        PurchaseAgeConfirmStore.Instance.RegisterActions();
        ShopPackStore.Instance.RegisterActions();
        GiftBoxStore.Instance.SetUp();
        TutorialStore.Instance.Initialize();
        LotteryStore.Instance.Initialize(VipPassStore.Instance.HasActivePass, TimeUtility.Now);
        LotteryStore.Instance.RegisterActions();
        SceneNavigator.SetReturnScene(SceneNames.OutGameLotteryTop, Context);
        _rootView.Setup();
    }
}
