using System.Diagnostics;

namespace Window.Tests;

/// <summary>The real program in a process of its own, on a virtual screen. Only its log tells what it does.</summary>
public sealed class GameProcess : IDisposable
{
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(60);

    readonly VirtualScreen _screen = new();
    readonly Process _game;
    readonly string _dataFolder;

    /// <param name="dataFolder">The player's data. An existing game is continued.</param>
    public GameProcess(string dataFolder)
    {
        _dataFolder = dataFolder;
        Player = new(_screen);
        var start = new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "Desktop.dll")]);
        start.Environment["DISPLAY"] = _screen.Display;
        start.Environment["FERNQUILL_DATA"] = dataFolder;
        start.Environment["SDL_AUDIODRIVER"] = "dummy";
        _game = Process.Start(start)!;
        WaitUntil("the window is there", Player.FindWindow);
    }

    public Player Player { get; }

    public string LogText
    {
        get
        {
            using var file = new StreamReader(new FileStream(Path.Combine(_dataFolder, "log.txt"), FileMode.Open, FileAccess.Read, FileShare.ReadWrite));
            return file.ReadToEnd();
        }
    }

    public void WaitUntil(string what, Func<bool> isSo, Action? meanwhile = null)
    {
        var clock = Stopwatch.StartNew();
        while (!isSo())
        {
            Assert.False(_game.HasExited, $"the game has ended before {what}");
            Assert.True(clock.Elapsed < Patience, $"timed out waiting until {what}");
            meanwhile?.Invoke();
            Thread.Sleep(50);
        }
    }

    /// <summary>Ends the game as the system does at log-out, and gives its exit code.</summary>
    public int Close()
    {
        using (var shell = Process.Start("sh", ["-c", $"kill -TERM {_game.Id}"])) shell.WaitForExit();
        Assert.True(_game.WaitForExit(Patience), "the game does not end");
        return _game.ExitCode;
    }

    public void Dispose()
    {
        if (!_game.HasExited) _game.Kill();
        _game.WaitForExit();
        _screen.Dispose();
    }
}
