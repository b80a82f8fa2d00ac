namespace Ostra.InGame;

/// <summary>Where a piece may fall. Pipes and steel frames hold it; holes and pieces stop it.</summary>
public readonly ref struct FallRules(BoardGrid grid, BarMap bars)
{
    readonly BoardGrid _grid = grid;
    readonly BarMap _bars = bars;

    /// <summary>Where a piece comes to rest straight below this cell.</summary>
    public BoardCell FindFallCell(BoardCell cell)
    {
        var (x, y) = cell;
        while (y + 1 < BoardConstants.Rows && !_bars.HasBarBelow(x, y) && _grid[x, y + 1] is null) y++;
        return new(x, y);
    }

    /// <summary>One row down and one column aside, to the right before the left; the cell itself when neither is free.</summary>
    public BoardCell FindSideFallCell(BoardCell cell)
    {
        if (CanFallAside(cell.X, cell.Y, 1)) return new(cell.X + 1, cell.Y + 1);
        if (CanFallAside(cell.X, cell.Y, -1)) return new(cell.X - 1, cell.Y + 1);
        return cell;
    }

    bool CanFallAside(int x, int y, int side)
    {
        if (!BoardConstants.IsInside(x + side, y + 1) || _grid[x + side, y + 1] is not null) return false;
        return !IsSideBlockedByPipe(x, y, side) && !IsSideBlockedBySteelFrame(x, y, side);
    }

    /// <summary>Whether pipes bar both ways round the corner: over the side cell, and over the cell below.</summary>
    bool IsSideBlockedByPipe(int x, int y, int side)
    {
        var edge = side > 0 ? x : x - 1;
        var isWayBesideBarred = _bars.HasPipeRight(edge, y) || _bars.HasPipeBelow(x + side, y);
        var isWayBelowBarred = _bars.HasPipeBelow(x, y) || _bars.HasPipeRight(edge, y + 1);
        return isWayBesideBarred && isWayBelowBarred;
    }

    /// <summary>Whether steel frames bar both ways round the corner. If one of the ways leads over a hole, a single frame is enough.</summary>
    bool IsSideBlockedBySteelFrame(int x, int y, int side)
    {
        var edge = side > 0 ? x : x - 1;
        var isWayBesideBarred = _bars.HasFrameRight(edge, y) || _bars.HasFrameBelow(x + side, y);
        var isWayBelowBarred = _bars.HasFrameBelow(x, y) || _bars.HasFrameRight(edge, y + 1);
        var isAtHole = _grid[x + side, y] is { IsEmpty: true } || _grid[x, y + 1] is { IsEmpty: true };
        return isAtHole ? isWayBesideBarred || isWayBelowBarred : isWayBesideBarred && isWayBelowBarred;
    }
}
