using System.Collections.Concurrent;
using System.Diagnostics;
using System.Text.RegularExpressions;
using Ostra.UI;

namespace Ostra.Taps;

/// <summary>Lets a simulated player play, and reports each kind of fault once.</summary>
sealed partial class Watch
{
    const int MaxRememberedActions = 12, MaxTapsInPopup = 600;
    static readonly TimeSpan SlowFrame = TimeSpan.FromSeconds(.2);
    /// <summary>The longest time behind the loading screen, or with nothing to tap.</summary>
    static readonly TimeSpan MaxWait = TimeSpan.FromSeconds(30);

    readonly ConcurrentQueue<string> _errors = new();
    readonly HashSet<string> _reported = [];
    readonly Dictionary<string, int> _slowActions = [];
    readonly Queue<string> _latestActions = new();
    readonly Queue<HashSet<string>> _shownNumbers = new();
    string _player = "";
    float _frameTime;
    int _gems;

    public Watch() => Log.Written += line =>
    {
        if (Expected().IsMatch(line.Text)) return;
        if (line.Kind == LogKind.Error || line.Text.StartsWith(EventBus.UnhandledMessage, StringComparison.Ordinal)
            || line.Text.StartsWith("no text ", StringComparison.Ordinal)) _errors.Enqueue(line.Text);
    };

    public int Taps { get; private set; }
    public int Faults => _reported.Count;

    public void Play(RandomPlayer player, string name, TimeSpan time)
    {
        _player = $"{name} ({player})";
        _latestActions.Clear();
        _gems = 0;
        _frameTime = player.FrameTime;
        Console.WriteLine(_player);
        try
        {
            player.Begin();
            _errors.Clear();
            Play(player, time);
        }
        catch (Exception crash)
        {
            Report($"{crash}");
        }
    }

    void Play(RandomPlayer player, TimeSpan time)
    {
        var random = new Random(1);
        var clock = Stopwatch.StartNew();
        var sinceLoaded = Stopwatch.StartNew();
        var sinceTappable = Stopwatch.StartNew();
        var popup = (BasePopup?)null;
        var tapsInPopup = 0;
        while (clock.Elapsed < time)
        {
            Taps++;
            var scene = Scenes.Active.Name;
            var action = $"{scene}: {player.Act(Step)}";
            Log.Debug($"-- {action}");
            _latestActions.Enqueue(action);
            if (_latestActions.Count > MaxRememberedActions) _latestActions.Dequeue();
            for (var frames = random.Next(3) == 0 ? random.Next(4) : random.Next(10, 60); frames > 0; frames--) Step();
            CheckScreen();

            var isWaiting = LoadingScreen.Instance.IsShowing;
            if (!isWaiting) sinceLoaded.Restart();
            else if (sinceLoaded.Elapsed > MaxWait)
            {
                Report($"{scene} stays behind the loading screen");
                return;
            }
            var top = HeadlessGame.Find<BasePopup>();
            // In these scenes, a map or a board is all that can be tapped.
            if (isWaiting || scene is SceneNames.OutGameTutorialMap or SceneNames.InGame || RandomPlayer.ReachedControls().Length > 0) sinceTappable.Restart();
            else if (sinceTappable.Elapsed > MaxWait)
            {
                Report($"{scene} has nothing to tap, before {top?.GetType().Name}");
                return;
            }
            if (top is null || top != popup) tapsInPopup = 0;
            else if (!isWaiting) tapsInPopup++;
            popup = top;
            if (tapsInPopup > MaxTapsInPopup)
            {
                Report($"{top!.GetType().Name} can't be left");
                return;
            }
        }
    }

    void Step()
    {
        if (Time.Frame % 8 == 0) Thread.Sleep(1);   // the backend answers on other threads
        // Also look at the CPU time: a frame isn't slow because other programs are busy.
        var began = Stopwatch.GetTimestamp();
        var work = Environment.CpuUsage.TotalTime;
        Loop.Step(_frameTime);
        if (Stopwatch.GetElapsedTime(began) < SlowFrame || Environment.CpuUsage.TotalTime - work < SlowFrame) return;
        if (_latestActions.Count == 0) return;
        // Only report it the second time: at first, code is still being compiled, and one tap can lead through several new scenes.
        var action = $"{_latestActions.Last()}, in {string.Join(" + ", Scenes.Names)}";
        if (!_slowActions.TryAdd(action, Taps) && _slowActions[action] != Taps) Report($"a frame takes long after {action}");
    }

    void CheckScreen()
    {
        while (_errors.TryDequeue(out var error)) Report(string.Join('\n', error.Split('\n').Take(4)));
        string[] texts = [.. SceneSearch.All<Text>().Select(text => text.Value)];
        foreach (var text in texts.Where(text => Unfilled().IsMatch(text))) Report($"a label says \"{text}\"");
        CheckPayment(texts);
    }

    /// <summary>Checks that gems are only spent for a price that the player has just seen, and only once.</summary>
    void CheckPayment(string[] texts)
    {
        _shownNumbers.Enqueue([.. texts.SelectMany(text => Number().Matches(text)).Select(number => string.Concat(number.Value.Where(char.IsDigit)))]);
        if (_shownNumbers.Count > MaxRememberedActions) _shownNumbers.Dequeue();
        var gems = GameApi.Instance.PaidCoin.CurrentValue + GameApi.Instance.FreeCoin.CurrentValue;
        var paid = _gems - gems;
        _gems = gems;
        // A player who starts again at the title has none left.
        if (paid > 0 && gems > 0 && !_shownNumbers.Any(numbers => numbers.Contains($"{paid}"))) Report($"{paid} gems were spent, but no label has shown that price");
    }

    void Report(string fault)
    {
        if (!_reported.Add(fault)) return;
        Log.Debug($"== {fault}");
        Display.Save($"out/taps/{_player.Split(' ')[1]}-{_reported.Count}.png");
        Console.WriteLine($"{_player}: {fault}\n    after {string.Join(" | ", _latestActions)}");
    }

    /// <summary>
    /// Messages that are expected: an action from a scene that was left by an earlier tap has no handler;
    /// the connection was lost on purpose; keys to the object storage expired while the player was away.
    /// </summary>
    [GeneratedRegex($" 未登録 |{BadLine.LostMessage}|token has expired")]
    private static partial Regex Expected();

    [GeneratedRegex(@"\{[0-8]\}|Unknown text")]
    private static partial Regex Unfilled();

    [GeneratedRegex(@"\d[\d,.\s]*")]
    private static partial Regex Number();
}
