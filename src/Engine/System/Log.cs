using System.Globalization;

namespace Engine;

public enum LogKind { Debug, Info, Warning, Error }

/// <summary>One line of the log. <see cref="Node"/> tells where in the scene it came from, if anywhere.</summary>
public readonly record struct LogLine(LogKind Kind, string Text, string? Node);

/// <summary>
/// The program's log. Warnings and errors go to the console, all lines to <see cref="Written"/> and to a
/// file that players can send to support. A full disk or a closed console causes no exception: the line is left out.
/// </summary>
public static class Log
{
    const int MaxRecentLines = 400;
    const long MaxFileBytes = 1 << 20;
    static readonly Lock Gate = new();
    static readonly Queue<LogLine> RecentLines = new();
    static readonly HashSet<string> LoggedOnce = [];
    static StreamWriter? _file;
    static string _path = "";

    /// <summary>The kinds of lines that are written. Errors are always written, even if they aren't listed here.</summary>
    public static HashSet<LogKind> Kinds { get; } = [LogKind.Debug, LogKind.Info, LogKind.Warning, LogKind.Error];

    public static bool ToConsole { get; set; } = true;

    /// <summary>Called for every line, on the thread that wrote it.</summary>
    public static event Action<LogLine>? Written;

    public static void Debug(string text) => Write(LogKind.Debug, text, null);
    public static void Info(string text) => Write(LogKind.Info, text, null);
    public static void Warning(string text, Node? node = null) => Write(LogKind.Warning, text, node);
    public static void Error(string text, Node? node = null) => Write(LogKind.Error, text, node);
    public static void Exception(Exception error, Node? node = null) => Write(LogKind.Error, error.ToString(), node);

    /// <summary>Writes a text only once until <see cref="Reset"/>, for messages that would otherwise appear in every frame.</summary>
    public static void Once(LogKind kind, string text, Node? node = null)
    {
        lock (Gate)
            if (!LoggedOnce.Add(text)) return;
        Write(kind, text, node);
    }

    /// <summary>The newest lines, oldest first.</summary>
    public static LogLine[] Recent()
    {
        lock (Gate) return [.. RecentLines];
    }

    /// <summary>
    /// Writes the log to this file too, from now on. The previous file is kept as ".old":
    /// it has the last run or, if this one has been going on for long, its earlier part.
    /// </summary>
    public static void OpenFile(string path)
    {
        string? fault;
        lock (Gate)
        {
            _path = path;
            fault = StartFile();
        }
        if (fault is not null) Warning($"no log file: {fault}");
    }

    /// <summary>Starts the file again and deletes everything that it and the previous one contained.</summary>
    public static void ClearFile()
    {
        lock (Gate)
        {
            if (_file is null || StartFile() is not null) return;
            File.Delete(_path + ".old");
        }
    }

    static string? StartFile()
    {
        var before = _file;
        _file = null;
        try
        {
            before?.Dispose();
            Directory.CreateDirectory(Path.GetDirectoryName(_path)!);
            if (File.Exists(_path)) File.Move(_path, _path + ".old", overwrite: true);
            // No buffer: on a full disk, closing the stream would otherwise fail to write what is left in it.
            _file = new StreamWriter(new FileStream(_path, FileMode.Create, FileAccess.Write, FileShare.Read,
                bufferSize: 0))
            { AutoFlush = true };
            return null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return error.Message;
        }
    }

    /// <summary>Clears <see cref="Recent"/> and what <see cref="Once"/> remembers, so that a new test starts with an empty log.</summary>
    public static void Reset()
    {
        lock (Gate)
        {
            RecentLines.Clear();
            LoggedOnce.Clear();
        }
    }

    static void Write(LogKind kind, string text, Node? node)
    {
        if (kind != LogKind.Error && !Kinds.Contains(kind)) return;
        var line = new LogLine(kind, text, node?.Path);
        lock (Gate)
        {
            RecentLines.Enqueue(line);
            if (RecentLines.Count > MaxRecentLines) RecentLines.Dequeue();
            var written = string.Create(CultureInfo.InvariantCulture,
                $"{DateTime.UtcNow:HH:mm:ss.fff} {kind,-7} {text}{(line.Node is null ? "" : $"  [{line.Node}]")}");
            try
            {
                if (ToConsole && kind >= LogKind.Warning) Console.Error.WriteLine(written);
                _file?.WriteLine(written);
                if (_file is { BaseStream.Position: > MaxFileBytes }) StartFile();
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                // The disk is full, or the console is closed. Leave out this line. There may be room again for the next one.
            }
        }
        Written?.Invoke(line);
    }
}
