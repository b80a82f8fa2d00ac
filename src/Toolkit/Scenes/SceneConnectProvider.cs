using Shared.Utility;

namespace ZQ.Lumenfold;

/// <summary>Makes the moves from scene to scene. Scenes that don't come with the program go through the bundle provider.</summary>
public sealed class SceneConnectProvider : LazySingleton<SceneConnectProvider>, ISceneConnectProvider
{
    IBundleSceneProvider? _abProvider;
    ISceneConnectValidator? _validator;

    public void SetBundleSceneProvider(IBundleSceneProvider? provider) => _abProvider = provider;
    public void SetValidator(ISceneConnectValidator? validator) => _validator = validator;

    public ISceneConnect ProvideSceneConnect<TContext>(string sceneName, SceneConnectMode mode, TContext context, Task waitTask)
        where TContext : class, ISceneContext => IsBundleScene(sceneName)
        ? new BundleSceneConnect<TContext>(sceneName, mode, context, waitTask, _validator, _abProvider)
        : new SceneConnect<TContext>(sceneName, mode, context, waitTask, _validator);

    public IPreparableSceneConnect ProvidePreparableSceneConnect<TContext>(string sceneName, SceneConnectMode mode, TContext context,
        Task waitTask)
        where TContext : class, ISceneContext
    {
        Log.Debug($"ProvidePreparableSceneConnect sceneName : {sceneName}");
        return IsBundleScene(sceneName)
            ? new PreparableBundleSceneConnect<TContext>(sceneName, mode, context, waitTask, _validator, _abProvider)
            : new PreparableSceneConnect<TContext>(sceneName, mode, context, waitTask, _validator);
    }

    public bool IsBundleScene(string sceneName) => !Scenes.Exists(sceneName);
}
