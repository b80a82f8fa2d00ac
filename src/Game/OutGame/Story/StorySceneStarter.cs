using Ostra.Stores;

namespace Ostra.OutGame.Story;

/// <summary>Plays a story on top of the scene that has requested it.</summary>
public sealed class StorySceneStarter : OstraSceneStarter<StorySceneContext>
{
    StoryRootView _rootView = null!;
    AdditiveSceneBlurView _blurView = null!;

    // The scene below already reacts when the game is paused or resumed. Only the scene of the opening leaves this to the story.
    protected override bool WatchesBackground => Context.SourceSceneName == SceneNames.OutGameOpeningStory;
    protected override StorySceneContext CreateDefaultContext() => new(StoryPosition.Footer, "Opening/opening", null, false, 0);

    protected override void OnLaunch()
    {
        _rootView.Setup();
        StoryStore.Instance.Initialize(Context.DisplayMode, Context.StoryPath, Context.IdleStoryFlag, Context.IdleStoryValue,
            Context.SourceSceneName);
        if (Context.BackgroundTexture is { } behind) _blurView.Show(behind);
    }
}
