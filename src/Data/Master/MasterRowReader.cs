using System.Globalization;
using System.Text.Json;

namespace Ostra.Data;

/// <summary>Fills rows from a table's array. Columns are found by name; one that a row lacks, or has with another type, is dropped.</summary>
static class MasterRowReader
{
    /// <param name="json">On the array's start; afterwards on its end.</param>
    public static List<T>? Read<T>(MasterTable<T> table, ref Utf8JsonReader json, string key) where T : class, IMasterEntity, new()
    {
        var names = ReadTexts(ref json);
        var types = names is null ? null : ReadTexts(ref json);
        if (names is null || types is null)
        {
            Log.Warning($"columns is invalid, should be 2 or higher. columnCount : {(names is null ? 0 : 1)}.");
            return null;
        }
        var columns = new Target[Math.Min(names.Count, types.Count)];
        for (var i = 0; i < columns.Length; i++) columns[i] = new(table.PositionOf(names[i]), TypeOf(types[i]));

        var rows = new List<T>();
        while (json.Read() && json.TokenType != JsonTokenType.EndArray)
        {
            var row = new T();
            rows.Add(row);
            if (json.TokenType != JsonTokenType.StartArray)
            {
                json.Skip();
                foreach (var column in columns)
                    if (column.Type == ColumnValueType.Text) table.SetString(row, column.Position, "");
                continue;
            }
            for (var i = 0; json.Read() && json.TokenType != JsonTokenType.EndArray; i++)
            {
                if (i >= columns.Length || columns[i].Position < 0)
                {
                    json.Skip();
                    continue;
                }
                try
                {
                    Set(table, row, columns[i], ref json);
                }
                catch (Exception error) when (error is FormatException or OverflowException or InvalidCastException)
                {
                    Log.Error($"fail data fetch from json, key:{names[i]} /type:{types[i]} on {key} master {error.Message}");
                }
            }
        }
        return rows;
    }

    static void Set<T>(MasterTable<T> table, T row, Target column, ref Utf8JsonReader json) where T : class, IMasterEntity, new()
    {
        var position = column.Position;
        switch (column.Type, json.TokenType)
        {
            case (ColumnValueType.Integer, JsonTokenType.Number) when json.TryGetInt32(out var number): table.SetInt(row, position, number); break;
            case (ColumnValueType.Text, JsonTokenType.String): table.SetString(row, position, json.GetString()); break;
            case (ColumnValueType.Real, JsonTokenType.Number): table.SetDouble(row, position, json.GetDouble()); break;
            case (ColumnValueType.Bool, JsonTokenType.True or JsonTokenType.False): table.SetBool(row, position, json.GetBoolean()); break;
            default: Convert(table, row, column, ref json); break;
        }
    }

    /// <summary>The value came in another form than its type has: a number as text, for instance.</summary>
    static void Convert<T>(MasterTable<T> table, T row, Target column, ref Utf8JsonReader json) where T : class, IMasterEntity, new()
    {
        object? value = json.TokenType switch
        {
            JsonTokenType.String => json.GetString(),
            JsonTokenType.Number => json.TryGetInt64(out var number) ? number : json.GetDouble(),
            JsonTokenType.True => true,
            JsonTokenType.False => false,
            JsonTokenType.Null => null,
            _ => null,
        };
        if (json.TokenType is JsonTokenType.StartArray or JsonTokenType.StartObject)
        {
            json.Skip();
            throw new InvalidCastException("a list or an object is no value");
        }
        var culture = CultureInfo.InvariantCulture;
        switch (column.Type)
        {
            case ColumnValueType.Integer: table.SetInt(row, column.Position, unchecked((int)System.Convert.ToInt64(value, culture))); break;
            case ColumnValueType.Long: table.SetLong(row, column.Position, System.Convert.ToInt64(value, culture)); break;
            case ColumnValueType.Real: table.SetDouble(row, column.Position, System.Convert.ToDouble(value, culture)); break;
            case ColumnValueType.Text: table.SetString(row, column.Position, System.Convert.ToString(value, culture)); break;
            case ColumnValueType.Bool: table.SetBool(row, column.Position, System.Convert.ToBoolean(value, culture)); break;
        }
    }

    /// <summary>A head row; nothing when the table ends before it.</summary>
    static List<string>? ReadTexts(ref Utf8JsonReader json)
    {
        if (!json.Read() || json.TokenType != JsonTokenType.StartArray) return null;
        var texts = new List<string>();
        while (json.Read() && json.TokenType != JsonTokenType.EndArray) texts.Add(json.TokenType == JsonTokenType.String ? json.GetString()! : "");
        return texts;
    }

    /// <summary>"INTEGER NOT NULL" is an INTEGER too.</summary>
    static ColumnValueType TypeOf(string text) =>
        text.Contains("INTEGER") ? ColumnValueType.Integer
        : text.Contains("REAL") ? ColumnValueType.Real
        : text.Contains("TEXT") ? ColumnValueType.Text
        : text.Contains("BOOLEAN") ? ColumnValueType.Bool
        : text.Contains("LONG") ? ColumnValueType.Long
        : ColumnValueType.Null;

    readonly record struct Target(int Position, ColumnValueType Type);
}
