using System.Collections;

namespace Shared.Utility;

/// <summary>
/// Keeps the last values that were added. Enumerating it always returns as many values as its capacity. It starts at the newest value and
/// wraps around, so the oldest value comes second. Until the buffer is full, the missing ones are the type's default.
/// </summary>
public sealed class RingBuffer<T>(int capacity) : IEnumerable<T>
{
    readonly T[] _slots = new T[capacity];
    int _newestIndex;

    public void Add(T item)
    {
        _newestIndex = (_newestIndex + 1) % _slots.Length;
        _slots[_newestIndex] = item;
    }

    /// <summary>Replaces all values with the type's default.</summary>
    public void Clear() => Array.Clear(_slots);

    public IEnumerator<T> GetEnumerator()
    {
        for (var i = 0; i < _slots.Length; i++) yield return _slots[(_newestIndex + i) % _slots.Length];
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
