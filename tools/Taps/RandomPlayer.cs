using Ostra.InGame;
using Ostra.InGame.View;
using Ostra.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Taps;

/// <summary>A simulated player, either new or with plenty of everything. Taps, drags, holds and types at random.</summary>
sealed class RandomPlayer
{
    static readonly string[] SampleTexts =
    [
        "Pip", "1", "0", "999999999", "-5", " ", "<b>{9}</b>", "O'Neill; --", "달빛 우체국", "👩‍🚀", "a b c d e f g h i j k l m n o p q r s t u v w x y z",
    ];
    static readonly ItemType[] Goods =
    [
        ItemType.OstraCoin, ItemType.FreeCoin, ItemType.Stamina, ItemType.CharacterExpUpL, ItemType.SupportCardExpUpL,
        ItemType.CharacterLimitBreak1, ItemType.CharacterLimitBreak2, ItemType.CharacterLimitBreak3, ItemType.GachaTicket,
        ItemType.Gasoline, ItemType.Bolt, ItemType.SkipTicket, ItemType.TradeTicket, ItemType.FesGachaCoin,
        ItemType.ChallengeTicket, ItemType.MarathonEventPoint, ItemType.RaidEventPoint, ItemType.IdleEventPoint, ItemType.CollectingItem,
    ];

    readonly Random _random;
    readonly bool _isNew, _hasBadLine, _isAtDesk;
    readonly InGame.Simulation.RandomPlayer _boardPlayer;
    bool _hasPlayedBefore;

    public RandomPlayer(Random random)
    {
        _random = random;
        _boardPlayer = new(random.Next());
        _isNew = random.Next(3) == 0;
        TextTables.Language = (Language)random.Next(4);
        _hasBadLine = random.Next(3) == 0;
        _isAtDesk = random.Next(2) == 0;
        FrameTime = random.Next(4) == 0 ? 1 / 15f : 1 / 60f;
    }

    /// <summary>Seconds per frame. Some players have a slow computer.</summary>
    public float FrameTime { get; }

    public AdjustableClock Clock { get; } = new();

    public override string ToString() => $"{(_isNew ? "new" : "rich")}, {TextTables.Language.Code()}"
        + $"{(_hasBadLine ? ", bad line" : "")}{(_isAtDesk ? ", at a desk" : "")}{(FrameTime > .02f ? ", slow" : "")}";

    /// <summary>Sets the clock ahead by nothing, a day, or so long that everything has changed.</summary>
    public void StayAway() => Clock.Ahead += TimeSpan.FromDays(_random.Next(3) switch { 0 => 0, 1 => 1, _ => 90 });

    /// <summary>Starts the game: at the title, or on the map for a player who has plenty and starts for the first time.</summary>
    public void Begin()
    {
        var startsAtTitle = _isNew || _hasPlayedBefore;
        if (!startsAtTitle) BecomeRich();
        // Not earlier: while `BecomeRich` runs, no player taps "try again".
        if (_hasBadLine) BackendConnection.Handler = new BadLine(BackendConnection.Handler!, _random.Next());
        Scenes.Load(startsAtTitle ? SceneNames.OutGameTitle : SceneNames.OutGameMap);
        Loop.Step(0);   // loads the scene
        _hasPlayedBefore = true;
    }

    void BecomeRich()
    {
        SkipFirstSteps();
        StatusAPI.SetBirthDate("199001");
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        SkipLessons();
        foreach (var stage in DataContainers.Instance.Ingame.GetStageList(1)!.Take(_random.Next(80))) StageAPI.ClearStage(stage.StageId, 1, 1);
        StatusAPI.SetLevel(30);
        var goods = RewardEntryFactory.CreateAll([.. Goods.Select(type => new ItemAmount(type, 5000, "1"))], new RewardRouteKey(RewardRoute.Debug));
        Loop.Run(Stores.ItemAcquisitionActions.AcquireAsync(goods, true, false, true, false, default));
        foreach (var banner in EventBanners.Get()) EventPoints.Add(banner.Kind, banner.EventId, 5000, new(RewardRoute.Debug));
    }

    /// <summary>Does something at random, and returns a description.</summary>
    public string Act(Action step)
    {
        if (TextField.Focused is not null && _random.Next(2) == 0) return Type(SampleTexts[_random.Next(SampleTexts.Length)]);
        if (Find<PuzzleView>() is { } board && IsAtRest(board) && _random.Next(8) > 0) return Move(board, step);
        if (_isAtDesk && _random.Next(6) == 0) return DeskHabits.DoOne(_random, step);
        return _random.Next(200) switch
        {
            < 3 when !_isNew && !LoadingScreen.Instance.IsShowing && !PopupProvider.Instance.HasPopup
                && Scenes.Active.Name != SceneNames.OutGameTitle => GoElsewhere(),
            3 when !LoadingScreen.Instance.IsShowing => Pause(),
            < 6 => Press(Key.Escape, step),
            < 10 => Press(Key.Enter, step),
            < 25 => Drag(Anywhere(), Anywhere(), step),
            < 35 => Tap(Anywhere(), "somewhere", 1, step),
            var roll => TapButton(roll, step),
        };
    }

    Vector2 Anywhere() => new(_random.Next(640), _random.Next(1136));

    /// <summary>Taps a random control that can be reached, sometimes twice or for long.</summary>
    string TapButton(int roll, Action step)
    {
        var controls = ReachedControls();
        if (controls.Length == 0) return Tap(Anywhere(), "somewhere", 1, step);
        var control = controls[_random.Next(controls.Length)];
        var name = $"{control.Node.Parent?.Name}/{control.Node.Name}";
        return roll < 45 ? Hold(control.Box.MiddleOnScreen, name, step) : Tap(control.Box.MiddleOnScreen, name, roll < 75 ? 2 : 1, step);
    }

    public static Control[] ReachedControls() => [.. SceneSearch.All<Control>().Where(IsReached)];

    static string Tap(Vector2 at, string name, int times, Action step)
    {
        for (var i = 0; i < times; i++)
        {
            Input.PressAt(0, at);
            step();
            Input.ReleaseAt(0, at);
            step();
        }
        return times > 1 ? $"{name} twice" : name;
    }

    static string Hold(Vector2 at, string name, Action step)
    {
        Input.PressAt(0, at);
        for (var frame = 0; frame < 90; frame++) step();
        Input.ReleaseAt(0, at);
        step();
        return $"{name} for long";
    }

    static string Drag(Vector2 from, Vector2 to, Action step)
    {
        DeskHabits.Drag(from, to, step);
        return $"from {from} to {to}";
    }

    static string Type(string words)
    {
        Input.Type(words);
        return $"\"{words}\"";
    }

    static string Press(Key key, Action step)
    {
        Input.PressKey(key);
        step();
        Input.ReleaseKey(key);
        step();
        return $"{key}";
    }

    string Pause()
    {
        var hours = Math.Max(0, _random.Next(-20, 30));
        App.Pause();
        Clock.Ahead += TimeSpan.FromHours(hours);
        App.Resume();
        return $"away for {hours} hours";
    }

    string GoElsewhere()
    {
        Places.GoToOne(_random);
        return "elsewhere";
    }

    static bool IsAtRest(PuzzleView view) => BoardModel.IsInit && !PopupProvider.Instance.HasPopup
        && BoardModel.Instance is { IsInputEnabled: true, BoardState.CurrentValue: PieceState.Stay }
        && !view.PieceViews.Any(piece => piece.IsMoving);

    string Move(PuzzleView view, Action step)
    {
        var move = _boardPlayer.Choose(BoardModel.Instance);
        var at = Camera.Main!.ToScreen(view.Place.ToWorld(BoardSpace.At(move.Cell)));
        if (move.Direction is not { } direction) return Tap(at, $"skill at {move.Cell}", 2, step);
        var way = direction.ToOffset();
        Drag(at, at + new Vector2(way.X, -way.Y) * 48, step);
        return $"piece at {move.Cell} {direction}";
    }
}
