namespace Shared.Utility.Resource.Provider;

/// <summary>The folders under which a path is looked for, in this order.</summary>
public interface IResourceContext
{
    string PrimaryAlias { get; }
    string SecondaryAlias { get; }
}

public sealed record BuiltinContext(string PrimaryAlias, string SecondaryAlias) : IResourceContext;

/// <summary>Is notified of requests that a provider can't fulfil.</summary>
public interface IResourceProviderView
{
    void ShowViewFailResourceLoad(string failedResourcePath);
    void ShowViewInvalidAccess();
}

public sealed class DebugLogResourceProviderView : IResourceProviderView
{
    public void ShowViewFailResourceLoad(string failedResourcePath) => Log.Error($"fail load resource, path -> {failedResourcePath}");
    public void ShowViewInvalidAccess() => Log.Error("fail access, view is null");
}

/// <summary>Loads the assets that come with the program. An asset that is bound to scenes is unloaded with the last of them.</summary>
public sealed class ResourceProvider : Singleton<ResourceProvider>, IResourceProvider
{
    readonly SceneBindings _bindings = new();
    IResourceProviderView? _view;
    IResourceContext? _context;

    public void Setup(IResourceProviderView view, IResourceContext context) => (_view, _context) = (view, context);

    public override void Destroy()
    {
        _bindings.Dispose();
        base.Destroy();
    }

    public T? Load<T>(string path) where T : class => LoadOnScene<T>(path, null);

    public T? LoadOnScene<T>(string path, string? bindSceneName) where T : class
    {
        if (Find(path) is not { } found) return null;
        return Assets.Load<T>(found) is { } asset ? Bound(found, bindSceneName, asset) : null;
    }

    public Task<T?> LoadAsync<T>(string path) where T : class => LoadOnSceneAsync<T>(path, null);

    public async Task<T?> LoadOnSceneAsync<T>(string path, string? bindSceneName) where T : class
    {
        if (Find(path) is not { } found) return null;
        return await Assets.LoadAsync<T>(found) is { } asset ? Bound(found, bindSceneName, asset) : null;
    }

    public T[] LoadAll<T>(string path) where T : class => LoadAllOnScene<T>(path, null);

    public T[] LoadAllOnScene<T>(string path, string? bindSceneName) where T : class
    {
        if (!IsReady()) return [];
        foreach (var alias in Aliases(path))
            if (Assets.LoadAll<T>(alias) is { Length: > 0 } all) return Bound(alias, bindSceneName, all);
        _view!.ShowViewFailResourceLoad(Aliases(path)[1]);
        return [];
    }

    public void LoadBundledScene(string name) => throw new NotSupportedException("built-in assets have no scenes of their own");
    public void LoadBundledSceneOnScene(string name, string? bindSceneName) => LoadBundledScene(name);

    public void UnLoadResource(string path)
    {
        if (_context is not null) _bindings.Unbind(Aliases(path)[0]);
    }

    public void UnLoadAllResource() => _bindings.UnbindAll();

    string? Find(string path)
    {
        if (!IsReady()) return null;
        var aliases = Aliases(path);
        if (Array.Find(aliases, Assets.Has) is { } found) return found;
        _view!.ShowViewFailResourceLoad(aliases[1]);
        return null;
    }

    T Bound<T>(string path, string? scene, T asset)
    {
        _bindings.Bind(path, scene);
        return asset;
    }

    bool IsReady()
    {
        if (_view is not null) return true;
        new DebugLogResourceProviderView().ShowViewInvalidAccess();
        return false;
    }

    string[] Aliases(string path) => [Join(_context!.PrimaryAlias, path), Join(_context.SecondaryAlias, path)];
    static string Join(string alias, string path) => alias.Length == 0 ? path : $"{alias.TrimEnd('/')}/{path}";
}
