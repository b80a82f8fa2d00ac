using System.Security.Cryptography;
using System.Text.RegularExpressions;

namespace LocalBackend;

public sealed record StoredObject(string Key, long Size, DateTime ModifiedAt, string ETag);

/// <summary>Stores objects as files, with one folder for each bucket. A file appears only once it is complete.</summary>
public sealed partial class ObjectStore(string folder)
{
    const int MaxNameLength = 240;
    public string Folder => folder;
    readonly Dictionary<string, StoredObject> _cache = [];
    readonly Lock _lock = new();

    public string PathOf(string bucket, string key)
    {
        // An escaped key with a letter in front can't refer to anything outside its bucket.
        var name = "o" + Uri.EscapeDataString(key);
        return BucketName().IsMatch(bucket) && key.Length > 0 && name.Length <= MaxNameLength
            ? Path.Combine(folder, bucket, name)
            : throw new StorageException(400, "InvalidRequest", "bad bucket or key");
    }

    public StoredObject? Find(string bucket, string key)
    {
        var path = PathOf(bucket, key);
        var file = new FileInfo(path);
        lock (_lock)
        {
            if (!file.Exists) return null;
            if (!_cache.TryGetValue(path, out var known) || known.Size != file.Length || known.ModifiedAt != file.LastWriteTimeUtc)
            {
                using var content = file.OpenRead();
                known = new(key, file.Length, file.LastWriteTimeUtc, Convert.ToHexStringLower(MD5.HashData(content)));
                _cache[path] = known;
            }
            return known;
        }
    }

    public async Task<StoredObject> PutAsync(string bucket, string key, Func<Stream, Task> write)
    {
        var path = PathOf(bucket, key);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        var fresh = Path.Combine(folder, Guid.NewGuid().ToString("N") + ".part");
        try
        {
            await using (var file = File.Create(fresh))
            {
                await write(file);
                file.Flush(flushToDisk: true);
            }
            File.Move(fresh, path, overwrite: true);
        }
        finally
        {
            File.Delete(fresh);
        }
        return Find(bucket, key)!;
    }

    /// <summary>Removes all objects with one of these words as a part of their key, between slashes and dots.</summary>
    /// <returns>Their paths below the folder.</returns>
    public string[] Remove(string[] words)
    {
        if (!Directory.Exists(folder)) return [];
        var meant = Directory.GetFiles(folder, "o*", SearchOption.AllDirectories)
            .Where(path => Uri.UnescapeDataString(Path.GetFileName(path)[1..]).Split('/', '.').Intersect(words).Any()).ToArray();
        foreach (var path in meant) File.Delete(path);
        return [.. meant.Select(path => Path.GetRelativePath(folder, path))];
    }

    [GeneratedRegex("^[a-z0-9][a-z0-9.-]{2,62}$")]
    private static partial Regex BucketName();
}
