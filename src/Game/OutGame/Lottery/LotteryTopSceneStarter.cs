namespace Ostra.OutGame.Lottery;

/// <summary>The raffle has the whole screen. Whoever goes on from it comes back to it.</summary>
public sealed class LotteryTopSceneStarter : OstraSceneStarter<LotteryTopSceneContext>
{
    LotteryTopRootView _rootView = null!;

    protected override bool ClearsBus => true;
    protected override LotteryTopSceneContext CreateDefaultContext() => new();

    protected override void OnLaunch()
    {
        SceneNavigator.SetReturnScene(SceneNames.OutGameLotteryTop, Context);
        _rootView.Setup();
    }
}
