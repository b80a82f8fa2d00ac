namespace Ostra.InGame.Simulation;

/// <summary>Makes random valid moves. It has its own random generator, so that it doesn't influence the battle's.</summary>
public sealed class RandomPlayer(int seed)
{
    readonly Random _random = new(seed);

    public Move Choose(BoardModel board)
    {
        var grid = board.Snapshot();
        if (_random.Next(4) == 0)
            foreach (var piece in grid.Cells)
                if (piece is { Type: PieceType.CharaSkill, CanMove: true }) return new(piece.Cell, null);

        // Tries every swap once, in an order that looks random: the stride and the number of swaps have no common factor.
        const int directions = 4, swaps = BoardConstants.Columns * BoardConstants.Rows * directions, stride = 37;
        var start = _random.Next(swaps);
        for (var i = 0; i < swaps; i++)
        {
            var swap = (start + i * stride) % swaps;
            var (row, column) = Math.DivRem(swap / directions, BoardConstants.Columns);
            var cell = new BoardCell(column, row);
            var direction = (SwipeDirection)(swap % directions);
            if (grid[cell] is { CanMove: true } && board.IsMatchingSwap(cell, cell + direction.ToOffset(), grid)) return new(cell, direction);
        }
        throw new InvalidOperationException("the player may move, but no move is left");
    }
}
