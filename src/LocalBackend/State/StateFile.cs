using System.Text;
using System.Text.Json;
using Microsoft.Win32.SafeHandles;

namespace LocalBackend;

/// <summary>
/// Documents by key in one file. A change appends a line, so it costs microseconds and a crash can only tear the last
/// line, which the next start drops. What belongs together is one line. What has been overtaken is cleared out from time to time.
/// Each start keeps a copy of what it found, for when a power cut leaves nothing of the file, or nothing that can be read.
/// </summary>
public sealed class StateFile : IDisposable
{
    const byte LineEnd = (byte)'\n';
    const char Next = '\u001e';   // never stands in a document: JSON escapes it
    const int Slack = 256 * 1024;
    const int MostTries = 50;
    static readonly TimeSpan SyncPause = TimeSpan.FromMilliseconds(500), TryPause = TimeSpan.FromMilliseconds(10);

    readonly string _path;
    readonly Dictionary<string, string> _documents = [];
    readonly Lock _lock = new();
    readonly List<string> _unwritten = [];
    FileStream _file;
    long _size, _patience;
    bool _isTogether, _isUnsynced, _isSyncing, _isOver;

    public StateFile(string path)
    {
        _path = path;
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        _file = Open();
        try
        {
            ReadAll();
        }
        catch
        {
            _file.Dispose();
            throw;
        }
    }

    string CopyPath => _path + ".copy";
    string FreshPath => _path + ".new";

    /// <summary>Whatever could no longer be read is as it was then.</summary>
    public DateTime? MendedFrom { get; private set; }

    public void Put<T>(string key, T document) => Append(key, JsonSerializer.Serialize(document));

    public void Remove(string key) => Append(key, "");

    public void RemoveAll(Func<string, bool> isMeant)
    {
        lock (_lock)
        {
            foreach (var key in _documents.Keys.Where(isMeant).ToArray()) Remove(key);
        }
    }

    /// <summary>What was removed then stands nowhere any more, neither among the overtaken lines nor in the copy.</summary>
    public void ClearOut()
    {
        lock (_lock)
        {
            if (!Rewrite()) return;
            Reopen();
            KeepCopy(ReadFile());
        }
    }

    /// <summary>
    /// All documents whose key begins with the prefix. One that is damaged stays in the file and costs nothing but itself.
    /// </summary>
    public List<T> Load<T>(string prefix)
    {
        lock (_lock)
        {
            var documents = new List<T>();
            foreach (var (_, json) in _documents.Where(entry => entry.Key.StartsWith(prefix, StringComparison.Ordinal)))
            {
                try
                {
                    documents.Add(JsonSerializer.Deserialize<T>(json)!);
                }
                catch (JsonException)
                {
                    // A letter has changed on the disk, and a date is none any more.
                }
            }
            return documents;
        }
    }

    public void Dispose()
    {
        lock (_lock)
        {
            _isOver = true;
            if (_file.CanWrite) _file.Flush(flushToDisk: true);
            _file.Dispose();
        }
    }

    /// <summary>What an action puts and removes is stored as a whole or not at all.</summary>
    /// <param name="isLasting">It is on the disk when this returns, so that not even a power cut takes it back.</param>
    public void InTransaction(Action action, bool isLasting = false)
    {
        lock (_lock)
        {
            _isTogether = true;
            try
            {
                action();
            }
            finally
            {
                _isTogether = false;
                Write();
            }
            if (isLasting && _file.CanWrite) _file.Flush(flushToDisk: true);
        }
    }

    void Append(string key, string json)
    {
        lock (_lock)
        {
            Remember(key, json);
            _unwritten.Add($"{key}\t{json}");
            if (!_isTogether) Write();
        }
    }

    /// <summary>What a full disk refuses stays for the next time.</summary>
    void Write()
    {
        if (_unwritten.Count == 0) return;
        Reopen();
        var end = _file.Position;
        try
        {
            _file.Write(Line(_unwritten));
            _file.Flush();
        }
        catch (IOException)
        {
            // Half a line would spoil the one after it.
            _file.SetLength(end);
            _file.Position = end;
            throw;
        }
        _unwritten.Clear();
        if (_file.Position > Math.Max(_size * 2 + Slack, _patience) && Rewrite()) return;
        _isUnsynced = true;
        if (!_isSyncing)
        {
            _isSyncing = true;
            _ = SyncAsync();
        }
    }

    /// <summary>
    /// A crash of the program loses nothing, for the system has each line already. Against a power cut they go to the disk,
    /// many at a time and without holding up an answer.
    /// </summary>
    async Task SyncAsync()
    {
        while (true)
        {
            await Task.Delay(SyncPause);
            SafeFileHandle file;
            lock (_lock)
            {
                if (!_isUnsynced || !_file.CanWrite)
                {
                    _isSyncing = false;
                    return;
                }
                _isUnsynced = false;
                file = _file.SafeFileHandle;
            }
            try
            {
                RandomAccess.FlushToDisk(file);
            }
            catch (Exception failure) when (failure is ObjectDisposedException or IOException)
            {
                // Written anew meanwhile, or closed: both bring everything to the disk. A disk that fails tells the next answer.
            }
        }
    }

    /// <returns>False without room for a second file. The old one goes on growing meanwhile.</returns>
    bool Rewrite()
    {
        Reopen();
        var end = _file.Position;
        var isDone = TryMake(FreshPath, () =>
        {
            WriteFresh();
            _file.Dispose();
            File.Move(FreshPath, _path, overwrite: true);
        });
        _patience = isDone ? 0 : end + Slack;
        try
        {
            Reopen();
        }
        catch (Exception held) when (held is IOException or UnauthorizedAccessException)
        {
            // Everything is stored; whoever writes next opens it.
        }
        return isDone;
    }

    /// <summary>A virus scanner may have had the file just when it was written anew.</summary>
    void Reopen()
    {
        ObjectDisposedException.ThrowIf(_isOver, this);
        if (!_file.CanWrite) _file = OpenAtEnd();
    }

    void WriteFresh()
    {
        using var file = File.Create(FreshPath);
        foreach (var (key, json) in _documents) file.Write(Line([$"{key}\t{json}"]));
        file.Flush(flushToDisk: true);
    }

    /// <summary>Windows lets nobody else read what is open for writing.</summary>
    byte[] ReadFile()
    {
        var bytes = new byte[_file.Length];
        _file.Position = 0;
        _file.ReadExactly(bytes);
        return bytes;
    }

    void ReadAll()
    {
        var bytes = ReadFile();
        var whole = bytes[..(bytes.AsSpan().LastIndexOf(LineEnd) + 1)];
        var isCutShort = IsCutShort(whole);
        var isSound = Replay(whole) && !isCutShort;
        if (!isSound || _documents.Count == 0 && (bytes.Length > 0 || File.Exists(CopyPath)))
        {
            Mend(isCutShort ? [] : whole, isEmpty: bytes.Length == 0);
            return;
        }
        _file.SetLength(whole.Length);
        _file.Seek(0, SeekOrigin.End);
        if (whole.Length > 0) KeepCopy(whole);
    }

    /// <summary>
    /// A copy of the folder that broke off, or a power cut, may leave its beginning only. Each line of that can be read, but the last start
    /// found more.
    /// </summary>
    bool IsCutShort(byte[] lines) =>
        new FileInfo(CopyPath) is { Exists: true } copy && copy.Length > lines.Length && File.ReadAllBytes(CopyPath).AsSpan().StartsWith(lines);

    /// <returns>False when there is something that can't be read.</returns>
    bool Replay(byte[] lines)
    {
        var isSound = true;
        foreach (var line in Encoding.UTF8.GetString(lines).Split(['\n', Next], StringSplitOptions.RemoveEmptyEntries))
        {
            if (line.Split('\t', 2) is [var key, var json] && !key.Contains('\0') && IsReadable(json)) Remember(key, json);
            else isSound = false;
        }
        return isSound;
    }

    /// <summary>What can't be read any more comes from the copy. The damaged file is kept for repair.</summary>
    /// <exception cref="IOException">There is no room. Nothing has changed, so it can be tried again.</exception>
    void Mend(byte[] lines, bool isEmpty)
    {
        if (File.Exists(CopyPath))
        {
            _documents.Clear();
            _size = 0;
            Replay(File.ReadAllBytes(CopyPath));
            Replay(lines);
            MendedFrom = File.GetLastWriteTimeUtc(CopyPath);
        }
        try
        {
            WriteFresh();
            _file.Dispose();
            if (isEmpty) File.Move(FreshPath, _path, overwrite: true);
            else File.Replace(FreshPath, _path, $"{_path}.damaged-{DateTime.UtcNow:yyyyMMddHHmmss}");
        }
        catch
        {
            File.Delete(FreshPath);
            throw;
        }
        _file = OpenAtEnd();
        // The old one may begin with all that is left, and would be taken for the whole of it next time.
        KeepCopy(ReadFile());
    }

    void KeepCopy(byte[] bytes)
    {
        var fresh = CopyPath + ".new";
        TryMake(fresh, () =>
        {
            File.WriteAllBytes(fresh, bytes);
            File.Move(fresh, CopyPath, overwrite: true);
        });
    }

    void Remember(string key, string json)
    {
        if (_documents.Remove(key, out var before)) _size -= key.Length + before.Length;
        if (json.Length > 0)
        {
            _documents[key] = json;
            _size += key.Length + json.Length;
        }
    }

    static bool IsReadable(string json)
    {
        try
        {
            if (json.Length > 0) JsonDocument.Parse(json).Dispose();
            return true;
        }
        catch (JsonException)
        {
            return false;
        }
    }

    /// <returns>False when the disk refuses, and then nothing of the file is left there.</returns>
    static bool TryMake(string path, Action make)
    {
        try
        {
            make();
            return true;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Forget(path);
            return false;
        }
    }

    static void Forget(string path)
    {
        try
        {
            File.Delete(path);
        }
        catch (Exception held) when (held is IOException or UnauthorizedAccessException)
        {
            // The next one is written over it.
        }
    }

    static byte[] Line(IEnumerable<string> changes) => Encoding.UTF8.GetBytes(string.Join(Next, changes) + '\n');

    // A buffer would keep what a full disk has refused, and write it into the middle of what follows.
    FileStream Open() => new(_path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.Read, bufferSize: 0);

    FileStream OpenAtEnd()
    {
        for (var tries = 1; ; tries++)
        {
            try
            {
                var file = Open();
                file.Seek(0, SeekOrigin.End);
                return file;
            }
            catch (Exception held) when (held is IOException or UnauthorizedAccessException && tries < MostTries)
            {
                Thread.Sleep(TryPause);
            }
        }
    }
}
