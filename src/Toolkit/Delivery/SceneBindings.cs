namespace Drovlet;

/// <summary>Which scenes use which assets: an asset goes with the last of them. Without a scene it stays until it is unloaded.</summary>
sealed class SceneBindings : IDisposable
{
    static readonly string Nobody = "";
    readonly Dictionary<string, HashSet<string>> _scenesOf = [];
    readonly IDisposable _subscription;

    public SceneBindings() => _subscription = Scenes.Unloaded.Subscribe(Release);

    public void Bind(string path, string? scene)
    {
        if (!_scenesOf.TryGetValue(path, out var scenes)) _scenesOf[path] = scenes = [];
        scenes.Add(scene ?? Nobody);
    }

    public void Forget(string path) => _scenesOf.Remove(path);

    public void Clear() => _scenesOf.Clear();

    public void Dispose() => _subscription.Dispose();

    void Release(string scene)
    {
        foreach (var (path, scenes) in _scenesOf.ToArray())
        {
            if (!scenes.Remove(scene) || scenes.Count > 0) continue;
            _scenesOf.Remove(path);
            Assets.Unload(path);
        }
    }
}
