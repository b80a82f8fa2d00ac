namespace Engine;

/// <summary>What buttons, toggles, sliders and text fields share: whether they react, and whether they are held down.</summary>
public abstract partial class Control : Component, ITapTarget
{
    public bool Interactable { get; set { field = value; ShowState(); } } = true;
    public bool IsPressed { get; private protected set { field = value; ShowState(); } }

    /// <summary>Emits true when a button is pressed and false when it is released, even while it is disabled. Other controls emit nothing.</summary>
    public Observable<bool> Pressed => _pressed ??= new Subject<bool>().AddTo(this);

    Subject<bool>? _pressed;

    private protected void ReportPress(bool isDown) => _pressed?.OnNext(isDown);

    /// <summary>Whether this control and all groups above it are interactable.</summary>
    public bool IsInteractable
    {
        get
        {
            if (!Interactable) return false;
            for (var node = Node; node is not null; node = node.Parent)
                if (node.Get<CanvasGroup>() is { Enabled: true, Interactable: false }) return false;
            return true;
        }
    }

    bool ITapTarget.TakesTaps => true;

    bool ITapTarget.IsHit(Vector2 local, in Ray ray) => TakesTapsAt(local);

    // The whole rectangle takes taps, visible or not: invisible buttons that fill the screen are common.
    private protected virtual bool TakesTapsAt(Vector2 local) => Box.ContainsLocal(local);

    /// <summary>The real time at which the control became active, and so could be seen.</summary>
    public double ShownAt { get => CopyOf?.ShownAt ?? field; private set; }

    /// <summary>
    /// The control that this is a copy of, such as the button that a tutorial points at. <see cref="ShownAt"/>
    /// comes from the original, as the player has already seen it.
    /// </summary>
    public Control? CopyOf { get; set; }

    protected internal override void OnShow()
    {
        ShownAt = Time.RealNow;
        ShowState();
    }

    protected internal override void OnHide() => IsPressed = false;

    private protected void ShowState()
    {
        if (IsCreated) ShowLook();
    }
}
