using Ostra.Stores;

namespace Ostra.OutGame.Event.Idle;

/// <summary>The story chart. It opens on top of the main screen of the idle event, which plays the stories.</summary>
public sealed class IdleEventStoryChartSceneStarter : OstraSceneStarter<IdleEventStoryChartSceneContext>
{
    IdleEventStoryChartRootView _rootView = null!;

    protected override bool WatchesBackground => false;
    protected override IdleEventStoryChartSceneContext CreateDefaultContext() => new(IdleEventModel.Instance.EventId, 0);

    protected override void OnLaunch()
    {
        _rootView.Setup();
        StoryChartStore.Instance.Initialize(EventKind.Idle, Context.EventId, Context.StoryChartValue);
    }

    public override Task PrepareUnloadSceneAsync(string nextSceneName, CancellationToken token) => Task.CompletedTask;
}
