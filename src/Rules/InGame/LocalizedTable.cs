/*
 * Keeps only text keys and looks the text up again at each read, so that tables held in static
 * fields, such as those of InGameConst, follow a change of language.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Ostra.InGame;

/// <summary>Localized texts by key, always in the player's current language.</summary>
sealed class LocalizedTable<TKey>(Dictionary<TKey, string> textKeys) : IReadOnlyDictionary<TKey, string> where TKey : notnull
{
    /// <summary>
    /// Throws KeyNotFoundException for a key that the table lacks, such as 4 in DropRateTexts,
    /// which has 1 to 3. TryGetValue returns false instead.
    /// </summary>
    public string this[TKey key] => LocalizedText.Get(textKeys[key]);
    public int Count => textKeys.Count;
    public IEnumerable<TKey> Keys => textKeys.Keys;
    public IEnumerable<string> Values => textKeys.Values.Select(key => LocalizedText.Get(key));
    public bool ContainsKey(TKey key) => textKeys.ContainsKey(key);

    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out string text)
    {
        text = textKeys.TryGetValue(key, out var textKey) ? LocalizedText.Get(textKey) : null;
        return text is not null;
    }

    public IEnumerator<KeyValuePair<TKey, string>> GetEnumerator() =>
        textKeys.Select(pair => KeyValuePair.Create(pair.Key, LocalizedText.Get(pair.Value))).GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
