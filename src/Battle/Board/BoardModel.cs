namespace Ostra.InGame;

/// <summary>
/// The puzzle board of the running stage: its pieces, gimmicks and targets, the moves left
/// and the state of the turn. It only acts on messages; views observe its values and streams.
/// </summary>
/// <remarks>
/// After these events, the board waits until the views have shown them and answered.
/// The answer to <see cref="FallStarted"/>, <see cref="InputReopened"/> and <see cref="Shuffled"/> is <see cref="CheckMatchMessage"/>.
/// The answer to <see cref="CascadeFinished"/> is <see cref="EnemyPhaseStartMessage"/>.
/// The answer to <see cref="MoveBonusStarted"/> is <see cref="FullScreenTextFinishedMessage"/>.
/// The answer to <see cref="ClearTextFinished"/> is a call of <see cref="EndMoveBonus"/>.
/// ScreenlessBattle in src/Battle.Simulation has all these answers in one file.
/// </remarks>
public sealed partial class BoardModel : InGameModel<BoardModel>
{
    public const int MaxContinues = 1;
    /// <summary>Skill pieces are put on the board at random moments within this many seconds. The pauses around that depend on it, too.</summary>
    const float SkillPieceDelay = 0.5f;

    /// <summary>The seed for new pieces in the first play of a lesson, so that the same ones always enter.</summary>
    const int TutorialSeed = 777;

    readonly HashSet<InGameModelKind> _readyModels = [];
    readonly ReactiveProperty<PieceState> _boardState = new(PieceState.Stay);
    readonly ReactiveProperty<bool> _isReady = new();
    readonly SeededRandom _random = new(0);
    readonly BoardPass _pass;
    readonly PieceSupply _supply;
    readonly BoardFall _fall;

    bool _isTutorialPlay;

    public BoardModel()
    {
        BindToActiveScene();
        _pass = new(Pieces, LargePieces, Gimmicks, _random);
        _supply = new(Pieces, Targets, BoardEffects, _random);
        _fall = new(Pieces, Gimmicks, _supply);
        RegisterStage();
        RegisterTurn();
        RegisterHint();
        RegisterCommands();
        RegisterFeedback();
        RegisterSkills();
        RegisterEnd();
    }

    public InGameModelKind ModelKind => InGameModelKind.InGame;

    public StageSetup Setup { get; private set; } = new();
    /// <summary>The stage's master row; null for a stage that master data doesn't know.</summary>
    public IStageData? StageRecord { get; private set; }
    public StageEndCondition? EndCondition { get; private set; }
    public ObservableList<PieceModel> Pieces { get; } = new();
    public ObservableList<ILargePieceModel> LargePieces { get; } = new();
    public ObservableList<IGimmickModel> Gimmicks { get; } = new();
    public ObservableList<StageTargetModel> Targets { get; } = new();
    public BoardEffectList BoardEffects { get; } = new();

    public ReactiveProperty<int> RemainingMoves { get; } = new();
    /// <summary>Moves made so far, minus added ones: adding moves doesn't change the sum of this and <see cref="RemainingMoves"/>.</summary>
    public int Turn { get; private set; }
    public int MoveBonusStartTurn { get; private set; }
    public ReadOnlyReactiveProperty<PieceState> BoardState => _boardState;
    public BoardPhase Phase { get; private set; }
    /// <summary>Whether all models of the battle have set themselves up.</summary>
    public ReadOnlyReactiveProperty<bool> IsReady => _isReady;
    public bool IsInputEnabled { get; private set; }
    public bool IsBoardLocked { get; private set; }
    public bool IsFullScreenTextShowing { get; private set; }
    /// <summary>Whether the stage is cleared. Unless it has no move bonus, the special pieces left over now fire one by one.</summary>
    public bool IsMoveBonus { get; private set; }
    /// <summary>Whether the player has skipped the rest of the move bonus. Nothing is animated any more then.</summary>
    public bool IsMoveBonusSkipped { get; private set; }
    /// <summary>Whether the final score is known. The board no longer makes the device vibrate then.</summary>
    public bool IsShakeSuppressed { get; private set; }
    /// <summary>Whether this is a lesson that the player hasn't cleared yet.</summary>
    public bool IsFirstTutorialPlay => _isTutorialPlay;
    /// <summary>
    /// Whether the player has moved and the turn has not ended. The board also settles without a move: at
    /// the start, after a refused swap or a shuffle, and when rails have run. That doesn't count as a turn.
    /// </summary>
    public bool IsMoveInProgress { get; private set; }

    public Observable<StageSetup> StageStarted => _stageStarted;
    /// <summary>Emits <see cref="Turn"/> when the player may move: at the start, after each turn and after a refused swap.</summary>
    public Observable<int> TurnEnded => _turnEnded;
    /// <summary>The board has settled; the number is the combo of the move. The enemies follow, unless the stage is decided.</summary>
    public Observable<int> CascadeFinished => _cascadeFinished;
    /// <summary>
    /// Emits when pieces have changed their positions or were removed: true if others may fall now, false after a swap, in which nothing falls yet.
    /// </summary>
    public Observable<bool> FallStarted => _fallStarted;
    /// <summary>
    /// Emits after each refused swap, and once when the start sequence of the battle is over.
    /// The board is then checked once more, after which the player can move.
    /// </summary>
    public Observable<Unit> InputReopened => _inputReopened;
    public Observable<BoardCell> SwapTouched => _swapTouched;
    /// <summary>Emits the cell of a skill piece that the player has tapped, or of any special piece that the move bonus fires.</summary>
    public Observable<BoardCell> SkillPieceTouched => _skillPieceTouched;
    public Observable<IReadOnlyList<BoardCell>> Shuffled => _shuffled;
    public Observable<IReadOnlyList<BoardCell>> InitialShuffled => _initialShuffled;

    readonly Subject<StageSetup> _stageStarted = new();
    readonly Subject<int> _turnEnded = new(), _cascadeFinished = new();
    readonly Subject<bool> _fallStarted = new();
    readonly Subject<Unit> _inputReopened = new();
    readonly Subject<BoardCell> _swapTouched = new(), _skillPieceTouched = new();
    readonly Subject<IReadOnlyList<BoardCell>> _shuffled = new(), _initialShuffled = new();

    static void Publish<T>(T message) => EventBus.Instance.Publish(message);

    void RegisterStage()
    {
        var bus = EventBus.Instance;
        bus.Register<BoardStartMessage>(StartStage);
        bus.Register<ModelReadyMessage>(OnModelReady);
    }

    void StartStage(BoardStartMessage message)
    {
        Setup = message.Setup;
        StageRecord = message.StageRecord;
        EndCondition = message.EndCondition;
        _isTutorialPlay = TutorialStages.IsFirstPlay(Setup.StageId);
        _random.Seed(_isTutorialPlay ? TutorialSeed : message.Seed);
        Dice.Shared.Seed(message.Seed);
        _stageStarted.OnNext(Setup);

        IsBoardLocked = message.IsBoardLocked;
        Pieces.AddRange(Setup.Pieces);
        LargePieces.AddRange(Setup.LargePieces);
        Gimmicks.AddRange(Setup.Gimmicks);
        RemainingMoves.Value = Setup.MoveCount;
        Targets.AddRange(Setup.Targets);
        _supply.Start(Setup);
        if (_isTutorialPlay) _continueCount = MaxContinues;

        if (message.ShuffleOnStart && !_isTutorialPlay) Publish(new ShuffleBoardMessage(Force: true, AvoidMatches: true, IsInitial: true));
        Publish(new ModelReadyMessage(ModelKind));
    }

    void OnModelReady(ModelReadyMessage message)
    {
        _readyModels.Add(message.Kind);
        if (_readyModels.Count < Enum.GetValues<InGameModelKind>().Length) return;
        _isReady.Value = true;
        Publish(new InputEnabledMessage(true));
    }
}
