using Ostra.Nuts.InGame.SortPuzzle;
using Ostra.Nuts.InGame.SortPuzzle.View;

namespace Ostra.Nuts.InGame;

/// <summary>
/// Plays one stage. Taps count at once, also while earlier nuts still fly: the rules have long decided, and what is seen follows.
/// </summary>
public sealed partial class SortPuzzlePresenter : Component
{
    StagePositionView _view = null!;
    InGameUILayout _ui = null!;
    readonly Subject<Unit> _cleared = new();
    SortPuzzleState _state = null!;
    bool _isCleared;

    /// <summary>Once: every bolt has celebrated.</summary>
    public Observable<Unit> Cleared => _cleared;
    public StagePositionView View => _view;
    public SortPuzzleState State => _state;

    /// <summary>Taps count.</summary>
    public bool IsStarted { get; private set; }

    /// <summary>Something is still flying or celebrating; helpers wait for it.</summary>
    public bool IsBusy =>
        _isCleared || _view.AllPieces.Any(piece => piece.IsMoving)
        || _view.AllContainers.Any(bolt => bolt is { IsActiveClearEffects: true, IsCompleteClearEffects: false });

    public void Setup(NutsInGameModel model, NutsStageData stage)
    {
        _state = new(stage, MiniGameConstants.GetInt("nuts_is_reset_add_container") != 0);
        _view.Setup(stage, _state);
        foreach (var bolt in _view.AllContainers) bolt.OnCelebrated.Subscribe(_ => CheckClear()).AddTo(this);
        InGameInputManager.I!.OnInputTouchPieceContainer.Where(_ => IsStarted && !_isCleared).Subscribe(OnContainerTapped).AddTo(this);
        BindHelpers(model);
    }

    public void SetGameStart() => IsStarted = true;

    public void OpenAllHiddenPieces()
    {
        foreach (var container in _state.ActiveContainers) container.RevealAll();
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
        // What doesn't take the nut gives its own.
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
        if (_isCleared || !_state.IsSolved
            || _state.ActiveContainers.Any(container => container.Pieces.Count > 0 && !_view[container].IsCompleteClearEffects)) return;
        _isCleared = true;
        _cleared.OnNext(Unit.Default);
    }
}
