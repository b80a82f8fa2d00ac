/*
 * Walks through a JSON object with a reader that the caller passes by reference, so the reader's
 * position is the only state between calls. It has to stand on the opening brace or at the end of
 * the last value, because both public methods move on before they look. IsNamed then checks the
 * name, and Value converts what follows it.
 */
using System.Text.Json;

namespace Shared.Utility;

/// <summary>
/// Reads named properties one after another, from a document whose order is known. If the next one
/// has another name, this is logged, and the default is returned. The reader then stays at that name.
/// </summary>
public static class JsonProperties
{
    public static T? ReadProperty<T>(string propertyName, ref Utf8JsonReader reader, T? defaultValue)
    {
        if (!reader.Read())
        {
            Log.Error($"propertyName:{propertyName} is not found");
            return defaultValue;
        }
        if (!IsNamed(ref reader, propertyName, out var value, out var hasPropertyName, out var matchName))
        {
            Log.Warning($"invalid name state propertyName:{propertyName} / value:{value} / hasPropertyName:{hasPropertyName} / matchName:{matchName}");
            return defaultValue;
        }
        if (!reader.Read())
        {
            Log.Error($"not has value propertyName:{propertyName}");
            return defaultValue;
        }
        return Value<T>(ref reader);
    }

    /// <summary>Returns null if the next property has another name.</summary>
    public static T[]? ReadArrayProperty<T>(string propertyName, ref Utf8JsonReader reader)
    {
        if (!reader.Read())
        {
            Log.Error($"propertyName:{propertyName} is not found");
            return null;
        }
        if (!IsNamed(ref reader, propertyName, out _, out var hasPropertyName, out var matchName))
        {
            Log.Error($"invalid name state hasPropertyName:{hasPropertyName} / matchName:{matchName}");
            return null;
        }
        // Steps onto the opening bracket, so the loop starts with the first element. An empty
        // array gives an empty result, not null.
        reader.Read();
        var items = new List<T>();
        while (reader.Read() && reader.TokenType != JsonTokenType.EndArray) items.Add(Value<T>(ref reader)!);
        return [.. items];
    }

    /// <summary>
    /// Doesn't move the reader, so after a mismatch the next call lands on the value: in
    /// {"a":1,"b":2}, asking for x stops at a, and asking for b then meets 1 and returns the
    /// default too.
    /// </summary>
    static bool IsNamed(ref Utf8JsonReader reader, string name, out string value, out bool hasPropertyName, out bool matchName)
    {
        value = reader.TokenType switch
        {
            JsonTokenType.PropertyName or JsonTokenType.String => reader.GetString()!,
            JsonTokenType.Number => System.Text.Encoding.UTF8.GetString(reader.ValueSpan),
            JsonTokenType.True => "True",
            JsonTokenType.False => "False",
            _ => throw new FormatException($"a name was expected in place of {reader.TokenType}"),
        };
        hasPropertyName = reader.TokenType == JsonTokenType.PropertyName;
        matchName = value == name;
        return hasPropertyName && matchName;
    }

    static T? Value<T>(ref Utf8JsonReader reader)
    {
        object? value = reader.TokenType switch
        {
            JsonTokenType.Number => ReadNumber(ref reader),
            JsonTokenType.String => reader.GetString(),
            JsonTokenType.True => true,
            JsonTokenType.False => false,
            _ => null,
        };
        if (value is T typed) return typed;
        // A JSON null gives null rather than the caller's default, and throws if T can't be null,
        // such as int.
        if (value is null && default(T) is null) return default;
        throw new FormatException($"{reader.TokenType} is no {typeof(T).Name}");
    }

    /// <summary>
    /// The type picked here must be the one asked for: 5 comes as an int, 3000000000 as a long and
    /// 2.5 as a double, so reading 5 as a long throws in Value.
    /// </summary>
    static object ReadNumber(ref Utf8JsonReader reader)
    {
        if (reader.TryGetInt32(out var integer)) return integer;
        if (reader.TryGetInt64(out var large)) return large;
        return reader.GetDouble();
    }
}
