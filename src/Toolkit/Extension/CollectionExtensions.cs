namespace Shared.Extension;

public static class DictionaryExtensions
{
    /// <summary>Returns the value that the key has afterwards.</summary>
    public static TValue AddOrUpdate<TKey, TValue>(this Dictionary<TKey, TValue> map, TKey key, TValue addValue,
        Func<TKey, TValue, TValue> updateValueFactory)
        where TKey : notnull => map[key] = map.TryGetValue(key, out var old) ? updateValueFactory(key, old) : addValue;

    /// <inheritdoc cref="AddOrUpdate{TKey, TValue}(Dictionary{TKey, TValue}, TKey, TValue, Func{TKey, TValue, TValue})"/>
    public static TValue AddOrUpdate<TKey, TValue>(this Dictionary<TKey, TValue> map, TKey key, TValue addValue, TValue updateValue)
        where TKey : notnull => map[key] = map.ContainsKey(key) ? updateValue : addValue;

    /// <summary>Returns the dictionary under this key, and creates it if the key is missing. Returns null if the value is something else.</summary>
    public static Dictionary<string, object>? TryGetValueEx(this Dictionary<string, object> map, string key)
    {
        if (!map.TryGetValue(key, out var value)) map[key] = value = new Dictionary<string, object>();
        return value as Dictionary<string, object>;
    }
}

public static class EnumerableExtensions
{
    /// <summary>Logs an error if nothing is found.</summary>
    public static TSource? FirstOrDefaultWithLog<TSource>(this IEnumerable<TSource> source, Func<TSource, bool> predicate,
        string logMessage)
    {
        var found = source.FirstOrDefault(predicate);
        if (found is null) Log.Error(logMessage);
        return found;
    }

    /// <inheritdoc cref="FirstOrDefaultWithLog"/>
    public static TSource? FirstOrDefaultWithAdditionalLog<TSource>(this IEnumerable<TSource> source, Func<TSource, bool> predicate,
        string? additionalLogMessage = null) =>
        source.FirstOrDefaultWithLog(predicate, $"{typeof(TSource).Name} is not found.{additionalLogMessage}");
}

public static class EnumExt
{
    static readonly Dice Dice = new();

    public static int GetLength<T>() where T : struct, Enum => Enum.GetValues<T>().Length;

    public static T Random<T>() where T : struct, Enum
    {
        var values = Enum.GetValues<T>();
        return values.Length == 0 ? default : values[Dice.Range(0, values.Length)];
    }

    /// <summary>Returns true only for a declared member.</summary>
    public static bool TryParse<TEnum>(string s, out TEnum te) where TEnum : struct, Enum => Enum.TryParse(s, out te) && Enum.IsDefined(te);
}
