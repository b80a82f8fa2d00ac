namespace Ostra.InGame;

/// <summary>Joins a row and a column that share a piece. Runs of five or more are worth more on their own, and are left out.</summary>
public static class CrossMatchFinder
{
    const int LongRun = 5;

    /// <summary>One cross for each row, with the column through its leftmost shared piece.</summary>
    public static List<MatchRecord> FindMatches(List<MatchRecord> rows, List<MatchRecord> columns)
    {
        var crosses = new List<MatchRecord>();
        foreach (var row in rows)
        {
            if (row.Pieces.Count >= LongRun || FindCrossing(row, columns) is not { } column) continue;
            var others = row.Pieces.Where(piece => !column.Contains(piece!));
            crosses.Add(new(MatchShape.Punch, [.. column.Pieces, .. others]));
        }
        return crosses;
    }

    static MatchRecord? FindCrossing(MatchRecord row, List<MatchRecord> columns)
    {
        foreach (var piece in row.Pieces)
            foreach (var column in columns)
                if (column.Pieces.Count < LongRun && column.Contains(piece!)) return column;
        return null;
    }
}
