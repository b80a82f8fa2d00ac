using Ostra.Stores;

namespace Ostra.OutGame.SpecialPage;

/// <summary>What the pages of a fair share: they play its music, and their panels appear and disappear with the scene.</summary>
public abstract class FairPageSceneStarter<TContext> : TownSceneStarter<TContext> where TContext : SceneContextBase
{
    SimpleRootView _rootView = null!;

    protected override string Music => SpecialPageStore.Instance.Music ?? TownMusic;

    protected abstract void Fill();
    protected abstract void SetVisible(bool isVisible);

    protected override void SetUp()
    {
        _rootView.Setup();
        Fill();
    }

    protected override void OnLaunched() => SetVisible(true);

    public override Task PrepareUnloadSceneAsync(string nextSceneName, CancellationToken token)
    {
        SetVisible(false);
        return base.PrepareUnloadSceneAsync(nextSceneName, token);
    }
}
