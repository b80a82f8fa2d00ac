using Shared.Utility;
using Shared.Utility.Resource.Provider;

namespace Shared.UI;

/// <summary>Provides one view of each type, above all scenes.</summary>
public interface ITapEffectHost
{
    T GetOrCreateView<T>(string templatePath) where T : Component;
    void SetOrthographicSize(float size);
}

/// <summary>Keeps the tap effects when the scene changes, and shows them with a camera above everything else.</summary>
public sealed class TapEffectHost : LazySingleton<TapEffectHost>, ITapEffectHost
{
    const string Name = "TapEffect";
    const int CameraDepth = 20000, MaxRememberedViews = 10;
    const float CameraSizeAtScaleOne = 6;

    readonly Dictionary<Type, Node> _views = [];
    readonly Queue<Type> _history = new();
    Node? _root;
    Camera? _camera;

    /// <summary>The camera that shows the effects. Null before the first view is created.</summary>
    public Camera? Camera => _root.IsAlive() ? _camera : null;

    public T GetOrCreateView<T>(string templatePath) where T : Component
    {
        if (!_root.IsAlive()) CreateScene();
        if (!_views.TryGetValue(typeof(T), out var node) || !node.IsAlive())
        {
            var template = Locator.Instance.Resolve<IResourceProvider>()?.Load<Template>(templatePath)
                ?? throw new InvalidOperationException($"no template \"{templatePath}\"");
            node = template.Create(_root);
            node.SetLayer(Name);
            _views[typeof(T)] = node;
        }
        Remember(typeof(T));
        return node.Get<T>() ?? throw new InvalidOperationException($"\"{templatePath}\" has no {typeof(T).Name}");
    }

    public void SetOrthographicSize(float size)
    {
        if (!_root.IsAlive()) return;
        _camera!.Size = size;
        _root.Place.LocalScale = new(size / CameraSizeAtScaleOne);
    }

    void CreateScene()
    {
        var before = Scenes.Active;
        // Kept across scenes, otherwise the next change of scene would destroy it.
        _root = Node.Create("TapEffectRoot");
        _root.KeepAcrossScenes();
        _root.SetLayer(Name);
        _camera = Node.Create("TapEffectCamera", _root).Add<Camera>();
        _camera.Place.LocalPosition = new(0, 0, -5);
        _camera.Depth = CameraDepth;
        _camera.Layers = LayerMask.Of(Name, "Loading");
        if (Engine.Camera.Main is { } main) _camera.Size = main.Size;
        Scenes.Active = before;
    }

    void Remember(Type type)
    {
        _history.Enqueue(type);
        if (_history.Count > MaxRememberedViews) _history.Dequeue();
        foreach (var known in _history)
            if (_views.TryGetValue(known, out var node) && node.IsAlive()) node.Active = true;
    }
}
