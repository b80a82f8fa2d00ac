using Shared.Utility;

namespace ZQ.Lumenfold;

/// <summary>Finds a scene's starter by its context type or by its scene's name, and runs its steps.</summary>
public sealed class SceneTransitionManager : LazySingleton<SceneTransitionManager>
{
    readonly Dictionary<Type, object> _startersByType = [];
    readonly Dictionary<string, object> _startersBySceneName = [];
    (ISceneLifecycle Scene, Task Leaving)? _leaving;
    int _moveCount;
    string? _lastLeftScene;

    /// <summary>Whether a scene is being left, even if no loading screen covers it yet.</summary>
    public bool IsLeaving => _leaving is { Leaving.IsCompleted: false } leaving && (leaving.Scene as Component).IsAlive();

    public void RegisterStarter<TContext>(ISceneStarter<TContext> starter) where TContext : class, ISceneContext
    {
        _startersByType[typeof(TContext)] = starter;
        _startersBySceneName[starter.OnSceneName] = starter;
    }

    /// <summary>Does nothing if a newer starter of the same type has been registered.</summary>
    public void UnregisterStarter<TContext>(ISceneStarter<TContext> starter) where TContext : class, ISceneContext
    {
        if (_startersByType.GetValueOrDefault(typeof(TContext)) == starter) _startersByType.Remove(typeof(TContext));
    }

    public async Task PublishSetupAsync<TContext>(CancellationToken token) where TContext : class, ISceneContext
    {
        Log.Debug($"start PublishSetupAsync {typeof(TContext).FullName}");
        // Take the context before looking for the starter, so that it is never left for a later scene.
        var context = SceneContextHolder<TContext>.Instance.Value;
        SceneContextHolder<TContext>.Instance.Clear();
        if (_startersByType.GetValueOrDefault(typeof(TContext)) is not ISceneStarter<TContext> starter)
        {
            Log.Error("starter 未登録 (no starter for this scene)");
            return;
        }
        starter.ReceiveContext(context);
        await starter.PrepareLunchSceneAsync(token);
        Log.Debug($"complete PrepareLunchSceneAsync : {typeof(TContext).Name}");
        await starter.LunchSceneAsync(token);
        Log.Debug($"complete LunchSceneAsync : {typeof(TContext).Name}");
        Log.Debug($"complete PublishSetupAsync {typeof(TContext).FullName}");
    }

    public async Task PrepareUnloadAsync(string sourceSceneName, string nextSceneName, CancellationToken token)
    {
        if (!_startersBySceneName.TryGetValue(sourceSceneName, out var starter))
        {
            // After a quick second tap, the scene may already have been left. That is no error: the second move continues.
            if (sourceSceneName != _lastLeftScene) Log.Error($"{sourceSceneName} 未登録 (no starter for this scene)");
            return;
        }
        if (starter is not ISceneLifecycle lifecycle) return;
        // A scene that has been destroyed would never finish its preparation.
        if (starter is Component left && !left.IsAlive()) return;
        Log.Debug($"start PrepareUnloadSceneAsync sourceSceneName:{sourceSceneName} nextSceneName:{nextSceneName}");
        // After two quick taps, the scene prepares to unload only once, and the second move is the one that continues.
        if (_leaving is not { Leaving.IsCompleted: false } leaving || leaving.Scene != lifecycle)
        {
            _moveCount = 0;
            _leaving = leaving = (lifecycle, lifecycle.PrepareUnloadSceneAsync(nextSceneName, token));
        }
        var move = ++_moveCount;
        await leaving.Leaving;
        if (_leaving == leaving && move < _moveCount) throw new OperationCanceledException($"{nextSceneName} was replaced by a later move");
    }

    public void ForgetSceneName(string sceneName)
    {
        if (_startersBySceneName.Remove(sceneName)) _lastLeftScene = sceneName;
    }
}
