using System.Text;
using System.Text.Json;
using Microsoft.Win32.SafeHandles;

namespace LocalBackend;

/// <summary>
/// Documents by key in one file. A change appends a line, so it costs microseconds and a crash can only tear the last
/// line, which the next start drops. Lines that have been overtaken are cleared out from time to time.
/// </summary>
public sealed class StateFile : IDisposable
{
    private const byte LineEnd = (byte)'\n';
    private const int SlackLines = 2_000;
    private static readonly TimeSpan SyncPause = TimeSpan.FromMilliseconds(500);

    private readonly string _path;
    private readonly Dictionary<string, string> _documents = [];
    private readonly Lock _lock = new();
    private FileStream _file;
    private int _lines;
    private Task _sync = Task.CompletedTask;

    public StateFile(string path)
    {
        _path = path;
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        _file = Open();
        ReadAll();
    }

    public void Put<T>(string key, T document) => Append(key, JsonSerializer.Serialize(document));

    public void Remove(string key) => Append(key, "");

    /// <summary>All documents whose key begins with the prefix.</summary>
    public List<T> Load<T>(string prefix)
    {
        lock (_lock)
        {
            return [.. _documents.Where(entry => entry.Key.StartsWith(prefix, StringComparison.Ordinal))
                .Select(entry => JsonSerializer.Deserialize<T>(entry.Value)!)];
        }
    }

    public void Dispose()
    {
        lock (_lock)
        {
            if (_file.CanWrite)
            {
                _file.Flush(flushToDisk: true);
            }
            _file.Dispose();
        }
    }

    private void Append(string key, string json)
    {
        lock (_lock)
        {
            Remember(key, json);
            _file.Write(Line(key, json));
            _file.Flush();
            if (++_lines > _documents.Count * 2 + SlackLines)
            {
                Rewrite();
            }
            else if (_sync.IsCompleted)
            {
                _sync = SyncSoonAsync(_file.SafeFileHandle);
            }
        }
    }

    /// <summary>
    /// A crash of the program loses nothing, for the system has each line already. Against a power cut they go to the disk,
    /// many at a time and without holding up an answer.
    /// </summary>
    private static async Task SyncSoonAsync(SafeFileHandle file)
    {
        await Task.Delay(SyncPause);
        try
        {
            RandomAccess.FlushToDisk(file);
        }
        catch (ObjectDisposedException)
        {
            // Written anew meanwhile, or closed: both bring everything to the disk.
        }
    }

    private void Rewrite()
    {
        var fresh = _path + ".new";
        using (var file = File.Create(fresh))
        {
            foreach (var (key, json) in _documents)
            {
                file.Write(Line(key, json));
            }
            file.Flush(flushToDisk: true);
        }
        _file.Dispose();
        File.Move(fresh, _path, overwrite: true);
        _file = Open();
        _file.Seek(0, SeekOrigin.End);
        _lines = _documents.Count;
    }

    private void ReadAll()
    {
        var bytes = new byte[_file.Length];
        _file.ReadExactly(bytes);
        var end = bytes.AsSpan().LastIndexOf(LineEnd) + 1;
        foreach (var line in Encoding.UTF8.GetString(bytes, 0, end).Split('\n', StringSplitOptions.RemoveEmptyEntries))
        {
            _lines++;
            if (line.Split('\t', 2) is [var key, var json] && IsReadable(json))
            {
                Remember(key, json);
            }
            else if (!File.Exists(_path + ".damaged"))
            {
                File.WriteAllBytes(_path + ".damaged", bytes);   // what can't be read is kept for repair
            }
        }
        _file.SetLength(end);
        _file.Seek(end, SeekOrigin.Begin);
    }

    private void Remember(string key, string json)
    {
        if (json.Length == 0)
        {
            _documents.Remove(key);
        }
        else
        {
            _documents[key] = json;
        }
    }

    private static bool IsReadable(string json)
    {
        try
        {
            if (json.Length > 0)
            {
                JsonDocument.Parse(json).Dispose();
            }
            return true;
        }
        catch (JsonException)
        {
            return false;
        }
    }

    private static byte[] Line(string key, string json) => Encoding.UTF8.GetBytes($"{key}\t{json}\n");

    private FileStream Open() => new(_path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.Read);
}
