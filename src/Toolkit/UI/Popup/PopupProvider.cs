using Shared.Utility;

namespace Shared.UI;

/// <summary>Opens ordinary popups by their class. Those on the screen can be hidden as a group and shown again.</summary>
public sealed class PopupProvider : Singleton<PopupProvider>, IPopupProvider
{
    static readonly int _invalidPopupGroupId = -1;

    readonly PopupStage _stage = new();
    readonly Dictionary<int, List<CanvasGroup>> _controlledPopupGroupList = [];
    int _lastGroup = _invalidPopupGroupId;

    public Canvas? NiaCanvas => _stage.Canvas;
    public Camera? PopupCamera => _stage.Camera;
    public bool HasPopup => _stage.Count > 0;
    public int PopupCount => _stage.Count;

    public void Setup(Vector2 canvasReferenceResolution, int cameraDepth) => _stage.Setup(canvasReferenceResolution, cameraDepth);

    public T Provide<T>(string? path = null) where T : class, IPopupOperate => _stage.Provide<T>(path);

    /// <summary>Hides all visible popups as a group. Returns false if there are none.</summary>
    public bool InvisualizePopupGroup(out int popupGroupIndex)
    {
        popupGroupIndex = _invalidPopupGroupId;
        if (NiaCanvas is null) return false;
        var group = new List<CanvasGroup>();
        foreach (var child in NiaCanvas.Node.Children)
        {
            if (child.Get<CanvasGroup>() is not { Alpha: > 0 } popup) continue;
            _stage.NoteHidden(child);
            popup.Alpha = 0;
            popup.Blocks = false;
            group.Add(popup);
        }
        if (group.Count == 0) return false;
        // Forget groups whose popups were destroyed by a change of scene, as they are never shown again.
        foreach (var (index, hidden) in _controlledPopupGroupList)
            if (!hidden.Exists(popup => popup.IsAlive())) _controlledPopupGroupList.Remove(index);
        popupGroupIndex = ++_lastGroup;
        _controlledPopupGroupList[popupGroupIndex] = group;
        return true;
    }

    /// <summary>Shows a hidden group again. Groups can come back in any order.</summary>
    public void VisualizeCurrentPopupGroup(int popupGroupIndex)
    {
        if (!_controlledPopupGroupList.Remove(popupGroupIndex, out var group)) return;
        foreach (var popup in group)
            if (popup.IsAlive())
            {
                popup.Alpha = 1;
                popup.Blocks = true;
            }
    }
}

/// <summary>Opens error popups, above everything else.</summary>
public sealed class ErrorPopupProvider : Singleton<ErrorPopupProvider>, IErrorPopupProvider
{
    readonly PopupStage _stage = new();

    public Canvas? NiaCanvas => _stage.Canvas;
    public Camera? PopupCamera => _stage.Camera;
    public bool HasPopup => _stage.Count > 0;
    public int PopupCount => _stage.Count;

    public void Setup(Vector2 canvasReferenceResolution, int cameraDepth) => _stage.Setup(canvasReferenceResolution, cameraDepth);

    public T Provide<T>(string? path = null) where T : class, IPopupOperate => _stage.Provide<T>(path);

    public void SetVisible(bool isVisible)
    {
        if (NiaCanvas is null) return;
        foreach (var child in NiaCanvas.Node.Children)
            if (child.Get<CanvasGroup>() is { } popup)
            {
                popup.Alpha = isVisible ? 1 : 0;
                popup.Blocks = isVisible;
            }
    }
}
