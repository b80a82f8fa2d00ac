/*
 * Starts when the clear text has finished: PlayMoveBonusAsync shows the bonus if there is one, and
 * ends it in the model in either case. ShowBonusAsync walks through the steps that the model has
 * drawn; a step whose piece has a view hits when its shot arrives, the others hit directly. The
 * skip button sets _skipped, which the loop and LandShotsAsync check to leave out further shots
 * and waits.
 */
using Ostra.InGame.View.Piece;
using Shared.Audio;

namespace Ostra.InGame.View;

/// <summary>
/// Shows the bonus for the moves that are left: shots from the counter turn pieces into special ones, and each move scores. A tap skips it.
/// </summary>
public sealed class MoveBonusView : SimpleViewBase
{
    const float ShotInterval = .3f, PauseAfterShots = .5f, CountInterval = .05f, BonusSpeed = 3;

    Node _effects = null!, _moveCountViewTransform = null!;
    PuzzleView _puzzleView = null!;
    FocusShade _focusBackGround = null!;
    CommonButton? _skipButton;
    bool _skipped;

    static BoardModel Board => BoardModel.Instance;

    public override void Setup()
    {
        Board.ClearTextFinished.Subscribe(_ => Node.Run(PlayMoveBonusAsync)).AddTo(this);
        Board.FinalScore.Take(1).Subscribe(_ =>
        {
            Publish(new GameSpeedMessage());
            if (_skipButton is not null) _skipButton.Node.Active = false;
        }).AddTo(this);
    }

    static void Publish<T>(T message) => EventBus.Instance.Publish(message);

    async Task PlayMoveBonusAsync()
    {
        // With no moves left, matching pieces on the board are still enough for a bonus.
        var hasBonus = Board.RemainingMoves.Value > 0
            || Board.PickPieces(-1, InGameConst.PieceColors, InGameConst.MoveBonusPieceTypes, withoutStatuses: true).Count > 0;
        if (hasBonus) await ShowBonusAsync();
        Board.EndMoveBonus();
    }

    async Task ShowBonusAsync()
    {
        ShowSkipButton();
        var steps = Board.DrawMoveBonus();
        BattleSound.Play("SE", SoundCatalogue.Se.Bonus);
        if (ResourceLoader.LoadTemplate(InGameResourcePaths.MoveBonusView)?.Create<ClipPlayer>(_effects) is { } cutIn)
        {
            await cutIn.PlayAsTask("Show", Node.Life);
            cutIn.Node.Destroy();
        }
        // A tap during the cut-in has already skipped the bonus, so the speed must not go up after
        // it.
        if (!_skipped) Publish(new GameSpeedMessage(BonusSpeed));
        Publish(new HighlightPiecesMessage(true, (IReadOnlyList<int>)[]));
        _focusBackGround.Show(true);

        var flying = new List<MoveBonusStep>();
        foreach (var step in steps)
        {
            // Each hit draws a random number. After a skip, the shots that are still flying hit first, so that the score stays the same.
            if (_skipped || step.Piece is null) await LandShotsAsync();
            // After a skip nothing more is shot: the remaining steps hit within this loop, in
            // their order and without waits.
            var target = _skipped ? null : FindView(step.Piece);
            if (target is null) step.Hit();
            else
            {
                // Must come before Shoot, which calls back immediately if it has no template; the
                // callback only counts steps that are in the list.
                flying.Add(step);
                Shoot(target.Place.Position, target.Piece.Color, () =>
                {
                    // A shot can arrive after LandShotsAsync has hit for it and cleared the list.
                    // Remove then returns false, so the step doesn't count twice.
                    if (flying.Remove(step)) step.Hit();
                });
            }
            step.Spend();
            if (!_skipped) await Wait.Seconds(step.Piece is null ? CountInterval : ShotInterval, Node.Life);
        }
        // The last shots must land before the shade lifts and the caller ends the bonus.
        await LandShotsAsync();
        _focusBackGround.Show(false);

        async Task LandShotsAsync()
        {
            if (flying.Count == 0) return;
            // A skip ends the wait early and leaves the unfinished steps in the list for the loop
            // below.
            await Wait.Until(() => _skipped || flying.Count == 0, Node.Life);
            // Skipped shots count as well.
            foreach (var step in flying) step.Hit();
            flying.Clear();
            if (!_skipped) await Wait.Seconds(PauseAfterShots, Node.Life);
        }
    }

    PieceView? FindView(PieceModel? piece) =>
        piece is null ? null : _puzzleView.PieceViews.FirstOrDefault(view => view.PieceId == piece.Id);

    void Shoot(Vector3 target, PieceColor color, Action onArrive)
    {
        // The counter lies in the UI but the target on the board, so the origin has to be
        // converted.
        var origin = _puzzleView.UiToBoardWorldPosition(_moveCountViewTransform.Place.Position);
        if (ResourceLoader.LoadTemplate(InGameResourcePaths.MoveBonusShot)?.Create<MoveEffectView>(_puzzleView.Node) is not { } shot)
        {
            onArrive();
            return;
        }
        shot.Node.SetLayer("PuzzleAppeal");
        shot.Setup(origin, color);
        shot.PlayWorldPosition(origin, target, onArrive);
    }

    void ShowSkipButton()
    {
        if (ResourceLoader.LoadTemplate(InGameResourcePaths.MoveBonusSkipText)?.Create<CommonButton>(_effects) is not { } button) return;
        _skipButton = button;
        button.SetSeEnabled(false);
        button.OnClickOnce.Subscribe(_ =>
        {
            BattleSound.Play("SE", SoundCatalogue.Se.Collect);
            _skipped = true;
            Publish(new SkipMoveBonusMessage());
            button.Node.Active = false;
        }).AddTo(this);
    }
}
