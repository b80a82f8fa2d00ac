namespace Shared.Utility.Resource.Provider;

/// <summary>
/// Who uses which path: scenes by their name, or nobody in particular, which holds it until it is ended by hand.
/// <paramref name="release"/> is called once for a path that nobody uses any more.
/// </summary>
public sealed class SceneBindings(Action<string> release)
{
    const string Everybody = "\0";
    readonly Dictionary<string, HashSet<string>> _users = [];

    public void Bind(string path, string? scene)
    {
        if (!_users.TryGetValue(path, out var users)) _users[path] = users = [];
        users.Add(scene ?? Everybody);
    }

    public void EndScene(string scene)
    {
        foreach (var (path, users) in _users.ToArray())
            if (users.Remove(scene) && users.Count == 0) End(path);
    }

    public void End(string path)
    {
        if (_users.Remove(path)) release(path);
    }

    public void EndAll()
    {
        foreach (var path in _users.Keys.ToArray()) End(path);
    }
}
