namespace Ostra.InGame;

/// <summary>This part: what the player can do next. A board without a move is shuffled, and otherwise a hint shows one.</summary>
public sealed partial class BoardModel
{
    /// <summary>The first lesson, whose hint prefers the colour that its enemy wants.</summary>
    const int FirstTutorialStageId = 1001;

    /// <summary>The pieces that the player can touch in a lesson; null for all.</summary>
    IReadOnlyList<int>? _lessonPieceIds;

    void RegisterHint()
    {
        var bus = EventBus.Instance;
        bus.Register<ShuffleBoardMessage>(ShuffleBoard);
        bus.Register<SuggestMoveMessage>(ShowSuggestedMove);
        bus.Register<SetTutorialPiecesMessage>(m =>
        {
            _lessonPieceIds = m.PieceIds;
            MakeTouchable();
        });
        bus.Register<PlayerMovedMessage>(_ => _lessonPieceIds = null);
    }

    void ShuffleBoard(ShuffleBoardMessage message)
    {
        var grid = Snapshot();
        if (!message.Force && FindMovablePiece(grid) is not null)
        {
            Publish(new SuggestMoveMessage(true, 0));
            return;
        }

        Phase = BoardPhase.ShufflePiece;
        Publish(new InputEnabledMessage(false));
        var cells = BoardShuffle.FindCells(grid);
        if (BoardShuffle.FindArrangement(grid, cells, new(Gimmicks), message.AvoidMatches) is not { } arrangement)
        {
            if (!message.AvoidMatches) Publish(new GameOverMessage(GameEndReason.CantMove));
            return;
        }
        for (var i = 0; i < cells.Count; i++) grid[cells[i]]!.SetPosition(arrangement[i]);

        if (message.IsInitial)
        {
            _initialShuffled.OnNext(cells);
            Publish(new SuggestMoveMessage(true, 0));
        }
        // The view moves the pieces and has the board checked again; the end of that turn opens the input.
        else _shuffled.OnNext(cells);
    }

    void ShowSuggestedMove(SuggestMoveMessage message)
    {
        ClearSuggestions();
        if (!message.Enabled) return;
        if (FindSuggestedMove() is not { } move)
        {
            // After the player has bought moves, the board may be stuck: this hasn't been checked yet.
            Publish(new ShuffleBoardMessage(Force: false, AvoidMatches: false, IsInitial: false));
            return;
        }
        Phase = BoardPhase.SuggestPiece;
        var (from, to) = move.Swap;
        foreach (var piece in move.Pieces) piece?.SetSuggested(true, message.Delay, towards: AfterSwap(piece.Cell));
        Publish(new InputEnabledMessage(true));
        MakeTouchable();

        BoardCell AfterSwap(BoardCell cell)
        {
            if (cell == from) return to;
            return cell == to ? from : cell;
        }
    }

    /// <summary>Lets the player touch all pieces, or in a lesson only those of its move.</summary>
    void MakeTouchable()
    {
        foreach (var piece in Pieces)
            piece.SetTouchable(_lessonPieceIds is null || !piece.IsEmpty && _lessonPieceIds.Contains(piece.Id));
    }

    void ClearSuggestions()
    {
        foreach (var piece in Pieces) piece.SetSuggested(false);
    }
}
