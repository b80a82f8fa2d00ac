using Shared.Extension;

namespace Ostra.InGame;

/// <summary>Looks for an arrangement of a board's pieces in which the player can move.</summary>
static class BoardShuffle
{
    const int MaxShuffleAttempts = 100;

    /// <summary>Returns the cells whose pieces can change places.</summary>
    public static List<BoardCell> FindCells(BoardGrid grid)
    {
        var cells = new List<BoardCell>();
        foreach (var piece in grid.Cells)
        {
            if (piece is not { CanMove: true, HasStatuses: false, Type: not PieceType.Fall }) continue;
            if (!InGameConst.TrapPieceTypes.Contains(piece.Type)) cells.Add(piece.Cell);
        }
        return cells;
    }

    /// <summary>Returns the new cell of each piece, in the order of <paramref name="cells"/>; null if no arrangement was found.</summary>
    public static List<BoardCell>? FindArrangement(BoardGrid grid, List<BoardCell> cells, BarMap bars, bool avoidMatches)
    {
        for (var attempt = 0; attempt < MaxShuffleAttempts; attempt++)
        {
            var shuffled = new List<BoardCell>(cells).Shuffle();
            var arranged = new BoardGrid(grid);
            for (var i = 0; i < cells.Count; i++) arranged[shuffled[i]] = grid[cells[i]];
            if (avoidMatches && MatchFinder.FindMatches(bars, arranged, stopAtFirst: true).Count > 0) continue;
            if (new MoveSearch(arranged, bars).FindMoves().Any()) return shuffled;
        }
        return null;
    }
}
