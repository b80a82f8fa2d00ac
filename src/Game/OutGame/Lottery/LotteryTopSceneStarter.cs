namespace Ostra.OutGame.Lottery;

/// <summary>Runs the full-screen raffle. Screens that are opened from it lead back to it.</summary>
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
