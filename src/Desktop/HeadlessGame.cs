using LocalBackend;
using Ostra.Data;
using Ostra.Stores;
using Packer;
using Shared.UI;
using Shared.Utility;

namespace Ostra.Desktop;

/// <summary>The whole game with its backend, but without a window: for pictures of scenes, and for tests that play it.</summary>
public sealed class HeadlessGame : IDisposable
{
    const float FrameTime = 1 / 60f;
    const int MostFrames = 60 * 60 * 5;

    /// <summary>What the game talks to.</summary>
    public Backend Backend { get; private set; }

    /// <param name="folder">The player's data; what is there from last time counts.</param>
    /// <param name="clock">For the player's device and the backend alike; else one that shows a day with events.</param>
    public HeadlessGame(string folder, TimeProvider? clock = null)
    {
        TimeUtility.Device = new DeviceClock(clock ?? new MovedClock());
        TimeUtility.ForgetServerTime();
        Loop.Reset();
        Assets.Reset();
        Singletons.ForgetAll();
        // Time begins anew, so what was closed until later would stay closed.
        GroupThrottleGate.ResetAll();
        SceneNavigator.ForgetWays();
        // A test may ask for something before any scene has started the game.
        EventBus.Listeners = AllStores.Listen;
        RecordStore.TakenBack = AllStores.Recount;
        Files.Data = folder;
        GameParts.RegisterComponents();
        PackedContent.Open();
        var first = Backend = GameParts.StartBackend();
        GameParts.Connect(new(() => Interlocked.Exchange(ref first, null) ?? (Backend = GameParts.StartBackend())));
    }

    /// <summary>
    /// Makes the player one who has answered the first questions and finished the first steps, so that any scene can be entered.
    /// </summary>
    public static void SkipFirstSteps()
    {
        AnswerFirstQuestions();
        RecordStore.Instance.Setup(new GameDatabaseContext());
        DataContainers.Instance.PlayerData.LoadAll();
        PlayerInitializer.Run();
        AccountAPI.AgreeServiceTerms();
        RecordStore.Instance.Change(StatusAPI.GetStatus(),
            status => (status.TutorialStatus, status.IsWatchedOpeningStory) = ((int)TutorialStep.Complete, true));
    }

    /// <summary>About language, age and data.</summary>
    public static void AnswerFirstQuestions()
    {
        Settings.Set(SettingKeys.IsSelectedLocale, 1);
        Settings.Set(SettingKeys.SelectedLocale, Tables.Language.Code());
        Settings.Set(SettingKeys.IsConfirmAge, 1);
        Settings.Set(SettingKeys.IsConfirmDataHandling, 1);
    }

    /// <summary>Plays on until it is so. The backend answers on other threads, which get their time in between.</summary>
    public static void WaitUntil(string what, Func<bool> isSo)
    {
        for (var frame = 0; !isSo(); frame++)
        {
            if (frame == MostFrames) throw new TimeoutException($"waited in vain until {what}, before {TopPopup()?.GetType().Name ?? Scenes.Active.Name}\n{LatestLines()}");
            Loop.Step(FrameTime);
            // On a busy machine the backend may need long for a little.
            if (frame > MostFrames / 2) Loop.LetTimePass(4);
            else if (frame % 4 == 0) Loop.LetOthersWork();
        }
    }

    /// <summary>What went wrong first, then what else was going on.</summary>
    static string LatestLines()
    {
        var lines = Log.Recent().ToLookup(line => line.Kind >= LogKind.Warning);
        return string.Join('\n',
            lines[true].TakeLast(15).Select(line => $"{line.Kind}: {line.Text}")
                .Concat(lines[false].TakeLast(15).Select(line => line.Text)));
    }

    /// <summary>Plays on until the home map can be touched, through everything that is told, celebrated and given there first.</summary>
    public static void WaitForMap()
    {
        // The next thing may begin a moment after the map has come free.
        for (var free = 0; free < 90; free = IsMapFree() ? free + 1 : 0)
        {
            var frame = 0;
            WaitUntil("the map can be played", () =>
            {
                if (frame++ % 30 == 29) GoOn();
                return IsMapFree();
            });
            Loop.Step(FrameTime);
            if (free % 4 == 0) Loop.LetOthersWork();
        }
    }

    static bool IsMapFree() => !Scenes.IsLoaded(SceneNames.OutGameStory) && !Scenes.IsLoaded(SceneNames.OutGameMapEffect) && !PopupProvider.Instance.HasPopup
        && Find<ScrollArea>() is { Enabled: true };

    /// <summary>Taps what the player taps who only wants to go on.</summary>
    public static void GoOn()
    {
        var popup = TopPopup();
        // Nobody wants to buy now, nor to ride: a tap that came too late for a popup may have opened a road.
        IButtonInput?[] answers = popup is Ostra.OutGame.Stage.StageDetailPopup or Ostra.OutGame.Offers.GoldPassAppealPopup
            ? [popup.CloseButtonInput] : [popup?.YesButtonInput, popup?.CloseButtonInput];
        Component? button = popup is null
            ? Find<CommonButton>(Scenes.IsLoaded(SceneNames.OutGameStory) ? "_nextButton" : "_finishButton")
            : answers.OfType<CommonButton>().Concat(popup.Node.All<CommonButton>()).FirstOrDefault(answer => answer.Node.IsActive);
        if (button is not null) Tap(button);
        else if (popup is not null) TapAt(new(320, 560));
    }

    /// <summary>The newest one that can be seen: what the latest popup has counts first.</summary>
    public static T? Find<T>(string? name = null) where T : Component
    {
        bool IsMeant(T found) => found.Node.IsActive && (name is null || found.Node.Name == name);
        return TopPopup()?.Node.All<T>().FirstOrDefault(IsMeant)
            ?? Scenes.All.Reverse().SelectMany(scene => scene.Roots).Reverse().SelectMany(root => root.All<T>()).FirstOrDefault(IsMeant);
    }

    static BasePopup? TopPopup() =>
        Scenes.All.SelectMany(scene => scene.Roots).SelectMany(root => root.All<BasePopup>()).LastOrDefault(popup => popup.Node.IsActive);

    /// <summary>Waits for it, then taps its middle as a player does.</summary>
    public static void Tap<T>(string? name = null) where T : Component
    {
        WaitUntil($"{typeof(T).Name} {name} is there", () => Find<T>(name) is not null);
        Loop.RunFor(.4f);
        // What has come up by itself lets the player see it first.
        for (var part = 0; part < 10 && !IsMet(Find<T>(name)!); part++) Loop.RunFor(.1f);
        Tap(Find<T>(name)!);
    }

    static bool IsMet(Component target)
    {
        var met = Input.Hits(target.Box.MiddleOnScreen).FirstOrDefault();
        while (met is not null && met != target.Node) met = met.Parent;
        return met is not null;
    }

    public static void Tap(Component target) => TapAt(target.Box.MiddleOnScreen);

    public static void TapAt(System.Numerics.Vector2 point)
    {
        Input.PressAt(0, point);
        Loop.Step(FrameTime);
        Input.ReleaseAt(0, point);
        Loop.Step(FrameTime);
    }

    public static void Press(Key key)
    {
        Input.PressKey(key);
        Loop.RunFor(.1f);
        Input.ReleaseKey(key);
        Loop.RunFor(1);
    }

    public void Dispose()
    {
        Loop.Reset();
        Assets.Reset();
        if (RecordStore.HasInstance) RecordStore.Instance.Release();
        Backend.Dispose();
    }
}
