using Ostra.UI;
using Shared.UI;

namespace Ostra.Desktop;

/// <summary>Simulates a player, who waits, looks at the screen and taps.</summary>
public sealed partial class HeadlessGame
{
    const float FrameTime = 1 / 60f;
    const int MaxFrames = 60 * 60 * 5;

    /// <summary>Plays on until a condition is met. In between, other threads get time to run, as the backend answers on them.</summary>
    public static void WaitUntil(string what, Func<bool> isMet)
    {
        for (var frame = 0; !isMet(); frame++)
        {
            if (frame == MaxFrames)
            {
                var screen = TopPopup()?.GetType().Name ?? Scenes.Active.Name;
                throw new TimeoutException($"timed out waiting until {what}, on {screen}\n{LatestLines()}");
            }
            Loop.Step(FrameTime);
            // After half of the frames, wait up to 4 ms in each, as the backend can be slow to answer on a busy machine.
            if (frame > MaxFrames / 2) Loop.LetTimePass(4);
            else if (frame % 4 == 0) Loop.LetOthersWork();
        }
    }

    /// <summary>The latest log lines: first warnings and errors, then the others.</summary>
    static string LatestLines()
    {
        var lines = Log.Recent().ToLookup(line => line.Kind >= LogKind.Warning);
        return string.Join('\n',
            lines[true].TakeLast(15).Select(line => $"{line.Kind}: {line.Text}")
                .Concat(lines[false].TakeLast(15).Select(line => line.Text)));
    }

    /// <summary>Plays on until the home map can be used, through all stories, celebrations and rewards that come first.</summary>
    public static void WaitForMap()
    {
        // Wait until the map has been free for 90 frames: another popup may open a moment later, or with an answer from the backend.
        for (var free = 0; free < 90; free = IsMapFree() ? free + 1 : 0)
        {
            var frame = 0;
            if (free == 0) WaitUntil("the map can be played", () =>
            {
                if (frame++ % 30 == 29) GoOn();
                return IsMapFree();
            });
            Loop.Step(FrameTime);
            if (free % 4 == 0) Loop.LetOthersWork();
        }
    }

    static bool IsMapFree()
    {
        if (LoadingScreen.Instance.IsShowing || _backendHandler.IsBusy) return false;
        if (Scenes.IsLoaded(SceneNames.OutGameStory) || Scenes.IsLoaded(SceneNames.OutGameMapEffect)) return false;
        return !PopupProvider.Instance.HasPopup && Find<ScrollArea>() is { Enabled: true };
    }

    /// <summary>Taps whatever a player would tap to continue.</summary>
    public static void GoOn()
    {
        var popup = TopPopup();
        var button = FindButtonToGoOn(popup);
        if (button is null)
        {
            if (popup is not null) TapAt(new(320, 560));
        }
        else if (!IsUnderWheel(button)) Tap(button);
    }

    static CommonButton? FindButtonToGoOn(BasePopup? popup)
    {
        if (popup is null) return Find<CommonButton>(Scenes.IsLoaded(SceneNames.OutGameStory) ? "_nextButton" : "_finishButton");
        // Close these, so that nothing is bought and no stage is played. A tap that came too late for a popup may have opened a stage's popup.
        var mustClose = popup is Ostra.OutGame.Stage.StageDetailPopup or Ostra.OutGame.Offers.GoldPassAppealPopup;
        IButtonInput?[] answers = mustClose ? [popup.CloseButtonInput] : [popup.YesButtonInput, popup.CloseButtonInput];
        return answers.OfType<CommonButton>().Concat(popup.Node.All<CommonButton>()).FirstOrDefault(answer => answer.Node.IsActive);
    }

    /// <summary>Returns an active component of this type. Searches the top popup first, then the root nodes from the newest to the oldest.</summary>
    public static T? Find<T>(string? name = null) where T : Component
    {
        bool IsMeant(T found) => name is null || found.Node.Name == name;
        var popup = TopPopup();
        if (popup is null && typeof(T).IsAssignableTo(typeof(BasePopup))) return null;
        if (popup?.Node.Below<T>(isMeant: IsMeant) is { } onPopup) return onPopup;
        return NewestRoots.Select(root => root.Below<T>(isMeant: IsMeant)).FirstOrDefault(found => found is not null);
    }

    public static BasePopup? TopPopup() => NewestRoots.Select(root => root.All<BasePopup>().LastOrDefault()).FirstOrDefault(found => found is not null);

    static IEnumerable<Node> NewestRoots => Scenes.All.SelectMany(scene => scene.Roots).Reverse();

    /// <summary>Waits for a component, then taps its centre as a player does.</summary>
    public static void Tap<T>(string? name = null) where T : Component
    {
        WaitUntil($"{typeof(T).Name} {name} is there", () => Find<T>(name) is not null);
        Loop.RunFor(.4f);
        WaitUntil("the loading screen has gone", () => !LoadingScreen.Instance.IsShowing);
        // Popups that opened automatically don't take taps at once, so that the player can see them first.
        for (var part = 0; part < 10 && !IsReached(Find<T>(name)!); part++) Loop.RunFor(.1f);
        Tap(Find<T>(name)!);
    }

    /// <summary>Whether a tap on the centre of a component reaches it.</summary>
    public static bool IsReached(Component target) => target.Node.IsActive && Input.HitsNode(target.Box.MiddleOnScreen, target.Node);

    static bool IsUnderWheel(Component target) => LoadingScreen.Instance.IsShowing && !IsReached(target);

    /// <summary>Taps a component as soon as a player can have seen it and no loading screen covers it.</summary>
    public static void Tap(Component target)
    {
        WaitUntil("the loading screen has gone", () => !IsUnderWheel(target));
        if (!target.IsAlive()) return;   // the loading screen has led to another scene
        while (target.Node.Below<Control>() is { } key && Time.RealNow - key.ShownAt < .3f) Loop.Step(FrameTime);
        TapAt(target.Box.MiddleOnScreen);
    }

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
}
