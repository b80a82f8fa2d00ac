namespace Ostra.InGame;

/// <summary>
/// How paint spreads in a pass. A match that contains a painted cell, or an effect that passes
/// one, prepares unpainted cells: they are painted when the piece on them is removed.
/// </summary>
sealed class PaintSpread(BoardGrid grid, ObservableList<IGimmickModel> gimmicks)
{
    readonly PaintGimmickModel?[] _paint = new PaintGimmickModel?[BoardConstants.Columns * BoardConstants.Rows];
    bool _hasPaint;

    /// <summary>Reads at the start of a pass where paint can be.</summary>
    public void FindPaint()
    {
        if (_hasPaint) Array.Clear(_paint);
        _hasPaint = false;
        foreach (var gimmick in gimmicks)
        {
            if (gimmick is not PaintGimmickModel paint) continue;
            _paint[paint.X * BoardConstants.Rows + paint.Y] = paint;
            _hasPaint = true;
        }
    }

    public PaintGimmickModel? At(BoardCell cell) =>
        _hasPaint && BoardConstants.IsInside(cell) ? _paint[cell.X * BoardConstants.Rows + cell.Y] : null;

    bool IsPainted(BoardCell cell) => At(cell) is { IsSpawn: true };

    public void SpreadPaintOverMatch(MatchRecord match)
    {
        if (!_hasPaint || !match.Pieces.Any(piece => IsPainted(piece!.Cell))) return;
        foreach (var piece in match.Pieces)
            if (At(piece!.Cell) is { IsSpawn: false } paint) paint.SetCanSpawn(true);
    }

    public void ApplyEffectToPaint(PieceModel piece)
    {
        if (!_hasPaint) return;
        var cell = piece.Cell;
        var isOnPaint = IsPainted(cell);
        switch (piece.Type)
        {
            // Along a line, paint travels on from the first painted cell.
            case PieceType.KickVertical:
                SpreadPaintInColumn(cell, false);
                break;
            case PieceType.KickHorizontal:
                SpreadPaintInRow(cell, false);
                break;
            case PieceType.KickKick:
                SpreadPaintInColumn(cell, false);
                SpreadPaintInRow(cell, false);
                break;
            case PieceType.PunchKick:
                var carrying = isOnPaint || IsPainted(piece.PreviousCell);
                SpreadPaintAround(cell, carrying);
                foreach (var center in (ReadOnlySpan<BoardCell>)[cell, cell + new BoardCell(1, 1), cell - new BoardCell(1, 1)])
                {
                    SpreadPaintInColumn(center, carrying);
                    SpreadPaintInRow(center, carrying);
                }
                break;
            // All other effects paint the cells of their targets, but only if they start from a painted cell.
            case PieceType.FireFire when isOnPaint || IsPainted(piece.PreviousCell):
            case not PieceType.FireFire when isOnPaint:
                var isCarrying = true;
                foreach (var target in piece.Targets) PaintStep(ref isCarrying, target.Cell);
                break;
        }
    }

    /// <summary>Carries the paint over one cell. Returns false if a trap or chain there stops it, because it takes more than one hit.</summary>
    bool PaintStep(ref bool isCarrying, BoardCell cell)
    {
        if (!BoardConstants.IsInside(cell) || grid[cell] is not { } piece) return true;
        if (InGameConst.TrapPieceTypes.Contains(piece.Type) && piece is IStrengthPieceModel { CurrentStrength: > 1 }) return false;

        var unpainted = At(cell) is { IsSpawn: false } paint ? paint : null;
        if (piece.HasStatuses && piece.Statuses.OfType<ChainStatusModel>().FirstOrDefault() is { } chain)
        {
            if (chain.CurrentStrength > 1) return false;
            if (isCarrying && unpainted is not null)
            {
                unpainted.SetCanSpawn(true);
                unpainted.TryDelete(piece, false);
                unpainted.OnPieceDeleted(piece);
            }
        }
        if (isCarrying) unpainted?.SetCanSpawn(true);
        else isCarrying = IsPainted(cell);
        return true;
    }

    void SpreadPaintInRow(BoardCell start, bool carrying)
    {
        SpreadPaintAlong(start, new(1, 0), carrying);
        SpreadPaintAlong(start, new(-1, 0), carrying);
    }

    void SpreadPaintInColumn(BoardCell start, bool carrying)
    {
        SpreadPaintAlong(start, new(0, 1), carrying);
        SpreadPaintAlong(start, new(0, -1), carrying);
    }

    /// <summary>The start may lie beside the board: the way then begins at its edge.</summary>
    void SpreadPaintAlong(BoardCell start, BoardCell step, bool isCarrying)
    {
        var bars = new BarMap(gimmicks);
        var cell = start;
        for (var i = 0; i <= BoardConstants.Columns; i++, cell += step)
            if (!bars.HasFrameBetween(cell - step, cell) && !PaintStep(ref isCarrying, cell)) return;
    }

    void SpreadPaintAround(BoardCell center, bool isCarrying)
    {
        PaintStep(ref isCarrying, center);
        for (var y = center.Y - 1; y <= center.Y + 1; y++)
            for (var x = center.X - 1; x <= center.X + 1; x++)
                PaintStep(ref isCarrying, new(x, y));
    }
}
