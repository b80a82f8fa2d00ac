using System.Collections.Concurrent;
using System.Reflection;
using Ostra.Desktop;
using Ostra.OutGame.Title;
using Shared.UI;
using ZQ.Lumenfold;

namespace Ostra.Tests;

/// <summary>Plays the whole game without a window, as a new player or, from the second start on, as the same one.</summary>
public abstract class GameTest : IDisposable
{
    readonly string _before = Files.Data;
    string _folder = Directory.CreateTempSubdirectory("fernquill-game-").FullName;

    readonly ConcurrentBag<string> _unserved = [];

    protected HeadlessGame Game { get; private set; }

    /// <summary>The device's and the backend's.</summary>
    protected MovedClock Clock { get; } = new();

    protected GameTest()
    {
        Log.ToConsole = false;
        Log.Reset();
        Log.Written += NoteUnserved;
        Tables.Language = Language.English;
        // Whoever looks at a picture of the screen switches it on again.
        Display.IsWatched = false;
        Game = new HeadlessGame(_folder, Clock);
    }

    protected static void TapToStart()
    {
        HeadlessGame.WaitUntil("the title waits for a tap", () => HeadlessGame.Find<BootViewSetting>() is { TapBlocker.Active: false });
        HeadlessGame.TapAt(new(320, 300));
    }

    /// <summary>The one that opens now, as soon as it can be used.</summary>
    protected static T Popup<T>() where T : BasePopup
    {
        HeadlessGame.WaitUntil($"{typeof(T).Name} opens", () => HeadlessGame.Find<T>() is not null);
        Loop.RunFor(1.5f);
        return HeadlessGame.Find<T>()!;
    }

    /// <summary>Ends the program and starts it anew.</summary>
    /// <param name="elsewhere">On another computer, which has nothing but the player's folder.</param>
    protected void Restart(bool elsewhere = false)
    {
        Game.Dispose();
        if (elsewhere)
        {
            var before = _folder;
            _folder += "-elsewhere";
            Directory.Move(before, _folder);
        }
        Game = new HeadlessGame(_folder, Clock);
    }

    /// <summary>Goes on from a copy of the player's folder, as after the game was killed when it was made.</summary>
    protected void StartFrom(string copy)
    {
        Game.Dispose();
        Game = new HeadlessGame(copy, Clock);
    }

    /// <summary>While the game writes to it.</summary>
    protected static void Copy(string folder, string copy)
    {
        Directory.CreateDirectory(copy);
        foreach (var file in Directory.GetFiles(folder).Where(file => !file.EndsWith(".new", StringComparison.Ordinal)))
        {
            using var source = new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
            using var target = File.Create(Path.Combine(copy, Path.GetFileName(file)));
            source.CopyTo(target);
        }
        foreach (var inner in Directory.GetDirectories(folder)) Copy(inner, Path.Combine(copy, Path.GetFileName(inner)));
    }

    /// <summary>For a walk through all screens: each third is a case of its own, so that they can be played side by side.</summary>
    protected static IEnumerable<string> ScreensOf(int third, params string[] without) =>
        typeof(SceneNames).GetFields(BindingFlags.Public | BindingFlags.Static).Select(name => (string)name.GetValue(null)!)
            .Where(Scenes.Exists).Except(without).Where((_, place) => place % 3 == third);

    protected static void ReachScene(string name) => HeadlessGame.WaitUntil($"{name} is asked for", () => IsAskedFor(name));

    /// <summary>Also of a scene that doesn't exist yet.</summary>
    protected static bool IsAskedFor(string scene) =>
        Scenes.IsLoaded(scene) || Log.Recent().Any(line => line.Text.EndsWith($"-> {scene}", StringComparison.Ordinal));

    /// <summary>Leads there from any screen, whether or not a key does.</summary>
    protected static void Connect(string scene)
    {
        var context = new SceneContextBase { SourceSceneName = Scenes.Active.Name };
        _ = new SceneConnect<SceneContextBase>(scene, SceneConnectMode.Single, context, Task.CompletedTask, null).ConnectAsync();
    }

    /// <summary>No arrow leads to a run that one knows.</summary>
    protected static void SkipRunOpenings()
    {
        foreach (var run in MarathonMasterAPI.GetOpenMarathonEntities())
        {
            MarathonAPI.GetOrCreate(run.MarathonId);
            MarathonAPI.MarkOpeningShown(run.MarathonId);
        }
    }

    protected static bool Says(Component view, string words) => view.Node.All<Text>().Any(text => text.Value == words);

    void NoteUnserved(LogLine line)
    {
        if (line.Text.StartsWith(EventBus.UnhandledMessage, StringComparison.Ordinal)) _unserved.Add(line.Text[EventBus.UnhandledMessage.Length..]);
    }

    public void Dispose()
    {
        Log.Written -= NoteUnserved;
        Display.IsWatched = true;
        Game.Dispose();
        Files.Data = _before;
        Delete(_folder, tries: 10);
        GC.SuppressFinalize(this);
        Assert.Empty(_unserved.Distinct());
    }

    /// <summary>What the game was still saving may arrive meanwhile.</summary>
    static void Delete(string folder, int tries)
    {
        try
        {
            Directory.Delete(folder, recursive: true);
        }
        catch (IOException) when (tries > 1)
        {
            Thread.Sleep(50);
            Delete(folder, tries - 1);
        }
    }
}
