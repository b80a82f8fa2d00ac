/*
 * Gives benchmarks a database in a temporary folder and two sources of rows for it. The
 * constructor points the global Files.DataFolder at that folder and sets up the shared
 * RecordStore, and Dispose undoes both, so two instances must not overlap. MakeMaster builds JSON
 * from the schema files and needs no instance, while FillPlayer writes through the RecordStore and
 * so needs one that is set up.
 */
using System.Globalization;
using System.Text;
using Packer;

namespace Bench;

/// <summary>A temporary data folder with a database, and generated rows to fill it.</summary>
sealed class DataBench : IDisposable
{
    /// <summary>
    /// Field initialisers run before the constructor's body, so this still holds the folder from
    /// before the change.
    /// </summary>
    readonly string _previousFolder = Files.DataFolder;

    public DataBench()
    {
        Log.ToConsole = false;
        Files.DataFolder = Directory.CreateTempSubdirectory("fernquill-bench-").FullName;
        RecordStore.Instance.Setup(new GameDatabaseContext());
    }

    public void Dispose()
    {
        // The store is released before its files are deleted, and the old folder comes back last
        // because Files.DataFolder still names the one to delete.
        RecordStore.Instance.Release();
        Directory.Delete(Files.DataFolder, recursive: true);
        Files.DataFolder = _previousFolder;
    }

    /// <summary>Generates master data: every table of every category, with this many rows in total and realistic values.</summary>
    public static byte[][] MakeMaster(int count)
    {
        var schema = Lines("schema/master.tsv").ToLookup(cells => cells[1]);
        var categories = Lines("schema/categories.tsv").Select(cells => cells[2].Split(',').SelectMany(table => KeysOf(table, cells[3])).ToArray()).ToArray();
        // Rounded down, so the total can be smaller than asked for: 1,000 rows over 300 keys give
        // 3 each. With fewer rows than keys, the tables get just their two heading rows.
        var each = count / categories.Sum(tables => tables.Length);
        // The fixed seed makes the same rows in each run, which keeps the results comparable.
        var dice = new Random(1);
        return categories.Select(tables =>
        {
            var text = new StringBuilder("{\"gameMaster\":{");
            foreach (var (table, key) in tables)
            {
                var columns = schema[table].ToArray();
                // A table that directly follows the opening brace gets no comma before it. Its
                // first two rows hold the column names and the column types, from cells 4 and 5 of
                // the schema.
                text.Append(text[^1] == '{' ? "" : ",").Append(CultureInfo.InvariantCulture, $"\"{key}\":[[{Quoted(4)}],[{Quoted(5)}]");
                for (var row = 1; row <= each; row++)
                    text.Append(",[").AppendJoin(',', columns.Select(column => column[5] switch
                    {
                        "INTEGER" => column[4] == "id" ? row.ToString() : dice.Next(3) == 0 ? "0" : dice.Next(200_000).ToString(),
                        "REAL" => (dice.Next(1000) / 100f).ToString(CultureInfo.InvariantCulture),
                        "BOOLEAN" => dice.Next(2) == 0 ? "true" : "false",
                        _ when column[4].EndsWith("date") => "\"2026-1-1 0:00:00\"",
                        _ when column[4].StartsWith("version") => "\"1.0.0\"",
                        _ => $"\"{(dice.Next(2) == 0 ? "0" : "Some words of text " + dice.Next(100_000))}\"",
                    })).Append(']');
                text.Append(']');

                string Quoted(int cell) => string.Join(',', columns.Select(column => $"\"{column[cell]}\""));
            }
            return Encoding.UTF8.GetBytes(text.Append("}}").ToString());
        }).ToArray();
    }

    /// <summary>Returns the keys of a table in the JSON: one for each of its divisions, such as "map_1", or its name if it has none.</summary>
    /// <param name="divisions">The divided tables of the category: "map:1-30,map_node:1-30".</param>
    static IEnumerable<(string Table, string Key)> KeysOf(string table, string divisions)
    {
        // "map:1-30" splits into "map", "1" and "30". The name is compared as a whole, so "map"
        // doesn't match the part for "map_node". The result is map_1 to map_30, both ends
        // included.
        var range = divisions.Split(',').Select(part => part.Split(':', '-')).FirstOrDefault(part => part[0] == table);
        if (range is null) return [(table, table)];
        var first = int.Parse(range[1]);
        var last = int.Parse(range[2]);
        return Enumerable.Range(first, last - first + 1).Select(division => (table, $"{table}_{division}"));
    }

    static IEnumerable<string[]> Lines(string table) =>
        File.ReadLines(Path.Combine(Checkout.Content, table)).Skip(1).Select(line => line.Split('\t'));

    /// <summary>Fills the player's list tables evenly, with this many rows in total.</summary>
    public static void FillPlayer(int count)
    {
        var lists = typeof(UserDataStore).GetProperties().Where(p => p.PropertyType.IsGenericType && p.Name.StartsWith("Player")).ToArray();
        var each = count / lists.Length;
        var save = typeof(RecordStore).GetMethod(nameof(RecordStore.SaveList))!;
        foreach (var list in lists)
        {
            var type = list.PropertyType.GetGenericArguments()[0];
            // What follows "List" in the property's name is the division: a name ending in
            // "List12" gives "12", and one ending in "List" gives an empty text and leaves the
            // index alone.
            var digits = list.Name.AsSpan(list.Name.LastIndexOf("List", StringComparison.Ordinal) + 4);
            var rows = Array.CreateInstance(type, each);
            for (var i = 0; i < each; i++)
            {
                var row = (IRecord)Activator.CreateInstance(type)!;
                // The texts get a date, so that those which are read as one can be parsed.
                foreach (var text in type.GetProperties().Where(p => p.PropertyType == typeof(string))) text.SetValue(row, "2026-1-1 0:00:00");
                row.Id = i + 1;
                if (row is IDividedEntity divided && digits.Length > 0) divided.DivisionIndex = int.Parse(digits);
                rows.SetValue(row, i);
            }
            // The row type is known only at run time, so SaveList is closed over it by reflection.
            // It needs the typed array made above, as an object[] would not fit.
            save.MakeGenericMethod(type).Invoke(RecordStore.Instance, [rows]);
        }
    }
}
