namespace Ostra.InGame;

/// <summary>
/// This part: pieces fall into gaps, pass through warps and slide aside, and new ones enter. <see cref="ResolveFalls"/> settles
/// the whole board at once. Views then animate the steps, in the order that follows from <see cref="FallPathData.ConditionId"/>.
/// </summary>
public sealed partial class BoardModel
{
    /// <summary>Whether the next piece to slide is looked for from the right. Alternates, so that pieces slide into gaps from both sides.</summary>
    bool _sideFallFromRight;

    void ResolveFalls()
    {
        var grid = Snapshot();
        var rules = new FallRules(grid, new(Gimmicks));
        var settle = new FallSettle();
        while (true)
        {
            settle.ChainInColumns(FallVertically(grid, rules));
            var warped = PassWarps(grid);
            settle.ChainToColumnEnds(warped);
            var entered = RefillFromGenerators(grid, rules);
            settle.ChainToColumnEnds(entered);
            if (warped.Count > 0) continue;

            var fallen = FallVertically(grid, rules);
            settle.ChainInColumns(fallen);
            var slid = FallSideways(grid, rules);
            if (slid is not null) settle.WaitForAll(slid.Value);
            if (fallen.Count == 0 && entered.Count == 0 && slid is null) break;
        }
        if (IsMoveBonusSkipped) return;
        settle.WaitForLaterSteps();
        settle.Publish();
    }

    static List<FallStep> FallVertically(BoardGrid grid, FallRules rules)
    {
        var steps = new List<FallStep>();
        for (var x = 0; x < BoardConstants.Columns; x++)
            for (var y = BoardConstants.Rows - 1; y >= 0; y--)
            {
                if (grid[x, y] is not { CanMove: true } piece) continue;
                var cell = rules.FindFallCell(new(x, y));
                if (cell.Y != y) steps.Add(Move(grid, piece, new(x, y), cell, FallDirection.Vertical));
            }
        return steps;
    }

    static FallStep Move(BoardGrid grid, PieceModel piece, BoardCell from, BoardCell to, FallDirection direction)
    {
        grid[from] = null;
        grid[to] = piece;
        piece.SetPosition(to);
        return new(piece, direction, to);
    }

    List<FallStep> PassWarps(BoardGrid grid)
    {
        var steps = new List<FallStep>();
        for (var i = 0; i < Gimmicks.Count; i++)
        {
            if (Gimmicks[i] is not WarpGimmickModel { WarpType: WarpType.In, CanWarpFall: true } entrance) continue;
            if (grid[entrance.X, entrance.Y] is not { CanMove: true } piece || FindExit(entrance) is not { } exit) continue;
            if (grid[exit.X, exit.Y] is not null) continue;

            var copy = piece.CreateCopy(piece.Cell);
            entrance.CountWarpFall();
            steps.Add(Leave(grid, piece, new(entrance.X, entrance.Y)));
            var cell = new BoardCell(exit.X, exit.Y);
            grid[cell] = copy;
            copy.SetPosition(cell);
            Pieces.Add(copy);
            steps.Add(new(copy, FallDirection.WarpOut, cell));
        }
        return steps;
    }

    FallStep Leave(BoardGrid grid, PieceModel piece, BoardCell entrance)
    {
        var below = entrance + new BoardCell(0, 1);
        piece.SetState(PieceState.EffectDelete);
        piece.SetPosition(below);
        grid[entrance] = null;
        if (IsMoveBonusSkipped) Publish(new PieceEffectDeleteFinishedMessage(piece));
        return new(piece, FallDirection.WarpIn, below);
    }

    WarpGimmickModel? FindExit(WarpGimmickModel entrance)
    {
        foreach (var gimmick in Gimmicks)
            if (gimmick is WarpGimmickModel { WarpType: WarpType.Out } exit && exit.WarpId == entrance.WarpId) return exit;
        return null;
    }

    List<FallStep> RefillFromGenerators(BoardGrid grid, FallRules rules)
    {
        var steps = new List<FallStep>();
        foreach (var (groupId, cells) in _generators)
            foreach (var generator in cells)
            {
                if (grid[generator] is not null) continue;
                var count = rules.FindFallCell(generator).Y - generator.Y + 1;
                for (var i = 0; i < count; i++)
                {
                    var cell = generator + new BoardCell(0, i);
                    var piece = GenerateEnteringPiece(cell - new BoardCell(0, count), generator, groupId);
                    Pieces.Add(piece);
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
        var fromRight = _sideFallFromRight;
        _sideFallFromRight = !fromRight;
        for (var y = 0; y < BoardConstants.Rows - 1; y++)
            for (var i = 0; i < BoardConstants.Columns; i++)
            {
                var from = new BoardCell(fromRight ? BoardConstants.Columns - 1 - i : i, y);
                if (grid[from] is not { CanMove: true } piece) continue;
                var cell = rules.FindSideFallCell(from);
                if (cell != from) return Move(grid, piece, from, cell, FallDirection.Side);
            }
        return null;
    }
}
