using System.Diagnostics;
using Ostra.Desktop;
using SDL;

namespace Window.Tests;

/// <summary>
/// The real program on another thread of this process, in a window on a virtual screen. Tests play it with a real mouse, and can read
/// its state between two frames.
/// </summary>
public sealed class GameThread : IDisposable
{
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(90);

    readonly VirtualScreen _screen = new();
    readonly Thread _thread;
    int? _exitCode;

    public GameThread(string dataFolder)
    {
        SDL3.SDL_setenv_unsafe("DISPLAY", _screen.Display, 1);
        SDL3.SDL_setenv_unsafe("SDL_AUDIODRIVER", "dummy", 1);
        Environment.SetEnvironmentVariable(Ostra.Desktop.DataFolder.Variable, dataFolder);
        Log.ToConsole = false;
        Player = new(_screen);
        _thread = new(() => _exitCode = (int)typeof(HeadlessGame).Assembly.EntryPoint!.Invoke(null, [Array.Empty<string>()])!) { Name = "game" };
        _thread.Start();
        try
        {
            WaitUntil("the window is there", Player.FindWindow);
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    public Player Player { get; }

    /// <summary>Runs a function on the game's own thread, between two frames.</summary>
    public T Ask<T>(Func<T> question)
    {
        var answer = new TaskCompletionSource<T>(TaskCreationOptions.RunContinuationsAsynchronously);
        Loop.Post(() =>
        {
            try
            {
                answer.SetResult(question());
            }
            catch (Exception error)
            {
                answer.SetException(error);
            }
        });
        if (!answer.Task.Wait(Patience)) throw Stuck("the game hangs");
        return answer.Task.Result;
    }

    /// <summary>Waits until a condition is met, and repeats an action meanwhile.</summary>
    public void WaitUntil(string what, Func<bool> isSo, Action? meanwhile = null)
    {
        var clock = Stopwatch.StartNew();
        while (!isSo())
        {
            if (_exitCode is not null || clock.Elapsed > Patience) throw Stuck($"timed out waiting until {what}, with the mouse on {UnderMouse()}");
            meanwhile?.Invoke();
            Thread.Sleep(100);
        }
    }

    /// <summary>Ends the game as its window's button does, and gives its exit code.</summary>
    public int? Close()
    {
        Loop.Post(App.Quit);
        return _thread.Join(Patience) ? _exitCode : throw Stuck("the game does not end");
    }

    public void Dispose()
    {
        if (_exitCode is null) Close();
        _screen.Dispose();
    }

    string UnderMouse() => _exitCode is null ? Ask(() => string.Join(" above ", Input.NodesAt(Input.Position).Select(node => node.Path))) : "nothing";

    TimeoutException Stuck(string what)
    {
        if (Player.FindWindow()) Player.Picture("stuck").Dispose();
        return new($"{what}; see out/window/stuck.png\n{string.Join('\n', Log.Recent().TakeLast(40).Select(line => line.Text))}");
    }
}
