namespace Engine;

/// <summary>
/// Finds templates by the class of their root, without reading them: the packed content has a list with a line
/// "Component[tab]path" for each.
/// </summary>
public static class TemplateIndex
{
    /// <summary>The path of the list.</summary>
    public const string AssetPath = "templates";

    static string? _readList;
    static ILookup<string, (string Component, string Path)> _templates = Array.Empty<(string, string)>().ToLookup(_ => "");

    /// <summary>The paths of all templates with this class at their root.</summary>
    public static IReadOnlyList<string> PathsOf(Type component)
    {
        var list = Assets.Load<string>(AssetPath) ?? "";
        if (!ReferenceEquals(list, _readList))
        {
            _templates = Read(list);
            _readList = list;
        }
        // If two folders have a class of the same name, the list gives it with its folder in front.
        var name = "." + component.FullName!.Replace('+', '.');
        return [.. _templates[component.Name].Where(t => name.EndsWith("." + t.Component, StringComparison.Ordinal)).Select(t => t.Path)];
    }

    static ILookup<string, (string, string)> Read(string list) =>
        list.Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(line => line.Split('\t'))
            .ToLookup(cells => cells[0][(cells[0].LastIndexOf('.') + 1)..], cells => (cells[0], cells[1]));
}
