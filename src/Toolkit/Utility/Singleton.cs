namespace Shared.Utility;

/// <summary>One object per type, made when it is first asked for.</summary>
public abstract class Singleton<T> where T : class, new()
{
    static T? _instance;

    static Singleton() => Singletons.Add(() => _instance = null);

    protected Singleton() { }

    /// <summary>The same one for all threads, even for two that ask first at the same time.</summary>
    public static T Instance => _instance ?? Interlocked.CompareExchange(ref _instance, new T(), null) ?? _instance;
    public static bool IsInit => _instance is not null;

    /// <summary>Forgets the instance; the next access makes a new one. Whoever owns resources ends them here.</summary>
    public virtual void Destroy() => _instance = null;
}
