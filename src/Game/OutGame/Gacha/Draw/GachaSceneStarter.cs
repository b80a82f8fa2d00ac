namespace Ostra.OutGame.Gacha;

/// <summary>Plays the videos between a draw and its result.</summary>
public sealed class GachaSceneStarter : OstraSceneStarter<GachaSceneContext>
{
    GachaRootView _rootView = null!;

    protected override bool ClearsBus => true;
    protected override GachaSceneContext CreateDefaultContext() => new("");

    protected override void OnLaunch()
    {
        _rootView.Setup(Context.GachaTopSceneName);
        GachaMusic.Start();
    }

    /// <summary>There is no loading screen, as the result follows directly.</summary>
    public override Task PrepareUnloadSceneAsync(string nextSceneName, CancellationToken token) => Task.CompletedTask;
}
