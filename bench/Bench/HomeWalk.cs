using Ostra;
using Ostra.Desktop;
using Ostra.OutGame.Footer;
using Ostra.UI;
using Shared.UI;

namespace Bench;

/// <summary>
/// Opens the tabs of the home town one after another and taps each button that can be reached there, on one core.
/// FERNQUILL_WIDTH sets the window's width; with FERNQUILL_FRAMES, the longest frame after each tap is printed.
/// </summary>
public sealed class HomeWalk : ICase
{
    const int MaxWaitFrames = 1200, OpenFrames = 60;

    static readonly string[] Tabs =
        [SceneNames.OutGameCharacterTop, SceneNames.OutGameGachaTop, SceneNames.OutGameShop, SceneNames.Hideout, SceneNames.OutGameMap];

    double _longest;
    bool _isMeasured;

    public string Name => "longest frame on a walk through the home town";
    public double Budget => 16;

    public Task<double> MeasureAsync()
    {
        using var game = new HeadlessGame(Directory.CreateTempSubdirectory("bench-walk-").FullName);
        Log.ToConsole = false;
        HeadlessGame.SkipFirstSteps();
        HeadlessGame.SkipLessons();
        Display.UseThreads(1);
        var width = int.Parse(Environment.GetEnvironmentVariable("FERNQUILL_WIDTH") ?? "640");
        Display.Resize(width, width * 1136 / 640 + 1);
        Scenes.Load(SceneNames.OutGameMap);
        HeadlessGame.WaitForMap();
        // The first walk isn't measured: code is still being compiled, and many messages appear only once.
        Walk();
        _longest = 0;
        _isMeasured = true;
        Walk();
        return Task.FromResult(_longest);
    }

    void Walk()
    {
        foreach (var tab in Tabs)
        {
            var before = Scenes.Active;
            var way = SceneSearch.All<FooterButtonView>().First(button => button.IsEqualToSceneName(tab)).Button;
            Tap(way, () => Scenes.Active != before && !LoadingScreen.Instance.IsShowing);
            Close();
            var tapped = new HashSet<string>();
            while (SceneSearch.All<CommonButton>().FirstOrDefault(button => IsReached(button) && tapped.Add(button.Node.Name)) is { } button)
            {
                var here = Scenes.Active;
                var count = Scenes.All.Count;
                Tap(button, () => true);
                Close();
                if (Scenes.Active != here || Scenes.All.Count != count) GoBack(tab);
            }
        }
    }

    /// <summary>Whether a tap reaches the button, and it doesn't lead to another tab.</summary>
    static bool IsReached(CommonButton button) =>
        button.Node.Above<FooterButtonView>() is null && HeadlessGame.IsReached(button);

    /// <summary>Taps a button, and goes on until what it opens has been there for a moment.</summary>
    void Tap(CommonButton button, Func<bool> isOpen)
    {
        var way = $"{Scenes.Active.Name}, {button.Node.Parent?.Name}/{button.Node.Name}";
        var longest = 0.0;
        HeadlessGame.Tap(button);
        for (int frame = 0, openFrames = 0; frame < MaxWaitFrames && openFrames < OpenFrames; frame++)
        {
            var start = CpuTime.Milliseconds;
            var compiling = CpuTime.CompilationMilliseconds;
            Loop.Step(1 / 60f);
            var time = CpuTime.Milliseconds - start - (CpuTime.CompilationMilliseconds - compiling);
            longest = Math.Max(longest, time);
            Display.UseSpareTime(GarbageCollector.CollectInSpareTime(FramePacer.FrameSeconds * .7 - time / 1000));
            Thread.Sleep(1);   // the backend answers on other threads
            if (isOpen()) openFrames++;
        }
        _longest = Math.Max(_longest, longest);
        if (_isMeasured && Environment.GetEnvironmentVariable("FERNQUILL_FRAMES") is { Length: > 0 }) Console.WriteLine($"     {longest,6:0.0} ms  {way}");
    }

    static void GoBack(string tab)
    {
        var before = Scenes.Active;
        SceneNavigator.ChangeScene(new SceneContextBase(), tab);
        HeadlessGame.WaitUntil($"{tab} is there again", () => Scenes.Active != before && !LoadingScreen.Instance.IsShowing);
        Loop.RunFor(1);
        Close();
    }

    static void Close()
    {
        for (var i = 0; i < 20 && SceneSearch.All<BasePopup>().Any(); i++)
        {
            // Popups that Escape doesn't close are answered.
            if (i < 10) HeadlessGame.Press(Key.Escape);
            else HeadlessGame.GoOn();
            Loop.RunFor(1);
        }
    }
}
