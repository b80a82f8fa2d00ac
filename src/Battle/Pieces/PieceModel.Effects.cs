namespace Ostra.InGame;

/// <summary>This part: what a special piece reaches when it fires.</summary>
public partial class PieceModel
{
    /// <summary>The colours that a spark removes; null until a swap or its own choice decides them.</summary>
    public IReadOnlyList<PieceColor>? TargetColors { get; private set; }

    public void SetTargetColors(IReadOnlyList<PieceColor> colors) => TargetColors = colors;

    /// <summary>The cells that the effect reached, stored when the piece fired: afterwards, the pieces of a spark's colour disappear one by one.</summary>
    public IReadOnlyList<BoardCell> ReachedCells { get; private set; } = [];

    /// <summary>Returns the cells that the effect reaches. A cell can occur twice.</summary>
    public virtual IReadOnlyList<BoardCell> GetEffectCells()
    {
        if (IsEffectCancelled) return [];
        var (x, y) = Cell;
        return Type switch
        {
            PieceType.KickVertical => Column(x),
            PieceType.KickHorizontal => Row(y),
            PieceType.Punch => Block(x, y, 1, 1),
            PieceType.Fire or PieceType.FireKick or PieceType.FirePunch => ColorCells(),
            PieceType.PunchKick => [.. Row(y - 1), .. Row(y), .. Row(y + 1), .. Column(x - 1), .. Column(x), .. Column(x + 1)],
            PieceType.PunchPunchVertical => Block(x, y, 2, 3),
            PieceType.PunchPunchHorizontal => Block(x, y, 3, 2),
            PieceType.KickKick => [.. Row(y), .. Column(x)],
            PieceType.FireFire => Block(0, 0, BoardConstants.Columns, BoardConstants.Rows),
            _ => [],
        };
    }

    static List<BoardCell> Row(int y)
    {
        var cells = new List<BoardCell>(BoardConstants.Columns);
        if (y is < 0 or >= BoardConstants.Rows) return cells;
        for (var x = 0; x < BoardConstants.Columns; x++) cells.Add(new(x, y));
        return cells;
    }

    static List<BoardCell> Column(int x)
    {
        var cells = new List<BoardCell>(BoardConstants.Rows);
        if (x is < 0 or >= BoardConstants.Columns) return cells;
        for (var y = 0; y < BoardConstants.Rows; y++) cells.Add(new(x, y));
        return cells;
    }

    /// <summary>The cells at most this many columns and rows from the centre, column by column.</summary>
    static List<BoardCell> Block(int centerX, int centerY, int columns, int rows)
    {
        var cells = new List<BoardCell>();
        for (var x = Math.Max(0, centerX - columns); x <= Math.Min(BoardConstants.Columns - 1, centerX + columns); x++)
            for (var y = Math.Max(0, centerY - rows); y <= Math.Min(BoardConstants.Rows - 1, centerY + rows); y++)
                cells.Add(new(x, y));
        return cells;
    }

    List<BoardCell> ColorCells()
    {
        var grid = BoardModel.Instance.Snapshot();
        TargetColors ??= [MostCommonColor(grid)];
        var cells = new List<BoardCell>();
        if (TargetColors is [PieceColor.None]) return cells;
        for (var x = 0; x < BoardConstants.Columns; x++)
            for (var y = 0; y < BoardConstants.Rows; y++)
                if (grid[x, y] is { } piece && TargetColors.Contains(piece.Color)) cells.Add(new(x, y));
        return cells;
    }

    /// <summary>The most common colour among pieces that nothing has hit yet. If several are equally common, the one found first.</summary>
    public static PieceColor MostCommonColor(BoardGrid grid)
    {
        Span<int> counts = stackalloc int[(int)PieceColor.Yellow + 1];
        foreach (var piece in grid.Cells)
            if (piece is { HitCount: 0 }) counts[(int)piece.Color]++;
        counts[(int)PieceColor.None] = 0;

        var most = 0;
        foreach (var count in counts) most = Math.Max(most, count);
        if (most == 0) return PieceColor.None;
        foreach (var piece in grid.Cells)
            if (piece is not null && counts[(int)piece.Color] == most) return piece.Color;
        return PieceColor.None;
    }

    /// <summary>Returns the pieces that the effect hits. A piece can occur twice.</summary>
    public virtual IReadOnlyList<PieceModel> ComputeTargets(BoardGrid grid) =>
        IsEffectCancelled ? [] : SetTargets(GetEffectCells(), grid);

    IReadOnlyList<PieceModel> SetTargets(IReadOnlyList<BoardCell> cells, BoardGrid grid)
    {
        ReachedCells = cells;
        if (cells.Count == 0)
        {
            _targets = null;
            return [];
        }
        var targets = new List<PieceModel>(cells.Count);
        for (var i = 0; i < cells.Count; i++)
        {
            if (!BoardConstants.IsInside(cells[i])) continue;
            if (grid[cells[i]] is { CanBeTargeted: true } piece && piece != this) targets.Add(piece);
        }
        return _targets = targets;
    }
}
