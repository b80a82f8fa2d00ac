namespace Shared.Utility;

/// <summary>A <see cref="Singleton{T}"/> in the words of the managers of scenes and the game's stores.</summary>
public abstract class LazySingleton<T> : Singleton<T> where T : class, new()
{
    public static bool HasInstance => IsInit;

    /// <inheritdoc cref="Singleton{T}.Destroy"/>
    public virtual void Release() => base.Destroy();

    public sealed override void Destroy() => Release();
}
