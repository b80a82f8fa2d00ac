namespace Shared.Utility.Resource.Provider;

/// <summary>
/// Records which scenes use which assets, and unloads an asset with the last of its
/// scenes. Assets that were loaded without a scene stay until <see cref="Unbind"/> is called.
/// </summary>
public sealed class SceneBindings : IDisposable
{
    const string NoScene = "\0";
    readonly Dictionary<string, HashSet<string>> _users = [];
    readonly IDisposable _unloads;

    public SceneBindings() => _unloads = Scenes.Unloaded.Subscribe(EndScene);

    public void Bind(string path, string? scene)
    {
        if (!_users.TryGetValue(path, out var users)) _users[path] = users = [];
        users.Add(scene ?? NoScene);
    }

    public void Unbind(string path)
    {
        if (_users.Remove(path)) Assets.Unload(path);
    }

    public void UnbindAll()
    {
        foreach (var path in _users.Keys.ToArray()) Unbind(path);
    }

    public void Dispose() => _unloads.Dispose();

    void EndScene(string scene)
    {
        var left = new HashSet<string>();
        foreach (var (path, users) in _users)
            if (users.Remove(scene) && users.Count == 0) left.Add(path);
        foreach (var path in left) _users.Remove(path);
        Assets.Unload(left);
    }
}
