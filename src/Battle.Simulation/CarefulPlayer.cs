namespace Ostra.InGame.Simulation;

/// <summary>
/// Plays as people do: taps a skill piece if there is one, or else makes the match that clears
/// most of what the enemies want. It overlooks some matches, and thinks only one move ahead.
/// </summary>
/// <param name="attention">The fraction of the possible matches that it sees.</param>
public sealed class CarefulPlayer(int seed, double attention = 1)
{
    static readonly SwipeDirection[] Directions = Enum.GetValues<SwipeDirection>();

    readonly Random _random = new(seed);
    readonly HashSet<BoardCell> _hit = [], _beside = [];

    public Move Choose(BoardModel board)
    {
        var grid = board.Snapshot();
        foreach (var piece in grid.Cells)
            if (piece is { Type: PieceType.CharaSkill, CanMove: true }) return new(piece.Cell, null);

        var wanted = board.Targets.Where(target => target.Remaining.CurrentValue > 0).ToList();
        var best = default(Move);
        var bestValue = -1;
        foreach (var piece in grid.Cells)
        {
            if (piece is not { CanMove: true }) continue;
            foreach (var direction in Directions)
            {
                var from = piece.Cell;
                var to = piece.Cell + direction.ToOffset();
                if (!BoardConstants.IsInside(to) || !board.IsMatchingSwap(from, to, grid)) continue;
                var value = _random.NextDouble() < attention ? ValueOf(board, grid, from, to, wanted) : 0;
                if (value > bestValue)
                {
                    best = new(from, direction);
                    bestValue = value;
                }
            }
        }
        return bestValue >= 0 ? best : throw new InvalidOperationException("the player may move, but no move is left");
    }

    /// <summary>Returns how good a swap is. Targets are worth most, then special pieces, then cells that are cleared.</summary>
    int ValueOf(BoardModel board, BoardGrid grid, BoardCell from, BoardCell to, List<StageTargetModel> wanted)
    {
        var value = 1;
        _hit.Clear();
        _beside.Clear();
        foreach (var match in board.EvaluateSwap(from, to, grid, simulate: true, stopAtFirst: false))
        {
            value += match.Shape switch { MatchShape.Fire => 12, MatchShape.Punch => 8, MatchShape.KickHorizontal or MatchShape.KickVertical => 6, _ => 0 };
            foreach (var piece in match.Pieces)
            {
                if (piece is null) continue;
                var cell = AfterSwap(piece.Cell);
                _hit.Add(cell);
                foreach (var offset in InGameConst.NeighbourOffsets) _beside.Add(cell + offset);
                if (!piece.IsSpecial) continue;
                foreach (var reached in piece.GetEffectCells()) _hit.Add(reached + (cell - piece.Cell));
            }
        }
        value += _hit.Count;
        foreach (var target in wanted)
            value += (target.Type == PieceType.TrapSmoke ? 12 : 4) * Math.Min(target.Remaining.CurrentValue, CountFor(target, board, grid));
        return value;

        BoardCell AfterSwap(BoardCell cell)
        {
            if (cell == from) return to;
            return cell == to ? from : cell;
        }
    }

    /// <summary>Counts what the swap would remove for a target.</summary>
    int CountFor(StageTargetModel target, BoardModel board, BoardGrid grid)
    {
        if (target.GimmickType != GimmickType.None)
            return board.Gimmicks.Count(gimmick => gimmick.Type == target.GimmickType && _hit.Contains(new(gimmick.X, gimmick.Y)));
        var isTrap = InGameConst.TrapPieceTypes.Contains(target.Type);
        var count = 0;
        foreach (var piece in grid.Cells)
        {
            // A falling piece moves down by each cell that is cleared below it.
            if (target.Type == PieceType.Fall && piece?.Type == PieceType.Fall)
                count += _hit.Count(cell => cell.X == piece.Cell.X && cell.Y > piece.Cell.Y);
            if (piece is null) continue;
            var isHit = _hit.Contains(piece.Cell) || isTrap && _beside.Contains(piece.Cell);
            if (isHit && IsWanted(piece, target)) count++;
        }
        return count;
    }

    static bool IsWanted(PieceModel piece, StageTargetModel target)
    {
        if (target.PieceStatusType != PieceStatusType.None) return piece.HasStatuses;
        if (target.Color != PieceColor.None && piece.Color != target.Color) return false;
        return target.Type is PieceType.None or PieceType.Normal || piece.Type == target.Type;
    }
}
