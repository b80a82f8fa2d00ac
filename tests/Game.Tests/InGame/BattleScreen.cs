using System.Numerics;
using Ostra.Desktop;
using Ostra.InGame.Simulation;
using Ostra.InGame.UI;
using Ostra.InGame.View;
using Ostra.InGame.View.Piece;
using Ostra.UI;
using Shared.UI;
using ZQ.Lumenfold;

namespace Ostra.InGame;

/// <summary>Plays a stage in the scene of a battle as a player does: with pointer events, frame by frame.</summary>
sealed class BattleScreen : IDisposable
{
    /// <param name="enter">Creates the context for a stage that isn't on the map.</param>
    /// <param name="prepare">Called before the scene opens, for further changes.</param>
    /// <param name="isRaid">The stage is one of the Big Job, and the player has three teams.</param>
    public BattleScreen(int stageId = 1005, Func<StageParameter>? build = null, int seed = 1, Func<InGameSceneContext>? enter = null,
        bool isRaid = false, Action? prepare = null)
    {
        Log.ToConsole = false;
        _game = new(_data);
        HeadlessGame.SkipFirstSteps();
        var start = OstraApplicationStarter.Runner.InitializeOnceAsync();
        HeadlessGame.WaitUntil("the game has started", () => start.IsCompletedSuccessfully);
        if (isRaid) PrepareRaid(stageId);
        else
        {
            StageAPI.AddStage(stageId);
            GivePlayerATeam();
        }
        SceneContextHolder<InGameSceneContext>.Instance.Set(enter?.Invoke() ?? ContextOf(stageId, build));
        prepare?.Invoke();
        var isReady = false;
        EventBus.Instance.Register<InGameSceneReadyMessage>(_ => isReady = true);
        Dice.Effects.Seed(seed);
        Scenes.Load(isRaid ? SceneNames.RaidInGame : SceneNames.InGame);
        HeadlessGame.WaitUntil("the stage has started", () => isReady);
        Board = BoardModel.Instance;
        View = Scenes.Active.Roots.Select(root => root.Below<PuzzleView>()).First(view => view is not null)!;
        Board.ContinueOffered.Subscribe(_ => IsLost = true);
        Board.GameOver.Subscribe(_ => IsLost = true);
        EventBus.Instance.Register<StageClearedMessage>(_ => IsCleared = true);
        EventBus.Instance.Register<RaidStageClearMessage>(_ => IsCleared = true);
        Settle();
        // Explanations of the stage appear after its targets.
        Loop.RunFor(.5f);
        Settle();
    }

    static InGameSceneContext ContextOf(int stageId, Func<StageParameter>? build)
    {
        var key = new StageKey(StageType.Normal, stageId);
        return build is null ? new(key, "1-5") : new(key, "1-5", build());
    }

    static void PrepareRaid(int stageId)
    {
        var raid = RaidStageMasterAPI.GetStageByRaidStageId(stageId)!.RaidId;
        RaidAPI.GetOrCreate(raid);
        RaidStageAPI.InitializeStages(raid);
        RaidDeckAPI.InitializeDecks();
        SkipHelpPages();
        Team.Of(Enumerable.Range(1, 15));
        foreach (var row in RaidDeckAPI.GetAll().Cast<PlayerRaidDeckRecord>())
            row.CharacterSlot = row.DeckSlotNumber > 5 ? 0 : (row.DeckId - 1) * 5 + row.DeckSlotNumber;
        SceneContextHolder<RaidInGameSceneContext>.Instance.Set(new(stageId));
    }

    /// <summary>Marks the help pages about things on the board as read. If a stage is won at once, they could still open over its result.</summary>
    public static void SkipHelpPages()
    {
        foreach (var page in IngameTutorialMasterAPI.GetTutorialEntities()) IngameTutorialAPI.MarkRead(page.TutorialId);
    }

    static void GivePlayerATeam()
    {
        var team = Team.Default();
        DataContainers.Instance.PlayerData.PlayerDeckList =
            [.. team.Select((courier, at) => new PlayerDeckRecord { DeckId = 1, DeckSlotNumber = at + 1, ChracterSlot = courier.CharacterUniqId })];
    }

    readonly string _data = Directory.CreateTempSubdirectory("fernquill-battle-").FullName, _dataBefore = Files.DataFolder;
    readonly HeadlessGame _game;

    public BoardModel Board { get; }
    public PuzzleView View { get; }
    public bool IsCleared { get; private set; }
    public bool IsLost { get; private set; }

    /// <summary>Plays one frame. The benchmarks replace this, to measure it.</summary>
    public Action Step { get; set; } = () => Loop.Step(1 / 60f);

    public static void Publish<T>(T message) => EventBus.Instance.Publish(message);
    public static void Heard<T>(Action<T> listen) => EventBus.Instance.Register(listen);

    /// <summary>The middle of a cell on the screen.</summary>
    public Vector2 ScreenOf(BoardCell cell) => ScreenOf(View, cell);

    static Vector2 ScreenOf(PuzzleView view, BoardCell cell) => Camera.Main!.ToScreen(view.Place.ToWorld(BoardSpace.At(cell)));

    /// <summary>Drags a piece towards its neighbour, as far as it takes.</summary>
    public void Drag(BoardCell cell, SwipeDirection direction) => Drag(View, cell, direction, Step);

    /// <inheritdoc cref="Drag(BoardCell, SwipeDirection)"/>
    public static void Drag(PuzzleView view, BoardCell cell, SwipeDirection direction, Action step)
    {
        var from = ScreenOf(view, cell);
        var offset = direction.ToOffset();
        Input.PressAt(0, from);
        step();
        for (var part = 1; part <= 4; part++)
        {
            Input.MoveTo(0, from + new Vector2(offset.X, -offset.Y) * part * 12);
            step();
        }
        Input.ReleaseAt(0, from + new Vector2(offset.X, -offset.Y) * 48);
        step();
    }

    /// <summary>Drags a piece, or taps a skill piece twice.</summary>
    public void Play(Move move)
    {
        if (move.Direction is { } direction)
        {
            Drag(move.Cell, direction);
            return;
        }
        HeadlessGame.WaitUntil("the skill piece is on the board",
            () => Input.NodesAt(ScreenOf(move.Cell)).Any(hit => hit.Above<CharaPieceView>() is not null));
        for (var tap = 0; tap < 2; tap++) Tap(move.Cell);
    }

    public void Tap(BoardCell cell)
    {
        Input.PressAt(0, ScreenOf(cell));
        Step();
        Input.ReleaseAt(0, ScreenOf(cell));
        Step();
    }

    public bool IsOver => IsCleared || IsLost;

    public static bool HasLessonMessage => HeadlessGame.Find<TutorialMessagePopup>() is not null;

    public bool CanPlay => !PopupProvider.Instance.HasPopup && Board.IsInputEnabled && Board.BoardState.CurrentValue == PieceState.Stay
        && !View.PieceViews.Any(view => view.IsMoving);

    public static void LeaveOneOfEachTarget()
    {
        foreach (var target in EnemyManager.Instance.Enemies.CurrentValue.SelectMany(enemy => enemy.Targets))
            target.AddCount(1 - target.Remaining.CurrentValue);
    }

    /// <summary>Plays on until the player can move, a lesson shows a message, or the stage is over.</summary>
    public void Settle(float atMost = 60)
    {
        Step();
        for (var time = 0f; !CanPlay && !IsOver && !HasLessonMessage; time += 1 / 60f)
        {
            if (time > atMost)
            {
                var latest = string.Join('\n', Log.Recent().TakeLast(20).Select(line => line.Text));
                throw new TimeoutException($"the board is stuck in phase {Board.Phase}, under {HeadlessGame.Find<BasePopup>()}\n{latest}");
            }
            HeadlessGame.Find<TutorialSlidePopup>()?.HideImmediately();
            // The offer of a booster appears now and then.
            HeadlessGame.Find<BoosterPopup>()?.HideImmediately();
            Step();
        }
    }

    public void Dispose()
    {
        _game.Dispose();
        Files.DataFolder = _dataBefore;
        Directory.Delete(_data, recursive: true);
    }
}
