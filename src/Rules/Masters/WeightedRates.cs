namespace Ostra;

/// <summary>The chances of a draw in two steps: first a group by its weight, then one of its rows by theirs.</summary>
public static class WeightedRates
{
    /// <returns>Each row's chance in percent, in the order of the groups.</returns>
    public static IEnumerable<(T Row, float Percent)> Of<T>(IReadOnlyCollection<WeightedId> groups, Func<int, IReadOnlyList<T>> rowsOf,
        Func<T, int> weightOf)
    {
        var total = groups.Sum(group => (double)group.Weight);
        foreach (var group in groups)
        {
            var rows = rowsOf(group.Id);
            var sum = rows.Sum(row => (double)weightOf(row));
            foreach (var row in rows) yield return (row, total * sum == 0 ? 0 : (float)(group.Weight / total * weightOf(row) / sum * 100));
        }
    }
}
