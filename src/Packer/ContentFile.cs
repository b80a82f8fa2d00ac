namespace Packer;

/// <summary>A file in content/. <see cref="Path"/> is relative, with forward slashes and the extension.</summary>
public sealed record ContentFile(string Path, string FullPath, long Length, DateTime Changed)
{
    /// <summary>The path without the extension, which is how assets are named.</summary>
    public string Stem => Path[..^System.IO.Path.GetExtension(Path).Length];

    public byte[] Read() => File.ReadAllBytes(FullPath);

    public string ReadText() => File.ReadAllText(FullPath);

    /// <summary>The rows of a table, with their cells by column heading.</summary>
    public IEnumerable<Dictionary<string, string>> ReadTable()
    {
        var lines = File.ReadAllLines(FullPath);
        var headings = lines[0].Split('\t');
        var rows = lines.Skip(1).Where(line => line.Length > 0).Select(line => line.Split('\t'));
        return rows.Select(cells => headings.Zip(cells).ToDictionary(cell => cell.First, cell => cell.Second));
    }

    /// <summary>All files of a folder in a fixed order.</summary>
    public static ContentFile[] All(string folder)
    {
        var root = new DirectoryInfo(folder);
        var files = root.EnumerateFiles("*", SearchOption.AllDirectories).Select(ToContentFile);
        return [.. files.Where(f => !f.Path.Contains("__pycache__")).OrderBy(f => f.Path, StringComparer.Ordinal)];

        ContentFile ToContentFile(FileInfo file)
        {
            var path = System.IO.Path.GetRelativePath(folder, file.FullName).Replace('\\', '/');
            return new(path, file.FullName, file.Length, file.LastWriteTimeUtc);
        }
    }
}
