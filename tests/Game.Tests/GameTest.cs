using System.Collections.Concurrent;
using System.Reflection;
using Ostra.Desktop;
using Ostra.OutGame.Title;
using Ostra.UI;
using Shared.UI;
using ZQ.Lumenfold;

namespace Ostra.Tests;

/// <summary>Base class for tests that play the whole game without a window. It starts as a new player, whom every restart continues.</summary>
public abstract class GameTest : IDisposable
{
    readonly string _before = Files.DataFolder;
    string _folder = Directory.CreateTempSubdirectory("fernquill-game-").FullName;

    readonly ConcurrentBag<string> _unhandled = [];

    protected HeadlessGame Game { get; private set; }

    /// <summary>The clock of the player's device and of the backend.</summary>
    protected AdjustableClock Clock { get; } = new();

    protected GameTest()
    {
        Log.ToConsole = false;
        Log.Reset();
        Log.Written += NoteUnhandled;
        TextTables.Language = Language.English;
        // Leaves the screenshots that the game takes empty. Tests that need them switch this on again.
        Display.IsWatched = false;
        Game = new HeadlessGame(_folder, Clock);
    }

    protected static void TapToStart()
    {
        HeadlessGame.WaitUntil("the title waits for a tap", () => HeadlessGame.Find<BootViewSetting>() is { TapBlocker.Active: false });
        HeadlessGame.TapAt(new(320, 300));
    }

    /// <summary>Opens the map as a player who has finished the tutorial.</summary>
    protected static void EnterMap()
    {
        HeadlessGame.SkipFirstSteps();
        Scenes.Load(SceneNames.OutGameMap);
        HeadlessGame.WaitForMap();
    }

    /// <summary>Taps a button as soon as it is there and no loading screen covers it.</summary>
    protected static void TapWhenReady(Func<Component?> target)
    {
        HeadlessGame.WaitUntil("it can be tapped", () => target() is not null && !LoadingScreen.Instance.IsShowing);
        Loop.RunFor(1.2f);
        HeadlessGame.Tap(target()!);
    }

    /// <summary>Waits until a popup of this type has opened and can be used.</summary>
    protected static T Popup<T>() where T : BasePopup
    {
        HeadlessGame.WaitUntil($"{typeof(T).Name} opens", () => HeadlessGame.Find<T>() is not null);
        Loop.RunFor(1.5f);
        return HeadlessGame.Find<T>()!;
    }

    /// <summary>Ends the program and starts it again.</summary>
    /// <param name="elsewhere">Moves the player's folder first, as to another computer.</param>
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

    /// <summary>Starts the game from a copy of the player's folder, as if it had been killed when the copy was made.</summary>
    protected void StartFrom(string copy)
    {
        Game.Dispose();
        Game = new HeadlessGame(copy, Clock);
    }

    /// <summary>Copies a folder, even while the game writes to it.</summary>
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

    /// <summary>A third of all screens. Tests that visit them all have a case for each third, so that these can run in parallel.</summary>
    protected static IEnumerable<string> ScreensOf(int third, params string[] without) =>
        typeof(SceneNames).GetFields(BindingFlags.Public | BindingFlags.Static).Select(name => (string)name.GetValue(null)!)
            .Where(Scenes.Exists).Except(without).Where((_, place) => place % 3 == third);

    protected static void ReachScene(string name) => HeadlessGame.WaitUntil($"{name} is asked for", () => IsAskedFor(name));

    /// <summary>Whether the game has loaded a scene or tried to. That works for scenes that don't exist yet, too.</summary>
    protected static bool IsAskedFor(string scene) =>
        Scenes.IsLoaded(scene) || Log.Recent().Any(line => line.Text.EndsWith($"-> {scene}", StringComparison.Ordinal));

    /// <summary>Opens a scene from any screen, even if no button there leads to it.</summary>
    protected static void Connect(string scene)
    {
        var context = new SceneContextBase { SourceSceneName = Scenes.Active.Name };
        _ = new SceneConnect<SceneContextBase>(scene, SceneConnectMode.Single, context, Task.CompletedTask, null).ConnectAsync();
    }

    /// <summary>Goes to a scene, and waits until the loading screen has disappeared.</summary>
    protected static void GoTo<T>(T context, string scene) where T : SceneContextBase
    {
        SceneNavigator.ChangeScene(context);
        HeadlessGame.WaitUntil($"{scene} is there", () => Scenes.IsLoaded(scene) && !LoadingScreen.Instance.IsShowing);
    }

    /// <summary>Marks the openings of the current Town Runs as seen, so that no tutorial arrow leads there.</summary>
    protected static void SkipRunOpenings()
    {
        foreach (var run in MarathonMasterAPI.GetOpenMarathonEntities())
        {
            MarathonAPI.GetOrCreate(run.MarathonId);
            MarathonAPI.MarkOpeningShown(run.MarathonId);
        }
    }

    protected static bool Says(Component view, string words) => view.Node.All<Text>().Any(text => text.Value == words);

    void NoteUnhandled(LogLine line)
    {
        if (line.Text.StartsWith(EventBus.UnhandledMessage, StringComparison.Ordinal)) _unhandled.Add(line.Text[EventBus.UnhandledMessage.Length..]);
    }

    public void Dispose()
    {
        Log.Written -= NoteUnhandled;
        Display.IsWatched = true;
        Game.Dispose();
        Files.DataFolder = _before;
        Delete(_folder, tries: 10);
        GC.SuppressFinalize(this);
        Assert.Empty(_unhandled.Distinct());
    }

    /// <summary>Deletes a folder. The game may still save files there meanwhile, so that it can take several tries.</summary>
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
