namespace Ostra.Nuts.InGame.SortPuzzle.View;

/// <summary>Lies over the bench and below all controls: what none of them takes is meant for the bolts.</summary>
[Needs(typeof(Pointer))]
public sealed class UIBase : ZQSingletonComponent<UIBase>
{
    Pointer _pointer = null!;

    public Observable<PointerEvent> OnPointerDownEvent => _pointer.Down;
}
