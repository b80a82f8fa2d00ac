using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Shared.Utility;

/// <summary>A dictionary that reports every value that is set. Nothing can be removed from it.</summary>
public sealed class ObservableDictionary<TKey, TValue> : IReadOnlyDictionary<TKey, TValue> where TKey : notnull
{
    readonly Dictionary<TKey, TValue> _items = [];
    Subject<KeyValuePair<TKey, TValue>>? _changed;

    /// <summary>Fires for new keys and for new values.</summary>
    public Observable<KeyValuePair<TKey, TValue>> Changed => _changed ??= new();

    public int Count => _items.Count;
    public IEnumerable<TKey> Keys => _items.Keys;
    public IEnumerable<TValue> Values => _items.Values;

    public TValue this[TKey key]
    {
        get => _items[key];
        set
        {
            _items[key] = value;
            _changed?.OnNext(new(key, value));
        }
    }

    public bool ContainsKey(TKey key) => _items.ContainsKey(key);
    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TValue value) => _items.TryGetValue(key, out value);
    public IEnumerator<KeyValuePair<TKey, TValue>> GetEnumerator() => _items.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
