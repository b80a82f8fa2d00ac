using System.Text;

namespace Engine;

/// <summary>
/// One file for many templates: "Cut_{0}.xml" and the table "Cut_{0}.tsv" beside it make a template of each row.
/// The first column stands for {0} in the path, all columns are parameters by their headings.
/// </summary>
static class TemplateFamilies
{
    const string RowPlaceholder = "{0}";
    static readonly Lock Gate = new();
    static IReadOnlyList<IAssetSource>? _sources;
    static Dictionary<string, (string File, Dictionary<string, string> Row)> _members = [];

    /// <summary>The family's file and the row that belongs to this path.</summary>
    public static (string File, IReadOnlyDictionary<string, string> Row)? Find(string path)
    {
        if (!path.StartsWith("Prefab/", StringComparison.Ordinal)) return null;
        lock (Gate)
        {
            var sources = Assets.Sources;
            if (!ReferenceEquals(_sources, sources))
            {
                _members = ReadAll(sources);
                _sources = sources;
            }
            return _members.TryGetValue(path, out var member) ? (member.File, member.Row) : null;
        }
    }

    /// <summary>The paths of all templates that come from tables, for checks of the whole content.</summary>
    public static IReadOnlyCollection<string> Paths
    {
        get
        {
            Find("Prefab/");
            return _members.Keys;
        }
    }

    static Dictionary<string, (string, Dictionary<string, string>)> ReadAll(IReadOnlyList<IAssetSource> sources)
    {
        var members = new Dictionary<string, (string, Dictionary<string, string>)>(StringComparer.Ordinal);
        foreach (var source in sources)
        {
            foreach (var file in source.Below("Prefab").Select(WithoutEnding).Where(f => f.Contains(RowPlaceholder, StringComparison.Ordinal))
                .Distinct().ToArray())
            {
                if (source.Read(file + ".tsv") is not { } table) continue;
                var lines = Encoding.UTF8.GetString(table)
                    .Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
                var headings = lines[0].Split('\t');
                foreach (var line in lines[1..])
                {
                    var cells = line.Split('\t');
                    var row = new Dictionary<string, string>(StringComparer.Ordinal);
                    // An empty cell gives nothing, so that the template's own default counts.
                    for (var i = 0; i < headings.Length && i < cells.Length; i++)
                        if (cells[i].Length > 0) row[headings[i]] = cells[i];
                    members.TryAdd(file.Replace(RowPlaceholder, cells[0]), (file, row));
                }
            }
        }
        return members;
    }

    static string WithoutEnding(string path) => path.EndsWith(".tsv", StringComparison.Ordinal) ? path[..^4] : path;
}
