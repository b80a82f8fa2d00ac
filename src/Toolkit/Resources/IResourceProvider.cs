namespace Shared.Utility.Resource.Provider;

/// <summary>
/// Loads assets by their path. Bound to a scene, an asset goes when the last scene that uses it has gone; otherwise it
/// stays until it is unloaded. What is missing is null, or an empty array.
/// </summary>
public interface IResourceProvider
{
    T? Load<T>(string path) where T : class;
    T? LoadOnScene<T>(string path, string? bindSceneName) where T : class;
    Task<T?> LoadAsync<T>(string path) where T : class;
    Task<T?> LoadOnSceneAsync<T>(string path, string? bindSceneName) where T : class;
    T[] LoadAll<T>(string path) where T : class;
    T[] LoadAllOnScene<T>(string path, string? bindSceneName) where T : class;
    void LoadBundledScene(string name);
    void LoadBundledSceneOnScene(string name, string? bindSceneName);
    void UnLoadResource(string path);
    void UnLoadAllResource();
}
