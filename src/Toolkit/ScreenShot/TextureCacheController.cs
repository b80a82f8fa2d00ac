namespace Shared.ScreenShot;

/// <summary>
/// Keeps textures as long as they are registered under a key, usually the name of a scene. A texture that is registered twice has to be released twice.
/// </summary>
public sealed class TextureCacheController : IDisposable
{
    sealed record ProvideTexture(Texture Texture, List<string> BindKeies);

    readonly Dictionary<string, ProvideTexture> _provideTextures = [];
    readonly IDisposable _unloads;

    public TextureCacheController() => _unloads = Scenes.Unloaded.Subscribe(scene =>
    {
        foreach (var path in _provideTextures.Keys.ToArray()) UnLoadCache(path, scene);
    });

    public Texture? FetchCache(string path) => _provideTextures.GetValueOrDefault(path)?.Texture;

    /// <summary>A path that is cached already keeps its texture.</summary>
    public void RegisterCache(string path, string key, Texture texture)
    {
        if (_provideTextures.TryGetValue(path, out var known)) known.BindKeies.Add(key);
        else _provideTextures[path] = new(texture, [key]);
    }

    public void RegisterCacheOnActiveScene(string path, Texture texture) => RegisterCache(path, Scenes.Active.Name, texture);

    public void UnLoadCache(string path, string key)
    {
        if (!_provideTextures.TryGetValue(path, out var known)) return;
        if (!known.BindKeies.Remove(key) || known.BindKeies.Count > 0) return;
        known.Texture.Dispose();
        _provideTextures.Remove(path);
    }

    public void OverrideCache(string path, string key, Texture texture)
    {
        if (_provideTextures.Remove(path, out var old)) old.Texture.Dispose();
        RegisterCache(path, key, texture);
    }

    public void Dispose()
    {
        _unloads.Dispose();
        foreach (var known in _provideTextures.Values) known.Texture.Dispose();
        _provideTextures.Clear();
    }
}
