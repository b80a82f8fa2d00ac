using Ostra.Stores;

namespace Ostra.OutGame.Map;

public sealed class MapRootView : SimpleRootView;

/// <summary>What the scenes with a map share: a camera of its own, and the header and footer, which are hidden when the map is left.</summary>
public abstract class MapSceneStarterBase<T> : OstraSceneStarter<T> where T : SceneContextBase
{
    SimpleRootView _rootView = null!;
    Camera _mapCamera = null!;
    [States("Show", "Hide")]
    ClipPlayer _mainTransitionAnime = null!;

    protected override bool ClearsBus => true;

    protected override void OnStart()
    {
        base.OnStart();
        OpenHeaderAndFooter();
    }

    /// <summary>Looks for the packs and gems that the map advertises.</summary>
    protected static void LookForOffers()
    {
        ShopPackStore.Instance.Initialize(ShopCategory.Pack, 0, false);
        ShopStore.Instance.LookForOffers();
    }

    protected void SetUpView()
    {
        MapCameraHolder.Instance.MapCamera = _mapCamera;
        _rootView.Setup();
    }

    public override async Task PrepareUnloadSceneAsync(string nextSceneName, CancellationToken token)
    {
        HideHeaderAndFooter();
        _mainTransitionAnime.Stop();
        await _mainTransitionAnime.PlayClosing("Hide", token);
        await base.PrepareUnloadSceneAsync(nextSceneName, token);
    }

    protected override void OnDestroy()
    {
        MapCameraHolder.Instance.Destroy();
        base.OnDestroy();
    }
}
