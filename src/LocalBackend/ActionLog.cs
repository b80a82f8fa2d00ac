using System.Text;

namespace LocalBackend;

/// <summary>What players do, one line an event. Begins anew when the file is large, and keeps the last one.</summary>
public sealed class ActionLog(string path) : IDisposable
{
    private const long Largest = 5_000_000;
    private StreamWriter? _writer;

    public void Add(DateTime at, string playerId, string type, IEnumerable<string> parameters)
    {
        if (_writer is { BaseStream.Length: > Largest })
        {
            _writer.Dispose();
            _writer = null;
            File.Move(path, path + ".old", overwrite: true);
        }
        _writer ??= new StreamWriter(new FileStream(path, FileMode.Append, FileAccess.Write, FileShare.ReadWrite), new UTF8Encoding(false));
        // A parameter may hold anything; it must not look like another line.
        var line = string.Join('\t', [GameClock.Text(at), playerId, type, .. parameters]).ReplaceLineEndings(" ");
        _writer.WriteLine(line);
        _writer.Flush();
    }

    public void Dispose() => _writer?.Dispose();
}
