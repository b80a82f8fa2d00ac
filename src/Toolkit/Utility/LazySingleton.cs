namespace Shared.Utility;

/// <summary>A <see cref="Singleton{T}"/> with other names for its members, which scene managers and stores use.</summary>
public abstract class LazySingleton<T> : Singleton<T> where T : class, new()
{
    public static bool HasInstance => IsInit;

    /// <inheritdoc cref="Singleton{T}.Destroy"/>
    public virtual void Release() => base.Destroy();

    public sealed override void Destroy() => Release();
}
