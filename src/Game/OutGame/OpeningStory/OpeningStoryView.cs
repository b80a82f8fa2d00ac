/*
 * Opens the opening story as a sub-scene and waits for the story store to report that it closed.
 * That first close marks the story as watched, if it isn't yet, and leads to one of the two map
 * scenes, depending on the tutorial step.
 */
using Ostra.Stores;

namespace Ostra.OutGame.OpeningStory;

public sealed class OpeningStoryRootView : SimpleRootView;

/// <summary>Plays the opening story, then goes to the map.</summary>
public sealed class OpeningStoryView : SimpleViewBase
{
    public override void Setup()
    {
        // Subscribes before the story opens, so that its close can't be missed.
        StoryStore.Instance.StoryClosed.Take(1).Subscribe(_ => GoOn()).AddTo(this);
        SceneNavigator.OpenSubScene(new StorySceneContext(StoryPosition.Footer, CommonTexts.GetText("opening_story_path"), null, false, 0));
    }

    static void GoOn()
    {
        if (!TutorialStore.IsOpeningStoryWatched) EventBus.Instance.Publish(new SetOpeningStoryWatchedAction(true));
        var next = TutorialStore.Instance.Step.CurrentValue == TutorialStep.Complete ? SceneNames.OutGameMap
            : SceneNames.OutGameTutorialMap;
        SceneNavigator.ChangeScene(new MapSceneContext(), next);
    }
}
