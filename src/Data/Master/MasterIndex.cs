using System.Runtime.CompilerServices;

namespace Ostra.Data;

/// <summary>Finds rows by a key, with an index that is built when a list is first searched. A download creates new lists, which get new indexes.</summary>
public sealed class MasterIndex<TRow, TKey>(Func<TRow, TKey> keyOf) where TRow : class where TKey : notnull
{
    readonly ConditionalWeakTable<IReadOnlyList<TRow>, Groups> _lists = [];

    /// <summary>The first row of the table with the key.</summary>
    public TRow? Find(IReadOnlyList<TRow>? rows, TKey key) => All(rows, key) is [var first, ..] ? first : null;

    /// <summary>All rows with the key, in the order of the table.</summary>
    public IReadOnlyList<TRow> All(IReadOnlyList<TRow>? rows, TKey key)
    {
        if (rows is null) return [];
        return GroupsOf(rows).ByKey.TryGetValue(key, out var found) ? found : [];
    }

    Groups GroupsOf(IReadOnlyList<TRow> rows)
    {
        if (_lists.TryGetValue(rows, out var groups) && groups.RowCount == rows.Count) return groups;
        groups = new(rows.Count, []);
        foreach (var row in rows)
        {
            if (keyOf(row) is not { } key) continue;
            if (groups.ByKey.TryGetValue(key, out var same)) same.Add(row);
            else groups.ByKey[key] = [row];
        }
        _lists.AddOrUpdate(rows, groups);
        return groups;
    }

    sealed record Groups(int RowCount, Dictionary<TKey, List<TRow>> ByKey);
}
