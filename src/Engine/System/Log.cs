using System.Globalization;

namespace Engine;

public enum LogKind { Debug, Info, Warning, Error }

/// <summary>One line of the log. <see cref="Node"/> tells where in the scene it came from, if anywhere.</summary>
public readonly record struct LogLine(LogKind Kind, string Text, string? Node);

/// <summary>The program's log: to the console, to a file that support mails can carry, and to whoever listens.</summary>
public static class Log
{
    const int KeptLines = 400;
    static readonly Lock Gate = new();
    static readonly Queue<LogLine> Kept = new();
    static readonly HashSet<string> Said = [];
    static StreamWriter? _file;

    /// <summary>Kinds that are written. Errors are always kept, whatever stands here.</summary>
    public static HashSet<LogKind> Kinds { get; } = [LogKind.Debug, LogKind.Info, LogKind.Warning, LogKind.Error];

    public static bool ToConsole { get; set; } = true;

    /// <summary>Called for every line, on the thread that wrote it.</summary>
    public static event Action<LogLine>? Written;

    public static void Debug(string text, Node? node = null) => Write(LogKind.Debug, text, node);
    public static void Info(string text, Node? node = null) => Write(LogKind.Info, text, node);
    public static void Warning(string text, Node? node = null) => Write(LogKind.Warning, text, node);
    public static void Error(string text, Node? node = null) => Write(LogKind.Error, text, node);
    public static void Exception(Exception error, Node? node = null) => Write(LogKind.Error, error.ToString(), node);

    /// <summary>For what would otherwise be said in every frame: a text is written once until <see cref="Reset"/>.</summary>
    public static void Once(LogKind kind, string text, Node? node = null)
    {
        lock (Gate)
            if (!Said.Add(text)) return;
        Write(kind, text, node);
    }

    /// <summary>The newest lines, oldest first.</summary>
    public static LogLine[] Recent()
    {
        lock (Gate) return [.. Kept];
    }

    /// <summary>From now on the log is written to this file too; the one of the last run stays beside it.</summary>
    public static void OpenFile(string path)
    {
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            if (File.Exists(path)) File.Move(path, path + ".old", overwrite: true);
            lock (Gate)
            {
                _file?.Dispose();
                _file = new StreamWriter(path) { AutoFlush = true };
            }
        }
        catch (IOException error)
        {
            Warning($"no log file: {error.Message}");
        }
    }

    /// <summary>Forgets what was said; a new test or a new run starts with an empty log.</summary>
    public static void Reset()
    {
        lock (Gate)
        {
            Kept.Clear();
            Said.Clear();
        }
    }

    static void Write(LogKind kind, string text, Node? node)
    {
        if (kind != LogKind.Error && !Kinds.Contains(kind)) return;
        var line = new LogLine(kind, text, node?.Path);
        lock (Gate)
        {
            Kept.Enqueue(line);
            if (Kept.Count > KeptLines) Kept.Dequeue();
            var written = string.Create(CultureInfo.InvariantCulture,
                $"{DateTime.UtcNow:HH:mm:ss.fff} {kind,-7} {text}{(line.Node is null ? "" : $"  [{line.Node}]")}");
            if (ToConsole) Console.Error.WriteLine(written);
            _file?.WriteLine(written);
        }
        Written?.Invoke(line);
    }
}
