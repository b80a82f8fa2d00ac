using Shared.Utility;
using Shared.Utility.Resource.Provider;

namespace Ostra.UI;

/// <summary>
/// Covers everything while the game waits: a small wheel over the scene, or between two scenes a picture with tips. Shows are
/// counted, so that nobody uncovers what another one still waits for; the picture goes before the wheel.
/// </summary>
public sealed class LoadingScreen : Singleton<LoadingScreen>, ILoadingScreen
{
    const string Layer = "Loading", IndicatorPath = "Prefab/Common/Loading/IndicatorScreen", ViewPath = "Prefab/Common/Loading/LoadingScreen";
    const float TipsDelay = 2;

    readonly int[] _wanted = new int[2];
    Node? _root, _indicator;
    Camera? _camera;
    Canvas? _canvas;
    LoadingScreenView? _view;

    /// <summary>The title has nothing to tell yet.</summary>
    public bool ShowTips { get; set; } = true;

    public bool IsShowing => _indicator.IsAlive() || _view.IsAlive();

    public void Setup(Vector2 referenceResolution, int cameraDepth)
    {
        _root?.Destroy();
        _root = Node.Create("LoadingScreen");
        _root.KeepAcrossScenes();
        _root.SetLayer(Layer);
        _camera = Node.Create("LoadingCamera", _root).Add<Camera>();
        (_camera.Depth, _camera.Layers, _camera.Node.Active) = (cameraDepth, LayerMask.Of(Layer), false);
        _canvas = Node.Create("LoadingCanvas", _root).Add<Canvas>();
        (_canvas.Reference, _canvas.Camera) = (referenceResolution, _camera);
    }

    public async Task ShowAsync(LoadingScreenKind kind, CancellationToken cancellation)
    {
        cancellation.ThrowIfCancellationRequested();
        _wanted[(int)kind]++;
        if (kind == LoadingScreenKind.Indicator)
        {
            if (!IsShowing) ShowIndicator();
        }
        else if (!_view.IsAlive()) await ShowViewAsync(cancellation);
    }

    public async Task HideAsync(CancellationToken cancellation, LoadingScreenKind kind)
    {
        ref var wanted = ref _wanted[(int)kind];
        if (wanted > 0) wanted--;
        await UncoverAsync(kind, cancellation);
    }

    /// <summary>Whoever else waits: a scene that begins anew takes all of it away.</summary>
    public async Task HideAllAsync(CancellationToken cancellation)
    {
        Array.Clear(_wanted);
        await UncoverAsync(LoadingScreenKind.Animation, cancellation);
        await UncoverAsync(LoadingScreenKind.Indicator, cancellation);
    }

    async Task UncoverAsync(LoadingScreenKind kind, CancellationToken cancellation)
    {
        if (_wanted[(int)kind] > 0) return;
        if (kind == LoadingScreenKind.Indicator)
        {
            if (_indicator.IsAlive()) Clear();
        }
        else if (_view.IsAlive())
        {
            try
            {
                await _view!.Hide(cancellation);
            }
            finally
            {
                Clear();
                if (_wanted[(int)LoadingScreenKind.Animation] > 0) await ShowViewAsync(CancellationToken.None);
                else if (_wanted[(int)LoadingScreenKind.Indicator] > 0) ShowIndicator();
            }
        }
    }

    void ShowIndicator() => _indicator = Create(IndicatorPath);

    async Task ShowViewAsync(CancellationToken cancellation)
    {
        try
        {
            var view = _view = Create(ViewPath).Get<LoadingScreenView>() ?? throw new InvalidOperationException($"\"{ViewPath}\" has no view");
            await view.Show(cancellation);
            Later.Call(TipsDelay, () =>
            {
                if (ShowTips) view.Node.Run(() => view.PlayTips(cancellation));
            }, view.Node);
        }
        catch when (_view is null || !_view.IsAlive())
        {
            // Hidden or replaced before it stood.
            cancellation.ThrowIfCancellationRequested();
        }
    }

    Node Create(string path)
    {
        Clear();
        var canvas = _canvas ?? throw new InvalidOperationException("the loading screen has not been set up");
        var template = Locator.Instance.Resolve<IResourceProvider>()?.Load<Template>(path) ?? throw new InvalidOperationException($"no template \"{path}\"");
        _camera!.Node.Active = true;
        var node = template.Create(canvas.Node);
        node.SetLayer(Layer);
        return node;
    }

    void Clear()
    {
        (_indicator, _view) = (null, null);
        if (_camera is null) return;
        _camera.Node.Active = false;
        foreach (var child in _canvas!.Node.Children.ToArray()) child.Destroy();
    }
}
