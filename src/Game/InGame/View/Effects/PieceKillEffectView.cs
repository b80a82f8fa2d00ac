namespace Ostra.InGame.View;

/// <summary>The burst of a piece. Its clip signals when there is room for the pieces above.</summary>
public sealed class PieceKillEffectView : PieceEffectView
{
    [States("Kill")]
    ClipPlayer _animation = null!;
    readonly Subject<Unit> _onStartFallUpperPiece = new();

    /// <summary>Emits a second time at the end of the clip. Only the first time counts.</summary>
    public Observable<Unit> OnStartFallUpperPiece => _onStartFallUpperPiece;

    public void Setup(Vector3 localPosition) => Place.LocalPosition = localPosition;
    public void SetupWorldPosition(Vector3 worldPosition) => Place.Position = worldPosition;

    public async Task Play()
    {
        await _animation.PlayAsTask("Kill", Node.Life);
        _onStartFallUpperPiece.OnNext(Unit.Default);
        Node.Destroy();
    }

    /// <summary>The clip calls it.</summary>
    public void StartFallUpperPieceAnimationEventKey() => _onStartFallUpperPiece.OnNext(Unit.Default);

    public bool HasAnimationEventKey() => _animation["Kill"] is { Events.Count: > 0 };
}
