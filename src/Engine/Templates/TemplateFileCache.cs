/*
 * Keeps the latest parse of each path, and returns null for a missing or empty text.
 */
namespace Engine;

/// <summary>Parsed files, shared by all templates that use them.</summary>
static class TemplateFileCache
{
    static readonly Dictionary<string, (string Text, TemplateFile File)> Parsed = new(StringComparer.Ordinal);

    public static TemplateFile? Find(string path)
    {
        if (!Assets.Has(path) || Assets.Load<string>(path) is not { Length: > 0 } text) return null;
        // Compares references: a reloaded text is parsed anew, and the new object tells Styles to
        // rebuild.
        if (Parsed.TryGetValue(path, out var known) && ReferenceEquals(known.Text, text)) return known.File;
        var file = TemplateFile.Read(path, text);
        Parsed[path] = (text, file);
        return file;
    }
}
