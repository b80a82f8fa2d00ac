using System.Numerics;
using System.Reflection;
using System.Text.RegularExpressions;
using Ostra.OutGame.Hideout;
using Ostra.OutGame.Map;
using Ostra.OutGame.UI.Popup;
using Ostra.Stores;
using Ostra.Tests.UI;
using Ostra.UI;
using Shared.Audio;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;
using Effects = Shared.Audio.SoundCatalogue.Group.Se;

namespace Ostra.Tests;

/// <summary>Opens every scene and taps each button once, also in all popups that open, to find buttons that do nothing.</summary>
[Trait("Kind", "sweep")]
public sealed partial class AllScreensTests : GameTest
{
    /// <summary>Screens that Escape doesn't leave.</summary>
    static readonly string[] Homes =
    [
        SceneNames.OutGameTitle, SceneNames.OutGameMap, SceneNames.OutGameTutorialMap,
        SceneNames.OutGameCharacterTop, SceneNames.OutGameGachaTop, SceneNames.Hideout,
    ];

    /// <summary>Screens in between two others: only one leads there, and they lead on automatically.</summary>
    static readonly string[] Steps = [SceneNames.OutGameResourceDownload, SceneNames.OutGameSkillDeckGachaResult];
    static readonly string[] Events = [SceneNames.MarathonEventMap, SceneNames.RaidEventTop, SceneNames.IdleEventTop];
    static readonly string[] Bars = [SceneNames.OutGameHeader, SceneNames.OutGameFooter];
    static readonly string[] StoryScenes = [SceneNames.OutGameStory, SceneNames.OutGameOpeningStory, SceneNames.OutGameMapEffect];

    /// <summary>Popups in which Enter doesn't confirm, as that costs something, can't be undone or starts an ad.</summary>
    [GeneratedRegex("Confirm|StageDetail|Appeal|Boost|MovieReward|DPGet|Cm|Terms|Agreement|Deletion|Break|ScratchLotteryResult")]
    private static partial Regex Costly();

    static readonly (string Name, Vector2 At)[] Parts =
        [("middle", new(.5f)), ("lower left", new(.25f)), ("lower right", new(.75f, .25f)), ("upper left", new(.25f, .75f)), ("upper right", new(.75f))];

    const int MostTaps = 9, MostPopups = 5;

    readonly SortedSet<string> _faults = new(StringComparer.Ordinal);
    readonly HashSet<string> _seen = [], _unfinished = [];
    readonly Dictionary<string, int> _taps = [];

    /// <summary>The screen that each button has opened. Below, the screens that are open now.</summary>
    readonly Dictionary<string, string> _doors = [];
    /// <summary>The buttons that each button has brought up on the same screen, as tabs do.</summary>
    readonly Dictionary<string, string[]> _revealed = [];
    readonly Stack<string> _open = [];

    static IEnumerable<string> AllScenes => typeof(SceneNames).GetFields().Select(name => (string)name.GetValue(null)!).Where(Scenes.Exists).Except(Bars);

    static IEnumerable<Node> Roots => Scenes.All.SelectMany(scene => scene.Roots);
    static Component? Popup => Roots.SelectMany(root => root.All<IPopupOperate>()).Cast<Component>()
        .LastOrDefault(popup => popup.Node.Get<CanvasGroup>() is not { Blocks: false });
    /// <summary>The nodes that take the player's taps: the top popup or, if there is none, all scenes.</summary>
    static IEnumerable<Node> Front => Popup is { } popup ? [popup.Node] : Roots;
    static string Screen => Popup?.GetType().Name ?? Scenes.Active.Name;

    static IEnumerable<Control> Buttons => Front.SelectMany(root => root.All<Control>()).Where(control => control is Button or Toggle);
    static IEnumerable<Control> ActiveButtons => Buttons.Where(button => button.Enabled && button.IsInteractable);

    [Theory]
    [InlineData(false)]
    [InlineData(true, Traits = ["Takes", "long"])]
    public void Every_button_can_be_tapped_wherever_it_is_visible_and_Escape_and_Enter_press_one(bool isRich)
    {
        Log.Written += NoteError;
        SkipFirstSteps();
        Examples.MarkAll();
        Scenes.Load(SceneNames.OutGameMap);
        WaitForMap();
        SkipLessons();
        if (isRich) BecomeRich();
        foreach (var scene in AllScenes)
        {
            // One scene only opens during the tutorial.
            RecordStore.Instance.Change(StatusAPI.GetStatus(), status => status.TutorialStatus =
                (int)(scene == SceneNames.OutGameTutorialMap ? TutorialStep.TutorialStage : TutorialStep.Complete));
            // A button that leaves the scene can keep others from being tapped: repeat until there is no new one.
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
                if (!StoryScenes.Contains(scene)) GoThroughStories();
                Try(tapsButtons: isRich);
                // Popups that open automatically, and the screen behind them.
                for (var popups = 0; popups < MostPopups && Popup is not null && Close(); popups++) Try(tapsButtons: isRich);
            }
        }
        if (isRich) CheckAllDoors();
        Log.Written -= NoteError;
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    /// <summary>
    /// Plays as a new player during the Harbour Fair, then as one who has cleared the first region, two years later, while a Town Run is
    /// repeated and a Big Job has just ended.
    /// </summary>
    [Fact]
    public void New_and_advanced_players_can_open_every_screen_and_go_back_home()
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
            foreach (var scene in AllScenes.Except([.. StoryScenes, .. Steps]).Where(scene => !scene.EndsWith("InGame", StringComparison.Ordinal)))
            {
                Enter(scene);
                GoHome($"{day}, {scene}");
            }
        }
        Log.Written -= NoteError;
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    /// <summary>Opens the popups directly and without any content, so that none has to be reached by playing.</summary>
    [Fact]
    public void Escape_closes_every_popup_and_Enter_confirms_where_that_costs_nothing()
    {
        SkipFirstSteps();
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        Node.Create("keys").Add<KeyboardNavigation>();
        var popups = ComponentRegistry.All.Where(typeof(IPopupOperate).IsAssignableFrom).SelectMany(TemplateIndex.PathsOf).Distinct();
        foreach (var path in popups.Where(path => !path.StartsWith("Prefab/Debug/", StringComparison.Ordinal)))
        {
            var popup = (Component)PopupProvider.Instance.Provide<IPopupOperate>(path);
            (popup as BasePopup)?.Show();
            Loop.RunFor(.7f);
            if (Buttons.Any(IsReached))
            {
                if (Answer(Key.Escape) is null) _faults.Add($"{path}: Escape presses nothing");
                if (!Costly().IsMatch(path) && MainButtonOf(popup) is { } button && IsReached(button) && Answer(Key.Enter) is null)
                    _faults.Add($"{path}: Enter doesn't press {button.Node.Name}");
            }
            popup.Node.Destroy();
            Loop.RunFor(.1f);
        }
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    static Button? MainButtonOf(Component popup) =>
        ((popup as BasePopup)?.YesButtonInput as Component)?.Node.Get<Button>()
        ?? popup.Node.All<Button>().FirstOrDefault(button => button.Node.Name is "_yesButton" or "_playButton" or "_confirmButton");

    static void BecomeRich()
    {
        StatusAPI.SetBirthDate("199001");
        foreach (var stage in DataContainers.Instance.Ingame.GetStageList(1)!.Take(8)) StageAPI.ClearStage(stage.StageId, 1, 1);
        StatusAPI.SetLevel(30);
        VipPassStore.Instance.Activate((int)VipPassType.Platinum, silent: true);
        var goods = Enum.GetValues<ItemType>().Where(type => type is >= ItemType.CharacterExpUpS and <= ItemType.SupportCardLimitBreak3)
            .Concat([ItemType.OstraCoin, ItemType.FreeCoin, ItemType.GachaTicket, ItemType.Scratch, ItemType.Bolt, ItemType.SkipTicket, ItemType.FesGachaCoin]);
        var part = new ItemAmount(ItemType.Parts, 1, $"{SkillDeckConverter.MakePartsId((SkillDeckPartsType)1, (SkillDeckPartsRarity)1)}");
        var rewards = RewardEntryFactory.CreateAll([.. goods.Select(type => new ItemAmount(type, 5000, "1")), part], new RewardRouteKey(RewardRoute.Debug));
        Loop.Run(ItemAcquisitionActions.AcquireAsync(rewards, true, false, true, false, default));
        // Ranks that were received are greyed out in their list.
        DeckRankAPI.MarkReceived(2, 3, 4);
        // The third prize box is the largest.
        for (var lap = 1; lap < 3; lap++) BoxGachaLapAPI.NextLap(1);
        // At this distance, a character waits by the road of the Night Ride.
        RecordStore.Instance.Change(IdleMileageAPI.GetOrCreate(1), ride => ride.MileageNormal = 300);
    }

    static void GoThroughStories()
    {
        for (var taps = 0; taps < 100 && StoryScenes.Any(Scenes.IsLoaded); taps++)
        {
            if (Find<CommonButton>("_skipButton") is { } skip) Tap(skip);
            else GoOn();
            Settle();
        }
    }

    void Try(bool tapsButtons)
    {
        var screen = Screen;
        var scene = Scenes.Active;
        if (_seen.Add(screen))
        {
            CheckKeyboard();
            CheckWheel();
            CheckRows();
            if (Popup is null && !screen.EndsWith("InGame", StringComparison.Ordinal)) GoAwayAndComeBack();
            foreach (var still in StuckAnimations.Find(Front)) _faults.Add($"{screen}: {still}");
            foreach (var covered in OverlappingTexts.Find(Front)) _faults.Add($"{screen}: {covered} lie over each other");
            foreach (var image in Front.SelectMany(root => root.All<RawImage>()).Where(IsJagged)) _faults.Add($"{screen}: {image.Node.Name} has jagged edges");
        }
        _open.Push(screen);
        while (Screen == screen && Scenes.Active == scene)
        {
            CheckTaps();
            // A raid that is opened like this has no crew.
            if (screen != SceneNames.RaidInGame) foreach (var example in Examples.Find(Front)) _faults.Add($"{screen}: {example}");
            Control[] left = [.. ActiveButtons.Where(button => tapsButtons && IsReached(button) && IsWorthATap(NameOf(button)) && !LeavesEnglish(button))
                .OrderBy(button => _taps.ContainsKey(NameOf(button))).Take(2)];
            if (left.Length > 1) _unfinished.Add(screen);
            else _unfinished.Remove(screen);
            if (left is not [var button, ..]) break;
            var name = NameOf(button);
            _taps[name] = _taps.GetValueOrDefault(name) + 1;
            var before = ReachedNames();
            var words = WordsOf(button);
            var loaded = LoadedScenes();
            var closes = (Popup as BasePopup)?.CloseButtonInput is Component close && close.Node == button.Node;
            Tap(button);
            // Popups play their sound in the frame after the tap.
            Loop.RunFor(.02f);
            if (closes && !IsAnySoundPlaying) _faults.Add($"{name} closes without a sound");
            Settle();
            _doors[name] = Screen;
            if (Screen == screen && Scenes.Active == scene) _revealed[name] = [.. ReachedNames().Except(before)];
            CheckDoor(name, words, screen, loaded);
            if (Scenes.Active != scene || Popup is null || _open.Contains(Screen)) continue;
            Try(tapsButtons);
            while (Scenes.Active == scene && Popup is not null && !_open.Contains(Screen) && Close()) { }
        }
        _open.Pop();
    }

    static bool IsAnySoundPlaying => new[] { Effects.Pool1, Effects.Pool2, Effects.Pool3, Effects.Pool4, Effects.Pool5 }
        .Any(AudioMixerOperator.Instance.IsPlaying);

    /// <summary>Whether the image shows a texture at less than half its size, so that pixels are left out.</summary>
    static bool IsJagged(RawImage image)
    {
        if (!image.Node.IsActive || image.Node.ShownBy is null || image.Texture is not RenderTarget film) return false;
        var (min, max) = OverlappingTexts.OnScreen(image.Node, image.Box.Rect);
        return max.X - min.X is > 1 and var width && film.Width > 2 * width;
    }

    /// <summary>Whether to tap a button: once, and again if it leads to others that were never tapped, on another screen or on a page of the same one.</summary>
    bool IsWorthATap(string button) => _taps.GetValueOrDefault(button) is var taps
        && (taps == 0 || taps < MostTaps && (_doors.TryGetValue(button, out var screen) && !_open.Contains(screen) && _unfinished.Contains(screen)
            || _revealed.GetValueOrDefault(button, []).Any(other => !_taps.ContainsKey(other))));

    /// <summary>Whether the button changes the language to one in which the words on buttons couldn't be compared.</summary>
    static bool LeavesEnglish(Control button) => Popup is LanguageConfirmPopup popup && button == MainButtonOf(popup) && !Says(popup, "English");

    static HashSet<string> ReachedNames() => [.. ActiveButtons.Where(IsReached).Select(NameOf)];

    /// <summary>Opens a scene from the current one, without any arguments.</summary>
    static void Enter(string scene)
    {
        var before = Scenes.Active;
        if (Events.Contains(scene)) SceneNavigator.OpenDeepLink(scene);
        else SceneNavigator.ChangeScene(new SceneContextBase(), scene);
        for (var part = 0; part < 200 && Scenes.Active == before; part++)
        {
            Loop.RunFor(.1f);
            // On a busy machine, the backend can take long to answer whether an event is open.
            if (part > 50) Loop.LetTimePass(5);
        }
        Settle();
        GoThroughStories();
    }

    /// <summary>Presses Escape until a home screen is reached, and returns the screens on the way. A scene on top of others only has to close.</summary>
    List<string> GoHome(string from)
    {
        List<string> way = [Scenes.Active.Name];
        for (var presses = 0; presses < 30 && !Homes.Contains(way[^1]) && Scenes.IsLoaded(way[^1]); presses++)
        {
            if (Answer(Key.Escape) is { } button) Tap(button);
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

    /// <summary>Closes the top popup, page by page if it has several. Returns whether that worked.</summary>
    static bool Close()
    {
        var popup = Popup;
        for (var pages = 0; pages < 12 && Popup == popup; pages++)
        {
            if (Answer(Key.Escape) is { } button) Tap(button);
            else GoOn();
            Settle();
        }
        return Popup != popup;
    }

    /// <summary>Hides the screen and shows it again, as a visit to a hideout does.</summary>
    static void GoAwayAndComeBack()
    {
        var screens = new HiddenScreens();
        screens.Hide(Scenes.Active);
        Loop.RunFor(.1f);
        screens.Show();
    }

    void CheckTaps()
    {
        foreach (var button in ActiveButtons)
        {
            if (button is Button && button.Node.Get<Image>() is not null && IsReached(button) && !IsHeard(button))
                _faults.Add($"{NameOf(button)} does nothing");
            // A button that fills the screen closes the tray in front of it, which covers parts of it on purpose: check only its centre.
            foreach (var (part, at) in FillsScreen(button.Node) ? Parts[..1] : Parts)
            {
                var place = button.Box.PointOnScreen(at);
                var hits = IsOnScreen(place) ? Input.NodesAt(place) : [];
                var above = hits.TakeWhile(hit => !IsBelow(hit, button.Node)).ToArray();
                // It's no fault if the button is clipped there (then the tap doesn't hit it at all), or lies behind something that fills the screen.
                if (above is [var cover, ..] && above.Length < hits.Length && !above.Any(FillsScreen) && cover.Above<Control>() is null)
                    _faults.Add($"{NameOf(button)} takes no tap at its {part}: {cover.Parent?.Name}/{cover.Name} lies over it");
            }
            if (!OnlyTells(button) && IsReached(button) && button.Node.Below<Image>()?.Sprite is { Border.IsNone: false }
                && !button.Node.All<Image>().Any(image => image.Sprite is { Border.IsNone: true })
                && !button.Node.Parent!.All<Text>().Any(text => text.Value.Length > 0 && button.Box.Contains(text.Box.MiddleOnScreen, button.Node.ShownBy!)))
                _faults.Add($"{NameOf(button)} has neither word nor picture");
        }
        foreach (var spot in Roots.SelectMany(root => root.All<MapNodeBaseView>()))
            foreach (var picture in spot.Node.All<Picture>().Where(picture => picture.Sprite is not null && picture.Color.Alpha > 0))
            {
                var place = Camera.Main!.ToScreen(picture.Place.Position);
                if (IsOnScreen(place) && !Input.NodesAt(place).Any(hit => IsBelow(hit, spot.Node) || FillsScreen(hit)))
                    _faults.Add($"{Screen}: {spot.GetType().Name} takes no tap at its {picture.Sprite!.Path}");
            }
    }

    void CheckKeyboard()
    {
        Control[] buttons = [.. Buttons.Where(button => IsReached(button) && !OnlyTells(button))];
        if (buttons.Length == 0) return;
        if (TextField.Focused is not null) Answer(Key.Escape);
        if (Front.SelectMany(root => root.All<TextField>()).FirstOrDefault(IsReached) is { } field)
        {
            Answer(Key.Tab);
            if (!field.IsFocused) _faults.Add($"{Screen}: Tab doesn't lead to {field.Node.Name}");
            Answer(Key.Escape);
        }
        if (!Homes.Contains(Screen) && Answer(Key.Escape) is null) _faults.Add($"{Screen}: Escape presses nothing");
        if ((buttons.Length == 1 || buttons.Any(button => FillsScreen(button.Node))) && Answer(Key.Enter) is null)
            _faults.Add($"{Screen}: Enter doesn't press {buttons[0].Node.Name}");
    }

    void CheckWheel()
    {
        foreach (var list in Front.SelectMany(root => root.All<ScrollArea>()).ToArray())
        {
            if (!list.Node.IsActive || !list.Enabled || list.Range.Length() < 1) continue;
            var middle = list.Box.MiddleOnScreen;
            var before = list.Offset;
            if (!IsOnScreen(middle) || Input.NodeAt(middle) is not { } top || !IsBelow(top, list.Node)) continue;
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

    /// <summary>Presses a key and returns the button that reacts to it. Its click is suppressed.</summary>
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

    /// <summary>Waits until a button can be tapped, and for a second in any case: a tap right after another would be ignored.</summary>
    static void Settle()
    {
        for (var part = 0; part < 8 || part < 100 && !IsReady(); part++)
        {
            Loop.RunFor(.1f);
            Thread.Sleep(1);
        }
        Loop.RunFor(.3f);

        static bool IsReady() =>
            !LoadingScreen.Instance.IsShowing && ActiveButtons.Any(button => IsReached(button) && !Bars.Contains(button.Node.Scene.Name));
    }

    /// <summary>Whether the control only shows details while it is held, as pictures of items do.</summary>
    static bool OnlyTells(Control button) => button.Node.Get<LongTapTrigger>() is not null;

    /// <summary>Whether any code subscribes to its taps.</summary>
    static bool IsHeard(Control button) => new[] { (typeof(Button), "_clicked"), (typeof(Control), "_pressed") }
        .Any(taps => taps.Item1.GetField(taps.Item2, BindingFlags.Instance | BindingFlags.NonPublic)!.GetValue(button) is not null);

    static bool IsReached(Control button) =>
        button.Box.MiddleOnScreen is var middle && IsOnScreen(middle) && Input.NodeAt(middle)?.Above<Control>() == button;
    static bool IsOnScreen(Vector2 place) => Vector2.Clamp(place, default, Camera.Screen) == place;
    static bool FillsScreen(Node node) => node.Box is { } box && box.Size.X >= Camera.Screen.X && box.Size.Y >= Camera.Screen.Y * .9f;

    static bool IsBelow(Node? node, Node above)
    {
        while (node is not null && node != above) node = node.Parent;
        return node is not null;
    }

    /// <summary>The same name for all rows of a list, and for the header and the footer on all screens.</summary>
    static string NameOf(Control button)
    {
        var path = $"{button.Node.Parent?.Parent?.Name}/{button.Node.Parent?.Name}/{button.Node.Name}";
        return $"{(Popup is null ? button.Node.Scene.Name : Screen)}: {string.Concat(path.Where(letter => !char.IsAsciiDigit(letter)))}";
    }
}
