namespace Ostra.InGame;

/// <summary>
/// Tries swaps on a board. If it has no matches yet, a new one must contain one of the two
/// swapped cells, so for most swaps it is enough to check the lines through these.
/// </summary>
public readonly struct MoveSearch(BoardGrid grid, BarMap bars)
{
    readonly bool _hasMatch = MatchFinder.FindMatches(bars, grid, stopAtFirst: true).Count > 0;

    /// <summary>Every piece with each cell that it can be moved to for a match.</summary>
    public IEnumerable<(PieceModel Piece, BoardCell Target)> FindMoves()
    {
        for (var i = 0; i < grid.Cells.Length; i++)
        {
            if (grid.Cells[i] is not { CanMove: true } piece) continue;
            foreach (var offset in InGameConst.NeighbourOffsets)
                if (IsMatching(piece.Cell, piece.Cell + offset)) yield return (piece, piece.Cell + offset);
        }
    }

    /// <summary>Whether swapping two cells is a move that counts.</summary>
    public bool IsMatching(BoardCell from, BoardCell to)
    {
        if (!SwapRules.CanSwap(from, to, grid, bars)) return false;
        if (SwapRules.FireSwap(grid[from], grid[to], simulate: true) is not null || _hasMatch) return true;
        if (grid[from]?.Color == grid[to]?.Color) return false;
        grid.Swap(from, to);
        var isMatching = MatchFinder.HasMatchOnLinesOf(from, bars, grid) || MatchFinder.HasMatchOnLinesOf(to, bars, grid);
        grid.Swap(from, to);
        return isMatching;
    }
}
