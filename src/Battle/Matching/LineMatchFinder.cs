/*
 * Scans the board line by line and turns each unbroken run into one MatchRecord. The base class
 * works with a line and an index along it, while the subclasses map these to cells, name the
 * shapes and tell which frame blocks a step. FindMatches and HasMatchOnLineOf both leave the
 * comparison of neighbouring cells to ContinuesRun, so they agree on what a run is. The finders
 * keep no state between calls.
 */
namespace Ostra.InGame;

/// <summary>Finds runs of three or more pieces of one colour along the rows or the columns.</summary>
public abstract class LineMatchFinder
{
    const int MinMatchCount = 3;

    /// <summary>The number of lines, and of cells in a line: both are 8.</summary>
    const int Length = BoardConstants.Columns;

    protected abstract MatchShape ThreeRunShape { get; }
    protected abstract MatchShape FourRunShape { get; }
    protected abstract BoardCell CellOf(int line, int index);
    protected abstract int LineOf(BoardCell cell);
    /// <summary>Whether a steel frame stands between this cell and the next one of its line.</summary>
    protected abstract bool HasFrameAfter(BarMap bars, BoardCell cell);

    public List<MatchRecord> FindMatches(BarMap bars, BoardGrid grid, bool stopAtFirst)
    {
        var matches = new List<MatchRecord>();
        for (var line = 0; line < Length; line++)
        {
            var start = 0;
            // Goes one past the last cell to close a run that reaches the end of the line: one
            // over cells 5 to 7 ends at index 8, with 8 - 5 = 3 pieces. The bounds test below
            // comes first, so index 8 is never looked up.
            for (var index = 1; index <= Length; index++)
            {
                if (index < Length && ContinuesRun(bars, grid, CellOf(line, index - 1), CellOf(line, index))) continue;
                if (index - start >= MinMatchCount)
                {
                    matches.Add(RecordOf(grid, line, start, index - start));
                    if (stopAtFirst) return matches;
                }
                start = index;
            }
        }
        return matches;
    }

    /// <summary>Whether the line through this cell has a match, anywhere on it.</summary>
    public bool HasMatchOnLineOf(BoardCell cell, BarMap bars, BoardGrid grid)
    {
        var line = LineOf(cell);
        var run = 1;
        for (var index = 1; index < Length; index++)
        {
            // A break restarts the count at 1, because the current cell may itself begin a run.
            run = ContinuesRun(bars, grid, CellOf(line, index - 1), CellOf(line, index)) ? run + 1 : 1;
            if (run == MinMatchCount) return true;
        }
        return false;
    }

    bool ContinuesRun(BarMap bars, BoardGrid grid, BoardCell previousCell, BoardCell cell)
    {
        // Colourless pieces break a run even beside each other, though their colours are equal.
        if (grid[cell] is not { } piece || piece.Color == PieceColor.None) return false;
        if (grid[previousCell] is not { } previous || previous.Color != piece.Color) return false;
        return piece.CanBeTargeted && previous.CanBeTargeted && !HasFrameAfter(bars, previousCell);
    }

    MatchRecord RecordOf(BoardGrid grid, int line, int start, int count)
    {
        var pieces = new PieceModel[count];
        // No cell is empty here: a run has at least three pieces, and ContinuesRun has checked
        // both cells of each step.
        for (var i = 0; i < count; i++) pieces[i] = grid[CellOf(line, start + i)]!;
        // Five or more give Fire in either direction; only runs of three and four have shapes that
        // depend on it.
        return new(count switch { >= 5 => MatchShape.Fire, 4 => FourRunShape, _ => ThreeRunShape }, pieces);
    }
}

public sealed class HorizontalMatchFinder : LineMatchFinder
{
    protected override MatchShape ThreeRunShape => MatchShape.Horizontal;
    protected override MatchShape FourRunShape => MatchShape.KickHorizontal;
    protected override BoardCell CellOf(int line, int index) => new(index, line);
    protected override int LineOf(BoardCell cell) => cell.Y;
    protected override bool HasFrameAfter(BarMap bars, BoardCell cell) => bars.HasFrameRight(cell.X, cell.Y);
}

public sealed class VerticalMatchFinder : LineMatchFinder
{
    protected override MatchShape ThreeRunShape => MatchShape.Vertical;
    protected override MatchShape FourRunShape => MatchShape.KickVertical;
    protected override BoardCell CellOf(int line, int index) => new(line, index);
    protected override int LineOf(BoardCell cell) => cell.X;
    protected override bool HasFrameAfter(BarMap bars, BoardCell cell) => bars.HasFrameBelow(cell.X, cell.Y);
}
