using Ostra.Stores;

namespace Ostra.OutGame.SpecialPage;

public sealed class SpecialPageRootView : SimpleRootView;

/// <summary>The page of a fair: it counts down to the day, then leads to everything that happens there.</summary>
public sealed class SpecialPageSceneStarter : TownSceneStarter<SpecialPageSceneContext>
{
    SpecialPageRootView _rootView = null!;

    protected override SpecialPageSceneContext CreateDefaultContext() => new(SceneNames.OutGameMap);
    protected override string Music => SpecialPageStore.Instance.Music ?? TownMusic;

    protected override void SetUp()
    {
        _rootView.Setup();
        SpecialPageStore.Instance.PublishPage();
    }

    protected override void OnLaunched() => EventBus.Instance.Publish(new SetSpecialPageVisibilityAction(SpecialPageVisibility.Show));

    public override Task PrepareUnloadSceneAsync(string nextSceneName, CancellationToken token)
    {
        EventBus.Instance.Publish(new SetSpecialPageVisibilityAction(SpecialPageVisibility.Hide));
        return base.PrepareUnloadSceneAsync(nextSceneName, token);
    }
}
