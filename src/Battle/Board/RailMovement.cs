namespace Ostra.InGame;

/// <summary>The movement of the rails at the end of a turn.</summary>
static class RailMovement
{
    /// <summary>
    /// Carries the pieces on rails one cell on. What leaves the end of a line comes in again at its start; returns whether any piece has.
    /// </summary>
    public static bool MoveRails(ObservableList<PieceModel> pieces, ObservableList<IGimmickModel> gimmicks)
    {
        var rails = gimmicks.OfType<RailGimmickModel>().ToList();
        var grid = new BoardGrid(pieces);
        var steps = new FallSteps();
        foreach (var rail in rails)
            if (grid[rail.X, rail.Y] is { } piece) Carry(steps, piece, FallDirection.Vertical, CellOf(rail) + OffsetOf(rail.RailType));
        steps.ApplyFallPaths();

        var hasReturned = false;
        foreach (var end in rails)
        {
            if (!end.IsEnd) continue;
            if (rails.Find(rail => rail.IsStart && rail.RailGroupId == end.RailGroupId) is not { } start) continue;
            if (grid[end.X, end.Y] is not { } leaving) continue;
            ReturnToStart(leaving, end, start, pieces);
            hasReturned = true;
        }
        return hasReturned;
    }

    /// <summary>Lets a piece leave at the end of its line, while a copy enters at the start.</summary>
    static void ReturnToStart(PieceModel leaving, RailGimmickModel end, RailGimmickModel start, ObservableList<PieceModel> pieces)
    {
        var entering = leaving.CreateCopy(leaving.Cell);
        entering.SetPosition(CellOf(start) - OffsetOf(start.RailType));
        leaving.SetPlaySpawn(false);
        leaving.SetState(PieceState.EffectDelete);
        pieces.Add(entering);

        var steps = new FallSteps();
        Carry(steps, leaving, FallDirection.SideWarpIn, CellOf(end));
        Carry(steps, entering, FallDirection.WarpOut, CellOf(start));
        steps.ApplyFallPaths();
        entering.SetPlaySpawn(true);
    }

    static void Carry(FallSteps steps, PieceModel piece, FallDirection direction, BoardCell cell)
    {
        piece.SetPosition(cell);
        steps.Add(new(piece, direction, cell));
    }

    static BoardCell CellOf(RailGimmickModel rail) => new(rail.X, rail.Y);

    static BoardCell OffsetOf(RailType rail) => rail switch
    {
        RailType.Left => new(-1, 0),
        RailType.Right => new(1, 0),
        RailType.Up => new(0, -1),
        RailType.Down => new(0, 1),
        _ => default,
    };
}
