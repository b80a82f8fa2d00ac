namespace Ostra.InGame.View;

/// <summary>This part waits for animations. The model computes everything at once, and goes on when the pieces have come to rest.</summary>
public sealed partial class PuzzleView
{
    /// <summary>Longer than any chain of cut-ins: only a piece that hangs can take so long.</summary>
    const float DefaultForceCancelSeconds = 30;

    /// <summary>Whether the board has stopped waiting for pieces that hang. With the next removal, it waits again.</summary>
    public static bool IsForceCancelled { get; private set; }
    public static float ForceCancelSeconds { get; private set; }

    static void Publish<T>(T message) => EventBus.Instance.Publish(message);

    static void SetupWaiting()
    {
        IsForceCancelled = false;
        ForceCancelSeconds = InGameParameter.Get("force_cancel_waiting_fall_piece_seconds", DefaultForceCancelSeconds, quiet: true);
    }

    async Task WaitForBoardSettledAsync(bool shouldCheckFall)
    {
        // Wait for a frame: the model is still running the method that raised the event, and would handle the messages below in the middle of it.
        await Wait.Frame(Node.Life);
        if (!Board.IsMoveBonusSkipped)
        {
            if (ForceCancelSeconds > 0)
            {
                IsForceCancelled = false;
                _forceCancelTimer.Start(ForceCancelSeconds, ForceCompleteWaiting);
            }
            Publish(new PuzzleLogStateMessage(InGameInterruptionState.WaitRemovePiece));
            while (IsWaitingForDelete()) await Wait.Frame(Node.Life);
        }
        // If the bonus was skipped meanwhile, pieces on their way out must still score before the stage is over.
        if (Board.IsMoveBonusSkipped) CompleteDeletions();
        // Broken chains and pipes must not hold anything any more, even if their animations were skipped.
        Publish(new RefreshGimmicksMessage());
        if (shouldCheckFall) Publish(new FallPiecesMessage());
        if (!Board.IsMoveBonusSkipped)
        {
            Publish(new PuzzleLogStateMessage(InGameInterruptionState.WaitLandingPiece));
            while (IsWaitingForLanding()) await Wait.Frame(Node.Life);
        }
        _forceCancelTimer.Stop();
        Publish(new PuzzleLogStateMessage(InGameInterruptionState.OnInGame));
        Publish(new CheckMatchMessage());
    }

    bool IsWaitingForDelete()
    {
        if (Board.IsMoveBonusSkipped || IsForceCancelled) return false;
        foreach (var view in _deletingPieceViews)
            if (!view.IsDeleted) return true;
        return false;
    }

    bool IsWaitingForLanding() => !Board.IsMoveBonusSkipped && !IsForceCancelled && _pieceViews.Exists(static view => view.IsMoving);

    void ForceCompleteWaiting()
    {
        var hanging = _pieceViews.Where(view => view.IsMoving || _deletingPieceViews.Contains(view));
        Log.Warning($"the board gave up waiting for its pieces {string.Join(", ", hanging.Select(view => $"{view.Piece.Type} {view.Piece.Cell}"))}", Node);
        CompleteDeletions();
        foreach (var view in _pieceViews)
        {
            view.ForceOnCompleteMove();
            view.Show(0, playEffect: false);
        }
        IsForceCancelled = true;
    }

    void CompleteDeletions()
    {
        foreach (var view in _deletingPieceViews.ToList()) view.ForceOnCompleteDelete();
        _deletingPieceViews.Clear();
    }

    void ShowAllPieces()
    {
        foreach (var view in _pieceViews) view.Show(0, playEffect: false);
    }

    /// <summary>The pieces go and come again in two waves from the upper left corner.</summary>
    async Task PlayShuffleSequence(IReadOnlyList<BoardCell> cells)
    {
        const float waveDuration = .5f, appearDuration = .8f;
        var latest = 0f;
        if (_pieceViews.Count > 0)
        {
            var positions = _pieceViews.ConvertAll(view => view.Place.LocalPosition.Flat());
            var corner = new Vector2(positions.Min(p => p.X), positions.Max(p => p.Y));
            var first = positions.MinBy(p => Vector2.DistanceSquared(p, corner));
            var span = MathF.Max(BoardSpace.Cell, Vector2.Distance(first, positions.MaxBy(p => Vector2.DistanceSquared(p, corner))));
            var diagonal = MathF.Sqrt(BoardConstants.Columns * BoardConstants.Columns + BoardConstants.Rows * BoardConstants.Rows);
            foreach (var view in _pieceViews)
            {
                var cell = view.Piece.Cell;
                if (!cells.Contains(cell)) continue;
                view.Hide(Vector2.Distance(first, view.Place.LocalPosition.Flat()) / span * waveDuration);
                var showDelay = MathF.Sqrt(cell.X * cell.X + cell.Y * cell.Y) / diagonal * waveDuration + waveDuration;
                view.Show(showDelay, playEffect: true);
                latest = MathF.Max(latest, showDelay);
            }
        }
        await Wait.Seconds(latest + appearDuration, Node.Life);
        Publish(new CheckMatchMessage());
    }
}
