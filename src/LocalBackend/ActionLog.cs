using System.Text;

namespace LocalBackend;

/// <summary>
/// What players do, one line an event. Begins anew when the file is large, and keeps the last one. Without room on the disk it says
/// nothing.
/// </summary>
public sealed class ActionLog(string path) : IDisposable
{
    const long Largest = 5_000_000;
    StreamWriter? _writer;

    public void Add(DateTime at, string playerId, string type, IEnumerable<string> parameters)
    {
        // A parameter may hold anything; it must not look like another line.
        var line = string.Join('\t', [GameClock.Text(at), playerId, type, .. parameters]).ReplaceLineEndings(" ");
        try
        {
            Write(line);
        }
        catch (IOException)
        {
            // There may be room again for the next one.
        }
    }

    void Write(string line)
    {
        if (_writer is { BaseStream.Length: > Largest })
        {
            _writer.Dispose();
            _writer = null;
            File.Move(path, path + ".old", overwrite: true);
        }
        // Without a buffer of its own the stream has nothing left to write when it is closed on a full disk.
        _writer ??= new StreamWriter(new FileStream(path, FileMode.Append, FileAccess.Write, FileShare.ReadWrite, bufferSize: 0),
            new UTF8Encoding(false));
        _writer.WriteLine(line);
        _writer.Flush();
    }

    public void Dispose() => _writer?.Dispose();
}
