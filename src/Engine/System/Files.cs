namespace Engine;

/// <summary>The player's folder. Paths are relative to it; nothing outside can be reached.</summary>
public static class Files
{
    static string? _data;

    /// <summary>From FERNQUILL_DATA, else the system's place for such data.</summary>
    public static string Data
    {
        get => _data ??= Environment.GetEnvironmentVariable("FERNQUILL_DATA") is { Length: > 0 } told
            ? System.IO.Path.GetFullPath(told)
            : System.IO.Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "Fernquill");
        set => _data = System.IO.Path.GetFullPath(value);
    }

    public static string Path(string relative)
    {
        var root = Data;
        var path = System.IO.Path.GetFullPath(System.IO.Path.Combine(root, relative));
        if (path != root && !path.StartsWith(root + System.IO.Path.DirectorySeparatorChar, StringComparison.Ordinal))
            throw new ArgumentException($"\"{relative}\" leads out of the data folder", nameof(relative));
        return path;
    }

    public static bool Exists(string relative) => File.Exists(Path(relative));

    public static async Task<byte[]?> ReadAsync(string relative, CancellationToken token = default) =>
        File.Exists(Path(relative)) ? await File.ReadAllBytesAsync(Path(relative), token) : null;

    /// <summary>The old file stays whole until the new one is.</summary>
    public static Task WriteAsync(string relative, ReadOnlyMemory<byte> data, CancellationToken token = default)
    {
        var path = Path(relative);
        return Task.Run(() => Replace(path, data.Span), token);
    }

    public static Task CopyAsync(string from, string to, CancellationToken token = default)
    {
        var (source, target) = (Path(from), Path(to));
        return Task.Run(() => Replace(target, File.ReadAllBytes(source)), token);
    }

    public static Task MoveAsync(string from, string to)
    {
        var (source, target) = (Path(from), Path(to));
        return Task.Run(() =>
        {
            Directory.CreateDirectory(System.IO.Path.GetDirectoryName(target)!);
            File.Move(source, target, overwrite: true);
        });
    }

    public static Task DeleteAsync(string relative)
    {
        var path = Path(relative);
        return Task.Run(() =>
        {
            if (File.Exists(path)) File.Delete(path);
        });
    }

    /// <summary>Writes beside the old file, then puts the new one in its place: whoever reads finds one or the other.</summary>
    public static void Replace(string path, ReadOnlySpan<byte> data)
    {
        Directory.CreateDirectory(System.IO.Path.GetDirectoryName(path)!);
        var beside = $"{path}.{Environment.ProcessId}-{Environment.CurrentManagedThreadId}.new";
        try
        {
            using (var file = new FileStream(beside, FileMode.Create, FileAccess.Write))
            {
                file.Write(data);
                file.Flush(flushToDisk: true);
            }
            File.Move(beside, path, overwrite: true);
        }
        catch
        {
            File.Delete(beside);
            throw;
        }
    }
}
