/*
 * Passes a pointer press to the first touchable thing under it. A bolt answers by calling
 * TouchPieceContainer, which publishes it to the subscribers of OnInputTouchPieceContainer.
 */
namespace Ostra.Nuts.InGame.SortPuzzle.View;

/// <summary>Finds the bolt that is tapped.</summary>
public sealed class InGameInputManager : ZQSingletonComponent<InGameInputManager>
{
    readonly Subject<PieceContainerView> _touched = new();

    public Observable<PieceContainerView> OnInputTouchPieceContainer => _touched;

    public void TouchPieceContainer(PieceContainerView container) => _touched.OnNext(container);

    protected override void OnStart() => UIBase.I!.OnPointerDownEvent.Subscribe(down => Touch(down.Position)).AddTo(this);

    static void Touch(Vector2 at)
    {
        // OfType also drops the nulls of nodes without a touchable.
        var targets = Input.NodesAt(at).Select(node => node.Above<ITouchable>()).OfType<ITouchable>();
        targets.FirstOrDefault()?.OnTouch();
    }
}
