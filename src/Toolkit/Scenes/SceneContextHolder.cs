using Shared.Utility;

namespace ZQ.Lumenfold;

/// <summary>Carries one context across the change of scenes, until the new scene's starter takes it.</summary>
public sealed class SceneContextHolder<TContext> : LazySingleton<SceneContextHolder<TContext>> where TContext : class, ISceneContext
{
    public TContext? Value { get; private set; }
    public bool HasValue => Value is not null;
    public void Set(TContext context) => Value = context;
    public void Clear() => Value = null;
}
