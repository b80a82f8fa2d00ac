namespace Ostra.OutGame.Hideout;

/// <summary>Two keys beside the element in hand: put it down, put it away.</summary>
public sealed class LayoutElementFloatUIView : Component
{
    const float Margin = 90, OffAlpha = .4f;

    Camera _worldCamera = null!;
    CommonButton _determineButton = null!, _removeButton = null!;
    CanvasGroup _determineLook = null!;
    LayoutElementView? _target;

    public Observable<Unit> OnDetermine => _determineButton.OnClick;
    public Observable<Unit> OnRemove => _removeButton.OnClick;

    public void Setup()
    {
        // What they do has a sound of its own.
        _determineButton.SetSeEnabled(false);
        _removeButton.SetSeEnabled(false);
        Node.Active = false;
    }

    public void ChangeTarget(LayoutElementView? target)
    {
        _target = target;
        Node.Active = target is not null;
        if (target is not null) Follow();
    }

    public void UpdateDetermineState(bool isEnabled)
    {
        _determineButton.SetInteractable(isEnabled);
        _determineLook.Alpha = isEnabled ? 1 : OffAlpha;
    }

    protected override void OnLateUpdate() => Follow();

    void Follow()
    {
        if (!_target.IsAlive()) return;
        var box = _target.GetSpriteAABB();
        var at = _worldCamera.ToScreen(new(box.Center.X, box.Max.Y, 0));
        Box.Anchored = Vector2.Clamp(at, new(Margin, Camera.Screen.Y / 2), Camera.Screen - new Vector2(Margin)) - Camera.Screen / 2;
    }
}
