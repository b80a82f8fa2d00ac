using System.Numerics;

namespace Ostra.InGame.Simulation;

public enum BattleEnd { Running, Cleared, Lost }

/// <summary>
/// A battle without a screen. It answers the models' messages as the views do, but at once, so that whole stages run in
/// milliseconds. Where a view waits for a piece, this one checks that the wait will end.
/// </summary>
public sealed class ScreenlessBattle : IDisposable, IExceptionHandler
{
    readonly Queue<Action> _answers = new();
    readonly List<PieceModel> _going = [];
    readonly List<ILargePieceModel> _goingLarge = [];
    /// <summary>The chains that are watched already. On a rail, a chain is added again with a new piece each time.</summary>
    readonly HashSet<IPieceStatusModel> _watched = [];
    readonly bool _continues, _isRaid;
    bool _isPlayersTurn;
    Exception? _error;

    /// <param name="continues">Whether the player buys more moves when they are used up.</param>
    public ScreenlessBattle(Func<StageSetup> build, int seed, bool continues = false, bool shuffle = true)
    {
        EndModels();
        EventBus.ExceptionHandler = this;
        _continues = continues;
        Dice.Shared.Seed(seed);
        Setup = build();
        _isRaid = Setup.StageType == StageType.Raid;
        if (_isRaid) _ = RaidInGameModel.Instance;
        Board = BoardModel.Instance;
        _ = (_isRaid ? RaidEnemyModel.Instance : (object)EnemyManager.Instance, PartyModel.Instance, ScoreModel.Instance);
        Watch();

        Publish(new InGameInitializeMessage(Setup, seed, shuffle));
        if (!_isRaid) StartBoard(seed, shuffle);
        Publish(new InGameSceneReadyMessage());
        Publish(new SkillDeckEndMessage());
        Settle();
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

    void StartBoard(int seed, bool shuffle)
    {
        var enemies = EnemySide.Current.Enemies;
        StageEndCondition condition = enemies.CurrentValue.Any(enemy => enemy.IsBoss)
            ? new BossEndCondition(Board.RemainingMoves, enemies) : new TargetEndCondition(Board.RemainingMoves, enemies);
        Publish(new BoardStartMessage(Setup, condition, seed, shuffle, IsBoardLocked: false));
    }

    void Watch()
    {
        Board.Pieces.Added.Subscribe(OnAdded);
        Board.Pieces.Removed.Subscribe(piece =>
        {
            if (piece.IsDeleted && piece.State != PieceState.EffectDelete && piece.Type != PieceType.TrapLargeDrumCell) _going.Add(piece);
        });
        Board.LargePieces.Added.Subscribe(piece => piece.Deleted.Subscribe(_ => _goingLarge.Add(piece)));
        Board.Gimmicks.Added.Subscribe(gimmick =>
        {
            if (ViewStrengthOf(gimmick) is not { } strength) return;
            strength.Pairwise().Subscribe(change =>
            {
                if (change.Current < change.Previous) Publish(new GimmickDamageMessage(gimmick, default));
            });
        });

        Board.FallStarted.Subscribe(hasRemoved => _answers.Enqueue(() => ShowChange(hasRemoved)));
        Board.InputReopened.Subscribe(_ => _answers.Enqueue(() => ShowChange(false)));
        Board.Shuffled.Subscribe(_ => _answers.Enqueue(() => Publish(new CheckMatchMessage())));
        Board.CascadeFinished.Subscribe(_ =>
        {
            if (!Board.IsStageDecided) _answers.Enqueue(() => Publish(new EnemyPhaseStartMessage()));
        });
        Board.TurnEnded.Subscribe(_ => _isPlayersTurn = true);
        Board.MoveBonusStarted.Subscribe(_ => _answers.Enqueue(() => Publish(new FullScreenTextFinishedMessage())));
        Board.ClearTextFinished.Subscribe(_ => _answers.Enqueue(PlayMoveBonus));
        Board.ContinueOffered.Subscribe(_ => _answers.Enqueue(AnswerContinue));
        Board.GameOver.Subscribe(reason => (End, LostBy) = (BattleEnd.Lost, reason));
        EventBus.Instance.Register<StageClearedMessage>(_ => End = BattleEnd.Cleared);
        EventBus.Instance.Register<RaidStageClearMessage>(_ => End = BattleEnd.Cleared);
        EnemySide.Current.SkillStarted.Subscribe(unit => _answers.Enqueue(() =>
        {
            var enemy = (EnemyModel)unit;
            Publish(new EnemySkillHitMessage(enemy.Skill, enemy));
            if (_isRaid) Publish(new RaidBossAttackEndMessage());
        }));
    }

    static ReadOnlyReactiveProperty<int>? ViewStrengthOf(IGimmickModel gimmick) => gimmick switch
    {
        PlateGimmickModel plate => plate.CurrentViewStrength,
        PaintGimmickModel paint => paint.CurrentViewStrength,
        PipeGimmickModel pipe => pipe.CurrentViewStrength,
        _ => null,
    };

    void OnAdded(PieceModel piece)
    {
        // The waffle iron stays on the board. It only reports a deletion for each waffle.
        if (piece.Type == PieceType.TrapTaiyakiMaker) piece.Deleted.Subscribe(_ => _going.Add(piece));
        if (!piece.IsEmpty && piece.HasStatuses)
            foreach (var status in piece.Statuses) WatchStatus(status);
        if (WantsChains) piece.Statuses.Added.Subscribe(WatchStatus);
    }

    /// <summary>Only stages with chains as targets need to hear of chains that enemies put on.</summary>
    bool WantsChains => Setup.Targets.Any(target => target.PieceStatusType == PieceStatusType.Chain);

    /// <summary>Reports a chain when it breaks, not when it is only damaged.</summary>
    void WatchStatus(IPieceStatusModel status)
    {
        if (!_watched.Add(status)) return;
        ((ChainStatusModel)status).CurrentViewStrength.Pairwise().Subscribe(change =>
        {
            if (change.Current < 1 && change.Previous > 0) Publish(new PieceStatusDamageMessage(status, default));
        });
    }

    void ShowChange(bool hasRemoved)
    {
        ShowRemovals();
        Publish(new RefreshGimmicksMessage());
        if (hasRemoved) Publish(new FallPiecesMessage());
        ShowLeaving();
        Steps++;
        Settled?.Invoke();
        Publish(new CheckMatchMessage());
    }

    /// <summary>Finishes the removal of pieces, in the order in which the views do. Throws if the views would wait for one another forever.</summary>
    void ShowRemovals()
    {
        while (_going.Count + _goingLarge.Count > 0)
        {
            var left = _going.Count + _goingLarge.Count;
            for (var i = 0; i < _going.Count;)
            {
                var piece = _going[i];
                if (piece.IsWaitingEffect || !piece.CanStartKill) { i++; continue; }
                _going.RemoveAt(i);
                Publish(new PieceDeleteFinishedMessage(piece));
                foreach (var target in piece.Targets) target.SetWaitingEffect(false);
                piece.MarkViewRemoved();
                Publish(new PieceDestroyedMessage(piece, Vector2.One));
            }
            for (var i = _goingLarge.Count - 1; i >= 0; i--)
            {
                var piece = _goingLarge[i];
                if (piece.IsWaitingEffect || !piece.CanStartKill) continue;
                _goingLarge.RemoveAt(i);
                if (piece.DeletedBy is { } source) Publish(new LargePieceDeleteFinishedMessage(source));
                piece.MarkViewRemoved();
                Publish(new LargePieceDamageMessage(piece, Vector2.One));
                Publish(new LargePieceDestroyedMessage(piece, Vector2.One));
            }
            if (left == _going.Count + _goingLarge.Count)
                throw new InvalidOperationException("pieces wait for one another for ever: " + string.Join(", ",
                    _going.Select(piece => $"{piece.Id} {piece.Color} {piece.Type} at {piece.Cell}"
                        + $" by {piece.DeletedBy?.Id} {piece.DeletedBy?.Type} ({piece.DeletedBy?.State}), waits for effect: {piece.IsWaitingEffect}")));
        }
    }

    void ShowLeaving()
    {
        for (var i = Board.Pieces.Count - 1; i >= 0; i--)
            if (Board.Pieces[i].State == PieceState.EffectDelete) Publish(new PieceEffectDeleteFinishedMessage(Board.Pieces[i]));
    }

    void PlayMoveBonus()
    {
        foreach (var step in Board.DrawMoveBonus())
        {
            step.Hit();
            step.Spend();
        }
        Board.EndMoveBonus();
    }

    void AnswerContinue()
    {
        if (!_continues)
        {
            Publish(new GameOverMessage(GameEndReason.MoveCount));
            return;
        }
        Publish(new AddMovesMessage(5));
        Publish(new SuggestMoveMessage(true, 0));
        _isPlayersTurn = Board.IsInputEnabled;
    }

    /// <summary>Runs until the player may move or the battle is over.</summary>
    void Settle()
    {
        var firstStep = Steps;
        for (var frames = 0; End == BattleEnd.Running && (!_isPlayersTurn || _answers.Count > 0);)
        {
            if (_answers.TryDequeue(out var answer))
            {
                answer();
                frames = 0;
            }
            else if (_error is not null) throw new InvalidOperationException(_error.Message, _error);
            else if (++frames > 3000) throw new InvalidOperationException($"the battle stands still in phase {Board.Phase}");
            else Loop.Step(SecondsPerFrame);
            if (Steps - firstStep > 1000) throw new InvalidOperationException("the battle runs in a circle");
        }
    }

    /// <summary>Lets this much time pass in a Big Job, and then more until the player may move.</summary>
    public void Pass(float seconds)
    {
        var waited = 0f;
        for (var due = Time.Now + seconds; End == BattleEnd.Running && (Time.Now < due || Board.IsBoardLocked || !_isPlayersTurn || _answers.Count > 0);)
            if (_answers.TryDequeue(out var answer)) answer();
            else if (_error is not null) throw new InvalidOperationException(_error.Message, _error);
            else if ((waited += SecondsPerFrame) > seconds + 60)
                throw new InvalidOperationException($"the battle stands still in phase {Board.Phase}, locked: {Board.IsBoardLocked}");
            else Loop.Step(SecondsPerFrame);
    }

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
        Settle();
    }

    /// <summary>Receives the errors of message handlers, as nobody awaits these.</summary>
    void IExceptionHandler.Handle(Exception exception) => _error ??= exception;

    public void Dispose()
    {
        EndModels();
        EventBus.ExceptionHandler = null;
    }

    static void EndModels()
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
