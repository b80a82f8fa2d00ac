namespace ZQ.Lumenfold;

/// <summary>
/// A scene's entry point: it receives the context that the previous scene has stored for it, prepares
/// what the scene needs, and then launches its views. Each scene has exactly one, typed by its context.
/// </summary>
public abstract class SceneStarter<TContext> : Component, ISceneStarter<TContext> where TContext : class, ISceneContext
{
    public TContext? Context { get; protected set; }
    public bool HasContext => Context is not null;
    public string OnSceneName => Node.Scene.Name;

    protected override void OnCreate() => SceneTransitionManager.Instance.RegisterStarter(this);
    protected override void OnStart() => Node.Run(() => SceneTransitionManager.Instance.PublishSetupAsync<TContext>(Node.Life));
    protected override void OnDestroy() => SceneTransitionManager.Instance.UnregisterStarter(this);

    public virtual void ReceiveContext(TContext? context)
    {
        LogStep("SceneStarter ReceiveContext : ");
        Context = context;
    }

    public virtual Task PrepareUnloadSceneAsync(string nextSceneName, CancellationToken token) => LogStep("PrepareUnloadSceneAsync : ");
    public virtual Task PrepareLunchSceneAsync(CancellationToken token) => LogStep("PrepareLunchSceneAsync : ");
    public virtual Task LunchSceneAsync(CancellationToken token) => LogStep("LunchScene : ");

    static Task LogStep(string step)
    {
        Log.Debug(step + typeof(TContext).Name);
        return Task.CompletedTask;
    }
}
