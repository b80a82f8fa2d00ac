/*
 * Settles the whole board in one loop on a grid built from the pieces, recording each movement as
 * a step for the animation. Each round lets pieces drop, sends them through warps, refills below
 * generators and, only if nothing warped, slides one piece aside. The grid and the positions of
 * the pieces are separate, so each movement must update both. The side from which slides are
 * searched carries over from one run to the next.
 */
namespace Ostra.InGame;

/// <summary>
/// A fall: pieces fall into gaps, pass through warps and slide aside, and new ones enter. The whole board settles at
/// once. Views then animate the steps, in the order that follows from <see cref="FallPathData.ConditionId"/>.
/// </summary>
sealed class BoardFall(ObservableList<PieceModel> pieces, ObservableList<IGimmickModel> gimmicks, PieceSupply supply)
{
    /// <summary>Whether the next piece to slide is looked for from the right. Alternates, so that pieces slide into gaps from both sides.</summary>
    bool _sideFallFromRight;

    public void Run(bool isAnimated)
    {
        var grid = new BoardGrid(pieces);
        var rules = new FallRules(grid, new(gimmicks));
        var steps = new FallSteps();
        // Ends after a round in which nothing warped, entered or slid and the second drop moved
        // nothing. A warp starts a new round at once, because the emptied entrance may let more
        // pieces drop before any has to slide.
        while (true)
        {
            steps.ChainInColumns(FallVertically(grid, rules));
            var warped = PassWarps(grid, isAnimated);
            steps.ChainToColumnEnds(warped);
            var entered = RefillFromGenerators(grid, rules);
            steps.ChainToColumnEnds(entered);
            if (warped.Count > 0) continue;

            var fallen = FallVertically(grid, rules);
            steps.ChainInColumns(fallen);
            var slid = FallSideways(grid, rules);
            if (slid is not null) steps.WaitForAll(slid.Value);
            if (fallen.Count == 0 && entered.Count == 0 && slid is null) break;
        }
        // The positions are final by now; what follows only prepares the paths to animate.
        if (!isAnimated) return;
        steps.WaitForLaterSteps();
        steps.ApplyFallPaths();
    }

    static List<FallStep> FallVertically(BoardGrid grid, FallRules rules)
    {
        var steps = new List<FallStep>();
        // Rows are scanned from the bottom, as y grows downwards. With a gap at y = 5 and pieces
        // at 3 and 4, the lower one moves to 5 first and the upper one then finds 4 free. From the
        // top, the upper one would still be blocked.
        for (var x = 0; x < BoardConstants.Columns; x++)
            for (var y = BoardConstants.Rows - 1; y >= 0; y--)
            {
                if (grid[x, y] is not { CanMove: true } piece) continue;
                var cell = rules.FindFallCell(new(x, y));
                if (cell.Y != y) steps.Add(Move(grid, piece, new(x, y), cell, FallDirection.Vertical));
            }
        return steps;
    }

    /// <summary>
    /// Clears the old cell before filling the new one and keeps the piece's position equal to its
    /// place in the grid.
    /// </summary>
    static FallStep Move(BoardGrid grid, PieceModel piece, BoardCell from, BoardCell to, FallDirection direction)
    {
        grid[from] = null;
        grid[to] = piece;
        piece.SetPosition(to);
        return new(piece, direction, to);
    }

    /// <summary>
    /// A warp takes two models: the original leaves at the entrance, and a copy joins the pieces at
    /// the exit. Each warp therefore adds two steps. An entrance is passed over while its exit is
    /// occupied or missing.
    /// </summary>
    List<FallStep> PassWarps(BoardGrid grid, bool isAnimated)
    {
        var steps = new List<FallStep>();
        for (var i = 0; i < gimmicks.Count; i++)
        {
            if (gimmicks[i] is not WarpGimmickModel { WarpType: WarpType.In, CanWarpFall: true } entrance) continue;
            if (grid[entrance.X, entrance.Y] is not { CanMove: true } piece || FindExit(entrance) is not { } exit) continue;
            if (grid[exit.X, exit.Y] is not null) continue;

            var copy = piece.CreateCopy(piece.Cell);
            entrance.CountWarpFall();
            steps.Add(Leave(grid, piece, new(entrance.X, entrance.Y), isAnimated));
            var cell = new BoardCell(exit.X, exit.Y);
            grid[cell] = copy;
            copy.SetPosition(cell);
            pieces.Add(copy);
            steps.Add(new(copy, FallDirection.WarpOut, cell));
        }
        return steps;
    }

    /// <summary>
    /// The leaving piece is positioned one cell below the entrance, but isn't entered in the grid
    /// there, so it blocks nothing. Emptying the entrance lets another piece follow in a later
    /// round.
    /// </summary>
    static FallStep Leave(BoardGrid grid, PieceModel piece, BoardCell entrance, bool isAnimated)
    {
        var below = entrance + new BoardCell(0, 1);
        piece.SetState(PieceState.EffectDelete);
        piece.SetPosition(below);
        grid[entrance] = null;
        // Otherwise, the view publishes this when the piece is out of sight.
        if (!isAnimated) EventBus.Instance.Publish(new PieceEffectDeleteFinishedMessage(piece));
        return new(piece, FallDirection.WarpIn, below);
    }

    /// <summary>
    /// The first exit with the same warp id wins.
    /// </summary>
    WarpGimmickModel? FindExit(WarpGimmickModel entrance)
    {
        foreach (var gimmick in gimmicks)
            if (gimmick is WarpGimmickModel { WarpType: WarpType.Out } exit && exit.WarpId == entrance.WarpId) return exit;
        return null;
    }

    List<FallStep> RefillFromGenerators(BoardGrid grid, FallRules rules)
    {
        var steps = new List<FallStep>();
        foreach (var (groupId, cells) in supply.Generators)
            foreach (var generator in cells)
            {
                if (grid[generator] is not null) continue;
                // Fills the column from the generator down to the lowest free cell. With the
                // generator at y = 0 and that cell at y = 3, the count is 4: the pieces for y = 0
                // to 3 start at y = -4 to -1, stacked above the generator in their final order.
                var count = rules.FindFallCell(generator).Y - generator.Y + 1;
                for (var i = 0; i < count; i++)
                {
                    var cell = generator + new BoardCell(0, i);
                    var piece = supply.GenerateEnteringPiece(cell - new BoardCell(0, count), generator, groupId);
                    pieces.Add(piece);
                    grid[cell] = piece;
                    piece.SetPosition(cell);
                    steps.Add(new(piece, FallDirection.Vertical, cell));
                }
            }
        return steps;
    }

    /// <summary>One piece at a time, so that everything above it settles before the next one slides.</summary>
    FallStep? FallSideways(BoardGrid grid, FallRules rules)
    {
        // The side flips with each call, even if no piece can slide.
        var fromRight = _sideFallFromRight;
        _sideFallFromRight = !fromRight;
        // The bottom row is left out, as a slide needs a row below. Upper rows come first.
        for (var y = 0; y < BoardConstants.Rows - 1; y++)
            for (var i = 0; i < BoardConstants.Columns; i++)
            {
                var from = new BoardCell(fromRight ? BoardConstants.Columns - 1 - i : i, y);
                if (grid[from] is not { CanMove: true } piece) continue;
                // The piece's own cell as the result means that it can't slide.
                var cell = rules.FindSideFallCell(from);
                if (cell != from) return Move(grid, piece, from, cell, FallDirection.Side);
            }
        return null;
    }
}
