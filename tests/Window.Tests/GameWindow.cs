/*
 * Runs the program as a separate process on a virtual screen of its own and plays it with xdotool.
 * The constructor starts the process, waits for its window and stores the window's place, which
 * later clicks, drags and pictures rely on. Coordinates come in as points of the reference screen
 * and are converted by MoveTo. Since the process can't be asked for its state, tests judge by its
 * log, its pictures and its exit code. Dispose ends the process if Close hasn't, then removes the
 * screen and the data folder.
 */
using System.Diagnostics;
using System.Globalization;
using SkiaSharp;

namespace Window.Tests;

/// <summary>The real program on a virtual screen, used as a player uses it: with mouse and keys.</summary>
public sealed class GameWindow : IDisposable
{
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(60);

    readonly VirtualScreen _screen = new();
    readonly Process _game;
    /// <summary>
    /// Measured once, in the constructor, so the window must neither move nor change its size
    /// afterwards.
    /// </summary>
    readonly (int X, int Y, int Width, int Height) _place;

    public GameWindow(params string[] arguments)
    {
        // The virtual screen and the data folder already exist here, since initializers run before
        // the constructor's body.
        var start = new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "Desktop.dll"), .. arguments]);
        start.Environment["DISPLAY"] = _screen.Display;
        start.Environment["FERNQUILL_DATA"] = DataFolder;
        start.Environment["SDL_AUDIODRIVER"] = "dummy";
        _game = Process.Start(start)!;
        var found = "";
        // A search without a hit gives empty text, so this repeats until a window is visible. The
        // lambda keeps the answer in found for the next step.
        WaitUntil("the window is there", () => (found = Drive("search", "--onlyvisible", "--name", "Fernquill")).Length > 0);
        // The search may list several windows, one to a line; the first is used.
        _place = PlaceOf(found.Split('\n')[0]);
    }

    /// <summary>The player's folder, new for each window.</summary>
    public string DataFolder { get; } = Directory.CreateTempSubdirectory("fernquill-").FullName;

    public string LogText
    {
        get
        {
            // Shares the file for writing too, because the running game may still have its log
            // open.
            using var file = new StreamReader(new FileStream(Path.Combine(DataFolder, "log.txt"), FileMode.Open, FileAccess.Read, FileShare.ReadWrite));
            return file.ReadToEnd();
        }
    }

    /// <summary>At a place of the reference screen, 640 x 1136 from the lower left.</summary>
    public void Click(float x, float y)
    {
        MoveTo(x, y);
        Drive("click", "1");
    }

    public void Drag(float fromX, float fromY, float toX, float toY)
    {
        MoveTo(fromX, fromY);
        Drive("mousedown", "1");
        // Moves in eight equal steps with the button down, so the game sees a path and not a jump.
        // From 100 to 180 it passes 110, 120 and so on, and part 8 lands exactly on the target.
        for (var part = 1; part <= 8; part++) MoveTo(fromX + (toX - fromX) * part / 8, fromY + (toY - fromY) * part / 8);
        Drive("mouseup", "1");
    }

    public void Press(string key) => Drive("key", key);

    /// <summary>The window's picture, also kept as out/window/NAME.png to be looked at.</summary>
    public SKBitmap Picture(string name)
    {
        using var all = _screen.Picture();
        var picture = new SKBitmap();
        all.ExtractSubset(picture, SKRectI.Create(_place.X, _place.Y, _place.Width, _place.Height));
        // A subset shares its pixels with the whole screenshot, which is disposed on return, so
        // the caller gets a copy of its own and has to dispose it.
        picture = picture.Copy();
        var folder = Directory.CreateDirectory(Path.Combine(Project, "out", "window")).FullName;
        using var file = File.Create(Path.Combine(folder, name + ".png"));
        picture.Encode(file, SKEncodedImageFormat.Png, 100);
        return picture;
    }

    public void WaitUntil(string what, Func<bool> isSo)
    {
        var clock = Stopwatch.StartNew();
        while (!isSo())
        {
            // Fails at once when the game has ended, instead of using up the whole minute.
            Assert.False(_game.HasExited, $"the game has ended before {what}");
            Assert.True(clock.Elapsed < Patience, $"waited in vain until {what}");
            Thread.Sleep(50);
        }
    }

    /// <summary>Ends the game as the system does at log-out, and gives its exit code.</summary>
    public int Close()
    {
        // TERM lets the program shut down by itself and return an exit code, unlike the Kill in
        // Dispose.
        Run("kill", "-TERM", _game.Id.ToString(CultureInfo.InvariantCulture));
        Assert.True(_game.WaitForExit(Patience), "the game does not end");
        return _game.ExitCode;
    }

    public void Dispose()
    {
        if (!_game.HasExited) _game.Kill();
        // The process must be gone before its screen and its data folder are taken away.
        _game.WaitForExit();
        _screen.Dispose();
        Directory.Delete(DataFolder, recursive: true);
    }

    static string Project
    {
        get
        {
            // Climbs from the test's output folder to the one that holds the solution file, so the
            // tests have to run from somewhere below it.
            var folder = new DirectoryInfo(AppContext.BaseDirectory);
            while (!File.Exists(Path.Combine(folder.FullName, "Fernquill.slnx"))) folder = folder.Parent!;
            return folder.FullName;
        }
    }

    void MoveTo(float x, float y)
    {
        var scale = _place.Width / 640f;
        // The reference screen counts y from the bottom, the virtual screen from the top. For a
        // window of 320 x 568 at (10, 20) the scale is 0.5, and the point (320, 300) becomes x =
        // 10 + 160 = 170 and y = 20 + 568 - 150 = 438.
        Drive("mousemove", Text(_place.X + x * scale), Text(_place.Y + _place.Height - y * scale));

        static string Text(float pixel) => ((int)MathF.Round(pixel)).ToString(CultureInfo.InvariantCulture);
    }

    (int X, int Y, int Width, int Height) PlaceOf(string window)
    {
        // The answer has lines such as X=10, which become entries of name and number. Each value
        // has to be an integer.
        var values = Drive("getwindowgeometry", "--shell", window).Split('\n').Select(line => line.Split('=')).ToDictionary(pair => pair[0], pair => int.Parse(pair[^1], CultureInfo.InvariantCulture));
        return (values["X"], values["Y"], values["WIDTH"], values["HEIGHT"]);
    }

    string Drive(params string[] arguments) => Run("xdotool", arguments);

    string Run(string program, params string[] arguments)
    {
        var start = new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true, RedirectStandardError = true };
        start.Environment["DISPLAY"] = _screen.Display;
        using var process = Process.Start(start)!;
        // Reads to the end before waiting, since a program that fills the pipe would otherwise
        // never exit.
        var said = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        return said.Trim();
    }
}
