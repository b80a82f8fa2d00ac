using System.Buffers.Text;
using System.Collections;
using System.Globalization;
using System.Text.Json;

namespace Ostra.Data;

/// <summary>
/// Reads the rows of a table from its array: column names, column types, then the values row by row. Nearly all values are numbers and
/// plain strings. Parsing these here directly is twice as fast; all others go through <see cref="Utf8JsonReader"/>.
/// </summary>
ref struct MasterRowReader
{
    readonly ReadOnlySpan<byte> _text;
    readonly MasterTable _table;
    readonly string _key;
    readonly TextCache _texts = new();
    int _position;

    MasterRowReader(ReadOnlySpan<byte> text, MasterTable table, string key)
    {
        _text = text;
        _table = table;
        _key = key;
    }

    /// <param name="text">The text that <paramref name="json"/> reads. Afterwards it starts at the array's end.</param>
    /// <param name="json">At the array's start; afterwards at its end.</param>
    /// <returns>The rows, or null if the column names or types are missing.</returns>
    public static IList? Read(MasterTable table, string key, ref ReadOnlySpan<byte> text, ref Utf8JsonReader json)
    {
        var names = ReadTexts(ref json);
        var types = names is null ? null : ReadTexts(ref json);
        if (names is null || types is null)
        {
            Log.Warning($"columns is invalid, should be 2 or higher. columnCount : {(names is null ? 0 : 1)}.");
            return null;
        }
        // Columns are matched by name. Those that the row class lacks are ignored.
        var columns = names.Zip(types, (name, type) => new Column(name, table.PositionOf(name), type, TypeOf(type))).ToArray();
        var state = json.CurrentState;
        var reader = new MasterRowReader(text[(int)json.BytesConsumed..], table, key);
        var rows = reader.ReadRows(columns);
        text = reader._text[reader._position..];
        json = new Utf8JsonReader(text, isFinalBlock: true, state);
        json.Read();
        return rows;
    }

    IList ReadRows(Column[] columns)
    {
        var rows = _table.NewList();
        while (Peek() != ']')
        {
            Take((byte)',');
            var row = _table.NewEntity();
            rows.Add(row);
            if (Peek() == '[') ReadRow(row, columns);
            else
            {
                Skip();
                foreach (var column in columns)
                    if (column.Type == ColumnValueType.Text) _table.SetString(row, column.Position, "");
            }
        }
        return rows;
    }

    void ReadRow(IMasterEntity row, Column[] columns)
    {
        Take((byte)'[');
        if (Peek() == ']')
        {
            _position++;
            return;
        }
        for (var i = 0; ; i++)
        {
            Peek();
            if (i >= columns.Length) Skip();
            else if (!TrySetPlain(row, columns[i])) SetOther(row, columns[i]);
            if (Peek() == ']') break;
            Take((byte)',');
        }
        _position++;
    }

    /// <summary>
    /// Sets a value in one of the usual forms: an integer of up to nine digits, a real number, a string
    /// without escapes, true or false. Returns false for any other, and for columns of type Long.
    /// </summary>
    bool TrySetPlain(IMasterEntity row, Column column)
    {
        var rest = _text[_position..];
        if (column.Type == ColumnValueType.Integer)
        {
            var length = rest[0] == '-' ? 1 : 0;
            var value = 0;
            // Nine digits always fit into an int.
            for (var end = Math.Min(rest.Length, length + 9); length < end && (uint)(rest[length] - '0') <= 9; length++)
                value = value * 10 + rest[length] - '0';
            if (length >= rest.Length || rest[length] is not ((byte)',' or (byte)']') || !char.IsAsciiDigit((char)rest[length - 1]))
                return false;
            _position += length;
            _table.SetInt(row, column.Position, rest[0] == '-' ? -value : value);
            return true;
        }
        if (column.Type == ColumnValueType.Text && rest[0] == '"')
        {
            rest = rest[1..];
            var length = rest.IndexOfAny((byte)'"', (byte)'\\');
            if (length < 0 || rest[length] == '\\') return false;
            _position += length + 2;
            _table.SetString(row, column.Position, _texts.Read(rest[..length]));
            return true;
        }
        if (column.Type == ColumnValueType.Real && Utf8Parser.TryParse(rest, out double real, out var used) && used < rest.Length
            && rest[used] is (byte)',' or (byte)']')
        {
            _position += used;
            _table.SetDouble(row, column.Position, real);
            return true;
        }
        if (column.Type == ColumnValueType.Bool && (rest.StartsWith("true"u8) || rest.StartsWith("false"u8)))
        {
            _position += rest[0] == 't' ? 4 : 5;
            _table.SetBool(row, column.Position, rest[0] == 't');
            return true;
        }
        return false;
    }

    /// <summary>Sets a value in any other form. If it can't be converted, the column keeps its value.</summary>
    void SetOther(IMasterEntity row, Column column)
    {
        var json = ReadValue();
        if (column.Position < 0) return;
        var culture = CultureInfo.InvariantCulture;
        try
        {
            object? value = json.TokenType switch
            {
                JsonTokenType.String => json.GetString(),
                JsonTokenType.Number => json.TryGetInt64(out var number) ? number : json.GetDouble(),
                JsonTokenType.True => true,
                JsonTokenType.False => false,
                JsonTokenType.Null => null,
                _ => throw new InvalidCastException("a value can't be an array or an object"),
            };
            switch (column.Type)
            {
                case ColumnValueType.Integer: _table.SetInt(row, column.Position, unchecked((int)Convert.ToInt64(value, culture))); break;
                case ColumnValueType.Long: _table.SetLong(row, column.Position, Convert.ToInt64(value, culture)); break;
                case ColumnValueType.Real: _table.SetDouble(row, column.Position, Convert.ToDouble(value, culture)); break;
                case ColumnValueType.Text: _table.SetString(row, column.Position, Convert.ToString(value, culture)); break;
                case ColumnValueType.Bool: _table.SetBool(row, column.Position, Convert.ToBoolean(value, culture)); break;
            }
        }
        catch (Exception error) when (error is FormatException or OverflowException or InvalidCastException)
        {
            Log.Error($"fail data fetch from json, key:{column.Name} /type:{column.TypeText} on {_key} master {error.Message}");
        }
    }

    void Skip() => ReadValue();

    Utf8JsonReader ReadValue()
    {
        var json = new Utf8JsonReader(_text[_position..], new JsonReaderOptions { AllowMultipleValues = true });
        json.Read();
        json.Skip();
        _position += (int)json.BytesConsumed;
        return json;
    }

    /// <summary>Skips white space, and returns the next byte without consuming it.</summary>
    byte Peek()
    {
        while (_position < _text.Length)
        {
            if (_text[_position] > ' ') return _text[_position];
            _position++;
        }
        throw new JsonException($"the text ends within {_key}");
    }

    void Take(byte expected)
    {
        if (Peek() != expected) throw new JsonException($"'{(char)_text[_position]}' instead of '{(char)expected}' in {_key}");
        _position++;
    }

    /// <summary>Reads a header row: the column names or the types. Returns null if there is none.</summary>
    static List<string>? ReadTexts(ref Utf8JsonReader json)
    {
        if (!json.Read() || json.TokenType != JsonTokenType.StartArray) return null;
        var texts = new List<string>();
        while (json.Read() && json.TokenType != JsonTokenType.EndArray)
            texts.Add(json.TokenType == JsonTokenType.String ? json.GetString()! : "");
        return texts;
    }

    /// <summary>"INTEGER NOT NULL" is an INTEGER too.</summary>
    static ColumnValueType TypeOf(string text)
    {
        if (text.Contains("INTEGER")) return ColumnValueType.Integer;
        if (text.Contains("REAL")) return ColumnValueType.Real;
        if (text.Contains("TEXT")) return ColumnValueType.Text;
        if (text.Contains("BOOLEAN")) return ColumnValueType.Bool;
        if (text.Contains("LONG")) return ColumnValueType.Long;
        return ColumnValueType.Null;
    }

    sealed record Column(string Name, int Position, string TypeText, ColumnValueType Type);
}
