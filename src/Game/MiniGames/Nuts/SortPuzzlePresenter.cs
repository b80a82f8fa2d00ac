using Ostra.Nuts.InGame.SortPuzzle;
using Ostra.Nuts.InGame.SortPuzzle.View;

namespace Ostra.Nuts.InGame;

/// <summary>
/// Plays one stage. Taps take effect at once, even while earlier nuts are
/// still flying: the model changes immediately, and the animations follow.
/// </summary>
public sealed partial class SortPuzzlePresenter : Component
{
    StagePositionView _view = null!;
    InGameUILayout _ui = null!;
    readonly Subject<Unit> _cleared = new();
    SortPuzzleState _state = null!;
    (PieceContainerView? Bolt, double Time) _tapped;
    bool _isCleared;

    /// <summary>Published once, when the stage is solved and every completed bolt has its cap.</summary>
    public Observable<Unit> Cleared => _cleared;
    public StagePositionView View => _view;
    public SortPuzzleState State => _state;

    /// <summary>Whether the game has begun. Before that, taps on bolts are ignored.</summary>
    public bool IsStarted { get; private set; }

    /// <summary>Whether nuts are still moving, a cap is being screwed on, or the stage is solved. The helping buttons ignore taps meanwhile.</summary>
    public bool IsBusy
    {
        get
        {
            if (_isCleared || _view.AllPieces.Any(piece => piece.IsMoving)) return true;
            return _view.AllContainers.Any(bolt => bolt is { IsActiveClearEffects: true, IsCompleteClearEffects: false });
        }
    }

    public void Setup(NutsInGameModel model, NutsStageData stage)
    {
        _state = new(stage, MiniGameConstants.GetInt("nuts_is_reset_add_container") != 0);
        _view.Setup(stage, _state);
        foreach (var bolt in _view.AllContainers) bolt.OnCelebrated.Subscribe(_ => CheckClear()).AddTo(this);
        InGameInputManager.I!.OnInputTouchPieceContainer.Where(bolt => IsStarted && !_isCleared && !IsDoubleClick(bolt))
            .Subscribe(OnContainerTapped).AddTo(this);
        BindHelpers(model);
    }

    public void SetGameStart() => IsStarted = true;

    public void OpenAllHiddenPieces()
    {
        foreach (var container in _state.ActiveContainers) container.RevealAll();
    }

    /// <summary>Whether this is the second click of a double click, which would put a lifted nut back, or lift the one just put there.</summary>
    bool IsDoubleClick(PieceContainerView bolt)
    {
        if (_tapped.Bolt == bolt && Time.RealNow - _tapped.Time < Input.DoubleClickSeconds) return true;
        _tapped = (bolt, Time.RealNow);
        return false;
    }

    void OnContainerTapped(PieceContainerView tapped)
    {
        if (!_state.HasSelection)
        {
            if (_state.PickTop(tapped.Model) is { } lifted) _view[lifted].QuenbyPickFromContainer(tapped);
            return;
        }
        var put = _state.PutSelected(tapped.Model);
        Fly(put);
        _ui.ShowStuck(_state.IsStuck);
        // If the tapped bolt doesn't accept the nut, its own top nut is lifted instead.
        if (!put.IsMove && put.Source != tapped.Model) OnContainerTapped(tapped);
    }

    void Fly(PutResult put)
    {
        var data = NutParameter.Now;
        var first = put.Target.Pieces.Count - put.Pieces.Count;
        foreach (var (i, piece) in put.Pieces.Index())
        {
            var delay = i == 0 ? 0 : data.QuenbyContinuousPieceMoveInterval + data.QuenbyContinuousOtherPieceMoveInterval * (i - 1);
            _view[piece].QuenbyPutToContainerDelayed(delay, _view[put.Source], _view[put.Target], first + i, isPickedPiece: i == 0);
        }
    }

    void CheckClear()
    {
        if (_isCleared || !_state.IsSolved) return;
        var completed = _state.ActiveContainers.Where(container => container.Pieces.Count > 0);
        if (completed.Any(container => !_view[container].IsCompleteClearEffects)) return;
        _isCleared = true;
        _cleared.OnNext(Unit.Default);
    }
}
