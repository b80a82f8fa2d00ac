namespace Ostra.InGame;

/// <summary>
/// The positions of pipes and steel frames, one bit for each cell. Matching and falling
/// look them up thousands of times a move, too often to search the list of gimmicks.
/// </summary>
public readonly struct BarMap
{
    readonly ulong _pipesDown, _pipesRight, _framesDown, _framesRight;

    public BarMap(IReadOnlyList<IGimmickModel> gimmicks)
    {
        for (var i = 0; i < gimmicks.Count; i++)
        {
            if (gimmicks[i] is not IBarGimmickModel bar) continue;
            var bit = Bit(bar.X, bar.Y);
            if (bar is PipeGimmickModel)
            {
                if (bar.IsDown) _pipesDown |= bit;
                else _pipesRight |= bit;
            }
            else if (bar.IsDown) _framesDown |= bit;
            else _framesRight |= bit;
        }
    }

    /// <summary>A pipe between this cell and the one below.</summary>
    public bool HasPipeBelow(int x, int y) => (_pipesDown & Bit(x, y)) != 0;
    /// <summary>A pipe between this cell and the one to the right.</summary>
    public bool HasPipeRight(int x, int y) => (_pipesRight & Bit(x, y)) != 0;
    public bool HasFrameBelow(int x, int y) => (_framesDown & Bit(x, y)) != 0;
    public bool HasFrameRight(int x, int y) => (_framesRight & Bit(x, y)) != 0;
    public bool HasBarBelow(int x, int y) => ((_pipesDown | _framesDown) & Bit(x, y)) != 0;

    /// <summary>Whether a steel frame separates these two neighbouring cells.</summary>
    public bool HasFrameBetween(BoardCell a, BoardCell b) => Between(_framesDown, _framesRight, a, b);

    /// <summary>Whether a pipe or a steel frame separates these two neighbouring cells.</summary>
    public bool HasBarBetween(BoardCell a, BoardCell b) => Between(_pipesDown | _framesDown, _pipesRight | _framesRight, a, b);

    static bool Between(ulong down, ulong right, BoardCell a, BoardCell b) => (b.X - a.X, b.Y - a.Y) switch
    {
        (0, 1) => (down & Bit(a.X, a.Y)) != 0,
        (0, -1) => (down & Bit(b.X, b.Y)) != 0,
        (1, 0) => (right & Bit(a.X, a.Y)) != 0,
        (-1, 0) => (right & Bit(b.X, b.Y)) != 0,
        _ => false,
    };

    static ulong Bit(int x, int y) => BoardConstants.IsInside(x, y) ? 1ul << (x * BoardConstants.Rows + y) : 0;
}
