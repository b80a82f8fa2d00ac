namespace Engine;

/// <summary>The player's folder. Paths are relative to it and can't lead out of it. Only <see cref="Replace"/> takes any path.</summary>
public static class Files
{
    const int SharingViolation = 32, LinuxWouldBlock = 11, MacWouldBlock = 35;

    /// <summary>The full path of the player's folder. The game sets it when it starts; the default is next to the program.</summary>
    public static string DataFolder { get; set => field = NormalizeFolder(value); } =
        NormalizeFolder(System.IO.Path.Combine(AppContext.BaseDirectory, "data"));

    /// <summary>Removes the trailing separator that shells add when they complete a folder's name.</summary>
    static string NormalizeFolder(string folder) => System.IO.Path.TrimEndingDirectorySeparator(System.IO.Path.GetFullPath(folder));

    /// <summary>Whether the error means that another program has locked the file, not that the disk has failed.</summary>
    public static bool IsLocked(IOException failure) => (failure.HResult & 0xffff) is SharingViolation or LinuxWouldBlock or MacWouldBlock;

    /// <summary>False when the disk is full or the folder can't be written to.</summary>
    public static bool CanWrite()
    {
        const int neededBytes = 64 * 1024;
        var path = Path($"room-{Guid.NewGuid():N}");
        try
        {
            using var file = new FileStream(path, FileMode.CreateNew, FileAccess.Write, FileShare.None, bufferSize: 0,
                FileOptions.DeleteOnClose);
            file.Write(new byte[neededBytes]);
            return true;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    public static string Path(string relative)
    {
        var root = DataFolder;
        var path = System.IO.Path.GetFullPath(System.IO.Path.Combine(root, relative));
        // The root of a drive keeps its separator.
        var inside = System.IO.Path.EndsInDirectorySeparator(root) ? root : root + System.IO.Path.DirectorySeparatorChar;
        if (path != root && !path.StartsWith(inside, StringComparison.Ordinal))
            throw new ArgumentException($"\"{relative}\" leads out of the data folder", nameof(relative));
        return path;
    }

    public static bool Exists(string relative) => File.Exists(Path(relative));

    public static async Task<byte[]?> ReadAsync(string relative, CancellationToken token = default) =>
        File.Exists(Path(relative)) ? await File.ReadAllBytesAsync(Path(relative), token) : null;

    /// <summary>Writes a file. The old one is kept until the new one is complete.</summary>
    public static Task WriteAsync(string relative, ReadOnlyMemory<byte> data, CancellationToken token = default)
    {
        var path = Path(relative);
        return Task.Run(() => Replace(path, data.Span), token);
    }

    /// <summary>Writes a new file next to the old one, then replaces that. Readers find either the old content or the new one, never a part.</summary>
    public static void Replace(string path, ReadOnlySpan<byte> data)
    {
        Directory.CreateDirectory(System.IO.Path.GetDirectoryName(path)!);
        var temporary = $"{path}.{Environment.ProcessId}-{Environment.CurrentManagedThreadId}.new";
        try
        {
            using (var file = new FileStream(temporary, FileMode.Create, FileAccess.Write))
            {
                file.Write(data);
                file.Flush(flushToDisk: true);
            }
            File.Move(temporary, path, overwrite: true);
        }
        catch
        {
            File.Delete(temporary);
            throw;
        }
    }
}
