namespace Ostra.InGame;

/// <summary>
/// A pass over the board: triggered pieces fire, effects set off one piece after another, matches make
/// special pieces, and everything that was hit is removed. The same object runs all passes of a battle.
/// </summary>
sealed class BoardPass
{
    readonly ObservableList<PieceModel> _pieces;
    readonly ObservableList<ILargePieceModel> _largePieces;
    readonly ObservableList<IGimmickModel> _gimmicks;

    /// <summary>The board as this pass sees it.</summary>
    readonly BoardGrid _grid = new();
    readonly PaintSpread _paint;
    readonly ChainReaction _chainReaction;
    readonly PieceRemoval _removal;
    /// <summary>New pieces of this pass; they join the board when nothing can hit them any more.</summary>
    readonly List<PieceModel> _createdPieces = [];
    bool _hasActed;

    public BoardPass(
        ObservableList<PieceModel> pieces, ObservableList<ILargePieceModel> largePieces, ObservableList<IGimmickModel> gimmicks, SeededRandom random)
    {
        _pieces = pieces;
        _largePieces = largePieces;
        _gimmicks = gimmicks;
        _paint = new(_grid, gimmicks);
        _chainReaction = new(_grid, _paint, random);
        _removal = new(_grid, _paint, pieces, gimmicks);
    }

    /// <param name="swapCells">The two cells that the player has swapped; empty if there was no swap since the last pass.</param>
    /// <returns>The matches, or null if the pass has changed nothing.</returns>
    public IReadOnlyList<MatchRecord>? Run(IReadOnlyList<BoardCell> swapCells, bool isMoveBonus)
    {
        Begin();
        FireTriggeredPieces();
        RemoveLeavingPieces();
        FireColorSkill();
        FireSwappedPieces(swapCells);
        FireCombinedPieces();
        _grid.Fill(_pieces);
        var matches = MatchFinder.FindMatches(new(_gimmicks), _grid, stopAtFirst: false);
        foreach (var match in matches) FireMatch(match, swapCells);
        RemoveDestroyedLargePieces();
        if (matches.Count == 0 && !_hasActed) return null;

        _pieces.AddRange(_createdPieces);
        _removal.RemoveHitPieces(isMoveBonus);
        return matches;
    }

    void Begin()
    {
        _createdPieces.Clear();
        _hasActed = false;
        _grid.Fill(_pieces);
        foreach (var piece in _grid.Cells) piece?.ResetPass();
        foreach (var piece in _largePieces) piece.ResetPass();
        foreach (var gimmick in _gimmicks) gimmick.ResetPass();
        _paint.FindPaint();
    }

    void AddCreated(PieceModel? piece)
    {
        if (piece is null) return;
        _createdPieces.Add(piece);
        _hasActed = true;
    }

    void Fire(PieceModel piece)
    {
        _chainReaction.ActivatePiece(piece, null, 0);
        _hasActed = true;
    }

    void FireTriggeredPieces()
    {
        foreach (var piece in _pieces)
        {
            // A chained piece can't fire. As it stays on the board, it would cause one pass after another.
            if (!piece.IsTriggered || piece.IsDeleteBlocked) continue;
            Fire(piece);
            AddCreated(SkillHandover.AfterTrigger(piece));
        }
    }

    /// <summary>Removes clovers that have reached an exit.</summary>
    void RemoveLeavingPieces()
    {
        foreach (var piece in _grid.Cells)
        {
            if (piece is not { IsOnRemoveCell: true } || IsWarpEntrance(piece.Cell)) continue;
            if (!piece.TryDelete(true)) continue;
            _pieces.Remove(piece);
            _hasActed = true;
        }
    }

    bool IsWarpEntrance(BoardCell cell)
    {
        foreach (var gimmick in _gimmicks)
            if (gimmick is WarpGimmickModel { WarpType: WarpType.In } && gimmick.X == cell.X && gimmick.Y == cell.Y) return true;
        return false;
    }

    /// <summary>
    /// Fires a skill piece that was combined with a spark, or with another one of the same
    /// courier: every piece of the courier's colour becomes its skill piece and fires. Chained ones stay as they are, and are only hit.
    /// </summary>
    void FireColorSkill()
    {
        if (_pieces.FirstOrDefault(piece => piece.Type == PieceType.FireCharaSkill) is not SkillPieceModel source) return;
        // Fire the source first. Otherwise one of the new skill pieces would set it off, and the two would wait for each other.
        Fire(source);
        var color = ColorOfCharacter(source.CharacterUniqId);
        foreach (var piece in new BoardGrid(_pieces).Cells)
        {
            if (piece is null || piece.Color != color) continue;
            var cell = piece.Cell;
            // The board answers by replacing the piece at once.
            if (!piece.HasStatuses) EventBus.Instance.Publish(new PutSkillPieceMessage(piece.Id, source.CharacterUniqId, true, []));
            _grid.Fill(_pieces);
            if (_grid[cell] is not { } target) continue;
            _chainReaction.ActivatePiece(target, source, 0);
            source.AddAffectedPiece(target);
            _hasActed = true;
        }
        _grid.Fill(_pieces);
    }

    static PieceColor ColorOfCharacter(int characterUniqId) =>
        CharacterMasterAPI.GetCharacterBattleEntity(characterUniqId) is { } character ? (PieceColor)character.PieceColor : PieceColor.Blue;

    void FireSwappedPieces(IReadOnlyList<BoardCell> swapCells)
    {
        for (var i = 0; i < swapCells.Count; i++)
        {
            if (_grid[swapCells[i]] is not { } piece) continue;
            switch (piece.Type)
            {
                case PieceType.FireCharaSkill:
                    Fire(piece);
                    AddCreated(SkillHandover.AfterColorSkill(piece));
                    break;
                case PieceType.CharaSkill:
                    Fire(piece);
                    AddCreated(SkillHandover.AfterCombination(piece));
                    break;
                case PieceType.Fire:
                    piece.SetTargetColors([_grid[swapCells[^(i + 1)]]?.Color ?? PieceColor.None]);
                    Fire(piece);
                    break;
            }
        }
    }

    void FireCombinedPieces()
    {
        foreach (var piece in _grid.Cells)
            if (piece is not null && InGameConst.CombinedPieceTypes.Contains(piece.Type)) Fire(piece);
    }

    void FireMatch(MatchRecord match, IReadOnlyList<BoardCell> swapCells)
    {
        AddCreated(SpecialPieceRules.CreatePiece(match, swapCells));
        foreach (var piece in match.Pieces) Fire(piece!);
        _paint.SpreadPaintOverMatch(match);
    }

    void RemoveDestroyedLargePieces()
    {
        for (var i = _largePieces.Count - 1; i >= 0; i--)
            if (_largePieces[i].CanDelete) _largePieces.RemoveAt(i);
    }
}
