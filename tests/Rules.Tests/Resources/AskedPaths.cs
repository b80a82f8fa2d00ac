/*
 * Stands in for real resources so that tests can see which paths a loader asks for. The
 * constructor registers the object with the locator, Of runs one load, and the load methods note
 * their path through two helpers before returning an empty result.
 */
using Shared.Utility;
using Shared.Utility.Resource.Provider;

namespace Ostra.Resources;

/// <summary>Provides no resources, but records the paths that are requested.</summary>
sealed class AskedPaths : IResourceProvider
{
    readonly List<string> _paths = [];

    public AskedPaths() => Locator.Instance.Register<IResourceProvider>(this);

    /// <summary>Returns the paths that one load requests.</summary>
    public string Of(Action load)
    {
        // Without this, the paths of earlier loads would show up in the result.
        _paths.Clear();
        load();
        // Gives an empty text if nothing was requested; several paths are separated by spaces.
        return string.Join(' ', _paths);
    }

    T? None<T>(string path) where T : class
    {
        _paths.Add(path);
        return null;
    }

    /// <summary>
    /// Returns an empty array, not null, so that callers can loop over it.
    /// </summary>
    T[] Nothing<T>(string path)
    {
        _paths.Add(path);
        return [];
    }

    public T? Load<T>(string path) where T : class => None<T>(path);
    public T? LoadOnScene<T>(string path, string? bindSceneName) where T : class => None<T>(path);
    /// <summary>
    /// The path is noted before the task is returned, so Of sees it even if nobody awaits.
    /// </summary>
    public Task<T?> LoadAsync<T>(string path) where T : class => Task.FromResult(None<T>(path));
    public Task<T?> LoadOnSceneAsync<T>(string path, string? bindSceneName) where T : class => Task.FromResult(None<T>(path));
    public T[] LoadAll<T>(string path) where T : class => Nothing<T>(path);
    public T[] LoadAllOnScene<T>(string path, string? bindSceneName) where T : class => Nothing<T>(path);
    public void LoadBundledScene(string name) { }
    public void LoadBundledSceneOnScene(string name, string? bindSceneName) { }
    public void UnLoadResource(string path) { }
    public void UnLoadAllResource() { }
}
