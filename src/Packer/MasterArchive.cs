using System.IO.Compression;
using System.Text.Json;
using Ostra.Data;

namespace Packer;

/// <summary>
/// Creates the archives of master tables that clients download: each is a zip with one scrambled JSON file.
/// {"gameMaster": {"table": [[names], [types], [values], ...]}}. A table that is divided by its column division_Index
/// has a list for each division: "table_1", "table_2" and so on.
/// </summary>
public sealed class MasterArchive
{
    readonly Dictionary<string, ContentFile> _files;
    readonly ILookup<string, Dictionary<string, string>> _columns;
    readonly Dictionary<string, Dictionary<string, string>> _categories;
    readonly Dictionary<(string Table, string Id, string Column), string> _words = [];

    /// <summary>The version of the master data: the second of the last change to a table. Clients download the tables when it changes.</summary>
    readonly int _version;

    /// <param name="language">"en", or a language of the i18n tables. Any other gets English texts.</param>
    public MasterArchive(IEnumerable<ContentFile> content, string language)
    {
        _files = content.Where(file => file.Path.EndsWith(".tsv", StringComparison.Ordinal)).ToDictionary(file => file.Path);
        _version = Math.Max(1, (int)(_files.Values.Max(file => file.Changed) - new DateTime(2026, 1, 1)).TotalSeconds);
        _columns = _files["schema/master.tsv"].ReadTable().ToLookup(row => row["table"]);
        _categories = _files["schema/categories.tsv"].ReadTable().ToDictionary(row => row["key"]);
        if (language == "en") return;
        foreach (var file in _files.Values.Where(file => file.Path.StartsWith("master/i18n/", StringComparison.Ordinal)))
            foreach (var row in file.ReadTable())
                if (row.TryGetValue(language, out var word)) _words[(row["table"], row["id"], row["column"])] = word;
    }

    public IEnumerable<string> Categories => _categories.Keys;

    public byte[] Build(string category)
    {
        var text = WriteJson(category);
        MasterArchiveTransform.Apply(text);
        var archive = new MemoryStream();
        using (var zip = new ZipArchive(archive, ZipArchiveMode.Create))
        {
            var entry = zip.CreateEntry(category + ".json");
            entry.LastWriteTime = new(2026, 1, 1, 0, 0, 0, TimeSpan.Zero);   // equal tables make equal archives
            using var file = entry.Open();
            file.Write(text);
        }
        return archive.ToArray();
    }

    byte[] WriteJson(string category)
    {
        var text = new MemoryStream();
        using (var json = new Utf8JsonWriter(text,
            new() { Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping }))
        {
            json.WriteStartObject();
            json.WriteStartObject("gameMaster");
            var divisions = _categories[category]["divisions_filled"].Split(',', StringSplitOptions.RemoveEmptyEntries)
                .Select(part => part.Split(':', '-'))
                .ToDictionary(part => part[0], part => (First: int.Parse(part[1]), Last: int.Parse(part[2])));
            foreach (var table in _categories[category]["tables"].Split(','))
            {
                var rows = ReadRows(category, table);
                if (!divisions.TryGetValue(table, out var range))
                {
                    WriteTable(json, table, table, rows);
                    continue;
                }
                var byDivision = rows.ToLookup(row => int.Parse(row["division_Index"]));
                if (byDivision.FirstOrDefault(group => group.Key < range.First || group.Key > range.Last) is { } stray)
                    throw new InvalidDataException($"{category}/{table} has rows of division {stray.Key}, which belong to another download");
                for (var division = range.First; division <= range.Last; division++)
                    WriteTable(json, table, $"{table}_{division}", byDivision[division]);
            }
            json.WriteEndObject();
            json.WriteEndObject();
        }
        return text.ToArray();
    }

    void WriteTable(Utf8JsonWriter json, string table, string key, IEnumerable<Dictionary<string, string>> rows)
    {
        var columns = _columns[table].Select(column => (Name: column["column"], Type: column["type"])).ToArray();
        json.WriteStartArray(key);
        WriteTexts(json, columns.Select(column => column.Name));
        WriteTexts(json, columns.Select(column => column.Type));
        foreach (var row in rows)
        {
            json.WriteStartArray();
            foreach (var (name, type) in columns)
            {
                var value = row[name];
                if (type == "TEXT")
                {
                    var text = _words.GetValueOrDefault((table, row["id"], name)) ?? value;
                    json.WriteStringValue(text.Replace("\\n", "\n").Replace('\'', '’').Replace("{version}", AppVersionCheck.Current));
                }
                else if (type == "BOOLEAN") json.WriteBooleanValue(value == "1");
                else if (name == "game_version") json.WriteNumberValue(_version);
                else json.WriteRawValue(value);
            }
            json.WriteEndArray();
        }
        json.WriteEndArray();
    }

    static void WriteTexts(Utf8JsonWriter json, IEnumerable<string> texts)
    {
        json.WriteStartArray();
        foreach (var text in texts) json.WriteStringValue(text);
        json.WriteEndArray();
    }

    /// <summary>A table without a file has no rows yet.</summary>
    IEnumerable<Dictionary<string, string>> ReadRows(string category, string table) =>
        _files.TryGetValue($"master/{category}/{table}.tsv", out var file) ? file.ReadTable() : [];
}
