namespace Ostra.Nuts.InGame.SortPuzzle.View;

/// <summary>Finds the bolt that is tapped.</summary>
public sealed class InGameInputManager : ZQSingletonComponent<InGameInputManager>
{
    readonly Subject<PieceContainerView> _touched = new();

    public Observable<PieceContainerView> OnInputTouchPieceContainer => _touched;

    public void TouchPieceContainer(PieceContainerView container) => _touched.OnNext(container);

    protected override void OnStart() => UIBase.I!.OnPointerDownEvent.Subscribe(down =>
        Input.Hits(down.Position).Select(node => node.Above<ITouchable>()).FirstOrDefault(target => target is not null)?.OnTouch()).AddTo(this);
}
