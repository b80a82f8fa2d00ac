namespace Ostra.Debugging;

/// <summary>Opens and closes the debug panel, in front of everything on the screen.</summary>
public sealed class OstraDebugger : Singleton<OstraDebugger>
{
    const string LayerName = "Debug", PanelPath = "Prefab/Debug/DebugPanel";
    /// <summary>The depth of the panel's camera, in front of loading screens and error popups.</summary>
    const int Depth = 19_000;

    Node? _stage;

    public bool IsOpen => _stage.IsAlive();

    /// <summary>From now on, F1 opens and closes the panel.</summary>
    public void Start()
    {
        var node = Node.Create("debugger");
        node.KeepAcrossScenes();
        node.Add<DebugKey>();
    }

    public void Open()
    {
        if (IsOpen) return;
        _stage = Node.Create("debug-panel");
        _stage.KeepAcrossScenes();
        var camera = Node.Create("camera", _stage).Add<Camera>();
        camera.Depth = Depth;
        camera.Layers = LayerMask.Of(LayerName);
        var canvas = Node.Create("canvas", _stage).Add<Canvas>();
        canvas.Reference = AppConstants.ReferenceResolution;
        canvas.Camera = camera;
        Assets.Load<Template>(PanelPath)!.Create(canvas.Node);
        _stage.SetLayer(LayerName);
    }

    public void Close() => _stage?.Destroy();
}

sealed class DebugKey : Component
{
    bool _wasDown;

    protected override void OnUpdate()
    {
        var isDown = Input.Key(Key.F1);
        if (isDown && !_wasDown)
        {
            if (OstraDebugger.Instance.IsOpen) OstraDebugger.Instance.Close();
            else OstraDebugger.Instance.Open();
        }
        _wasDown = isDown;
    }
}
