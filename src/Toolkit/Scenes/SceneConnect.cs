namespace ZQ.Lumenfold;

/// <summary>Moves to another scene: validates the move, waits for the given task, stores the context for the new scene, and loads it.</summary>
public class SceneConnect<TContext>(string sceneName, SceneConnectMode mode, TContext context, Task waitTask,
    ISceneConnectValidator? validator)
    : ISceneConnect where TContext : class, ISceneContext
{
    public string SceneName => sceneName;

    public async Task ConnectAsync(CancellationToken token = default)
    {
        if (validator is not null && !await validator.ValidateAsync(context, SceneName, token))
        {
            Log.Info($"Invalid Validate -> {SceneName}");
            return;
        }
        token.ThrowIfCancellationRequested();
        Prepare();
        Log.Debug($"Connect -> {SceneName}");
        await waitTask;
        token.ThrowIfCancellationRequested();
        await DoConnectAsync(token);
    }

    /// <summary>Prepares the scene while the move is still waiting.</summary>
    protected virtual void Prepare() { }

    async Task DoConnectAsync(CancellationToken token)
    {
        SceneContextHolder<TContext>.Instance.Set(context);
        var isLoaded = Scenes.IsLoaded(SceneName);
        Log.Debug($"DoConnect {mode}-> {SceneName}");
        if (mode is SceneConnectMode.Single or SceneConnectMode.Change) await PrepareUnloadAsync(token);
        token.ThrowIfCancellationRequested();
        switch (mode)
        {
            case SceneConnectMode.Single:
                Scenes.Load(SceneName);
                break;
            case SceneConnectMode.Additive:
                Scenes.Load(SceneName, additive: true);
                break;
            default:
                if (!isLoaded) Scenes.Load(SceneName, additive: true);
                ActivateWhenLoaded();
                break;
        }
    }

    async Task PrepareUnloadAsync(CancellationToken token)
    {
        await SceneTransitionManager.Instance.PrepareUnloadAsync(context.SourceSceneName, SceneName, token);
        SceneTransitionManager.Instance.ForgetSceneName(context.SourceSceneName);
    }

    /// <summary>Makes the target the active scene as soon as it is loaded. In the mode Change, the previous one is then unloaded.</summary>
    void ActivateWhenLoaded()
    {
        Observable.EveryUpdate()
            .Select(_ => Scenes.All.LastOrDefault(s => s.Name == SceneName && s.IsLoaded))
            .Where(scene => scene is not null)
            .Take(1)
            .Subscribe(scene => Activate(scene!));
    }

    void Activate(Scene scene)
    {
        Log.Debug($"DoConnect {mode} SetActiveScene-> {SceneName}");
        var left = Scenes.Active;
        Scenes.Active = scene;
        if (mode == SceneConnectMode.Change && left != scene) Scenes.Unload(left.Name);
    }
}

/// <summary>A move to a scene that the bundle provider has to prepare first.</summary>
public sealed class BundleSceneConnect<TContext>(
    string sceneName, SceneConnectMode mode, TContext context, Task waitTask, ISceneConnectValidator? validator,
    IBundleSceneProvider? _abProvider)
    : SceneConnect<TContext>(sceneName, mode, context, waitTask, validator) where TContext : class, ISceneContext
{
    protected override void Prepare() => _abProvider?.PrepareBundleScene(SceneName);
}

/// <summary>Can read the scene's template in advance, so that the move only has to create the scene.</summary>
public class PreparableSceneConnect<TContext>(string sceneName, SceneConnectMode mode, TContext context, Task waitTask,
    ISceneConnectValidator? validator)
    : SceneConnect<TContext>(sceneName, mode, context, waitTask, validator), IPreparableSceneConnect where TContext : class, ISceneContext
{
    bool _isPrepared;

    public virtual void PrecedeLoad()
    {
        Log.Debug($"PrecedeLoad -> {SceneName}");
        _isPrepared = true;
        Scenes.Prepare(SceneName);
    }

    protected override void Prepare()
    {
        if (!_isPrepared) PrecedeLoad();
    }
}

/// <inheritdoc cref="PreparableSceneConnect{TContext}"/>
public sealed class PreparableBundleSceneConnect<TContext>(
    string sceneName, SceneConnectMode mode, TContext context, Task waitTask, ISceneConnectValidator? validator,
    IBundleSceneProvider? _abProvider)
    : PreparableSceneConnect<TContext>(sceneName, mode, context, waitTask, validator) where TContext : class, ISceneContext
{
    public override void PrecedeLoad()
    {
        Log.Debug($"AB PrecedeLoad -> {SceneName} / _abProvider : {_abProvider is not null}");
        _abProvider?.PrepareBundleScene(SceneName);
        base.PrecedeLoad();
    }
}
