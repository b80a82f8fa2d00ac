namespace Shared.Utility.Resource.Provider;

/// <summary>
/// Loads assets by their path. If an asset is bound to scenes, it is unloaded with the last of them; otherwise
/// it stays until it is unloaded explicitly. For missing assets, null or an empty array is returned.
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
