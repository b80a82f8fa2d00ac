using System.Collections.Concurrent;
using System.Text.RegularExpressions;
using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

/// <summary>Breaks the connection and taps every button. The player must see one error message in their language, and be able to go on.</summary>
[Trait("Kind", "sweep")]
public sealed partial class BrokenConnectionTests : RichPlayerTest
{
    /// <summary>A connection that can be broken. Its requests then only fail when the test releases them.</summary>
    sealed class Line(HttpMessageHandler way) : DelegatingHandler(way)
    {
        /// <summary>
        /// Requests that always work: the action log, which is sent in the background, and the checks between two screens, whose failure would
        /// always lead to the title.
        /// </summary>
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
    readonly HashSet<string> _numbers = [];

    public BrokenConnectionTests() => BackendConnection.Handler = _line = new(BackendConnection.Handler);

    protected override bool IsQuiet => _line.IsQuiet;

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void A_tap_without_a_connection_shows_one_error_and_the_player_can_go_on(int third)
    {
        TextTables.Language = Language.French;
        BecomeRich();
        foreach (var screen in ScreensOf(third, SceneNames.OutGameHeader, SceneNames.OutGameFooter, SceneNames.OutGameTitle))
        {
            Go(screen);
            ReadNumbers(screen);
            while (Reached().FirstOrDefault(button => Tapped.Add(NameOf(button))) is { } button)
                if (!Try(screen, button)) Go(screen);
        }
        Assert.True(Faults.Count == 0, string.Join('\n', Faults));
    }

    /// <returns>Whether the screen is unchanged.</returns>
    bool Try(string screen, Button button)
    {
        var here = Scenes.Active;
        var before = SceneSearch.All<BasePopup>().ToHashSet();
        var way = $"{screen}, {NameOf(button)}";
        BasePopup[] Opened() => [.. SceneSearch.All<BasePopup>().Where(popup => !before.Contains(popup))];
        // Questions are answered with yes, whatever it is called there.
        Button? Yes() => Opened().LastOrDefault()?.Node.All<Button>()
            .FirstOrDefault(more => IsReached(more) && !Refusing.Contains(more.Node.Name));
        _line.Asked.Clear();
        _line.IsBroken = true;
        TapImpatiently(button);
        for (var i = 0; i < 3 && _line.Asked.IsEmpty && Yes() is { } more; i++)
        {
            way += $", {NameOf(more)}";
            TapImpatiently(more);
        }
        ReadNumbers(way);
        if (!_line.Asked.IsEmpty) Faults.AddRange(Judge(here, Opened).Select(fault => $"{way}: {fault}"));
        _line.IsBroken = false;
        return _line.Asked.IsEmpty && Opened().Length == 0 && Scenes.Active == here && before.All(popup => popup.IsAlive());
    }

    /// <summary>Finds numbers with a comma between the thousands: in French, 1,500 is less than two.</summary>
    void ReadNumbers(string way) => Faults.AddRange(SceneSearch.All<Text>().Select(text => text.Value).Where(text => EnglishThousands().IsMatch(text))
        .Where(_numbers.Add).Select(text => $"{way}: writes thousands as another language: {text}"));

    IEnumerable<string> Judge(Scene before, Func<BasePopup[]> opened)
    {
        // Leave out popups without text, which only block taps.
        CommonPopup[] Messages() => [.. opened().OfType<CommonPopup>().Where(popup => popup.Node.All<Text>().Length > 0)];

        if (_line.Asked.Count(path => path.EndsWith("/afc", StringComparison.Ordinal)) is > 1 and var times)
            yield return $"asks for {times} rewards, and the player waits each time";
        if (LoadingScreen.Instance.IsShowing) yield return "the loading screen stays";
        var told = Messages();
        if (told.Length > 1) yield return $"shows {told.Length} messages";
        if (told.Length > 0 && Scenes.Active != before && Scenes.Active.Name == SceneNames.OutGameMap)
            yield return "the map shows an error that has nothing to do with the tap";
        foreach (var text in told.SelectMany(popup => popup.Node.All<Text>()).Where(text => English().IsMatch(text.Value)))
            yield return $"speaks another language: {text.Value}";
        foreach (var popup in told.Reverse())
        {
            if (popup.Node.All<Button>().FirstOrDefault(IsReached) is { } close) TapAt(close.Box.MiddleOnScreen);
            Settle();
            if (popup.IsAlive()) yield return "the message can't be closed";
        }
        if (Messages().Length > 0) yield return "shows another message when the first one is closed";
    }

    /// <summary>Taps a button every second while the request is pending, as long as the button can be reached. After five seconds the request fails.</summary>
    void TapImpatiently(Button button)
    {
        _line.Hold();
        for (var second = 0; second < 5 && (second == 0 || !_line.Asked.IsEmpty); second++)
        {
            if (button.IsAlive() && IsReached(button)) TapAt(button.Box.MiddleOnScreen);
            Loop.RunFor(1);
        }
        _line.Release();
        Settle();
    }

    [GeneratedRegex(@"\b(the|your|please|was|is)\b", RegexOptions.IgnoreCase)]
    private static partial Regex English();

    [GeneratedRegex(@"(?<![.\d])\d{1,3},\d{3}(?!\d)")]
    private static partial Regex EnglishThousands();
}
