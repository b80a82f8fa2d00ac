namespace Ostra.Data;

public static class RowLists
{
    /// <summary>A master list is missing when the last download lacked its table; readers take that as no rows.</summary>
    public static IReadOnlyList<T> OrEmpty<T>(this IReadOnlyList<T>? rows) => rows ?? [];
}
