using Shared.Extension;
using static Ostra.NumberText;

namespace Ostra.InGame;

/// <summary>The cells that a skill shape reaches from a centre. Most shapes are fixed patterns; some pick pieces at random.</summary>
public static class SkillRangeCalculator
{
    static readonly IReadOnlyList<BoardCell>?[] Patterns = new IReadOnlyList<BoardCell>?[(int)SkillShape.RemoveCone + 1];

    /// <param name="parameter">The skill's master row: counts and colours of the shapes that pick pieces.</param>
    public static IReadOnlyList<BoardCell> CalculateRange(BoardCell center, SkillShape shape, ISkillCharacterEntity? parameter)
    {
        if (shape is <= SkillShape.None or > SkillShape.RemoveCone) return [];
        if (IsPicking(shape))
        {
            var canPick = parameter is not null || shape == SkillShape.AllDeletePiece;
            return canPick ? Pick(center, shape, parameter!) : [];
        }
        if (shape == SkillShape.LampDoubleLine) return LampDoubleLine(center.X);

        var pattern = Patterns[(int)shape] ??= [.. PatternOf(shape)];
        var cells = new List<BoardCell>(pattern.Count);
        for (var i = 0; i < pattern.Count; i++)
            if (BoardConstants.IsInside(center + pattern[i])) cells.Add(center + pattern[i]);
        return cells;
    }

    /// <summary>Whether the shape picks pieces of the board, mostly at random.</summary>
    static bool IsPicking(SkillShape shape) =>
        shape is >= SkillShape.Random and <= SkillShape.RandomDelete8 or SkillShape.RedToBlue6 or >= SkillShape.RemoveGimmick;

    static IEnumerable<BoardCell> PatternOf(SkillShape shape) => shape switch
    {
        SkillShape.Horizontal8 or SkillShape.KickHorizontal => Rows(0, 0, -7, 7),
        SkillShape.Vertical8 or SkillShape.KickVertical => Columns(0, 0, -7, 7),
        SkillShape.Square9 or SkillShape.Punch => Columns(-1, 1, -1, 1),
        SkillShape.Cross9 => Columns(-2, 2, -2, 2).Where(IsOnAxis),
        SkillShape.CrossDiagonal9 => Enumerable.Range(0, 3).SelectMany(k => Cells((k, k), (k, -k), (-k, k), (-k, -k))),
        SkillShape.EllipseHorizontal11 => Bands(-1, 1, 2, 1),
        SkillShape.EllipseVertical11 => Bands(-2, 0, 1, 1, 1, 0),
        SkillShape.Rhombus13 => Bands(-2, 0, 1, 2, 1, 0),
        SkillShape.Checker13 => Columns(-2, 2, -2, 2).Where(c => Math.Abs(c.X) == Math.Abs(c.Y) || IsOnAxis(c) && Math.Abs(c.X + c.Y) == 2),
        SkillShape.CrossDiagonal13 =>
            Cells((-3, -3), (-2, -2), (-1, -1), (-3, 3), (-2, 2), (-1, 1), (3, -3), (2, -2), (1, -1), (3, 3), (2, 2), (1, 1)),
        SkillShape.Cross15 => Columns(-8, 8, -8, 8).Where(IsOnAxis),
        SkillShape.SquareVertical15 => Bands(-2, 1, 1, 1, 1, 1),
        SkillShape.SquareHorizontal15 => Bands(-1, 2, 2, 2),
        SkillShape.Stripe17 => Enumerable.Range(-8, 16).SelectMany(i => Cells((-1, i), (1, i))),
        SkillShape.Border17 => Enumerable.Range(-8, 16).SelectMany(i => Cells((i, -1), (i, 1))),
        SkillShape.Circle21 => Columns(-2, 2, -2, 2).Where(c => Math.Abs(c.X) != 2 || Math.Abs(c.Y) != 2),
        SkillShape.CrossDiagonal21 => Rows(-2, 2, -2, 2).Where(c => !IsOnAxis(c) || Math.Abs(c.X + c.Y) != 2),
        SkillShape.Horizontal24 => Rows(-1, 1, -7, 7).Where(c => c != default),
        SkillShape.Vertical24 => Columns(-1, 1, -7, 7),
        SkillShape.Square25 => Columns(-2, 2, -2, 2),
        SkillShape.Rhombus25 => Columns(-3, 3, -3, 3).Where(c => Distance(c) <= 3),
        SkillShape.Checker25 => Columns(-3, 3, -3, 3).Where(c => (c.X + c.Y) % 2 == 0),
        SkillShape.EllipseHorizontal31 or SkillShape.HeartEllipseHorizontal31 or SkillShape.FlowerCircle
            or SkillShape.GoldenCloudHorizontalEllipse or SkillShape.FireworksEllipse => Columns(-3, 3, -2, 2).Where(c => Distance(c) <= 4),
        SkillShape.EllipseVertical31 or SkillShape.EggSmall or SkillShape.GoldenCloudVerticalEllipse
            or SkillShape.SnowflakeCircle => Columns(-2, 2, -3, 3).Where(c => Distance(c) <= 4),
        SkillShape.CrossDiagonal33 or SkillShape.SakuraCross or SkillShape.AimingCross or SkillShape.GoldenCloudCross
            or SkillShape.YokaiCross => Columns(-3, 3, -3, 3).Where(c => Math.Abs(Math.Abs(c.X) - Math.Abs(c.Y)) <= 1),
        SkillShape.Stripe33 or SkillShape.ModernVertical or SkillShape.GoldenCloudVertical
            or SkillShape.YokaiVertical => Columns(-2, 2, -8, 8).Where(c => c.X != 0),
        SkillShape.Border33 or SkillShape.SakuraLine or SkillShape.FlowerLine or SkillShape.GoldenCloudHorizontal or SkillShape.WaveLine
            or SkillShape.RoseHorizontal => Rows(-2, 2, -8, 8).Where(c => c.Y != 0),
        SkillShape.Circle37 or SkillShape.HeartCircle37 or SkillShape.AimingCircle or SkillShape.GoldenCloudCircle or SkillShape.FireworksCircle
            or SkillShape.RoseCircle or SkillShape.GearCircle => Columns(-3, 3, -3, 3).Where(c => Distance(c) <= 4),
        SkillShape.Square49 => Columns(-3, 3, -3, 3),
        SkillShape.HeartSmall => [.. Rows(-4, -3, -3, 3).Where(c => c.X != 0), .. Rows(-1, 0, -3, 3), .. Rows(2, 3, -1, 1)],
        SkillShape.HeartBig =>
            [.. Rows(-2, -2, -2, 2).Where(c => c.X != 0), .. Rows(-1, 1, -3, 3), .. Rows(2, 2, -2, 2), .. Rows(3, 3, -1, 1)],
        SkillShape.Thunder => Rows(-7, 7, -2, 2),
        SkillShape.DiagonalClaw => Enumerable.Range(-7, 15).SelectMany(x => Columns(x, x, -x - 2, -x + 2)),
        SkillShape.LampSingleLine => Descending(8, -7).SelectMany(x => Columns(x, x, -x - 2, -x + 2)),
        SkillShape.AmecomiDiagonal => Descending(8, -7).SelectMany(x => Columns(x, x, -x - 3, -x + 3).Where(c => c.Y != -x)),
        SkillShape.EggBig or SkillShape.AmecomiStar => [.. Columns(-3, 3, -2, 0), .. Columns(-2, 2, 1, 3)],
        SkillShape.ModernCross or SkillShape.WingsAndPlumCross => [.. Rows(-1, 1, -7, 7), .. Columns(-1, 1, -7, 7)],
        SkillShape.WaveZigzag => Rows(-2, 2, -8, 8).Where(c => c.Y switch { -2 => c.X % 2 == 0, 2 => c.X % 2 != 0, _ => true }),
        SkillShape.SnowflakeBumpy =>
            [.. Cells((-2, -3), (0, -3), (2, -3)), .. Bands(-2, 2, 3, 3, 3, 2), .. Cells((-2, 3), (0, 3), (2, 3))],
        SkillShape.WingsAndPlumFiveRect => FiveBlocks(3),
        SkillShape.GearFourRect => FiveBlocks(2).Where(c => !IsOnAxis(c)),
        _ => [],
    };

    static int Distance(BoardCell offset) => Math.Abs(offset.X) + Math.Abs(offset.Y);
    static bool IsOnAxis(BoardCell offset) => offset.X == 0 || offset.Y == 0;
    static IEnumerable<int> Descending(int from, int to) => Enumerable.Range(0, from - to + 1).Select(i => from - i);
    static IEnumerable<BoardCell> Cells(params (int X, int Y)[] offsets) => offsets.Select(offset => new BoardCell(offset.X, offset.Y));

    static IEnumerable<BoardCell> Columns(int left, int right, int top, int bottom)
    {
        for (var x = left; x <= right; x++)
            for (var y = top; y <= bottom; y++) yield return new(x, y);
    }

    static IEnumerable<BoardCell> Rows(int top, int bottom, int left, int right)
    {
        for (var y = top; y <= bottom; y++)
            for (var x = left; x <= right; x++) yield return new(x, y);
    }

    /// <summary>Rows from <paramref name="top"/> on, each so many cells wide to either side.</summary>
    static IEnumerable<BoardCell> Bands(int top, params int[] halfWidths) =>
        halfWidths.SelectMany((half, row) => Rows(top + row, top + row, -half, half));

    /// <summary>
    /// Blocks of 3 by 3 cells in the middle and in the four corners. Returns the first cell of each block, then the second of each, and so on.
    /// </summary>
    static IEnumerable<BoardCell> FiveBlocks(int spacing) =>
        from v in Enumerable.Range(-1, 3)
        from w in Enumerable.Range(-1, 3)
        from u in Enumerable.Range(-1, 3)
        from t in Enumerable.Range(-1, 3)
        where Math.Abs(u) == Math.Abs(t)
        select new BoardCell(spacing * u + v, spacing * t + w);

    /// <summary>
    /// Two vertical zigzag lines over all rows, each two cells wide. Every two rows, they move one column to the left or back,
    /// counted from the top of the board and not from the row of the centre.
    /// </summary>
    static List<BoardCell> LampDoubleLine(int centerX)
    {
        var cells = new List<BoardCell>();
        for (var y = 0; y < BoardConstants.Rows; y++)
            foreach (var dx in (ReadOnlySpan<int>)[-2, -1, 2, 3])
            {
                var cell = new BoardCell(centerX + dx - y / 2 % 2, y);
                if (BoardConstants.IsInside(cell)) cells.Add(cell);
            }
        return cells;
    }

    static IReadOnlyList<BoardCell> Pick(BoardCell center, SkillShape shape, ISkillCharacterEntity parameter)
    {
        var board = BoardModel.Instance;
        return shape switch
        {
            SkillShape.Random => CellsOf(board.PickPieces(-1, [(PieceColor)Value1()], [PieceType.Normal], true)),
            SkillShape.RandomChange =>
                CellsOf(InArea(board.PickPieces(-1, ColorsOf(parameter.Value2), [PieceType.Normal], true), center, parameter)),
            SkillShape.RandomDelete5 => Nearest(-2, 2),
            SkillShape.RandomDelete6 => Nearest(-2, 3),
            SkillShape.RandomDelete7 => Nearest(-3, 3),
            SkillShape.RandomDelete8 => Nearest(-3, 4),
            SkillShape.RedToBlue6 => CellsOf(board.PickPieces(6, [PieceColor.Red], [PieceType.Normal], true)),
            SkillShape.RandomChangePunch or SkillShape.RandomChangeKick =>
                CellsOf(board.PickPieces(-1, ColorsOf(parameter.Value2), [PieceType.Normal], true).Shuffle().Take(Value1())),
            SkillShape.RemoveGimmick => ObstaclesAndChains(Value1()),
            SkillShape.AllDeletePiece => Everything(),
            SkillShape.RemoveWoodenBox => Obstacles([PieceType.TrapWoodenBox]),
            SkillShape.RemoveDrum => Obstacles([PieceType.TrapDrum, PieceType.TrapLargeDrumCell]),
            SkillShape.RemoveCone => Obstacles([PieceType.TrapCone]),
            _ => [],
        };

        int Value1() => Int(parameter.Value1);

        // An area with an even side length has no middle cell. It reaches one cell further to the right and down than to the left and up.
        List<BoardCell> Nearest(int from, int to)
        {
            var pieces = board.PickPieces(-1, InGameConst.PieceColors, [PieceType.Normal], true).Shuffle();
            return CellsOf(pieces.Where(IsNear).Take(Value1()));

            bool IsNear(PieceModel piece)
            {
                var (dx, dy) = piece.Cell - center;
                return dx >= from && dx <= to && dy >= from && dy <= to;
            }
        }

        List<BoardCell> ObstaclesAndChains(int count)
        {
            var traps = board.PickPiecesByType(count, BreakableTraps).Shuffle();
            var chained = board.PickPiecesByStatus(Math.Max(0, count - traps.Count), PieceStatusType.Chain).Shuffle();
            return CellsOf([.. traps, .. chained]);
        }

        List<BoardCell> Obstacles(PieceTypeSet types) => CellsOf(board.PickPiecesByType(-1, types).Shuffle().Take(Value1()));

        List<BoardCell> Everything() =>
        [
            .. CellsOf(board.PickPiecesByType(-1,
            [
                PieceType.Normal, PieceType.Punch, PieceType.KickVertical, PieceType.KickHorizontal, PieceType.CharaSkill, PieceType.Fire,
                PieceType.TrapDrum, PieceType.TrapCone, PieceType.TrapWoodenBox, PieceType.TrapLargeDrumCell,
            ])),
            .. board.Gimmicks.Where(gimmick => gimmick.Type is GimmickType.Plate or GimmickType.Paint or GimmickType.Pipe)
                .Select(gimmick => new BoardCell(gimmick.X, gimmick.Y)),
        ];
    }

    static readonly PieceTypeSet BreakableTraps = [PieceType.TrapDrum, PieceType.TrapCone, PieceType.TrapWoodenBox,
        PieceType.TrapLargeDrumCell];

    /// <summary>
    /// Weakens obstacles for the skills that clear them, so that a single hit is enough for each. Called when the skill fires, not when its range is shown.
    /// </summary>
    public static void WeakenObstacles(SkillShape shape, IReadOnlyList<BoardCell> cells)
    {
        if (shape is not (SkillShape.RemoveGimmick or SkillShape.RemoveWoodenBox or SkillShape.RemoveDrum or SkillShape.RemoveCone)) return;
        var traps = new HashSet<BoardCell>();
        foreach (var cell in cells)
        {
            if (BoardModel.Instance.PieceAt(cell) is not { } piece) continue;
            // A cell that comes twice is a chained obstacle: once for itself, once for its chain.
            if (BreakableTraps.Contains(piece.Type) && traps.Add(cell)) piece.SetStrength(1);
            else if (piece.HasStatuses)
                foreach (var status in piece.Statuses) status.SetStrength(1);
        }
    }

    internal static IReadOnlyList<PieceColor> ColorsOf(string value) =>
        Int(value) is > 0 and var color ? [(PieceColor)color] : InGameConst.PieceColors;

    /// <summary>Limits a skill that changes pieces to its area, if it has one.</summary>
    internal static IEnumerable<PieceModel> InArea(IEnumerable<PieceModel> pieces, BoardCell center, ISkillCharacterEntity parameter)
    {
        if (parameter.AreaId is 0 or (int)SkillShape.RandomChange) return pieces;
        var area = CalculateRange(center, (SkillShape)parameter.AreaId, parameter);
        return pieces.Where(piece => area.Contains(piece.Cell));
    }

    static List<BoardCell> CellsOf(IEnumerable<PieceModel> pieces) => [.. pieces.Select(piece => piece.Cell)];
}
