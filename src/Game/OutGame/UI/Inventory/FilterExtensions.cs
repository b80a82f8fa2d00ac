namespace Ostra.OutGame.UI;

/// <summary>Filtering and sorting for all lists.</summary>
public static class FilterExtensions
{
    /// <summary>An empty filter lets everything through.</summary>
    public static bool Accepts<T>(this IReadOnlyList<T> chosen, T? value) => chosen.Count == 0 || value is not null && chosen.Contains(value);

    /// <summary>Items with equal keys keep their order.</summary>
    public static IEnumerable<T> Sort<T>(this SortOrder order, IEnumerable<T> items, Func<T, long> key) =>
        order == SortOrder.Ascending ? items.OrderBy(key) : items.OrderByDescending(key);
}
