namespace Engine;

/// <summary>
/// A button. If it isn't interactable it is greyed out; if it isn't enabled it looks
/// as usual. Either way it ignores taps, but keeps them from whatever is behind it.
/// </summary>
public sealed class Button : Control, IPointerTarget
{
    Subject<Unit>? _clicked;
    bool _suppressed;

    public Observable<Unit> Clicked => _clicked ??= new Subject<Unit>().AddTo(this);

    /// <summary>Prevents the click that would follow the current press, because a long press has already been handled.</summary>
    public void SuppressClick() => _suppressed = true;

    /// <summary>Acts as if the player had tapped the button.</summary>
    public void Click()
    {
        if (Enabled && IsInteractable) _clicked?.OnNext(Unit.Default);
    }

    bool IPointerTarget.Listens(PointerKind kind) => kind is PointerKind.Down or PointerKind.Up or PointerKind.Click;

    void IPointerTarget.Handle(PointerEvent e)
    {
        switch (e.Kind)
        {
            case PointerKind.Down:
                _suppressed = false;
                IsPressed = Enabled && IsInteractable;
                ReportPress(true);
                break;
            case PointerKind.Up:
                IsPressed = false;
                ReportPress(false);
                break;
            case PointerKind.Click when !_suppressed:
                Click();
                break;
        }
    }
}
