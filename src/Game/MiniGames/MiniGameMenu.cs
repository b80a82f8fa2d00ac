namespace Ostra.MiniGames;

/// <summary>Base class of the menu screens for mini-games. Header and footer appear and disappear with them.</summary>
public abstract class MiniGameMenuSceneStarter<TContext, TView> : OstraSceneStarter<TContext> where TContext : SceneContextBase where TView : MiniGameMenuView
{
    protected TView _baseView = null!;
    SimpleRootView _rootView = null!;

    protected override bool ClearsBus => true;

    protected override void OnStart()
    {
        base.OnStart();
        OpenHeaderAndFooter();
    }

    protected override void OnLaunch()
    {
        _baseView.Setup();
        _rootView.Setup();
    }

    public override async Task PrepareUnloadSceneAsync(string nextSceneName, CancellationToken token)
    {
        HideHeaderAndFooter();
        _baseView.Leave();
        await base.PrepareUnloadSceneAsync(nextSceneName, token);
    }
}

public abstract class MiniGameMenuView : SimpleViewBase
{
    public const string ShowAnimationKey = "Show", HideAnimationKey = "Hide";
    [States(ShowAnimationKey, HideAnimationKey)]
    protected ClipPlayer _panel = null!;

    public void Leave() => _panel.Play(HideAnimationKey);
}
