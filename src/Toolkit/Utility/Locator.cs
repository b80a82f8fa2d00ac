namespace Shared.Utility;

/// <summary>Provides shared services by their interface. They are registered when the application starts.</summary>
public sealed class Locator : Singleton<Locator>
{
    readonly Dictionary<Type, object> _uniqueInstances = [];

    public void Register<T>(T instance) where T : class => _uniqueInstances[typeof(T)] = instance;

    public T? Resolve<T>() where T : class
    {
        if (_uniqueInstances.TryGetValue(typeof(T), out var instance)) return instance as T;
        Log.Warning($"Locator : {typeof(T).Name} not found.");
        return null;
    }
}
