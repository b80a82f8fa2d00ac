namespace Ostra.InGame;

/// <summary>This part: the course of a turn, from the swap until the player can move again.</summary>
public sealed partial class BoardModel
{
    /// <summary>The cells of the last swap, until the next pass has used them.</summary>
    readonly List<BoardCell> _swapCells = [];
    /// <summary>The kinds of obstacles that the turn has hit.</summary>
    readonly HashSet<PieceType> _hitTrapTypes = [];
    /// <summary>The passes of this move that have changed the board.</summary>
    int _cascadeCount;

    void RegisterTurn()
    {
        var bus = EventBus.Instance;
        bus.Register<SwipePieceMessage>(CheckSwipe);
        bus.Register<SwapPiecesMessage>(ApplySwap);
        bus.Register<PlayerMovedMessage>(_ =>
        {
            IsMoveInProgress = true;
            _hitTrapTypes.Clear();
        });
        bus.Register<TrapHitMessage>(m => _hitTrapTypes.Add(m.Type));
        bus.Register<CheckMatchMessage>(_ => ResolveBoard());
        bus.Register<FallPiecesMessage>(_ => ResolveFalls());
        bus.RegisterAsync<EnemyPhaseEndMessage>(RunTurnEndAsync);
        bus.Register<SkillDeckEndMessage>(_ => _inputReopened.OnNext(Unit.Default));
    }

    void CheckSwipe(SwipePieceMessage message)
    {
        if (IsEnemySkillRunning || IsBoardLocked) return;
        var piece = message.Piece;
        var target = piece.Cell + message.Direction.ToOffset();
        var grid = Snapshot();
        if (!SwapRules.CanSwap(piece.Cell, target, grid, new(Gimmicks))) return;

        Phase = BoardPhase.CheckMovePiece;
        _boardState.Value = PieceState.Switch;
        var isValid = EvaluateSwap(piece.Cell, target, grid, simulate: false, stopAtFirst: true).Count > 0;
        Publish(new SwapPiecesMessage(piece, grid[target], target, isValid));
        if (isValid) Publish(new PlayerMovedMessage());
    }

    void ApplySwap(SwapPiecesMessage message)
    {
        var (piece, other, target, isValid) = message;
        var from = piece.Cell;
        Phase = BoardPhase.MovePiece;
        // This also disables the pause button: closing the pause popup in the middle of the turn would enable the input.
        Publish(new InputEnabledMessage(false));
        ClearSuggestions();
        _swapTouched.OnNext(from);
        if (other is not null) _swapTouched.OnNext(target);

        BoardSounds.PlaySwap(isValid);
        if (!isValid)
        {
            piece.ShowInvalidSwap(target);
            other?.ShowInvalidSwap(from);
            _inputReopened.OnNext(Unit.Default);
            return;
        }

        _swapCells.Clear();
        _swapCells.AddRange([from, target]);
        piece.SetPreviousCell(from);
        other?.SetPreviousCell(target);
        other?.SetPosition(from);
        piece.SetPosition(target);

        RemainingMoves.Value--;
        Turn++;
        _fallStarted.OnNext(false);
        Publish(new HideSkillRangeMessage());
    }

    void ResolveBoard()
    {
        Phase = BoardPhase.CheckMatch;
        Publish(new InputEnabledMessage(false));
        ClearSuggestions();
        var matches = _pass.Run(_swapCells, IsMoveBonus);
        _swapCells.Clear();
        if (matches is null)
        {
            EndMove();
            return;
        }
        _cascadeCount++;
        StartFall();
        Publish(new MatchesFoundMessage(matches));
    }

    void ResolveFalls() => _fall.Run(isAnimated: !IsMoveBonusSkipped);

    void EndMove()
    {
        _boardState.Value = PieceState.Stay;
        var combo = _cascadeCount;
        _cascadeCount = 0;
        _cascadeFinished.OnNext(combo);
        if (IsMoveBonus) FireNextBonusPiece();
        else if (CheckStageEnd())
        {
            // Otherwise, if the player bought more moves, the check of the board after a refused swap would count as the end of this turn.
            IsMoveInProgress = false;
            Publish(new ChainEndMessage());
        }
        else Publish(new TurnEndMessage());
    }

    async Task RunTurnEndAsync(EnemyPhaseEndMessage message, CancellationToken token)
    {
        await PutCharaSkillPiecesAsync([], resetGauge: true);
        var hasMoved = IsMoveInProgress;
        IsMoveInProgress = false;
        if (hasMoved && BoardEffects.Find(BoardEffectType.TurnEndEnemyDamage) is { } effect)
            Publish(new BoardEffectTriggeredMessage(effect));
        if (IsMoveBonus) return;
        // The damage above may have won the stage, and enemies that take moves away may have lost it.
        if (CheckStageEnd()) return;

        if (hasMoved && !_hitTrapTypes.Contains(PieceType.TrapSmoke)) SmokeSpread.SpreadSmoke(Pieces, Gimmicks, Targets);
        if (hasMoved && HasRails) MoveRails();
        else EndTurn();
    }

    void EndTurn()
    {
        Publish(new ShuffleBoardMessage(Force: false, AvoidMatches: false, IsInitial: false));
        // A board that had to be shuffled settles once more, and the turn ends after that.
        if (Phase == BoardPhase.SuggestPiece) _turnEnded.OnNext(Turn);
    }

    bool HasRails
    {
        get
        {
            foreach (var gimmick in Gimmicks)
                if (gimmick.Type == GimmickType.Rail) return true;
            return false;
        }
    }

    void MoveRails()
    {
        var hasReturned = RailMovement.MoveRails(Pieces, Gimmicks);
        Later.Call(0.5f, StartFall);
        BoardSounds.PlayRails(hasReturned);
    }

    void StartFall()
    {
        _boardState.Value = PieceState.Fall;
        _fallStarted.OnNext(true);
    }
}
