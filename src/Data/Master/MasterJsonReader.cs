using System.Text.Json;

namespace Ostra.Data;

/// <summary>
/// Reads a category's JSON in one pass, straight into rows: {"gameMaster": {"table_1": [[names], [types], [values], ...]}}.
/// Nothing reaches a container before the whole document has been read.
/// </summary>
public sealed class MasterJsonReader : IMasterJsonReader
{
    const string RootKey = "gameMaster";
    readonly Dictionary<(Type RowType, int Division), object> _lists = [];

    public IEnumerable<(Type RowType, int Division)> Tables => _lists.Keys;

    /// <exception cref="JsonException">The JSON is invalid, or has another structure.</exception>
    public MasterJsonReader(ReadOnlySpan<byte> text, RecordStore store)
    {
        var json = new Utf8JsonReader(text);
        Expect(ref json, JsonTokenType.StartObject);
        var found = false;
        while (json.Read() && json.TokenType == JsonTokenType.PropertyName)
        {
            var isRoot = json.ValueTextEquals(RootKey);
            if (isRoot) ReadTables(ref text, ref json, store);
            else json.Skip();
            found |= isRoot;
        }
        while (json.Read()) { }   // throws if the end of the document is invalid
        if (!found) throw new JsonException("root key is not found, invalid json. key : " + RootKey);
    }

    public List<T>? ReadList<T>(int division) where T : class, IMasterEntity
    {
        if (_lists.TryGetValue((typeof(T), division), out var rows)) return (List<T>)rows;
        Log.Warning($"key is not found. key : {typeof(T).Name} {division}");
        return null;
    }

    void ReadTables(ref ReadOnlySpan<byte> text, ref Utf8JsonReader json, RecordStore store)
    {
        Expect(ref json, JsonTokenType.StartObject);
        while (json.Read() && json.TokenType == JsonTokenType.PropertyName)
        {
            var key = json.GetString()!;
            json.Read();
            if (Find(store, key) is not var (table, division)) json.Skip();
            else if (json.TokenType != JsonTokenType.StartArray) throw new JsonException("Object is not IList :" + json.TokenType);
            else if (MasterRowReader.Read(table, key, ref text, ref json) is { } rows) _lists[(table.RowType, division)] = rows;
        }
    }

    /// <summary>"stage_7" is division 7 of the table "stage"; an undivided table has its bare name.</summary>
    static (MasterTable Table, int Division)? Find(RecordStore store, string key)
    {
        if (store.FindMasterTable(key) is { DivisionCount: 0 } whole) return (whole, 0);
        var end = key.LastIndexOf('_');
        if (end < 1 || !int.TryParse(key.AsSpan(end + 1), out var division)) return null;
        return store.FindMasterTable(key[..end]) is { DivisionCount: > 0 } divided ? (divided, division) : null;
    }

    static void Expect(ref Utf8JsonReader json, JsonTokenType type)
    {
        if (!json.Read() || json.TokenType != type)
            throw new JsonException($"{json.TokenType} instead of {type} at byte {json.TokenStartIndex}");
    }
}
