using Ostra.Desktop;

namespace Ostra.Tests;

/// <summary>Plays the whole game without a window, as a new player or, from the second start on, as the same one.</summary>
public abstract class GameTest : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("fernquill-game-").FullName, _before = Files.Data;
    HeadlessGame _game;

    protected GameTest()
    {
        Log.ToConsole = false;
        _game = new HeadlessGame(_folder);
    }

    /// <summary>Ends the program and starts it anew.</summary>
    protected void Restart()
    {
        _game.Dispose();
        _game = new HeadlessGame(_folder);
    }

    protected static void ReachScene(string name) => HeadlessGame.WaitUntil($"{name} is asked for", () => IsAskedFor(name));

    /// <summary>Also of a scene that doesn't exist yet.</summary>
    protected static bool IsAskedFor(string scene) => Scenes.IsLoaded(scene) || Log.Recent().Any(line => line.Text.EndsWith($"-> {scene}", StringComparison.Ordinal));

    public void Dispose()
    {
        _game.Dispose();
        Files.Data = _before;
        Directory.Delete(_folder, recursive: true);
        GC.SuppressFinalize(this);
    }
}
