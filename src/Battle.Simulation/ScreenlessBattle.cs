using System.Numerics;

namespace Ostra.InGame.Simulation;

public enum BattleEnd { Running, Cleared, Lost }

/// <summary>
/// A battle without a screen. It answers the models' events as the views do, but at once, so that whole stages run in
/// milliseconds. Where a view waits for a piece, this class checks that the wait will end.
/// </summary>
public sealed class ScreenlessBattle : IDisposable, IExceptionHandler
{
    /// <summary>No battle keeps the player waiting for so long, unless it hangs.</summary>
    const int MaxIdleFrames = 3000, MaxStepsOfMove = 1000, MaxWaitSeconds = 60;
    const int BoughtMoves = 5;

    /// <summary>What the views still have to answer. They never answer while an event is being raised.</summary>
    readonly Queue<Action> _answers = new();
    /// <summary>The pieces whose removal hasn't been shown yet.</summary>
    readonly List<PieceModel> _removedPieces = [];
    readonly List<ILargePieceModel> _removedLargePieces = [];
    /// <summary>The chains whose strength is watched. On a rail, a chain is added again with a new piece each time.</summary>
    readonly HashSet<IPieceStatusModel> _watchedChains = [];
    readonly bool _buysMoves, _isRaid, _hasChainTarget;
    bool _isPlayersTurn;
    Exception? _error;

    /// <param name="continues">Whether the player buys more moves when they are used up.</param>
    public ScreenlessBattle(Func<StageSetup> build, int seed, bool continues = false, bool shuffle = true)
    {
        DestroyModels();
        EventBus.ExceptionHandler = this;
        _buysMoves = continues;
        Dice.Shared.Seed(seed);
        Setup = build();
        _isRaid = Setup.StageType == StageType.Raid;
        _hasChainTarget = Setup.Targets.Any(target => target.PieceStatusType == PieceStatusType.Chain);
        CreateModels();
        Board = BoardModel.Instance;
        WatchPieces();
        AnswerEvents();
        WatchEnd();

        Publish(new InGameInitializeMessage(Setup, seed, shuffle));
        if (!_isRaid) StartBoard(seed, shuffle);
        Publish(new InGameSceneReadyMessage());
        Publish(new SkillDeckEndMessage());
        WaitForPlayersTurn();
        if (_isRaid) Pass(0);
    }

    public float SecondsPerFrame { get; init; } = 0.1f;
    public StageSetup Setup { get; }
    public BoardModel Board { get; }
    public BattleEnd End { get; private set; }
    public GameEndReason? LostBy { get; private set; }
    /// <summary>How many times the board has settled.</summary>
    public int Steps { get; private set; }
    /// <summary>Called whenever the board rests between two steps.</summary>
    public Action? Settled { get; set; }

    static void Publish<T>(T message) => EventBus.Instance.Publish(message);

    /// <summary>Makes a move, and runs until the player may make the next one or the battle is over.</summary>
    public void Play(Move move)
    {
        var piece = Board.PieceAt(move.Cell) ?? throw new InvalidOperationException($"no piece at {move.Cell}");
        _isPlayersTurn = false;
        if (move.Direction is { } direction) Publish(new SwipePieceMessage(piece, direction));
        else
        {
            Publish(new PlayerMovedMessage());
            Publish(new AddMovesMessage(-1));
            Publish(new ClearHighlightsMessage());
            Publish(new RemovePiecesMessage([piece.Id]));
        }
        WaitForPlayersTurn();
    }

    /// <summary>Lets this much time pass in a Big Job, and then more until the player may move.</summary>
    public void Pass(float seconds)
    {
        var due = Time.Now + seconds;
        var waited = 0f;
        while (End == BattleEnd.Running && (Time.Now < due || Board.IsBoardLocked || IsPlayerWaiting))
        {
            if (Advance()) continue;
            waited += SecondsPerFrame;
            if (waited > seconds + MaxWaitSeconds)
                throw new InvalidOperationException($"the battle stands still in phase {Board.Phase}, locked: {Board.IsBoardLocked}");
        }
    }

    bool IsPlayerWaiting => !_isPlayersTurn || _answers.Count > 0;

    void WaitForPlayersTurn()
    {
        var firstStep = Steps;
        var idleFrames = 0;
        while (End == BattleEnd.Running && IsPlayerWaiting)
        {
            idleFrames = Advance() ? 0 : idleFrames + 1;
            if (idleFrames > MaxIdleFrames) throw new InvalidOperationException($"the battle stands still in phase {Board.Phase}");
            if (Steps - firstStep > MaxStepsOfMove) throw new InvalidOperationException("the board never comes to rest");
        }
    }

    /// <summary>Gives the next answer. If there is none, lets a frame pass and returns false.</summary>
    bool Advance()
    {
        if (_answers.TryDequeue(out var answer))
        {
            answer();
            return true;
        }
        if (_error is not null) throw new InvalidOperationException(_error.Message, _error);
        Loop.Step(SecondsPerFrame);
        return false;
    }

    // The answers of the views

    void AnswerEvents()
    {
        Answer(Board.FallStarted, ShowChange);
        Answer(Board.InputReopened, _ => ShowChange(hasRemoved: false));
        Answer(Board.Shuffled, _ => Publish(new CheckMatchMessage()));
        Answer(Board.CascadeFinished.Where(_ => !Board.IsStageDecided), _ => Publish(new EnemyPhaseStartMessage()));
        Answer(EnemySide.Current.SkillStarted, enemy => ShowEnemySkill((EnemyModel)enemy));
        Answer(Board.MoveBonusStarted, _ => Publish(new FullScreenTextFinishedMessage()));
        Answer(Board.ClearTextFinished, _ => ShowMoveBonus());
        Answer(Board.ContinueOffered, _ => AnswerOffer());
    }

    void Answer<T>(Observable<T> raised, Action<T> answer) => raised.Subscribe(value => _answers.Enqueue(() => answer(value)));

    void ShowChange(bool hasRemoved)
    {
        ShowRemovals();
        Publish(new RefreshGimmicksMessage());
        if (hasRemoved) Publish(new FallPiecesMessage());
        FinishWarps();
        Steps++;
        Settled?.Invoke();
        Publish(new CheckMatchMessage());
    }

    /// <summary>Shows the removal of pieces, in the order in which the views do. Throws if the views would wait for one another forever.</summary>
    void ShowRemovals()
    {
        while (_removedPieces.Count + _removedLargePieces.Count > 0)
        {
            var left = _removedPieces.Count + _removedLargePieces.Count;
            foreach (var piece in _removedPieces.ToArray())
            {
                if (piece.IsWaitingEffect || !piece.CanStartKill) continue;
                _removedPieces.Remove(piece);
                ShowRemoval(piece);
            }
            foreach (var piece in _removedLargePieces.ToArray())
            {
                if (piece.IsWaitingEffect || !piece.CanStartKill) continue;
                _removedLargePieces.Remove(piece);
                ShowRemoval(piece);
            }
            if (left == _removedPieces.Count + _removedLargePieces.Count)
                throw new InvalidOperationException($"pieces wait for one another for ever: {string.Join(", ", _removedPieces.Select(Describe))}");
        }
    }

    static void ShowRemoval(PieceModel piece)
    {
        Publish(new PieceDeleteFinishedMessage(piece));
        foreach (var target in piece.Targets) target.SetWaitingEffect(false);
        piece.MarkViewRemoved();
        Publish(new PieceDestroyedMessage(piece, Vector2.One));
    }

    static void ShowRemoval(ILargePieceModel piece)
    {
        if (piece.DeletedBy is { } source) Publish(new LargePieceDeleteFinishedMessage(source));
        piece.MarkViewRemoved();
        Publish(new LargePieceDamageMessage(piece, Vector2.One));
        Publish(new LargePieceDestroyedMessage(piece, Vector2.One));
    }

    static string Describe(PieceModel piece)
    {
        var source = piece.DeletedBy;
        return $"{piece.Id} {piece.Color} {piece.Type} at {piece.Cell} by {source?.Id} {source?.Type} ({source?.State}), "
            + $"waits for effect: {piece.IsWaitingEffect}";
    }

    /// <summary>Removes the pieces that have left through a warp or a rail.</summary>
    void FinishWarps()
    {
        for (var i = Board.Pieces.Count - 1; i >= 0; i--)
            if (Board.Pieces[i].State == PieceState.EffectDelete) Publish(new PieceEffectDeleteFinishedMessage(Board.Pieces[i]));
    }

    void ShowEnemySkill(EnemyModel enemy)
    {
        Publish(new EnemySkillHitMessage(enemy.Skill, enemy));
        if (_isRaid) Publish(new RaidBossAttackEndMessage());
    }

    void ShowMoveBonus()
    {
        foreach (var step in Board.DrawMoveBonus())
        {
            step.Hit();
            step.Spend();
        }
        Board.EndMoveBonus();
    }

    void AnswerOffer()
    {
        if (!_buysMoves)
        {
            Publish(new GameOverMessage(GameEndReason.MoveCount));
            return;
        }
        Publish(new AddMovesMessage(BoughtMoves));
        Publish(new SuggestMoveMessage(true, 0));
        _isPlayersTurn = Board.IsInputEnabled;
    }

    // What the views report without being asked

    void WatchPieces()
    {
        Board.Pieces.Added.Subscribe(OnPieceAdded);
        Board.Pieces.Removed.Subscribe(piece =>
        {
            // Large drums are shown as a whole, and pieces in warps by FinishWarps.
            if (piece.Type == PieceType.TrapLargeDrumCell || piece.State == PieceState.EffectDelete) return;
            if (piece.IsDeleted) _removedPieces.Add(piece);
        });
        Board.LargePieces.Added.Subscribe(piece => piece.Deleted.Subscribe(_ => _removedLargePieces.Add(piece)));
        Board.Gimmicks.Added.Subscribe(WatchDamage);
    }

    void OnPieceAdded(PieceModel piece)
    {
        // The waffle iron stays on the board. It only reports a deletion for each waffle.
        if (piece.Type == PieceType.TrapTaiyakiMaker) piece.Deleted.Subscribe(_ => _removedPieces.Add(piece));
        if (!piece.IsEmpty && piece.HasStatuses)
            foreach (var status in piece.Statuses) WatchChain(status);
        // The chains that enemies put on later only matter if an enemy collects chains.
        if (_hasChainTarget) piece.Statuses.Added.Subscribe(WatchChain);
    }

    /// <summary>Reports a chain when it breaks, not when it is only damaged.</summary>
    void WatchChain(IPieceStatusModel status)
    {
        if (!_watchedChains.Add(status)) return;
        ((ChainStatusModel)status).CurrentViewStrength.Pairwise().Subscribe(change =>
        {
            if (change.Current < 1 && change.Previous > 0) Publish(new PieceStatusDamageMessage(status, default));
        });
    }

    static void WatchDamage(IGimmickModel gimmick)
    {
        var strength = gimmick switch
        {
            PlateGimmickModel plate => plate.CurrentViewStrength,
            PaintGimmickModel paint => paint.CurrentViewStrength,
            PipeGimmickModel pipe => pipe.CurrentViewStrength,
            _ => null,
        };
        strength?.Pairwise().Subscribe(change =>
        {
            if (change.Current < change.Previous) Publish(new GimmickDamageMessage(gimmick, default));
        });
    }

    // Start and end

    /// <summary>Creates the models. They handle messages in the order in which they are created.</summary>
    void CreateModels()
    {
        if (_isRaid) _ = RaidInGameModel.Instance;
        _ = BoardModel.Instance;
        if (_isRaid) _ = RaidEnemyModel.Instance;
        else _ = EnemyManager.Instance;
        _ = PartyModel.Instance;
        _ = ScoreModel.Instance;
    }

    /// <summary>Starts the board as <see cref="StageSession"/> does, which would also save the battle.</summary>
    void StartBoard(int seed, bool shuffle)
    {
        var enemies = EnemySide.Current.Enemies;
        var hasBoss = enemies.CurrentValue.Any(enemy => enemy.IsBoss);
        StageEndCondition condition = hasBoss ? new BossEndCondition(Board.RemainingMoves, enemies) : new TargetEndCondition(Board.RemainingMoves, enemies);
        Publish(new BoardStartMessage(Setup, condition, seed, shuffle, IsBoardLocked: false));
    }

    void WatchEnd()
    {
        Board.TurnEnded.Subscribe(_ => _isPlayersTurn = true);
        Board.GameOver.Subscribe(reason =>
        {
            End = BattleEnd.Lost;
            LostBy = reason;
        });
        EventBus.Instance.Register<StageClearedMessage>(_ => End = BattleEnd.Cleared);
        EventBus.Instance.Register<RaidStageClearMessage>(_ => End = BattleEnd.Cleared);
    }

    /// <summary>Receives the errors of message handlers, as no caller awaits the asynchronous ones.</summary>
    void IExceptionHandler.Handle(Exception exception) => _error ??= exception;

    public void Dispose()
    {
        DestroyModels();
        EventBus.ExceptionHandler = null;
    }

    static void DestroyModels()
    {
        if (BoardModel.IsInit) BoardModel.Instance.Destroy();
        if (EnemyManager.IsInit) EnemyManager.Instance.Destroy();
        if (RaidEnemyModel.IsInit) RaidEnemyModel.Instance.Destroy();
        if (RaidInGameModel.IsInit) RaidInGameModel.Instance.Destroy();
        if (StageRecorder.IsInit) StageRecorder.Instance.Destroy();
        if (PartyModel.IsInit) PartyModel.Instance.Destroy();
        if (ScoreModel.IsInit) ScoreModel.Instance.Destroy();
        if (EventBus.IsInit) EventBus.Instance.Destroy();
    }
}
