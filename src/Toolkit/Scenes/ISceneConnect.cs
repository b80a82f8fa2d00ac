namespace ZQ.Lumenfold;

public enum SceneConnectMode
{
    /// <summary>The target replaces all scenes.</summary>
    Single,

    /// <summary>The target is loaded beside the others. The active scene stays the same.</summary>
    Additive,

    /// <summary>The target becomes the active scene. If it is not loaded yet, it is loaded beside the others.</summary>
    Move,

    /// <summary>Like Move, but the scene that was active before is unloaded.</summary>
    Change,
}

/// <summary>One move to another scene. It is run once.</summary>
public interface ISceneConnect
{
    string SceneName { get; }
    Task ConnectAsync(CancellationToken token = default);
}

/// <summary>A move whose scene can be loaded ahead of time.</summary>
public interface IPreparableSceneConnect : ISceneConnect
{
    void PrecedeLoad();
}

public interface ISceneConnectProvider
{
    ISceneConnect ProvideSceneConnect<TContext>(string sceneName, SceneConnectMode mode, TContext context, Task waitTask) where TContext
        : class, ISceneContext;
    IPreparableSceneConnect ProvidePreparableSceneConnect<TContext>(string sceneName, SceneConnectMode mode, TContext context,
        Task waitTask) where TContext : class, ISceneContext;
}

/// <summary>Is asked before every move. If it returns false, the player stays in the current scene.</summary>
public interface ISceneConnectValidator
{
    Task<bool> ValidateAsync(ISceneContext context, string sceneName, CancellationToken token);
}

/// <summary>Makes a scene loadable that does not come with the program.</summary>
public interface IBundleSceneProvider
{
    void PrepareBundleScene(string sceneName);
}
