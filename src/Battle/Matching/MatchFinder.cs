namespace Ostra.InGame;

/// <summary>Finds all matches on a board, and decides which of them count if they share pieces.</summary>
public static class MatchFinder
{
    /// <summary>If matches that make special pieces share a piece, the shape that comes first here wins.</summary>
    static readonly MatchShape[] MatchShapeOrder =
        [MatchShape.Fire, MatchShape.Punch, MatchShape.KickHorizontal, MatchShape.KickVertical, MatchShape.Horizontal, MatchShape.Vertical];

    static readonly HorizontalMatchFinder RowFinder = new();
    static readonly VerticalMatchFinder ColumnFinder = new();

    public static List<MatchRecord> FindMatches(BarMap bars, BoardGrid grid, bool stopAtFirst)
    {
        var rows = RowFinder.FindMatches(bars, grid, stopAtFirst);
        if (stopAtFirst && rows.Count > 0) return rows;
        var columns = ColumnFinder.FindMatches(bars, grid, stopAtFirst);
        if (rows.Count + columns.Count <= 1) return rows.Count > 0 ? rows : columns;
        return ChooseMatches([.. rows, .. columns, .. CrossMatchFinder.FindMatches(rows, columns)]);
    }

    /// <summary>Whether the row or the column through this cell has a match, anywhere on it.</summary>
    public static bool HasMatchOnLinesOf(BoardCell cell, BarMap bars, BoardGrid grid) =>
        RowFinder.HasMatchOnLineOf(cell, bars, grid) || ColumnFinder.HasMatchOnLineOf(cell, bars, grid);

    /// <summary>
    /// Drops a match that would make a special piece out of pieces that another one already uses. Lines of three are all kept, as they only remove pieces.
    /// </summary>
    static List<MatchRecord> ChooseMatches(List<MatchRecord> found)
    {
        var chosen = new List<MatchRecord>(found.Count);
        foreach (var shape in MatchShapeOrder)
        {
            var isLineOfThree = shape is MatchShape.Horizontal or MatchShape.Vertical;
            foreach (var match in found)
                if (match.Shape == shape && (isLineOfThree || !SharesPiece(match, chosen))) chosen.Add(match);
        }
        return chosen;
    }

    static bool SharesPiece(MatchRecord match, List<MatchRecord> others)
    {
        foreach (var piece in match.Pieces)
            foreach (var other in others)
                if (other.Contains(piece!)) return true;
        return false;
    }
}
