using Ostra.Stores;

namespace Ostra.OutGame.SpecialPage;

public sealed class SpecialPageRootView : SimpleRootView;

/// <summary>The page of a fair: it counts down to the day, then leads to everything that happens there.</summary>
public sealed class SpecialPageSceneStarter : FairPageSceneStarter<SpecialPageSceneContext>
{
    protected override SpecialPageSceneContext CreateDefaultContext() => new();
    protected override void Fill() => SpecialPageStore.Instance.PublishPage();

    protected override void SetVisible(bool isVisible) =>
        EventBus.Instance.Publish(new SetSpecialPageVisibilityAction(isVisible ? SpecialPageVisibility.Show : SpecialPageVisibility.Hide));
}
