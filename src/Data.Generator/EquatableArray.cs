using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;

namespace Ostra.Data.Generator;

/// <summary>A list that is compared item by item, so that the compiler recognises unchanged tables and doesn't generate their code again.</summary>
readonly struct EquatableArray<T>(IEnumerable<T> items) : IEquatable<EquatableArray<T>>, IReadOnlyList<T>
{
    readonly T[]? _items = items.ToArray();

    T[] Items => _items ?? [];
    public int Count => Items.Length;
    public T this[int index] => Items[index];
    public bool Equals(EquatableArray<T> other) => Items.SequenceEqual(other.Items);
    public override bool Equals(object? other) => other is EquatableArray<T> array && Equals(array);
    public override int GetHashCode() => Items.Aggregate(Items.Length, (hash, item) => hash * 31 + (item?.GetHashCode() ?? 0));
    public IEnumerator<T> GetEnumerator() => ((IEnumerable<T>)Items).GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => Items.GetEnumerator();
}
