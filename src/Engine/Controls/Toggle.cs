namespace Engine;

/// <summary>
/// A switch that is on or off. Child nodes named "on" and "off" are active accordingly. Changes are reported whether they come from code or from a tap.
/// </summary>
public sealed class Toggle : Control, IPointerTarget
{
    Subject<bool>? _changed;
    double _lastClickTime = double.NegativeInfinity;
    bool _on;
    Node? _onLook, _offLook;

    public bool On
    {
        get => _on;
        set
        {
            if (_on == value) return;
            SetSilently(value);
            _changed?.OnNext(value);
        }
    }

    public Observable<bool> Changed => _changed ??= new Subject<bool>().AddTo(this);

    /// <summary>Emits the current state first, then each change.</summary>
    public Observable<bool> ValueStream => Observable.Defer(() => Changed.Prepend(_on));

    public ToggleGroup? Group
    {
        get;
        set
        {
            if (field == value) return;
            field?.Members.Remove(this);
            field = value;
            if (value is null) return;
            value.Members.Add(this);
            if (_on) value.SwitchOthersOff(this);
        }
    }

    /// <summary>Switches this toggle without reporting it. Others of its group that are switched off by this do report it.</summary>
    public void SetSilently(bool on)
    {
        if (_on == on) return;
        if (on) Group?.SwitchOthersOff(this);
        _on = on;
        ShowValue();
    }

    protected internal override void OnCreate()
    {
        _onLook = Node.Children.FirstOrDefault(static c => c.Name == "on");
        _offLook = Node.Children.FirstOrDefault(static c => c.Name == "off");
        ShowValue();
    }

    protected internal override void OnDestroy() => Group?.Members.Remove(this);

    bool IPointerTarget.Listens(PointerKind kind) => kind is PointerKind.Down or PointerKind.Up or PointerKind.Click;

    void IPointerTarget.Handle(PointerEvent e)
    {
        if (e.Kind != PointerKind.Click)
        {
            IsPressed = e.Kind == PointerKind.Down && Enabled && IsInteractable;
            return;
        }
        if (!Enabled || !IsInteractable) return;
        if (_on && Group is not null) return;
        // The second click of a double click doesn't switch it back.
        if (Time.RealNow - _lastClickTime < Input.DoubleClickSeconds) return;
        _lastClickTime = Time.RealNow;
        On = !_on;
    }

    void ShowValue()
    {
        _onLook?.Active = _on;
        _offLook?.Active = !_on;
    }
}

/// <summary>Toggles of which at most one is on.</summary>
public sealed class ToggleGroup : Component
{
    internal List<Toggle> Members { get; } = [];

    internal void SwitchOthersOff(Toggle on)
    {
        foreach (var other in Members.ToArray())
            if (other != on) other.On = false;
    }
}
