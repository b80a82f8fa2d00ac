namespace Ostra.OutGame.Map;

/// <summary>A map between header and footer, with a camera of its own. All three leave together.</summary>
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

    protected void SetUpView()
    {
        MapCameraHolder.Instance.MapCamera = _mapCamera;
        _rootView.Setup();
    }

    public override async Task PrepareUnloadSceneAsync(string nextSceneName, CancellationToken token)
    {
        HideHeaderAndFooter();
        _mainTransitionAnime.Stop();
        await _mainTransitionAnime.PlayAsTask("Hide", token);
        await base.PrepareUnloadSceneAsync(nextSceneName, token);
    }

    protected override void OnDestroy()
    {
        MapCameraHolder.Instance.Destroy();
        base.OnDestroy();
    }
}
