namespace Shared.Utility;

/// <summary>One object per type, made when it is first asked for.</summary>
public abstract class Singleton<T> where T : class, new()
{
    static T? _instance;

    static Singleton() => Singletons.Add(() => _instance = null);

    protected Singleton() { }

    /// <summary>All threads receive the same instance, even if two ask for the first one at the same time.</summary>
    public static T Instance => _instance ?? Interlocked.CompareExchange(ref _instance, new T(), null) ?? _instance;
    public static bool IsInit => _instance is not null;

    /// <summary>Forgets the instance, so that the next access creates a new one. Override this to release resources.</summary>
    public virtual void Destroy() => _instance = null;
}
