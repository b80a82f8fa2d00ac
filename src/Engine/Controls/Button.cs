namespace Engine;

/// <summary>
/// Something to tap. Not interactable it is grey and deaf; disabled it is deaf with the same look. It takes the tap in
/// either case, so that nothing below gets it.
/// </summary>
public sealed class Button : Control, IPointerTarget
{
    Subject<Unit>? _clicked;
    bool _suppressed;

    public Observable<Unit> Clicked => _clicked ??= new Subject<Unit>().AddTo(this);

    /// <summary>No click follows for the present press: a long press has used it.</summary>
    public void SuppressClick() => _suppressed = true;

    /// <summary>As if the player had tapped it.</summary>
    public void Click()
    {
        if (Enabled && IsInteractable) _clicked?.OnNext(Unit.Default);
    }

    bool IPointerTarget.Listens(PointerKind kind) => kind is PointerKind.Down or PointerKind.Up or PointerKind.Click;

    void IPointerTarget.Take(PointerEvent e)
    {
        switch (e.Kind)
        {
            case PointerKind.Down:
                _suppressed = false;
                IsPressed = Enabled && IsInteractable;
                TellPress(true);
                break;
            case PointerKind.Up:
                IsPressed = false;
                TellPress(false);
                break;
            case PointerKind.Click when !_suppressed:
                Click();
                break;
        }
    }
}
