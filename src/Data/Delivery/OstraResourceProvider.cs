using Drovlet;
using Shared.Utility.Resource.Provider;

namespace Ostra.Data;

/// <summary>Loads the game's assets, whether downloaded or built in.</summary>
public sealed class OstraResourceProvider(IReadOnlyList<IAssetOrigin> sources, bool isSimulation, HttpClient http) : IResourceProvider
{
    /// <summary>The four places that the game's assets come from.</summary>
    public static IReadOnlyList<IAssetOrigin> Sources =>
        [new BuiltInAssetSource(), new StreamingAssetSource(), new AssetBundleSource(), new RemoteRawBundleSource()];

    public DrovletLoader Loader { get; set; } = new(sources, isSimulation, http);

    /// <summary>
    /// Opens the downloaded bundles. They are deleted only if this fails twice, so that a temporary failure doesn't cost the player the whole download.
    /// </summary>
    public void Initialize()
    {
        if (IsInitialized() || IsInitialized()) return;
        Log.Info("Delete Local AssetBundle");
        Loader.DeleteLocalBundles();
        Loader.Initialize();
    }

    bool IsInitialized()
    {
        try
        {
            Loader.Initialize();
            return true;
        }
        catch (Exception failure)
        {
            Log.Error(failure.Message);
            return false;
        }
    }

    public T? Load<T>(string path) where T : class => Loader.Load<T>(path);
    public T? LoadOnScene<T>(string path, string? bindSceneName) where T : class => Loader.Load<T>(path, bindSceneName);
    public Task<T?> LoadAsync<T>(string path) where T : class => Loader.LoadAsync<T>(path);
    public Task<T?> LoadOnSceneAsync<T>(string path, string? bindSceneName) where T : class => Loader.LoadAsync<T>(path, bindSceneName);
    public T[] LoadAll<T>(string path) where T : class => Loader.LoadAll<T>(path);
    public T[] LoadAllOnScene<T>(string path, string? bindSceneName) where T : class => Loader.LoadAll<T>(path, bindSceneName);
    public void LoadBundledScene(string name) => Scenes.Load(name);
    public void LoadBundledSceneOnScene(string name, string? bindSceneName) => Scenes.Load(name, additive: true);
    public void UnLoadResource(string path) => Loader.UnLoadResource(path);
    public void UnLoadAllResource() => Loader.UnLoadAllResource();

    /// <summary>Creates an instance of a template, and returns the component at its root.</summary>
    /// <param name="onScene">Whether the template can be unloaded with the active scene.</param>
    public T? Instantiate<T>(string path, bool onScene, Node? parent = null) where T : Component
    {
        if (Loader.Load<Template>(path, onScene ? Scenes.Active.Name : null) is not { } template)
        {
            Log.Error("original is null,path : " + path);
            return null;
        }
        return template.Create(parent).Get<T>();
    }
}
