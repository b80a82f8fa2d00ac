using Ostra.OutGame.SpecialPage;
using Ostra.Stores;

namespace Ostra.OutGame.Collecting;

public sealed class CollectingRootView : SimpleRootView;

/// <summary>The scene where the player sees how much they have collected, and can exchange it.</summary>
public sealed class CollectingSceneStarter : FairPageSceneStarter<CollectingSceneContext>
{
    protected override CollectingSceneContext CreateDefaultContext() => new();
    protected override void Fill() => CollectingStore.Instance.PublishCollectingModel();

    protected override void SetVisible(bool isVisible) =>
        EventBus.Instance.Publish(new SetCollectingHudVisibilityAction(isVisible ? CollectingHudVisibility.Show : CollectingHudVisibility.Hide));
}
