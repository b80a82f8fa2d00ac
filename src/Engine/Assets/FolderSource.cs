namespace Engine;

/// <summary>Assets as files in a folder; a path has no ending, the file may have one.</summary>
public sealed class FolderSource(string folder) : IAssetSource
{
    readonly string _folder = Path.GetFullPath(folder);

    public string Name => _folder;

    public byte[]? Read(string path)
    {
        var file = Path.GetFullPath(Path.Combine(_folder, path));
        // A path can come from downloaded rows: it must not lead out of the folder.
        if (!file.StartsWith(_folder + Path.DirectorySeparatorChar, StringComparison.Ordinal)) return null;
        if (File.Exists(file)) return File.ReadAllBytes(file);
        var parent = Path.GetDirectoryName(file)!;
        if (!Directory.Exists(parent)) return null;
        var name = Path.GetFileName(file);
        var found = Directory.EnumerateFiles(parent).Where(f => Path.GetFileNameWithoutExtension(f) == name)
            .Order(StringComparer.Ordinal).FirstOrDefault();
        return found is null ? null : File.ReadAllBytes(found);
    }

    public IEnumerable<string> Below(string folder)
    {
        var start = Path.Combine(_folder, folder);
        if (!Directory.Exists(start)) return [];
        return Directory.EnumerateFiles(start, "*", SearchOption.AllDirectories)
            .Select(f => Path.ChangeExtension(Path.GetRelativePath(_folder, f), null).Replace('\\', '/'))
            .Order(StringComparer.Ordinal);
    }
}
