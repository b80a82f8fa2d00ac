using System.Numerics;
using System.Reflection;
using System.Text.RegularExpressions;
using Ostra.OutGame.Hideout;
using Ostra.OutGame.Map;
using Ostra.Stores;
using Ostra.Tests.UI;
using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests;

/// <summary>Goes through every scene and taps each key once, also those of all that opens, to find the dead ones.</summary>
[Trait("Kind", "sweep")]
public sealed partial class KeysTests : GameTest
{
    /// <summary>Escape has nowhere to go from there.</summary>
    static readonly string[] Homes =
    [
        SceneNames.OutGameTitle, SceneNames.OutGameMap, SceneNames.OutGameTutorialMap,
        SceneNames.OutGameCharacterTop, SceneNames.OutGameGachaTop, SceneNames.Hideout,
    ];

    /// <summary>Only one screen leads there, and they lead on.</summary>
    static readonly string[] Steps = [SceneNames.OutGameResourceDownload, SceneNames.OutGameSkillDeckGachaResult];
    static readonly string[] Events = [SceneNames.MarathonEventMap, SceneNames.RaidEventTop, SceneNames.IdleEventTop];
    static readonly string[] Bars = [SceneNames.OutGameHeader, SceneNames.OutGameFooter];
    static readonly string[] Told = [SceneNames.OutGameStory, SceneNames.OutGameOpeningStory, SceneNames.OutGameMapEffect];

    /// <summary>Enter agrees to nothing that is paid for, can't be undone or begins a film.</summary>
    [GeneratedRegex("Confirm|StageDetail|Appeal|Boost|MovieReward|DPGet|Cm|Terms|Agreement|Deletion|Break|ScratchLotteryResult")]
    private static partial Regex Costly();

    static readonly (string Name, Vector2 At)[] Parts =
        [("middle", new(.5f)), ("lower left", new(.25f)), ("lower right", new(.75f, .25f)), ("upper left", new(.25f, .75f)), ("upper right", new(.75f))];

    const int MostTaps = 9, MostPopups = 5;

    readonly SortedSet<string> _faults = new(StringComparer.Ordinal);
    readonly HashSet<string> _seen = [], _unfinished = [];
    readonly Dictionary<string, int> _taps = [];

    /// <summary>What each key has opened, and what is open now.</summary>
    readonly Dictionary<string, string> _doors = [];
    readonly Stack<string> _open = [];

    static IEnumerable<string> AllScenes => typeof(SceneNames).GetFields().Select(name => (string)name.GetValue(null)!).Where(Scenes.Exists).Except(Bars);

    static IEnumerable<Node> Roots => Scenes.All.SelectMany(scene => scene.Roots);
    static Component? Popup => Roots.SelectMany(root => root.All<IPopupOperate>()).Cast<Component>()
        .LastOrDefault(popup => popup.Node.Get<CanvasGroup>() is not { Blocks: false });
    /// <summary>What takes the player's taps.</summary>
    static IEnumerable<Node> Front => Popup is { } popup ? [popup.Node] : Roots;
    static string Screen => Popup?.GetType().Name ?? Scenes.Active.Name;

    static IEnumerable<Control> Keys => Front.SelectMany(root => root.All<Control>()).Where(control => control is Button or Toggle);
    static IEnumerable<Control> ActiveKeys => Keys.Where(key => key.Enabled && key.IsInteractable);

    [Theory]
    [InlineData(false)]
    [InlineData(true, Traits = ["Takes", "long"])]
    public void Every_key_takes_taps_wherever_it_is_seen_and_Escape_and_Enter_press_one(bool isRich)
    {
        Log.Written += NoteError;
        SkipFirstSteps();
        Scenes.Load(SceneNames.OutGameMap);
        WaitForMap();
        SkipLessons();
        if (isRich) BecomeRich();
        foreach (var scene in AllScenes)
        {
            // One is only for who is still at the first lessons.
            RecordStore.Instance.Change(StatusAPI.GetStatus(), status => status.TutorialStatus =
                (int)(scene == SceneNames.OutGameTutorialMap ? TutorialStep.TutorialStage : TutorialStep.Complete));
            // A key that leads away takes the others along.
            for (var before = -1; before < _taps.Count;)
            {
                before = _taps.Count;
                using (var rows = new RowWatch(() => Roots))
                {
                    Scenes.Load(scene);
                    Loop.RunFor(.1f);
                    Settle();
                    foreach (var fault in rows.Faults) _faults.Add($"{scene}: {fault}");
                }
                if (!isRich && Scenes.Active.Name != scene) _faults.Add($"{scene} doesn't open");
                if (!Told.Contains(scene)) GoThroughStories();
                Try(tapsKeys: isRich);
                // What comes up by itself, and what lies behind it.
                for (var popups = 0; popups < MostPopups && Popup is not null && Close(); popups++) Try(tapsKeys: isRich);
            }
        }
        Log.Written -= NoteError;
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    /// <summary>Somebody new at the fair, and somebody who has the first region behind them, two years on, at an encore and the end of a Big Job.</summary>
    [Fact]
    public void Whoever_comes_and_whenever_gets_into_every_screen_and_home_again()
    {
        Log.Written += NoteError;
        foreach (var (day, roads) in new[] { ("2027-3-20 12:00:00", 0), ("2029-5-20 12:00:00", 80) })
        {
            Clock.Set(day);
            Restart();
            SkipFirstSteps();
            Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
            SkipLessons();
            foreach (var stage in DataContainers.Instance.Ingame.GetStageList(1)!.Take(roads)) StageAPI.ClearStage(stage.StageId, 1, 1);
            Scenes.Load(SceneNames.OutGameCharacterTop);
            Settle();
            foreach (var scene in AllScenes.Except([.. Told, .. Steps]).Where(scene => !scene.EndsWith("InGame", StringComparison.Ordinal)))
            {
                Enter(scene);
                GoHome($"{day}, {scene}");
            }
        }
        Log.Written -= NoteError;
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    /// <summary>As they are before anything stands in them, so that none has to be found.</summary>
    [Fact]
    public void Escape_leaves_every_popup_and_Enter_agrees_wherever_that_costs_nothing()
    {
        SkipFirstSteps();
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        Node.Create("keys").Add<KeyboardKeys>();
        var popups = Components.All.Where(typeof(IPopupOperate).IsAssignableFrom).SelectMany(TemplateIndex.PathsOf).Distinct();
        foreach (var path in popups.Where(path => !path.StartsWith("Prefab/Debug/", StringComparison.Ordinal)))
        {
            var popup = (Component)PopupProvider.Instance.Provide<IPopupOperate>(path);
            (popup as BasePopup)?.Show();
            Loop.RunFor(.7f);
            if (Keys.Any(IsReached))
            {
                if (Answer(Key.Escape) is null) _faults.Add($"{path}: Escape presses nothing");
                if (!Costly().IsMatch(path) && MainKeyOf(popup) is { } key && IsReached(key) && Answer(Key.Enter) is null)
                    _faults.Add($"{path}: Enter doesn't press {key.Node.Name}");
            }
            popup.Node.Destroy();
            Loop.RunFor(.1f);
        }
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    static Button? MainKeyOf(Component popup) =>
        ((popup as BasePopup)?.YesButtonInput as Component)?.Node.Get<Button>()
        ?? popup.Node.All<Button>().FirstOrDefault(key => key.Node.Name is "_yesButton" or "_playButton" or "_confirmButton");

    static void BecomeRich()
    {
        StatusAPI.SetBirthDate("199001");
        foreach (var stage in DataContainers.Instance.Ingame.GetStageList(1)!.Take(8)) StageAPI.ClearStage(stage.StageId, 1, 1);
        StatusAPI.SetLevel(30);
        VipPassStore.Instance.Activate((int)VipPassType.Platinum, silent: true);
        var goods = Enum.GetValues<ItemType>().Where(type => type is >= ItemType.CharacterExpUpS and <= ItemType.SupportCardLimitBreak3)
            .Concat([ItemType.OstraCoin, ItemType.FreeCoin, ItemType.GachaTicket, ItemType.Scratch, ItemType.Bolt, ItemType.SkipTicket, ItemType.FesGachaCoin]);
        var rewards = RewardEntryFactory.CreateAll([.. goods.Select(type => new ItemAmount(type, 5000, "1"))], new RewardRouteKey(RewardRoute.Debug));
        Loop.Run(ItemAcquisitionActions.AcquireAsync(rewards, true, false, true, false, default));
        // Those are pale in the list.
        DeckRankAPI.MarkReceived(2, 3, 4);
        // The third prize box is the largest.
        for (var lap = 1; lap < 3; lap++) BoxGachaLapAPI.NextLap(1);
        // Somebody waits by the road of the Night Ride.
        RecordStore.Instance.Change(IdleMileageAPI.GetOrCreate(1), ride => ride.MileageNormal = 300);
    }

    static void GoThroughStories()
    {
        for (var taps = 0; taps < 100 && Told.Any(Scenes.IsLoaded); taps++)
        {
            if (Find<CommonButton>("_skipButton") is { } skip) Tap(skip);
            else GoOn();
            Settle();
        }
    }

    void Try(bool tapsKeys)
    {
        var (screen, scene) = (Screen, Scenes.Active);
        if (_seen.Add(screen))
        {
            CheckKeyboard();
            CheckWheel();
            CheckRows();
            if (Popup is null && !screen.EndsWith("InGame", StringComparison.Ordinal)) GoAwayAndComeBack();
            foreach (var still in StillLife.Find(Front)) _faults.Add($"{screen}: {still}");
            foreach (var covered in CoveredWords.Find(Front)) _faults.Add($"{screen}: {covered} lie over each other");
        }
        _open.Push(screen);
        while (Screen == screen && Scenes.Active == scene)
        {
            CheckTaps();
            Control[] left = [.. ActiveKeys.Where(key => tapsKeys && IsReached(key) && IsWorthATap(NameOf(key))).Take(2)];
            if (left.Length > 1) _unfinished.Add(screen);
            else _unfinished.Remove(screen);
            if (left is not [var key, ..]) break;
            var name = NameOf(key);
            _taps[name] = _taps.GetValueOrDefault(name) + 1;
            Tap(key);
            Settle();
            _doors[name] = Screen;
            if (Scenes.Active != scene || Popup is null || _open.Contains(Screen)) continue;
            Try(tapsKeys);
            while (Scenes.Active == scene && Popup is not null && !_open.Contains(Screen) && Close()) { }
        }
        _open.Pop();
    }

    /// <summary>Again if it opens something where a key has led away before all were tapped.</summary>
    bool IsWorthATap(string key) => _taps.GetValueOrDefault(key) is var taps
        && (taps == 0 || taps < MostTaps && _doors.TryGetValue(key, out var screen) && !_open.Contains(screen) && _unfinished.Contains(screen));

    /// <summary>From where the player is, with what the scene takes when nothing is said.</summary>
    static void Enter(string scene)
    {
        var before = Scenes.Active;
        if (Events.Contains(scene)) SceneNavigator.OpenDeepLink(scene);
        else SceneNavigator.ChangeScene(new SceneContextBase(), scene);
        for (var part = 0; part < 200 && Scenes.Active == before; part++)
        {
            Loop.RunFor(.1f);
            // On a busy machine the answer that it is open takes its time.
            if (part > 50) Loop.LetTimePass(5);
        }
        Settle();
        GoThroughStories();
    }

    /// <summary>By Escape alone, through whatever comes up on the way; what lies over other screens only has to go.</summary>
    List<string> GoHome(string from)
    {
        List<string> way = [Scenes.Active.Name];
        for (var presses = 0; presses < 30 && !Homes.Contains(way[^1]) && Scenes.IsLoaded(way[^1]); presses++)
        {
            if (Answer(Key.Escape) is { } key) Tap(key);
            else GoOn();
            Settle();
            GoThroughStories();
            if (Scenes.Active.Name != way[^1]) way.Add(Scenes.Active.Name);
        }
        if (!Homes.Contains(way[^1]) && Scenes.IsLoaded(way[^1])) _faults.Add($"{from} has no way home: {string.Join(", ", way)}");
        else if (way.Distinct().Count() < way.Count) _faults.Add($"{from} leads home in a circle: {string.Join(", ", way)}");
        return way;
    }

    void NoteError(LogLine line)
    {
        if (line.Kind != LogKind.Error) return;
        lock (_faults) _faults.Add($"{Scenes.Active.Name}: {line.Text}");
    }

    /// <summary>Page by page, if it has some.</summary>
    static bool Close()
    {
        var popup = Popup;
        for (var pages = 0; pages < 12 && Popup == popup; pages++)
        {
            if (Answer(Key.Escape) is { } key) Tap(key);
            else GoOn();
            Settle();
        }
        return Popup != popup;
    }

    /// <summary>As from a visit to somebody's hideout.</summary>
    static void GoAwayAndComeBack()
    {
        var screens = new WaitingScreens();
        screens.Hide(Scenes.Active);
        Loop.RunFor(.1f);
        screens.Show();
    }

    void CheckTaps()
    {
        foreach (var key in ActiveKeys)
        {
            if (key is Button && key.Node.Get<Image>() is not null && IsReached(key) && !IsHeard(key)) _faults.Add($"{NameOf(key)} does nothing");
            // What closes a tray by a tap beside it lies behind the tray.
            foreach (var (part, at) in FillsScreen(key.Node) ? Parts[..1] : Parts)
            {
                var place = key.Box.OnScreen(at);
                var hits = IsOnScreen(place) ? Input.Hits(place) : [];
                var above = hits.TakeWhile(hit => !IsBelow(hit, key.Node)).ToArray();
                // What is clipped away isn't met at all, and what lies behind something as large as the screen has to wait.
                if (above is [var cover, ..] && above.Length < hits.Length && !above.Any(FillsScreen) && cover.Above<Control>() is null)
                    _faults.Add($"{NameOf(key)} takes no tap at its {part}: {cover.Parent?.Name}/{cover.Name} lies over it");
            }
            if (!OnlyTells(key) && IsReached(key) && key.Node.Below<Image>()?.Sprite is { Border.IsNone: false }
                && !key.Node.All<Image>().Any(image => image.Sprite is { Border.IsNone: true })
                && !key.Node.Parent!.All<Text>().Any(text => text.Value.Length > 0 && key.Box.Contains(text.Box.MiddleOnScreen, key.Node.ShownBy!)))
                _faults.Add($"{NameOf(key)} has neither word nor picture");
        }
        foreach (var spot in Roots.SelectMany(root => root.All<MapNodeBaseView>()))
            foreach (var picture in spot.Node.All<Picture>().Where(picture => picture.Sprite is not null && picture.Color.Alpha > 0))
            {
                var place = Camera.Main!.ToScreen(picture.Place.Position);
                if (IsOnScreen(place) && !Input.Hits(place).Any(hit => IsBelow(hit, spot.Node) || FillsScreen(hit)))
                    _faults.Add($"{Screen}: {spot.GetType().Name} takes no tap at its {picture.Sprite!.Path}");
            }
    }

    void CheckKeyboard()
    {
        Control[] keys = [.. Keys.Where(key => IsReached(key) && !OnlyTells(key))];
        if (keys.Length == 0) return;
        if (TextField.Focused is not null) Answer(Key.Escape);
        if (Front.SelectMany(root => root.All<TextField>()).FirstOrDefault(IsReached) is { } field)
        {
            Answer(Key.Tab);
            if (!field.IsFocused) _faults.Add($"{Screen}: Tab doesn't lead to {field.Node.Name}");
            Answer(Key.Escape);
        }
        if (!Homes.Contains(Screen) && Answer(Key.Escape) is null) _faults.Add($"{Screen}: Escape presses nothing");
        if ((keys.Length == 1 || keys.Any(key => FillsScreen(key.Node))) && Answer(Key.Enter) is null)
            _faults.Add($"{Screen}: Enter doesn't press {keys[0].Node.Name}");
    }

    void CheckWheel()
    {
        foreach (var list in Front.SelectMany(root => root.All<ScrollArea>()).ToArray())
        {
            if (!list.Node.IsActive || !list.Enabled || list.Range.Length() < 1) continue;
            var (middle, before) = (list.Box.MiddleOnScreen, list.Offset);
            if (!IsOnScreen(middle) || Input.Top(middle) is not { } top || !IsBelow(top, list.Node)) continue;
            var isMoved = false;
            foreach (var notches in new[] { -1, 1, 1, -1 })
            {
                Input.TurnWheel(middle, notches);
                Loop.RunFor(.05f);
                isMoved |= Vector2.Distance(list.Offset, before) > 1;
            }
            if (!isMoved) _faults.Add($"{Screen}: the wheel doesn't move {list.Node.Parent?.Name}/{list.Node.Name}");
        }
    }

    /// <summary>What the keyboard taps; this time it doesn't count.</summary>
    static Button? Answer(Key key)
    {
        Button? answer = null;
        var pressed = Roots.SelectMany(root => root.All<Button>()).Select(button => button.Pressed.Where(down => down).Select(_ => button)).Merge();
        using var presses = pressed.Subscribe(button =>
        {
            answer = button;
            button.SuppressClick();
        });
        Input.PressKey(key);
        Loop.RunFor(.05f);
        Input.ReleaseKey(key);
        Loop.RunFor(.05f);
        return answer;
    }

    /// <summary>A second tap within a second wouldn't count, and films and battles begin without any key.</summary>
    static void Settle()
    {
        for (var part = 0; part < 8 || part < 100 && !IsReady(); part++)
        {
            Loop.RunFor(.1f);
            Thread.Sleep(1);
        }
        Loop.RunFor(.3f);

        static bool IsReady() =>
            !LoadingScreen.Instance.IsShowing && ActiveKeys.Any(key => IsReached(key) && !Bars.Contains(key.Node.Scene.Name));
    }

    /// <summary>Pictures of things, when they are held.</summary>
    static bool OnlyTells(Control key) => key.Node.Get<LongTapTrigger>() is not null;

    /// <summary>Somebody has asked to be told of its taps.</summary>
    static bool IsHeard(Control key) => new[] { (typeof(Button), "_clicked"), (typeof(Control), "_pressed") }
        .Any(taps => taps.Item1.GetField(taps.Item2, BindingFlags.Instance | BindingFlags.NonPublic)!.GetValue(key) is not null);

    static bool IsReached(Control key) => key.Box.MiddleOnScreen is var middle && IsOnScreen(middle) && Input.Top(middle)?.Above<Control>() == key;
    static bool IsOnScreen(Vector2 place) => Vector2.Clamp(place, default, Camera.Screen) == place;
    static bool FillsScreen(Node node) => node.Box is { } box && box.Size.X >= Camera.Screen.X && box.Size.Y >= Camera.Screen.Y * .9f;

    static bool IsBelow(Node? node, Node above)
    {
        while (node is not null && node != above) node = node.Parent;
        return node is not null;
    }

    /// <summary>One for all rows of a list, and for the bars on all screens.</summary>
    static string NameOf(Control key)
    {
        var path = $"{key.Node.Parent?.Parent?.Name}/{key.Node.Parent?.Name}/{key.Node.Name}";
        return $"{(Popup is null ? key.Node.Scene.Name : Screen)}: {string.Concat(path.Where(letter => !char.IsAsciiDigit(letter)))}";
    }
}
