using Shared.Utility.Resource.Provider;

namespace Ostra.UI;

/// <summary>The layer above all scenes. It shows one loading screen at a time.</summary>
sealed class LoadingLayer(string name)
{
    const string LayerName = "Loading", IndicatorPath = "Prefab/Common/Loading/IndicatorScreen",
        ViewPath = "Prefab/Common/Loading/LoadingScreen";
    const float TipsDelaySeconds = 2;
    const int MinPreparationFrames = 2, MaxPreparationFrames = 60;

    Node? _root, _indicator;
    Camera? _camera;
    Canvas? _canvas;
    LoadingScreenView? _view;

    /// <summary>Whether the picture comes with tips. Switched off on the title screen.</summary>
    public bool ShowTips { get; set; } = true;

    public bool HasIndicator => _indicator.IsAlive();
    public bool HasView => _view.IsAlive();
    public bool IsCovered => HasIndicator || HasView;

    public void Setup(Vector2 referenceResolution, int cameraDepth)
    {
        _root?.Destroy();
        _root = Node.Create(name);
        _root.KeepAcrossScenes();
        _root.SetLayer(LayerName);
        _camera = Node.Create("LoadingCamera", _root).Add<Camera>();
        _camera.Depth = cameraDepth;
        _camera.Layers = LayerMask.Of(LayerName);
        _camera.Node.Active = false;
        _canvas = Node.Create("LoadingCanvas", _root).Add<Canvas>();
        _canvas.Reference = referenceResolution;
        _canvas.Camera = _camera;
    }

    public void ShowIndicator() => _indicator = Create(IndicatorPath);

    public async Task ShowViewAsync(CancellationToken cancellation)
    {
        try
        {
            var view = _view = Create(ViewPath).Get<LoadingScreenView>()
                ?? throw new InvalidOperationException($"\"{ViewPath}\" has no view");
            await view.Show(cancellation);
            if (view.IsAlive()) Display.Cover = _camera;
            Later.Call(TipsDelaySeconds, () =>
            {
                if (ShowTips) view.Node.Run(() => view.PlayTips(cancellation));
            }, view.Node);
        }
        catch when (!HasView)
        {
            // The view was hidden or replaced before it was ready.
            cancellation.ThrowIfCancellationRequested();
        }
    }

    /// <summary>Hides the picture as soon as the new scene can be drawn without a delay.</summary>
    public async Task HideViewAsync(CancellationToken cancellation)
    {
        if (Display.Cover is not null)
        {
            // The images that the scene needs are only known after its first frames: in the very first one, some are still invisible.
            for (var frame = 0; frame < MinPreparationFrames || !Display.IsReady && frame < MaxPreparationFrames; frame++)
                await Wait.Frame(cancellation);
            Display.Cover = null;
        }
        if (HasView) await _view!.Hide(cancellation);
    }

    public void Clear()
    {
        _indicator = null;
        _view = null;
        Display.Cover = null;
        if (_camera is null) return;
        _camera.Node.Active = false;
        foreach (var child in _canvas!.Node.Children.ToArray()) child.Destroy();
    }

    Node Create(string path)
    {
        Clear();
        var canvas = _canvas ?? throw new InvalidOperationException("the loading screen has not been set up");
        var template = Locator.Instance.Resolve<IResourceProvider>()?.Load<Template>(path)
            ?? throw new InvalidOperationException($"no template \"{path}\"");
        _camera!.Node.Active = true;
        var node = template.Create(canvas.Node);
        node.SetLayer(LayerName);
        return node;
    }
}
