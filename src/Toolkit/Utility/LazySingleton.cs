namespace Shared.Utility;

/// <summary>One object per type, made when it is first asked for: the managers of scenes and the game's stores.</summary>
public abstract class LazySingleton<T> where T : class, new()
{
    static T? _instance;

    static LazySingleton() => Singletons.Add(() => _instance = null);

    protected LazySingleton() { }

    public static T Instance => _instance ??= new T();
    public static bool HasInstance => _instance is not null;

    /// <summary>Forgets the instance; the next access makes a new one. Whoever owns resources ends them here.</summary>
    public virtual void Release() => _instance = null;
}
