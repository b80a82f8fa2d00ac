using Ostra.Stores;

namespace Ostra.OutGame.SpecialPage;

public sealed class SpecialPageRootView : SimpleRootView;

/// <summary>The page of a fair: it counts down to the day, then leads to everything that happens there.</summary>
public sealed class SpecialPageSceneStarter : FairPageSceneStarter<SpecialPageSceneContext>
{
    protected override SpecialPageSceneContext CreateDefaultContext() => new();

    /// <summary>If the fair has ended, the player is already on the way back, and the loading screen stays until the previous page is there.</summary>
    protected override bool HidesLoadingPicture => base.HidesLoadingPicture && SpecialPageStore.Instance.CurrentPage is not null;

    protected override void Fill() => SpecialPageStore.Instance.PublishPage();

    protected override void SetVisible(bool isVisible) =>
        EventBus.Instance.Publish(new SetSpecialPageVisibilityAction(isVisible ? SpecialPageVisibility.Show : SpecialPageVisibility.Hide));
}
