/*
 * Rearranges the movable pieces of a board without a move, and marks the pieces of the move that
 * the hint shows. The two halves hand over to each other by messages: a hint that finds no move
 * asks for a shuffle, and an unforced shuffle that finds a move asks for the hint. A shuffle only
 * permutes positions among the cells it collected, so blocked cells keep their content.
 */
using Shared.Extension;

namespace Ostra.InGame;

/// <summary>This part: shuffling a board that is stuck, and the hint.</summary>
public sealed partial class BoardModel
{
    const int MaxShuffleAttempts = 100;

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
        var cells = new List<BoardCell>();
        foreach (var piece in grid.Cells)
            if (piece is { CanMove: true, HasStatuses: false, Type: not PieceType.Fall } && !InGameConst.TrapPieceTypes.Contains(piece.Type))
                cells.Add(piece.Cell);

        // Without AvoidMatches, running out of attempts ends the game, since no arrangement with a
        // move was found.
        if (FindArrangement(grid, cells, message.AvoidMatches) is not { } arrangement)
        {
            if (!message.AvoidMatches) Publish(new GameOverMessage(GameEndReason.CantMove));
            return;
        }
        // The grid still maps the old cells to their pieces while positions change, so an earlier
        // step can't make a later one pick the wrong piece.
        for (var i = 0; i < cells.Count; i++) grid[cells[i]]!.SetPosition(arrangement[i]);

        if (message.IsInitial)
        {
            _initialShuffled.OnNext(cells);
            Publish(new SuggestMoveMessage(true, 0));
        }
        // The view moves the pieces and has the board checked again; the end of that turn opens the input.
        else _shuffled.OnNext(cells);
    }

    /// <summary>
    /// The result runs parallel to the cells: the piece at cells[i] goes to result[i]. For cells A,
    /// B, C and the result C, A, B, the piece at A moves to C. Null means that no attempt passed.
    /// </summary>
    List<BoardCell>? FindArrangement(BoardGrid grid, List<BoardCell> cells, bool avoidMatches)
    {
        for (var attempt = 0; attempt < MaxShuffleAttempts; attempt++)
        {
            var shuffled = new List<BoardCell>(cells).Shuffle();
            var arranged = new BoardGrid(grid);
            for (var i = 0; i < cells.Count; i++) arranged[shuffled[i]] = grid[cells[i]];
            if (avoidMatches && FindAllMatches(arranged, stopAtFirst: true).Count > 0) continue;
            if (FindMovablePiece(arranged) is not null) return shuffled;
        }
        return null;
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
        // EndTurn reads this phase right after its shuffle request, and ends the turn only if a
        // move was found.
        Phase = BoardPhase.SuggestPiece;
        var (from, to) = move.Swap;
        foreach (var piece in move.Pieces) piece?.SetSuggested(true, message.Delay, towards: AfterSwap(piece.Cell));
        Publish(new InputEnabledMessage(true));
        LetTouch();

        // For a swap of (2,3) and (3,3), the piece at (2,3) is pointed towards (3,3), while one at
        // (4,3) keeps its own cell.
        BoardCell AfterSwap(BoardCell cell)
        {
            if (cell == from) return to;
            return cell == to ? from : cell;
        }
    }

    void ClearSuggestions()
    {
        foreach (var piece in Pieces) piece.SetSuggested(false);
    }
}
