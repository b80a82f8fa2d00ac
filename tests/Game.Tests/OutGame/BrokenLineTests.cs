using System.Collections.Concurrent;
using System.Text.RegularExpressions;
using Ostra.UI;
using Shared.UI;
using ZQ.Lumenfold;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

/// <summary>The line breaks while the player looks at a screen: whatever key they tap then, they are told once, in their language, and can go on.</summary>
[Trait("Kind", "sweep")]
public sealed partial class BrokenLineTests : GameTest
{
    /// <summary>Broken, it takes its time to say so.</summary>
    sealed class Line(HttpMessageHandler way) : DelegatingHandler(way)
    {
        /// <summary>The log goes out by itself. Without version and session, which are looked at between two screens, all ways lead to the title.</summary>
        static readonly string[] Unbroken = ["/act", "/kapwe", ".zip"];

        TaskCompletionSource _end = new();
        int _open;

        public bool IsBroken { get; set; }
        public bool IsQuiet => Volatile.Read(ref _open) == 0;
        public ConcurrentQueue<string> Asked { get; } = new();

        public void Hold() => _end = new(TaskCreationOptions.RunContinuationsAsynchronously);
        public void Release() => _end.SetResult();

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            var path = request.RequestUri!.AbsolutePath;
            if (!IsBroken || Array.Exists(Unbroken, path.EndsWith)) return await base.SendAsync(request, cancellationToken);
            Asked.Enqueue(path);
            Interlocked.Increment(ref _open);
            await _end.Task;
            Interlocked.Decrement(ref _open);
            throw new HttpRequestException("no answer");
        }
    }

    static readonly string[] Refusing = ["_closeButton", "_noButton", "_cancelButton"];

    readonly Line _line;
    readonly HashSet<string> _tapped = [], _numbers = [];
    readonly List<string> _faults = [];

    public BrokenLineTests() => BackendConnection.Handler = _line = new(BackendConnection.Handler);

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void Who_taps_a_key_without_a_connection_is_told_once_and_can_go_on(int third)
    {
        Tables.Language = Language.French;
        BecomeRich();
        foreach (var screen in ScreensOf(third, SceneNames.OutGameHeader, SceneNames.OutGameFooter, SceneNames.OutGameTitle))
        {
            Go(screen);
            ReadNumbers(screen);
            while (Reached().FirstOrDefault(key => _tapped.Add(NameOf(key))) is { } key)
                if (!Try(screen, key)) Go(screen);
        }
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    /// <returns>Whether the screen is as it was.</returns>
    bool Try(string screen, Button key)
    {
        var (here, before, way) = (Scenes.Active, SceneSearch.All<BasePopup>().ToHashSet(), $"{screen}, {NameOf(key)}");
        BasePopup[] Opened() => [.. SceneSearch.All<BasePopup>().Where(popup => !before.Contains(popup))];
        _line.Asked.Clear();
        _line.IsBroken = true;
        TapImpatiently(key);
        // Questions are answered with yes, whatever it is called there.
        for (var i = 0; i < 3 && _line.Asked.IsEmpty && Opened().LastOrDefault()?.Node.All<Button>().FirstOrDefault(more => IsReached(more) && !Refusing.Contains(more.Node.Name)) is { } more; i++)
        {
            way += $", {NameOf(more)}";
            TapImpatiently(more);
        }
        ReadNumbers(way);
        if (!_line.Asked.IsEmpty) _faults.AddRange(Judge(here, Opened).Select(fault => $"{way}: {fault}"));
        _line.IsBroken = false;
        return _line.Asked.IsEmpty && Opened().Length == 0 && Scenes.Active == here && before.All(popup => popup.IsAlive());
    }

    /// <summary>In French, 1,500 is less than two.</summary>
    void ReadNumbers(string way) => _faults.AddRange(SceneSearch.All<Text>().Select(text => text.Value).Where(text => EnglishThousands().IsMatch(text))
        .Where(_numbers.Add).Select(text => $"{way}: writes thousands as another language: {text}"));

    IEnumerable<string> Judge(Scene before, Func<BasePopup[]> opened)
    {
        // One without words only holds off taps.
        CommonPopup[] Messages() => [.. opened().OfType<CommonPopup>().Where(popup => popup.Node.All<Text>().Length > 0)];

        if (_line.Asked.Count(path => path.EndsWith("/afc", StringComparison.Ordinal)) is > 1 and var times) yield return $"asks for {times} rewards, and the player waits each time";
        if (LoadingScreen.Instance.IsShowing) yield return "the loading screen stays";
        var told = Messages();
        if (told.Length > 1) yield return $"tells it {told.Length} times";
        if (told.Length > 0 && Scenes.Active != before && Scenes.Active.Name == SceneNames.OutGameMap) yield return "the map tells of something that nobody has asked for";
        foreach (var text in told.SelectMany(popup => popup.Node.All<Text>()).Where(text => English().IsMatch(text.Value))) yield return $"speaks another language: {text.Value}";
        foreach (var popup in told.Reverse())
        {
            if (popup.Node.All<Button>().FirstOrDefault(IsReached) is { } close) TapAt(close.Box.MiddleOnScreen);
            Settle();
            if (popup.IsAlive()) yield return "the message can't be closed";
        }
        if (Messages().Length > 0) yield return "tells it again when the message is closed";
    }

    void Go(string screen)
    {
        var before = Scenes.Active;
        _ = new SceneConnect<SceneContextBase>(screen, SceneConnectMode.Single, new() { SourceSceneName = before.Name }, Task.CompletedTask, null).ConnectAsync();
        WaitUntil($"{screen} stands", () => Scenes.Active != before);
        Settle();
        // What greets the player lies over the keys.
        for (var i = 0; i < 4 && SceneSearch.All<BasePopup>().Any(); i++)
        {
            GoOn();
            Settle();
        }
    }

    /// <summary>Again each second, as far as the key can still be reached, until after five there is an answer.</summary>
    void TapImpatiently(Button key)
    {
        _line.Hold();
        for (var second = 0; second < 5 && (second == 0 || !_line.Asked.IsEmpty); second++)
        {
            if (key.IsAlive() && IsReached(key)) TapAt(key.Box.MiddleOnScreen);
            Loop.RunFor(1);
        }
        _line.Release();
        Settle();
    }

    /// <summary>Until nothing has been under way for a moment, but not for ever.</summary>
    void Settle()
    {
        var (frame, free) = (0, 0);
        WaitUntil("all is quiet", () => frame++ > 1200 || (free = _line.IsQuiet && !LoadingScreen.Instance.IsShowing ? free + 1 : 0) > 30);
    }

    static IEnumerable<Button> Reached() => SceneSearch.All<Button>().Where(IsReached);
    static string NameOf(Button key) => $"{key.Node.Above<BasePopup>()?.GetType().Name ?? key.Node.Scene.Name}.{key.Node.Name}";

    static bool IsReached(Button key) => key.Node.IsActive && Input.Meets(key.Box.MiddleOnScreen, key.Node);

    [GeneratedRegex(@"\b(the|your|please|was|is)\b", RegexOptions.IgnoreCase)]
    private static partial Regex English();

    [GeneratedRegex(@"(?<![.\d])\d{1,3},\d{3}(?!\d)")]
    private static partial Regex EnglishThousands();

    /// <summary>Somebody who can pay for whatever there is.</summary>
    void BecomeRich()
    {
        SkipFirstSteps();
        StatusAPI.SetBirthDate("199001");
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        foreach (var lesson in Enum.GetValues<TutorialType>()) TutorialAPI.SetCompleted(lesson, true);
        foreach (var stage in DataContainers.Instance.Ingame.GetStageList(1)!.Take(60)) StageAPI.ClearStage(stage.StageId, 1, 1);
        StatusAPI.SetLevel(30);
        StatusAPI.AddOstraCoin(100_000);
        // The log goes out by itself, at any time.
        Game.Backend.Alone(town =>
        {
            var player = town.Players.All.Single(player => player.Account is not null);
            player.Account!.Purse.AddPaid(50_000);
            town.Players.Save(player);
        });
        GameApi.Instance.Setup(BackendConnection.Settings() with { MaxRetryCount = 0 }, new ApiErrorHandler(), LoadingScreen.Instance);
        Loop.Run(GameApi.Instance.RegisterOrLoginServer());
        Loop.Run(GameApi.Instance.FetchUserInformation());
        Scenes.Load(SceneNames.OutGameMap);
        WaitForMap();
        // Or recruiting asks first whom the stamps are for.
        Go(SceneNames.OutGameGachaTop);
        foreach (var card in GachaStampSelectFixAPI.GetAll().ToArray()) GachaStampSelectFixAPI.SetSelection(card.GachaStampId, card.GachaDetailId, 1);
    }
}
