namespace Engine;

/// <summary>The game's layers with their fixed numbers, and its sorting layers from back to front: "shared/layers".</summary>
static class LayerFile
{
    static TemplateFile? _read;

    /// <summary>Reads the file. Returns false if there is none, or if it was read already.</summary>
    public static bool Read()
    {
        if (TemplateFileCache.Find("shared/layers") is not { Root: { } root } file || ReferenceEquals(file, _read)) return false;
        _read = file;
        var sorting = new List<string>();
        foreach (var element in root.Children)
        {
            var name = element["name"]?.Text ?? "";
            if (element.Name == "SortLayer") sorting.Add(name);
            else if (ValueParser.Read(typeof(int), element["number"]?.Text ?? "", out var fault) is int number and > 0 and < 32)
                Layers.Name(number, name);
            else Log.Error($"{element.File}({element.Line}): {fault ?? "layers have numbers from 1 to 31"}");
        }
        if (sorting.Count > 0) Layers.Sorting = sorting;
        return true;
    }
}
