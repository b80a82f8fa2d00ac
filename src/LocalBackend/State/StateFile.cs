using System.Text;
using System.Text.Json;
using Microsoft.Win32.SafeHandles;

namespace LocalBackend;

/// <summary>
/// Stores documents by key in one file. A change appends a line, so it takes microseconds, and a crash can only damage
/// the last line, which the next start drops. The changes of a transaction share a line. Outdated lines are removed from
/// time to time. Each start saves a copy of what it found, in case a power cut leaves the file empty or unreadable.
/// </summary>
public sealed class StateFile : IDisposable
{
    const byte LineEnd = (byte)'\n';
    const char Separator = '\u001e';   // never occurs in a document: JSON escapes it
    const int MinOutdatedBytes = 256 * 1024;
    const int MaxOpenAttempts = 50;
    static readonly TimeSpan SyncInterval = TimeSpan.FromMilliseconds(500), RetryDelay = TimeSpan.FromMilliseconds(10);

    readonly string _path;
    readonly Dictionary<string, string> _documents = [];
    readonly Lock _lock = new();
    readonly List<string> _unwritten = [];
    FileStream _file;
    long _documentsLength, _minRewriteSize;
    bool _isInTransaction, _isUnsynced, _isSyncing, _isDisposed;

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
    string NewPath => _path + ".new";

    /// <summary>The date of the copy from which the file was repaired at the start, or null if it wasn't.</summary>
    public DateTime? RestoredFrom { get; private set; }

    public void Put<T>(string key, T document) => Append(key, JsonSerializer.Serialize(document));

    public void Remove(string key) => Append(key, "");

    public void RemoveAll(Func<string, bool> matches)
    {
        lock (_lock)
        {
            foreach (var key in _documents.Keys.Where(matches).ToArray()) Remove(key);
        }
    }

    /// <summary>Rewrites the file and its copy, so that the disk no longer contains what was removed.</summary>
    public void Compact()
    {
        lock (_lock)
        {
            if (!Rewrite()) return;
            Reopen();
            SaveCopy(ReadFile());
        }
    }

    /// <summary>Returns all documents whose key begins with the prefix. Damaged ones are left out, but stay in the file.</summary>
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
                    // Still valid JSON, but not of this type, such as a date with a damaged digit.
                }
            }
            return documents;
        }
    }

    public void Dispose()
    {
        lock (_lock)
        {
            _isDisposed = true;
            if (_file.CanWrite) _file.Flush(flushToDisk: true);
            _file.Dispose();
        }
    }

    /// <summary>
    /// Writes everything that an action puts and removes as one line, so that a crash can't save only a part
    /// of it. Nothing is rolled back: if the action throws, what it has done before is written all the same. A
    /// nested call would end the transaction early.
    /// </summary>
    /// <param name="isDurable">Whether to wait until the disk has it, so that not even a power cut can undo it.</param>
    public void InTransaction(Action action, bool isDurable = false)
    {
        lock (_lock)
        {
            _isInTransaction = true;
            try
            {
                action();
            }
            finally
            {
                _isInTransaction = false;
                Write();
            }
            if (isDurable && _file.CanWrite) _file.Flush(flushToDisk: true);
        }
    }

    void Append(string key, string json)
    {
        lock (_lock)
        {
            Apply(key, json);
            _unwritten.Add($"{key}\t{json}");
            if (!_isInTransaction) Write();
        }
    }

    /// <summary>Writes the pending changes. If the disk is full, they stay pending until the next call.</summary>
    void Write()
    {
        if (_unwritten.Count == 0) return;
        Reopen();
        var end = _file.Position;
        try
        {
            _file.Write(ToLine(_unwritten));
            _file.Flush();
        }
        catch (IOException)
        {
            // Remove what was written: half a line would make the next one unreadable.
            _file.SetLength(end);
            _file.Position = end;
            throw;
        }
        _unwritten.Clear();
        if (_file.Position > Math.Max(_documentsLength * 2 + MinOutdatedBytes, _minRewriteSize) && Rewrite()) return;
        _isUnsynced = true;
        if (!_isSyncing)
        {
            _isSyncing = true;
            _ = SyncAsync();
        }
    }

    /// <summary>
    /// Flushes the file to the disk in the background, for many lines at a time, so that a power
    /// cut loses little. After a crash of the program alone, the system still has every line.
    /// </summary>
    async Task SyncAsync()
    {
        while (true)
        {
            await Task.Delay(SyncInterval);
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
                // The file was rewritten or closed meanwhile; both flush it. If the disk fails, the next write reports it.
            }
        }
    }

    /// <returns>False if the new file can't be written, for example on a full disk. Then the old one goes on growing.</returns>
    bool Rewrite()
    {
        Reopen();
        var end = _file.Position;
        var isDone = TryWriteFile(NewPath, () =>
        {
            WriteNewFile();
            _file.Dispose();
            File.Move(NewPath, _path, overwrite: true);
        });
        _minRewriteSize = isDone ? 0 : end + MinOutdatedBytes;
        try
        {
            Reopen();
        }
        catch (Exception held) when (held is IOException or UnauthorizedAccessException)
        {
            // The file stays closed, but everything is saved. The next write opens it.
        }
        return isDone;
    }

    /// <summary>Opens the file if it is closed, for example because a virus scanner blocked it just after it was rewritten.</summary>
    void Reopen()
    {
        ObjectDisposedException.ThrowIf(_isDisposed, this);
        if (!_file.CanWrite) _file = OpenAtEnd();
    }

    void WriteNewFile()
    {
        using var file = File.Create(NewPath);
        foreach (var (key, json) in _documents) file.Write(ToLine([$"{key}\t{json}"]));
        file.Flush(flushToDisk: true);
    }

    /// <summary>Reads through the open stream: on Windows, `File.ReadAllBytes` fails while the file is open for writing.</summary>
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
        var isTruncated = IsTruncated(whole);
        var isSound = Replay(whole) && !isTruncated;
        var hasLostAll = _documents.Count == 0 && (bytes.Length > 0 || File.Exists(CopyPath));
        if (!isSound || hasLostAll)
        {
            Repair(isTruncated ? [] : whole, isEmpty: bytes.Length == 0);
            return;
        }
        _file.SetLength(whole.Length);
        _file.Seek(0, SeekOrigin.End);
        if (whole.Length > 0) SaveCopy(whole);
    }

    /// <summary>
    /// Whether the file is only the beginning of what the last start found. An interrupted copy
    /// of the folder or a power cut can cause that, and each line that is left is readable.
    /// </summary>
    bool IsTruncated(byte[] lines)
    {
        var copy = new FileInfo(CopyPath);
        if (!copy.Exists || copy.Length <= lines.Length) return false;
        return File.ReadAllBytes(CopyPath).AsSpan().StartsWith(lines);
    }

    /// <returns>False if some of it is unreadable.</returns>
    bool Replay(byte[] lines)
    {
        var isSound = true;
        foreach (var line in Encoding.UTF8.GetString(lines).Split(['\n', Separator], StringSplitOptions.RemoveEmptyEntries))
        {
            if (line.Split('\t', 2) is [var key, var json] && !key.Contains('\0') && IsReadable(json)) Apply(key, json);
            else isSound = false;
        }
        return isSound;
    }

    /// <summary>Restores unreadable documents from the copy. The damaged file is kept for repair.</summary>
    /// <exception cref="IOException">The disk is full. Nothing has changed, so it can be tried again.</exception>
    void Repair(byte[] lines, bool isEmpty)
    {
        if (File.Exists(CopyPath))
        {
            _documents.Clear();
            _documentsLength = 0;
            Replay(File.ReadAllBytes(CopyPath));
            Replay(lines);
            RestoredFrom = File.GetLastWriteTimeUtc(CopyPath);
        }
        try
        {
            WriteNewFile();
            _file.Dispose();
            if (isEmpty) File.Move(NewPath, _path, overwrite: true);
            else File.Replace(NewPath, _path, $"{_path}.damaged-{DateTime.UtcNow:yyyyMMddHHmmss}");
        }
        catch
        {
            File.Delete(NewPath);
            throw;
        }
        _file = OpenAtEnd();
        // Replace the copy, too: if the old one begins with the same lines as the new file, the next start would take the new file for truncated.
        SaveCopy(ReadFile());
    }

    void SaveCopy(byte[] bytes)
    {
        var fresh = CopyPath + ".new";
        TryWriteFile(fresh, () =>
        {
            File.WriteAllBytes(fresh, bytes);
            File.Move(fresh, CopyPath, overwrite: true);
        });
    }

    void Apply(string key, string json)
    {
        if (_documents.Remove(key, out var before)) _documentsLength -= key.Length + before.Length;
        if (json.Length > 0)
        {
            _documents[key] = json;
            _documentsLength += key.Length + json.Length;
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

    /// <returns>False if the disk refuses. The incomplete file is deleted.</returns>
    static bool TryWriteFile(string path, Action make)
    {
        try
        {
            make();
            return true;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            TryDelete(path);
            return false;
        }
    }

    static void TryDelete(string path)
    {
        try
        {
            File.Delete(path);
        }
        catch (Exception held) when (held is IOException or UnauthorizedAccessException)
        {
            // The incomplete file stays. The next attempt to write it will overwrite it.
        }
    }

    static byte[] ToLine(IEnumerable<string> changes) => Encoding.UTF8.GetBytes(string.Join(Separator, changes) + '\n');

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
            catch (Exception held) when (held is IOException or UnauthorizedAccessException && tries < MaxOpenAttempts)
            {
                Thread.Sleep(RetryDelay);
            }
        }
    }
}
