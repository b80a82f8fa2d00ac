namespace Shared.Utility;

/// <summary>The first component of its type in the loaded scenes. Any other destroys its own node.</summary>
public abstract class SingletonComponent<T> : Component where T : Component
{
    static T? _instance;

    public static T? Instance => _instance.IsAlive() ? _instance : _instance = SceneSearch.First<T>();

    protected override void OnCreate()
    {
        if (Instance != this) Node.Destroy();
    }
}

/// <summary>Like <see cref="SingletonComponent{T}"/>; it can survive scene changes.</summary>
public abstract class ZQSingletonComponent<T> : SingletonComponent<T> where T : Component
{
    protected bool _isDontDestroy;

    public static T? I => Instance;

    protected override void OnCreate()
    {
        base.OnCreate();
        if (I == this && _isDontDestroy) Node.KeepAcrossScenes();
    }

    protected override void OnStart() { }
}
