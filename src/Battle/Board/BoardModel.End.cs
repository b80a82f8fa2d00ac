namespace Ostra.InGame;

/// <summary>This part: how a stage is decided and brought to its end.</summary>
public sealed partial class BoardModel
{
    int _continueCount;
    bool _isMoveBonusDisabled, _isFinished;

    readonly Subject<Unit> _moveBonusStarted = new(), _continueOffered = new(), _clearTextFinished = new();
    readonly Subject<GameEndReason> _gameOver = new();
    readonly Subject<(long Score, ScoreRank Rank)> _finalScore = new();

    /// <summary>The stage is cleared: the clear text comes first, then the bonus.</summary>
    public Observable<Unit> MoveBonusStarted => _moveBonusStarted;
    /// <summary>The clear text is gone: the moves left turn into special pieces.</summary>
    public Observable<Unit> ClearTextFinished => _clearTextFinished;
    /// <summary>The moves are used up, and the player may buy more.</summary>
    public Observable<Unit> ContinueOffered => _continueOffered;
    public Observable<GameEndReason> GameOver => _gameOver;
    public Observable<(long Score, ScoreRank Rank)> FinalScore => _finalScore;

    void RegisterEnd()
    {
        var bus = EventBus.Instance;
        bus.Register<AddMovesMessage>(m =>
        {
            RemainingMoves.Value += m.Count;
            Turn -= m.Count;
        });
        // Whether this loses the stage is checked at the end of the turn.
        bus.Register<ReduceMovesMessage>(m =>
        {
            // Not below 0, so that the player can use all moves that are bought later.
            RemainingMoves.Value = Math.Max(0, RemainingMoves.Value - m.Count);
            _movesReduced.OnNext(Unit.Default);
        });
        bus.Register<FullScreenTextFinishedMessage>(OnFullScreenTextFinished);
        bus.Register<FinalScoreMessage>(m =>
        {
            IsShakeSuppressed = true;
            _finalScore.OnNext((m.Score, m.Rank));
        });
        bus.Register<SkipMoveBonusMessage>(_ => IsMoveBonusSkipped = true);
        bus.Register<OutOfMovesMessage>(OnOutOfMoves);
        bus.Register<GameOverMessage>(OnGameOver);
    }

    public bool IsFinished => _isFinished;
    public bool IsStageDecided => EndCondition is { IsCleared: true } or { IsFailed: true };

    bool CheckStageEnd()
    {
        if (EndCondition is { IsCleared: false, IsFailed: true }) HurtBossInLastTurn();
        if (EndCondition is { IsCleared: true } condition)
        {
            StartMoveBonus(condition.SkipsMoveBonus);
            return true;
        }
        if (EndCondition is not { IsFailed: true }) return false;
        Publish(new OutOfMovesMessage());
        return true;
    }

    /// <summary>
    /// Deals the damage that a boss takes at the end of each turn. The last move has no such end, as no enemy
    /// acts after it, but players shouldn't have to buy more moves against a boss who was about to fall.
    /// </summary>
    void HurtBossInLastTurn()
    {
        if (!IsMoveInProgress || BoardEffects.Find(BoardEffectType.TurnEndEnemyDamage) is not { } effect) return;
        effect.Tick();
        if (!effect.IsExpired) Publish(new BoardEffectTriggeredMessage(effect));
    }

    async void StartMoveBonus(bool isDisabled)
    {
        // From now on, the end of a turn only puts skill pieces on the board: no more smoke, rails or hints.
        IsMoveBonus = true;
        MoveBonusStartTurn = Turn;
        _isMoveBonusDisabled = isDisabled;
        if (isDisabled) RemainingMoves.Value = 0;
        if (IsAnySkillReady)
        {
            await Wait.Seconds(SkillPieceDelay);
            var skillPieces = EventBus.Instance.PublishAsync(new EnemyPhaseEndMessage());
            await Wait.Seconds(SkillPieceDelay * 2);
            await skillPieces;
        }
        _moveBonusStarted.OnNext(Unit.Default);
    }

    void OnFullScreenTextFinished(FullScreenTextFinishedMessage message)
    {
        if (_isMoveBonusDisabled)
        {
            EndMoveBonus();
            return;
        }
        _supply.StartBonusRefill();
        _clearTextFinished.OnNext(Unit.Default);
    }

    /// <summary>
    /// Chooses a plain piece for each move that is left: the view shoots at it, and it becomes a special piece.
    /// If there are too few plain pieces, the last moves get none. Call <see cref="EndMoveBonus"/> after the last shot.
    /// </summary>
    public IReadOnlyList<MoveBonusStep> DrawMoveBonus()
    {
        var moves = RemainingMoves.Value;
        var pieces = PickPlainPieces(moves);
        return [.. Enumerable.Range(0, moves).Select(move => new MoveBonusStep(pieces.ElementAtOrDefault(move)))];
    }

    /// <summary>Fires the special pieces on the board one by one, unless the stage has no move bonus, and then finishes the stage.</summary>
    public void EndMoveBonus()
    {
        Publish(new CheckMatchMessage());
        Publish(new ClearHighlightsMessage());
    }

    /// <summary>
    /// Fires the next special piece left over in a cleared stage, the top row first. Called
    /// whenever the board has come to rest; if no piece is left, finishes the stage.
    /// </summary>
    void FireNextBonusPiece()
    {
        var left = _isMoveBonusDisabled ? []
            : PickPieces(-1, InGameConst.PieceColors, InGameConst.MoveBonusPieceTypes, withoutStatuses: true);
        if (left.Count == 0) FinishStage();
        else Publish(new RemovePiecesMessage([left.MinBy(piece => (piece.Cell.Y, piece.Cell.X))!.Id]));
    }

    void FinishStage()
    {
        foreach (var piece in Pieces) piece.RequestSnap();
        if (_isFinished) return;
        _isFinished = true;
        if (Setup.StageType == StageType.Raid)
        {
            Publish(new RaidStageClearMessage());
            Publish(new RaidStageClearResultAction());
            return;
        }
        Publish(new StageClearedMessage());
        Publish(new StageClearSequenceMessage());
    }

    void OnOutOfMoves(OutOfMovesMessage message)
    {
        if (_continueCount >= MaxContinues)
        {
            Publish(new GameOverMessage(GameEndReason.MoveCount));
            return;
        }
        _continueCount++;
        _continueOffered.OnNext(Unit.Default);
    }

    void OnGameOver(GameOverMessage message)
    {
        // The popup in which the player gave up enables the input again when it closes.
        IsBoardLocked = true;
        _gameOver.OnNext(message.Reason);
    }
}
