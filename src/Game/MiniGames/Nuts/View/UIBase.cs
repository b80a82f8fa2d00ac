namespace Ostra.Nuts.InGame.SortPuzzle.View;

/// <summary>Lies in front of the bolts and behind all controls. Taps that no control takes are meant for the bolts.</summary>
[Needs(typeof(Pointer))]
public sealed class UIBase : ZQSingletonComponent<UIBase>
{
    Pointer _pointer = null!;

    public Observable<PointerEvent> OnPointerDownEvent => _pointer.Down;
}
