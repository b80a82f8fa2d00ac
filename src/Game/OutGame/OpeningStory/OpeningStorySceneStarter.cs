namespace Ostra.OutGame.OpeningStory;

public sealed class OpeningStorySceneStarter : OstraSceneStarter<OpeningStorySceneContext>
{
    OpeningStoryRootView _rootView = null!;

    // The story that this scene opens already reacts when the game is paused or resumed.
    protected override bool WatchesBackground => false;
    protected override bool ClearsBus => true;
    protected override OpeningStorySceneContext CreateDefaultContext() => new();

    protected override void OnLaunch()
    {
        _rootView.Setup();
    }
}
