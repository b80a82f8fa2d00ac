namespace Ostra.InGame.View;

/// <summary>The effect of a skill over the cells that it reaches. Its clip signals when their pieces may go.</summary>
public sealed class CharaSkillPieceEffectView : EffectView
{
    readonly Subject<Unit> _onStartPieceDelete = new();

    public Observable<Unit> OnStartPieceDelete => _onStartPieceDelete;

    /// <summary>The "Show" clip calls it.</summary>
    public void StartPieceDelete() => _onStartPieceDelete.OnNext(Unit.Default);

    public bool HasStartPieceDeleteAnimationEventKey() =>
        _anim[ClipName]?.Events.Any(static call => call.Method == nameof(StartPieceDelete)) == true;
}
