namespace Ostra.OutGame.Hideout;

/// <summary>Two buttons beside the selected element: one places it, the other puts it away.</summary>
public sealed class LayoutElementFloatUIView : Component
{
    /// <summary>
    /// The least distance in pixels from the middle of the buttons to the sides of the screen, and to its top, where the
    /// poses are; and the opacity of the button for placing while it is disabled.
    /// </summary>
    const float Margin = 90, TopMargin = 150, OffAlpha = .4f;

    Camera _worldCamera = null!;
    CommonButton _determineButton = null!, _removeButton = null!;
    CanvasGroup _determineLook = null!;
    [States("In", "Out")]
    ClipPlayer _animation = null!;
    LayoutElementView? _target;

    public Observable<Unit> OnDetermine => _determineButton.OnClick;
    public Observable<Unit> OnRemove => _removeButton.OnClick;

    public void Setup()
    {
        // Both actions play their own sounds.
        _determineButton.SetSeEnabled(false);
        _removeButton.SetSeEnabled(false);
        Node.Active = false;
    }

    public void ChangeTarget(LayoutElementView? target)
    {
        _target = target;
        if (target is null)
        {
            if (Node.Active) _animation.Play("Out", () => Node.Active = _target is not null);
            return;
        }
        Node.Active = true;
        _animation.Play("In");
        Follow();
    }

    /// <summary>The area that must stay in view while the element is selected: the element, and space for the buttons above it.</summary>
    public Bounds AreaOf(LayoutElementView element)
    {
        var box = element.GetSpriteAABB();
        var unit = 2 * _worldCamera.Size / Camera.Screen.Y;
        var top = new Vector3(box.Center.X, box.Max.Y, 0);
        return box.With(new Bounds(top - new Vector3(Margin * unit, 0, 0), top + new Vector3(Margin, TopMargin, 0) * unit));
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
        Box.Anchored = Vector2.Clamp(at, new(Margin, Camera.Screen.Y / 2), Camera.Screen - new Vector2(Margin, TopMargin)) - Camera.Screen / 2;
    }
}
