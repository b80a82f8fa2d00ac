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

        var start = _random.Next(64 * 4);
        for (var i = 0; i < 64 * 4; i++)
        {
            var at = (start + i * 37) % (64 * 4);
            var cell = new BoardCell(at / 4 % 8, at / 32);
            var direction = (SwipeDirection)(at % 4);
            if (grid[cell] is { CanMove: true } && board.IsMatchingSwap(cell, cell + direction.ToOffset(), grid)) return new(cell, direction);
        }
        throw new InvalidOperationException("the player may move, but no move is left");
    }
}
