using System.Globalization;
using System.Reflection;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The program as a whole: whether it runs, is paused or quits, and the data about it for support requests.</summary>
public static class App
{
    const string PagesFolder = "pages";
    static Subject<Unit> _paused = new(), _resumed = new(), _quitting = new();
    static Subject<Exception> _failed = new();
    static bool _isEmittingFailure;

    public static IHost? Host { get; set; }

    public static string Name { get; set; } = "Game";
    public static string Version { get; } =
        Assembly.GetEntryAssembly()?.GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion.Split('+')[0] ?? "1.0.0";
    public static string System => RuntimeInformation.OSDescription;
    public static string Device => $"{RuntimeInformation.OSArchitecture}, {Environment.ProcessorCount} cores";

    /// <summary>
    /// The language of the system's user interface, such as "fr-CA", not that of its date
    /// and number formats. It is read once, as the game sets its own culture later on.
    /// </summary>
    public static string Language { get; } = CultureInfo.CurrentUICulture.Name;

    /// <summary>Emits when the window has been minimised or the machine has slept. Frames and sound stop until <see cref="Resumed"/>.</summary>
    public static Observable<Unit> Paused => _paused;
    public static Observable<Unit> Resumed => _resumed;
    public static Observable<Unit> Quitting => _quitting;

    /// <summary>Emits exceptions that no other code has handled. They have been logged, but the game may have to tell the player, too.</summary>
    public static Observable<Exception> Failed => _failed;

    public static bool IsPaused { get; private set; }

    /// <summary>Whether the player or the game has asked to quit. The host then ends after the current frame.</summary>
    public static bool IsQuitting { get; private set; }

    public static void Quit() => IsQuitting = true;

    /// <summary>Opens a web page or starts a mail. Returns false if that isn't possible, so that the caller can show the address instead.</summary>
    public static bool Open(string address)
    {
        // Addresses come from downloaded data too, so allow only those that cannot start a program or open a file.
        var isSafe = Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri.Scheme is "https" or "http" or "mailto";
        if (!isSafe) Log.Warning($"address not allowed, not opened: \"{address}\"");
        return isSafe && Host?.Open(address) == true;
    }

    /// <summary>Puts a text on the clipboard.</summary>
    public static void Copy(string text) => Host?.CopyText(text);

    /// <summary>Returns the path of a page that comes with the program.</summary>
    public static string PageOf(string language, string name) => Path.Combine(AppContext.BaseDirectory, PagesFolder, language, name + ".html");

    /// <summary>Shows a page that comes with the program, and no other file: names of pages come from downloaded data too.</summary>
    public static bool OpenPage(string file)
    {
        var page = Path.GetFullPath(file);
        var isOwn = page.StartsWith(Path.Combine(AppContext.BaseDirectory, PagesFolder) + Path.DirectorySeparatorChar, StringComparison.Ordinal)
            && File.Exists(page);
        if (!isOwn) Log.Warning($"no such page: \"{file}\"");
        return isOwn && Host?.Open(page) == true;
    }

    /// <summary>Logs an exception and reports it through <see cref="Failed"/>. For code that calls hooks and callbacks and catches what they throw.</summary>
    internal static void ReportFailure(Exception error, Node? node)
    {
        Log.Exception(error, node);
        // Don't report an exception thrown by a listener of Failed: it would be told in the next frame, throw again, and so on.
        if (!_isEmittingFailure) Loop.Post(() => EmitFailure(error));
    }

    static void EmitFailure(Exception error)
    {
        _isEmittingFailure = true;
        _failed.OnNext(error);
        _isEmittingFailure = false;
    }

    // Called by hosts.
    public static void Pause()
    {
        if (IsPaused) return;
        IsPaused = true;
        Input.CancelAll();
        _paused.OnNext(Unit.Default);
        Settings.Save();
    }

    public static void Resume()
    {
        if (!IsPaused) return;
        IsPaused = false;
        _resumed.OnNext(Unit.Default);
    }

    public static void End()
    {
        IsQuitting = true;
        _quitting.OnNext(Unit.Default);
        Settings.Save();
    }

    internal static void Reset()
    {
        IsPaused = IsQuitting = _isEmittingFailure = false;
        _paused = new();
        _resumed = new();
        _quitting = new();
        _failed = new();
        Notifications.CancelAll();
    }
}
