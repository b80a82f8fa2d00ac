namespace Ostra.InGame;

/// <summary>This part: what views report and ask for while they show the board.</summary>
public sealed partial class BoardModel
{
    /// <summary>Targets of these types are announced when the last one is done.</summary>
    static readonly PieceTypeSet WatchedTargetTypes = [PieceType.TrapTaiyakiMaker];

    readonly Subject<float> _gameSpeed = new();
    readonly Subject<ShakeSize> _boardShaken = new();
    readonly Subject<StageShakeSize> _vibrated = new();
    readonly Subject<string> _enemyStateNamed = new();
    readonly Subject<Unit> _targetCountedDown = new(), _movesReduced = new();
    readonly Subject<PieceType> _targetTypeCleared = new();
    readonly ReactiveProperty<bool> _isBoardHighlighted = new();

    public Observable<float> GameSpeed => _gameSpeed;
    public Observable<ShakeSize> BoardShaken => _boardShaken;
    public Observable<StageShakeSize> Vibrated => _vibrated;
    public Observable<string> EnemyStateNamed => _enemyStateNamed;
    public Observable<Unit> TargetCountedDown => _targetCountedDown;
    /// <summary>An enemy has taken moves away.</summary>
    public Observable<Unit> MovesReduced => _movesReduced;
    public Observable<PieceType> TargetTypeCleared => _targetTypeCleared;
    /// <summary>Whether the move counter is highlighted. Despite the name, the board itself isn't.</summary>
    public ReadOnlyReactiveProperty<bool> IsBoardHighlighted => _isBoardHighlighted;

    void RegisterFeedback()
    {
        var bus = EventBus.Instance;
        bus.Register<PieceDeleteFinishedMessage>(OnPieceDeleteFinished);
        bus.Register<LargePieceDeleteFinishedMessage>(m =>
        {
            foreach (var piece in LargePieces) piece.OnPieceDeleted(m.Piece);
        });
        bus.Register<PieceDestroyedMessage>(m => m.Piece.FinishDelete());
        bus.Register<LargePieceDestroyedMessage>(m => m.Piece.FinishDelete());
        bus.Register<RefreshGimmicksMessage>(_ => OnRemovalShown());

        bus.Register<HighlightPiecesMessage>(HighlightPieces);
        bus.Register<ClearHighlightsMessage>(_ => ForEachPiece(piece => piece.SetFocus(false)));
        bus.Register<HighlightBoardMessage>(m => _isBoardHighlighted.Value = m.IsOn);

        bus.Register<GameSpeedMessage>(m => _gameSpeed.OnNext(m.Speed));
        bus.Register<VibrateMessage>(m => _vibrated.OnNext(m.Size));
        bus.Register<EnemyStateNameMessage>(m => _enemyStateNamed.OnNext(m.StateName));
        bus.Register<TargetCountDownMessage>(_ => _targetCountedDown.OnNext(Unit.Default));
        bus.Register<BoardShakeMessage>(m =>
        {
            if (!IsShakeSuppressed) _boardShaken.OnNext(m.Size);
        });
        bus.Register<PieceKindClearedMessage>(m =>
        {
            if (WatchedTargetTypes.Contains(m.Type) && RemainingTargetCount(m.Type) < 1) _targetTypeCleared.OnNext(m.Type);
        });

        bus.Register<BoardLockMessage>(m => IsBoardLocked = m.IsLocked);
        bus.Register<BoardPieceStateMessage>(m =>
        {
            // A skill piece that arrives during a swap must not allow the player a second swap.
            if (Phase != BoardPhase.MovePiece) _boardState.Value = m.State;
        });
        bus.Register<InputEnabledMessage>(m => IsInputEnabled = m.IsEnabled);
        bus.Register<FullScreenTextShowingMessage>(m => IsFullScreenTextShowing = m.IsShowing);

        bus.Register<AddBoardEffectMessage>(m => BoardEffects.Add(m.Effect));
        bus.Register<RemoveBoardEffectMessage>(m => BoardEffects.RemoveByCharacter(m.CharacterIndex));
        bus.Register<ClearBoardEffectsMessage>(_ => BoardEffects.Clear());
        bus.Register<TurnEndMessage>(_ =>
        {
            if (IsMoveInProgress) BoardEffects.TickTurn();
        });
    }

    /// <summary>
    /// Called when the kill animation of a piece begins, despite the message's name. Pieces and gimmicks
    /// that it has hit now show the damage, and pieces that have waited for it can start their animations.
    /// </summary>
    void OnPieceDeleteFinished(PieceDeleteFinishedMessage message)
    {
        var deleted = message.Piece;
        deleted.BeginKillAnimation();
        foreach (var piece in Pieces) piece.OnPieceDeleted(deleted);
        foreach (var gimmick in Gimmicks) gimmick.OnPieceDeleted(deleted);
        DropDeletedGimmicks();
    }

    /// <summary>All animations of the removal are over: chains and gimmicks that still show an earlier strength are updated.</summary>
    void OnRemovalShown()
    {
        foreach (var piece in Pieces) piece.SyncStatuses();
        foreach (var gimmick in Gimmicks) gimmick.SyncViewStrength();
        DropDeletedGimmicks();
    }

    void DropDeletedGimmicks()
    {
        for (var i = Gimmicks.Count - 1; i >= 0; i--)
            if (Gimmicks[i].IsDeletedView) Gimmicks.RemoveAt(i);
    }

    void HighlightPieces(HighlightPiecesMessage message) => ForEachPiece(piece =>
    {
        if (message.PieceIds is { } ids) piece.SetFocus(ids.Contains(piece.Id));
        else if (message.Types.Contains(piece.Type) && (piece.Type == PieceType.Fire || message.Colors.Contains(piece.Color)))
            piece.SetFocus(message.IsOn);
    });

    void ForEachPiece(Action<PieceModel> action)
    {
        foreach (var piece in Pieces)
            if (!piece.IsEmpty) action(piece);
    }
}
