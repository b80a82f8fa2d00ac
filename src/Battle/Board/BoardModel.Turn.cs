using Shared.Extension;

namespace Ostra.InGame;

/// <summary>This part: the player's move, and what the board does when the enemies have acted.</summary>
public sealed partial class BoardModel
{
    void RegisterTurn()
    {
        var bus = EventBus.Instance;
        bus.Register<SwipePieceMessage>(CheckSwipe);
        bus.Register<SwapPiecesMessage>(ApplySwap);
        bus.Register<PlayerMovedMessage>(_ =>
        {
            IsMoveInProgress = true;
            _lessonPieceIds = null;
            _hitTrapTypes.Clear();
        });
        bus.Register<CheckMatchMessage>(_ => ResolveBoard());
        bus.Register<FallPiecesMessage>(_ => ResolveFalls());
        bus.Register<ShuffleBoardMessage>(ShuffleBoard);
        bus.Register<SuggestMoveMessage>(ShowSuggestedMove);
        bus.RegisterAsync<SkillDeckActivateMessage>((message, _) => PutCharaSkillPiecesAsync(message.CharacterIndices, resetGauge: false));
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

        PlaySwapSound(isValid);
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

        if (hasMoved) SpreadSmoke();
        if (hasMoved && HasRails) MoveRails();
        else EndTurn();
    }

    void EndTurn()
    {
        Publish(new ShuffleBoardMessage(Force: false, AvoidMatches: false, IsInitial: false));
        // A board that had to be shuffled settles once more, and the turn ends after that.
        if (Phase == BoardPhase.SuggestPiece) _turnEnded.OnNext(Turn);
    }

    /// <summary>If the turn has hit no smoke, smoke spreads to one more cell, and one thin smoke becomes thick.</summary>
    void SpreadSmoke()
    {
        if (_hitTrapTypes.Contains(PieceType.TrapSmoke)) return;
        var smoke = Pieces.Where(piece => piece.Type == PieceType.TrapSmoke).ToList();
        if (smoke.Count == 0) return;

        var grid = Snapshot();
        var bars = new BarMap(Gimmicks);
        var free = new List<BoardCell>();
        var neighbours = new List<PieceModel>();
        foreach (var piece in smoke)
            foreach (var offset in (ReadOnlySpan<BoardCell>)[new(-1, 0), new(0, -1), new(1, 0), new(0, 1)])
            {
                var cell = piece.Cell + offset;
                if (!BoardConstants.IsInside(cell) || bars.HasFrameBetween(piece.Cell, cell)) continue;
                if (grid[cell] is not { } neighbour) free.Add(cell);
                else if (neighbour is { Type: PieceType.Normal, IsEmpty: false, HasStatuses: false }) neighbours.Add(neighbour);
            }

        if (neighbours.Count > 0)
        {
            Publish(new PutTrapSmokeMessage(neighbours.GetAtRandom().Id, 1));
            AddTargetCount(PieceType.TrapSmoke, PieceColor.None, 1);
        }
        else if (free.Count > 0) Pieces.Add(new SmokePieceModel(free.GetAtRandom(), 1, playSpawn: true));

        var thin = smoke.FindAll(piece => piece.CanThicken);
        if (thin.Count > 0) thin.GetAtRandom().Thicken();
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

    /// <summary>
    /// Rails carry their pieces one cell on; what leaves the end of a line comes in again at its start. Then pieces fall.
    /// </summary>
    void MoveRails()
    {
        var rails = Gimmicks.OfType<RailGimmickModel>().ToList();
        var grid = Snapshot();
        var moves = new FallSettle();
        foreach (var rail in rails)
            if (grid[rail.X, rail.Y] is { } piece) Carry(moves, piece, FallDirection.Vertical, new BoardCell(rail.X, rail.Y) + OffsetOf(rail.RailType));
        moves.Publish();

        var hasReturned = false;
        foreach (var end in rails)
        {
            if (!end.IsEnd) continue;
            if (rails.Find(rail => rail.IsStart && rail.RailGroupId == end.RailGroupId) is not { } start) continue;
            if (grid[end.X, end.Y] is not { } leaving) continue;
            hasReturned = true;

            var entering = leaving.CreateCopy(leaving.Cell);
            var startCell = new BoardCell(start.X, start.Y);
            entering.SetPosition(startCell - OffsetOf(start.RailType));
            leaving.SetPlaySpawn(false);
            leaving.SetState(PieceState.EffectDelete);
            Pieces.Add(entering);

            var returns = new FallSettle();
            Carry(returns, leaving, FallDirection.SideWarpIn, new(end.X, end.Y));
            Carry(returns, entering, FallDirection.WarpOut, startCell);
            returns.Publish();
            entering.SetPlaySpawn(true);
        }

        Later.Call(0.5f, StartFall);
        PlayRailSound(hasReturned);
    }

    static void Carry(FallSettle moves, PieceModel piece, FallDirection direction, BoardCell cell)
    {
        piece.SetPosition(cell);
        moves.Add(new(piece, direction, cell));
    }

    static BoardCell OffsetOf(RailType rail) => rail switch
    {
        RailType.Left => new(-1, 0),
        RailType.Right => new(1, 0),
        RailType.Up => new(0, -1),
        RailType.Down => new(0, 1),
        _ => default,
    };

    void StartFall()
    {
        _boardState.Value = PieceState.Fall;
        _fallStarted.OnNext(true);
    }
}
