using System.Text;

namespace LocalBackend;

/// <summary>
/// Logs what players do, one line per event. When the file gets large, a new one is
/// begun and the previous one is kept. On a full disk, events are lost silently.
/// </summary>
public sealed class ActionLogFile(string path) : IDisposable
{
    const long MaxFileBytes = 5_000_000;
    StreamWriter? _writer;

    public void Add(DateTime at, string playerId, string type, IEnumerable<string> parameters)
    {
        // A parameter may hold anything; it must not look like another line.
        var line = string.Join('\t', [GameClock.Text(at), playerId, type, .. parameters]).ReplaceLineEndings(" ");
        try
        {
            Write(line);
        }
        catch (Exception unwritten) when (unwritten is IOException or UnauthorizedAccessException)
        {
            // Drop this line. If the disk is full, there may be space again for the next one.
        }
    }

    void Write(string line)
    {
        if (_writer is { BaseStream.Length: > MaxFileBytes })
        {
            _writer.Dispose();
            _writer = null;
            File.Move(path, path + ".old", overwrite: true);
        }
        // No buffer: on a full disk, closing the stream would fail if it still had something to write.
        _writer ??= new StreamWriter(new FileStream(path, FileMode.Append, FileAccess.Write, FileShare.ReadWrite, bufferSize: 0),
            new UTF8Encoding(false));
        _writer.WriteLine(line);
        _writer.Flush();
    }

    public void Dispose() => _writer?.Dispose();
}
