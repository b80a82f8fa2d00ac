using System.Collections;
using System.Globalization;
using System.Text.Json;

namespace Ostra.Data;

/// <summary>Fills rows from a table's array. Columns are found by name; one that a row lacks, or has with another type, is dropped.</summary>
static class MasterRowReader
{
    /// <param name="json">On the array's start; afterwards on its end.</param>
    public static IList? Read(MasterTable table, ref Utf8JsonReader json, string key)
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
        var texts = new TextCache();

        var rows = table.NewList();
        while (json.Read() && json.TokenType != JsonTokenType.EndArray)
        {
            var row = table.NewEntity();
            rows.Add(row);
            if (json.TokenType != JsonTokenType.StartArray)
            {
                json.Skip();
                foreach (var column in columns.Where(column => column.Type == ColumnValueType.Text)) table.SetString(row, column.Position, "");
                continue;
            }
            for (var i = 0; json.Read() && json.TokenType != JsonTokenType.EndArray; i++)
            {
                if (i >= columns.Length) json.Skip();
                else if (!Set(table, row, columns[i], ref json, texts)) Convert(table, row, columns[i], ref json, $"key:{names[i]} /type:{types[i]} on {key} master");
            }
        }
        return rows;
    }

    /// <summary>False when the value has another form than its type, a number as text for instance.</summary>
    static bool Set(MasterTable table, IMasterEntity row, Target column, ref Utf8JsonReader json, TextCache texts)
    {
        switch (column.Type)
        {
            case ColumnValueType.Integer when json.TokenType == JsonTokenType.Number && json.TryGetInt32(out var number): table.SetInt(row, column.Position, number); return true;
            case ColumnValueType.Text when json.TokenType == JsonTokenType.String: table.SetString(row, column.Position, texts.Read(ref json)); return true;
            case ColumnValueType.Real when json.TokenType == JsonTokenType.Number: table.SetDouble(row, column.Position, json.GetDouble()); return true;
            case ColumnValueType.Bool when json.TokenType is JsonTokenType.True or JsonTokenType.False: table.SetBool(row, column.Position, json.GetBoolean()); return true;
            default: return false;
        }
    }

    /// <summary>A value that can't be converted leaves its column as it is.</summary>
    static void Convert(MasterTable table, IMasterEntity row, Target column, ref Utf8JsonReader json, string place)
    {
        if (json.TokenType is JsonTokenType.StartArray or JsonTokenType.StartObject)
        {
            json.Skip();
            Log.Error($"fail data fetch from json, {place} a list or an object is no value");
            return;
        }
        object? value = json.TokenType switch
        {
            JsonTokenType.String => json.GetString(),
            JsonTokenType.Number => json.TryGetInt64(out var number) ? number : json.GetDouble(),
            JsonTokenType.True => true,
            JsonTokenType.False => false,
            _ => null,
        };
        var culture = CultureInfo.InvariantCulture;
        try
        {
            switch (column.Type)
            {
                case ColumnValueType.Integer: table.SetInt(row, column.Position, unchecked((int)System.Convert.ToInt64(value, culture))); break;
                case ColumnValueType.Long: table.SetLong(row, column.Position, System.Convert.ToInt64(value, culture)); break;
                case ColumnValueType.Real: table.SetDouble(row, column.Position, System.Convert.ToDouble(value, culture)); break;
                case ColumnValueType.Text: table.SetString(row, column.Position, System.Convert.ToString(value, culture)); break;
                case ColumnValueType.Bool: table.SetBool(row, column.Position, System.Convert.ToBoolean(value, culture)); break;
            }
        }
        catch (Exception error) when (error is FormatException or OverflowException or InvalidCastException)
        {
            Log.Error($"fail data fetch from json, {place} {error.Message}");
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
