using Ostra.Stores;

namespace Ostra.OutGame.Collecting;

public sealed class CollectingRootView : SimpleRootView;

/// <summary>Where what was collected on the roads is counted and swapped. During a fair its music plays here, too.</summary>
public sealed class CollectingSceneStarter : TownSceneStarter<CollectingSceneContext>
{
    CollectingRootView _rootView = null!;

    protected override CollectingSceneContext CreateDefaultContext() => new(SceneNames.OutGameMap);
    protected override string Music => SpecialPageStore.Instance.Music ?? TownMusic;

    protected override void SetUp()
    {
        _rootView.Setup();
        CollectingStore.Instance.PublishCollectingModel();
    }

    protected override void OnLaunched() => EventBus.Instance.Publish(new SetCollectingHudVisibilityAction(CollectingHudVisibility.Show));

    public override Task PrepareUnloadSceneAsync(string nextSceneName, CancellationToken token)
    {
        EventBus.Instance.Publish(new SetCollectingHudVisibilityAction(CollectingHudVisibility.Hide));
        return base.PrepareUnloadSceneAsync(nextSceneName, token);
    }
}
