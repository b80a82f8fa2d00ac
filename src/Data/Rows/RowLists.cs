namespace Ostra.Data;

public static class RowLists
{
    /// <summary>Returns an empty list for null. A master list is null if the last download lacked its table.</summary>
    public static IReadOnlyList<T> OrEmpty<T>(this IReadOnlyList<T>? rows) => rows ?? [];
}
