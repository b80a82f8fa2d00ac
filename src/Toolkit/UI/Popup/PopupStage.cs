using Shared.Utility;
using Shared.Utility.Resource.Provider;

namespace Shared.UI;

/// <summary>The root component of every popup.</summary>
public interface IPopupOperate
{
    /// <summary>Fires once, when the popup has closed. It is then destroyed.</summary>
    Observable<Unit> OnClose { get; }
}

public interface IPopupProvider
{
    /// <summary>Opens the popup of this class. Its Setup has to be called next: it fills the popup and wires the buttons.</summary>
    /// <param name="path">The path of the template. Needed only if the class has several templates, to choose another than the one with its name.</param>
    T Provide<T>(string? path = null) where T : class, IPopupOperate;
}

public interface IErrorPopupProvider
{
    /// <inheritdoc cref="IPopupProvider.Provide{T}"/>
    T Provide<T>(string? path = null) where T : class, IPopupOperate;
}

/// <summary>Shows popups in a scene of their own, under a camera above the others. The scene exists only while a popup is open.</summary>
public sealed class PopupStage
{
    const string SceneName = "Popups";

    /// <summary>How long the screen stays dark for the next popup, and then takes to brighten, in seconds. The clip "Hide" of most popups does the same.</summary>
    const float DarkSeconds = .08f, BrightenSeconds = .12f;

    readonly Stack<IPopupOperate> _popupStacks = new();
    int _cameraDepth;
    Vector2 _reference = Camera.Screen;
    IResourceProvider? _provider;
    Scene? _popupScene;
    Node? _popupRoot;

    /// <summary>The newest popup, and the frame in which it was opened.</summary>
    (Node? Popup, long Frame) _lastOpened;

    /// <summary>The colour with which the popup that was closed or hidden last still darkened the screen, and the frame in which that happened.</summary>
    (Color Shade, long Frame) _lastClosed;

    /// <summary>Whether the popup scene exists. A change of scene can unload it together with open popups.</summary>
    bool HasScene => _popupScene is { IsLoaded: true };
    public Canvas? Canvas { get => HasScene ? field : null; private set; }
    public Camera? Camera { get => HasScene ? field : null; private set; }
    public int Count => HasScene ? _popupStacks.Count : 0;

    public void Setup(Vector2 reference, int cameraDepth)
    {
        _provider = Locator.Instance.Resolve<IResourceProvider>();
        _reference = reference;
        _cameraDepth = cameraDepth;
    }

    public T Provide<T>(string? path) where T : class, IPopupOperate
    {
        var prefabPath = path ?? PathOf(typeof(T));
        var before = Scenes.Active;
        if (!HasScene) SetupScene();
        try
        {
            Scenes.Active = _popupScene!;
            var template = _provider?.LoadOnScene<Template>(prefabPath, _popupScene!.Name)
                ?? throw new InvalidOperationException($"no popup \"{prefabPath}\"");
            var node = template.Create(Canvas!.Node);
            node.SetLayer("Popup");
            if (node.Get<IPopupOperate>() is not { } popup)
            {
                node.Destroy();
                throw new InvalidOperationException($"\"{prefabPath}\" is not a popup");
            }
            popup.OnClose.Take(1).Subscribe(_ => Close(node)).AddTo(node);
            _popupStacks.Push(popup);
            _lastOpened = (node, Time.Frame);
            StayDark();
            return popup as T
                ?? throw new InvalidOperationException($"\"{prefabPath}\" is a {popup.GetType().Name}, not a {typeof(T).Name}");
        }
        finally
        {
            Scenes.Active = before;
            if (_popupStacks.Count == 0) TearDown();
        }
    }

    /// <exception cref="InvalidOperationException">No template has the class at its root, or several have and none has its name.</exception>
    public static string PathOf(Type popup) => TemplateIndex.PathsOf(popup) switch
    {
        [] => throw new InvalidOperationException($"no template has a {popup.Name} at its root"),
        [var path] => path,
        var paths => paths.FirstOrDefault(path => path.EndsWith("/" + popup.Name, StringComparison.Ordinal))
            ?? throw new InvalidOperationException($"{popup.Name} has several templates, say which: {string.Join(", ", paths)}"),
    };

    void Close(Node popup)
    {
        if (_popupStacks.Count == 0) return;
        _lastClosed = (ShadeOf(popup), Time.Frame);
        _popupStacks.Pop();
        popup.Destroy();
        if (_popupStacks.Count == 0) TearDown();
        else StayDark();
    }

    /// <summary>Has to be called before a popup is hidden, so that the screen stays dark if another one opens in this frame.</summary>
    public void NoteHidden(Node popup)
    {
        var shade = ShadeOf(popup);
        if (_lastClosed.Frame != Time.Frame || shade.Alpha > _lastClosed.Shade.Alpha) _lastClosed = (shade, Time.Frame);
    }

    /// <summary>Returns the colour of the panel with which a popup darkens the screen at this moment. It is transparent if there is none.</summary>
    static Color ShadeOf(Node popup)
    {
        var panel = popup.Children.Select(child => child.Get<Image>())
            .FirstOrDefault(image => image is { Sprite: null, Node.Active: true, Box: { FillsWidth: true, FillsHeight: true } });
        if (panel is null) return default;
        var alpha = (panel.Node.Get<CanvasGroup>()?.Alpha ?? 1) * (popup.Get<CanvasGroup>()?.Alpha ?? 1);
        return panel.Color.WithAlpha(panel.Color.Alpha * alpha);
    }

    /// <summary>
    /// If one popup takes the place of another that closes without its animation or is hidden, keeps the screen dark
    /// until the new one has darkened it. Otherwise the whole screen would flash up between the two.
    /// </summary>
    void StayDark()
    {
        if (_lastClosed.Shade.Alpha <= 0 || _lastClosed.Frame != Time.Frame || _lastOpened.Frame != Time.Frame || !_lastOpened.Popup.IsAlive()) return;
        var shade = Node.Create("shade", Canvas!.Node);
        shade.SetLayer("Popup");
        shade.Index = _lastOpened.Popup.Index;
        var image = shade.Add<Image>();
        image.Color = _lastClosed.Shade;
        image.TakesTaps = false;
        image.Box.AnchorMin = Vector2.Zero;
        image.Box.AnchorMax = Vector2.One;
        image.Box.Delta = Vector2.Zero;
        image.Fade(0, BrightenSeconds).Delay(DarkSeconds).OnEnd(shade.Destroy);
        _lastClosed = default;
    }

    void SetupScene()
    {
        _popupStacks.Clear();
        _popupScene = Scenes.Create($"{SceneName}_{Guid.NewGuid()}");
        var before = Scenes.Active;
        Scenes.Active = _popupScene;
        _popupRoot = Node.Create("PopupRoot");
        _popupRoot.SetLayer("Popup");
        Camera = Node.Create("PopupCamera", _popupRoot).Add<Camera>();
        Camera.Depth = _cameraDepth;
        Camera.Layers = LayerMask.Of("Popup");
        Canvas = Node.Create("PopupCanvas", _popupRoot).Add<Canvas>();
        Canvas.Reference = _reference;
        Canvas.Camera = Camera;
        Scenes.Active = before;
    }

    void TearDown()
    {
        _popupRoot?.Destroy();
        if (_popupScene is { } scene) Scenes.Unload(scene.Name);
        _popupRoot = null;
        _popupScene = null;
        Canvas = null;
        Camera = null;
    }
}
