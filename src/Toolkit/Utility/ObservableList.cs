using System.Collections;

namespace Shared.Utility;

/// <summary>A list that reports added and removed items. Without subscribers, it costs no more than an ordinary list.</summary>
public sealed class ObservableList<T> : IReadOnlyList<T>
{
    readonly List<T> _items = [];
    Subject<T>? _added, _removed;

    public Observable<T> Added => _added ??= new();
    public Observable<T> Removed => _removed ??= new();

    public int Count => _items.Count;
    public T this[int index] => _items[index];

    public void Add(T item)
    {
        _items.Add(item);
        _added?.OnNext(item);
    }

    public void AddRange(IEnumerable<T> items)
    {
        foreach (var item in items) Add(item);
    }

    public bool Remove(T item)
    {
        var index = _items.IndexOf(item);
        if (index < 0) return false;
        RemoveAt(index);
        return true;
    }

    public void RemoveAt(int index)
    {
        var item = _items[index];
        _items.RemoveAt(index);
        _removed?.OnNext(item);
    }

    /// <summary>Removes the elements one by one, the first first.</summary>
    public void Clear()
    {
        while (_items.Count > 0) RemoveAt(0);
    }

    public List<T>.Enumerator GetEnumerator() => _items.GetEnumerator();
    IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
