using Shared.Extension;

namespace Ostra.InGame;

/// <summary>
/// This part: one pass over the board. Triggered pieces fire, effects set off one piece after another, matches make special pieces,
/// and everything that was hit is removed. If a pass changed something, pieces fall and another pass follows; otherwise the move ends.
/// </summary>
public sealed partial class BoardModel
{
    /// <summary>Upper limit for the animation of a skill, including its cut-in or that of the skill which has set it off.</summary>
    const float LongestSkillSeconds = 3.5f;

    /// <summary>New pieces of this pass; they join the board when nothing can hit them any more.</summary>
    readonly List<PieceModel> _createdPieces = [];
    /// <summary>The board as the running pass sees it.</summary>
    BoardGrid _grid = new();
    bool _hasPassActed;

    void ResolveBoard()
    {
        Phase = BoardPhase.CheckMatch;
        Publish(new InputEnabledMessage(false));
        BeginPass();

        FireTriggeredPieces();
        RemoveLeavingPieces();
        FireColorSkill();
        FireSwappedPieces();
        FireCombinedPieces();
        _grid = Snapshot();
        var matches = FindAllMatches(_grid);
        foreach (var match in matches) FireMatch(match);
        RemoveDestroyedLargePieces();

        _swapCells.Clear();
        if (matches.Count == 0 && !_hasPassActed)
        {
            EndMove();
            return;
        }
        Pieces.AddRange(_createdPieces);
        RemoveHitPieces();
        _cascadeCount++;
        _boardState.Value = PieceState.Fall;
        _fallStarted.OnNext(true);
        Publish(new MatchesFoundMessage(matches));
    }

    void BeginPass()
    {
        ClearSuggestions();
        _createdPieces.Clear();
        _hasPassActed = false;
        _grid = Snapshot();
        foreach (var piece in _grid.Cells) piece?.ResetPass();
        foreach (var piece in LargePieces) piece.ResetPass();
        foreach (var gimmick in Gimmicks) gimmick.ResetPass();
        FindPaint();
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

    void Create(PieceModel piece)
    {
        _createdPieces.Add(piece);
        _hasPassActed = true;
    }

    void Fire(PieceModel piece)
    {
        ActivatePiece(piece, null, 0);
        _hasPassActed = true;
    }

    void FireTriggeredPieces()
    {
        foreach (var piece in Pieces)
        {
            // A chained piece can't fire. As it stays on the board, it would cause one pass after another.
            if (!piece.IsTriggered || piece.IsDeleteBlocked) continue;
            Fire(piece);
            if (piece is RemainingSkillPieceModel { Type: PieceType.CharaSkill, HasMoreSkills: true } skill)
                Create(skill.HandOver(RemainingSkillPieceModel.OfCharacter(skill.CharacterUniqId, skill.Cell, skill.Color)));
        }
    }

    /// <summary>Removes clovers that have reached an exit.</summary>
    void RemoveLeavingPieces()
    {
        foreach (var piece in _grid.Cells)
        {
            if (piece is not { IsOnRemoveCell: true } || IsWarpEntrance(piece.Cell)) continue;
            if (!piece.TryDelete(true)) continue;
            Pieces.Remove(piece);
            _hasPassActed = true;
        }
    }

    bool IsWarpEntrance(BoardCell cell)
    {
        foreach (var gimmick in Gimmicks)
            if (gimmick is WarpGimmickModel { WarpType: WarpType.In } && gimmick.X == cell.X && gimmick.Y == cell.Y) return true;
        return false;
    }

    /// <summary>
    /// Fires a skill piece that was combined with a spark, or with another one of the same
    /// courier: every piece of the courier's colour becomes its skill piece and fires. Chained ones stay as they are, and are only hit.
    /// </summary>
    void FireColorSkill()
    {
        if (Pieces.FirstOrDefault(piece => piece.Type == PieceType.FireCharaSkill) is not SkillPieceModel source) return;
        // Fire the source first. Otherwise one of the new skill pieces would set it off, and the two would wait for each other.
        Fire(source);
        var color = ColorOfCharacter(source.CharacterUniqId);
        var grid = Snapshot();
        foreach (var piece in grid.Cells)
        {
            if (piece is null || piece.Color != color) continue;
            var cell = piece.Cell;
            if (!piece.HasStatuses) Publish(new PutSkillPieceMessage(piece.Id, source.CharacterUniqId, true, []));
            if (PieceAt(cell) is not { } target) continue;
            _grid = Snapshot();
            ActivatePiece(target, source, 0);
            source.AddAffectedPiece(target);
            _hasPassActed = true;
        }
        _grid = Snapshot();
    }

    void FireSwappedPieces()
    {
        for (var i = 0; i < _swapCells.Count; i++)
        {
            if (_grid[_swapCells[i]] is not { } piece) continue;
            switch (piece.Type)
            {
                case PieceType.FireCharaSkill:
                    Fire(piece);
                    if (piece is SkillPieceModel { MainSkills.Count: > 1 } colorSkill) LeaveNextSkill(colorSkill);
                    break;
                case PieceType.CharaSkill:
                    Fire(piece);
                    if (piece is SkillPieceModel { Partner: { } partner } skill) LeavePartnerSkill(skill, partner);
                    break;
                case PieceType.Fire:
                    piece.SetTargetColors([_grid[_swapCells[^(i + 1)]]?.Color ?? PieceColor.None]);
                    Fire(piece);
                    break;
            }
        }
    }

    /// <summary>
    /// Creates a piece on the skill piece's cell that fires in the next pass. It has the skill piece's
    /// remaining skills, and the effect of the partner, which is the piece that it was swapped with.
    /// </summary>
    void LeavePartnerSkill(SkillPieceModel skill, PieceModel partner)
    {
        if (partner is SkillPieceModel otherSkill)
        {
            Create(skill.HandOver(RemainingSkillPieceModel.OfCharacter(otherSkill.CharacterUniqId, skill.Cell, partner.Color)));
            otherSkill.MarkHandedOver();
        }
        else if (partner.Type is PieceType.KickVertical or PieceType.KickHorizontal or PieceType.Punch)
        {
            var next = RemainingSkillPieceModel.OfSpecialPiece(partner, skill.Cell);
            if (skill.MainSkills.Count > 1) skill.HandOver(next);
            else skill.MarkHandedOver();
            Create(next);
        }
    }

    void LeaveNextSkill(SkillPieceModel skill)
    {
        skill.MarkHandedOver();
        Create(SecondSkillOf(skill));
    }

    static RemainingSkillPieceModel SecondSkillOf(SkillPieceModel skill)
    {
        var next = RemainingSkillPieceModel.OfCharacter(skill.CharacterUniqId, skill.Cell, skill.Color);
        next.DropFirstSkill();
        return next;
    }

    void FireCombinedPieces()
    {
        foreach (var piece in _grid.Cells)
            if (piece is not null && InGameConst.CombinedPieceTypes.Contains(piece.Type)) Fire(piece);
    }

    void FireMatch(MatchRecord match)
    {
        var (type, cell) = SpecialPieceOf(match);
        if (cell is not null) Create(CreatePiece(match.Pieces[0]!.Color, type, cell.Value, match.Pieces!));
        foreach (var piece in match.Pieces) Fire(piece!);
        SpreadPaintOverMatch(match);
    }

    /// <summary>
    /// Returns the special piece that a match makes, and its cell: one that the player
    /// has swapped if possible, else the crossing of two lines, else a random one.
    /// </summary>
    (PieceType Type, BoardCell? Cell) SpecialPieceOf(MatchRecord match)
    {
        var type = match.Shape switch
        {
            // A match along a column makes a kick along the row, and the other way round.
            MatchShape.KickVertical => PieceType.KickHorizontal,
            MatchShape.KickHorizontal => PieceType.KickVertical,
            MatchShape.Punch => PieceType.Punch,
            MatchShape.Fire => PieceType.Fire,
            _ => PieceType.None,
        };
        if (type == PieceType.None) return (type, null);

        // Leave out cells that stay occupied: a chained piece isn't removed, and a piece with the remaining skills can replace a skill piece.
        var leaving = match.Pieces.Where(piece => !piece!.HasStatuses && piece is not SkillPieceModel);
        var free = leaving.Select(piece => piece!.Cell).ToList();
        if (free.Count == 0) return (type, null);
        foreach (var cell in free)
            if (_swapCells.Contains(cell)) return (type, cell);
        if (type == PieceType.Punch)
        {
            var crossing = CrossingCell(match);
            if (free.Contains(crossing)) return (type, crossing);
        }
        return (type, free.GetAtRandom());
    }

    /// <summary>The corner or crossing of an L, T or plus.</summary>
    static BoardCell CrossingCell(MatchRecord match)
    {
        var longestColumn = match.Pieces.GroupBy(piece => piece!.Cell.X).MaxBy(column => column.Count())!;
        var longestRow = match.Pieces.GroupBy(piece => piece!.Cell.Y).MaxBy(row => row.Count())!;
        return new(longestColumn.Key, longestRow.Key);
    }

    void RemoveDestroyedLargePieces()
    {
        for (var i = LargePieces.Count - 1; i >= 0; i--)
            if (LargePieces[i].CanDelete) LargePieces.RemoveAt(i);
    }

    /// <summary>
    /// Hits a piece. The first hit of a pass sets off a special piece, which then hits its own targets, and
    /// so on, depth first. The delay is the piece's position in the wave in which views remove the pieces.
    /// </summary>
    void ActivatePiece(PieceModel piece, PieceModel? source, int delay)
    {
        piece.AddHit(source, delay);
        // A chained piece stays, and what it hit would wait for ever for it to go.
        if (piece.HitCount > 1 || !piece.IsSpecial || piece.IsDeleteBlocked) return;

        var type = piece.Type;
        var targets = piece.ComputeTargets(_grid);
        foreach (var target in targets) ReachByTrail(piece, type, target);

        var number = 0;
        foreach (var target in targets.OrderBy(target => target.Cell.Y).ThenBy(target => target.Cell.X))
        {
            ActivatePiece(target, piece, DelayOf(piece, type, target, delay, number++));
            ApplyEffectToPaint(piece);
        }
    }

    void ReachByTrail(PieceModel source, PieceType type, PieceModel target)
    {
        switch (type)
        {
            case PieceType.Fire or PieceType.FireFire:
                target.SetEffectSourceCell(source.Cell);
                break;
            case PieceType.FireKick when !target.HasStatuses:
                target.SetType(_random.Range(0, 2) == 1 ? PieceType.KickHorizontal : PieceType.KickVertical);
                target.SetEffectSourceCell(source.Cell);
                break;
            case PieceType.FirePunch when !target.HasStatuses:
                target.SetType(PieceType.Punch);
                target.SetEffectSourceCell(source.Cell);
                break;
        }
    }

    static int DelayOf(PieceModel piece, PieceType type, PieceModel target, int delay, int number)
    {
        var dx = Math.Abs(target.Cell.X - piece.Cell.X);
        var dy = Math.Abs(target.Cell.Y - piece.Cell.Y);
        return type switch
        {
            PieceType.KickVertical or PieceType.KickHorizontal or PieceType.KickKick or PieceType.CharaSkill =>
                delay + Math.Max(dx, dy) - 1,
            PieceType.Fire => delay + number,
            PieceType.PunchKick => dx < dy ? delay + dy + 8 : delay + dx + 1,
            // Two combined sparks clear the whole board column by column, from left to right.
            PieceType.FireFire => 2 * target.Cell.X,
            _ => delay,
        };
    }

    void RemoveHitPieces()
    {
        KeepChangedPieces();
        var bars = new BarMap(Gimmicks);
        foreach (var piece in _grid.Cells)
        {
            if (piece is null || !piece.TryDelete(false)) continue;
            var skill = piece as SkillPieceModel;
            if (skill is not null)
            {
                skill.AffectEnemies();
                // In the move bonus, apply it now and not when the view has removed the piece: the score must be the same if the player skips the bonus.
                if (IsMoveBonus && !skill.IsEffectCancelled) skill.ApplySubSkill();
                LeaveRemainingSkill(skill);
                TakeChangedPieces(skill);
            }

            HitNeighbours(piece, skill, bars);
            foreach (var gimmick in Gimmicks) gimmick.TryDelete(piece, false);
            Pieces.Remove(piece);
        }
    }

    /// <summary>Hits the pieces beside a removed one, and removes those whose strength is used up.</summary>
    void HitNeighbours(PieceModel piece, SkillPieceModel? skill, BarMap bars)
    {
        foreach (var offset in InGameConst.NeighbourOffsets)
        {
            var cell = piece.Cell + offset;
            if (!BoardConstants.IsInside(cell) || bars.HasBarBetween(piece.Cell, cell)) continue;
            if (_grid[cell] is not { IsEmpty: false } neighbour) continue;
            if (!neighbour.TakeNeighbourHit(piece) || !neighbour.TryDelete(false)) continue;
            Pieces.Remove(neighbour);
            PaintAt(cell)?.TryDelete(neighbour, false);
            skill?.AddAffectedPiece(neighbour);
        }
    }

    /// <summary>Makes sure that pieces which a skill changes don't count as removed: nothing under or beside them is hit.</summary>
    void KeepChangedPieces()
    {
        foreach (var piece in _grid.Cells)
            if (piece is SkillPieceModel { ChangesPieces: true, IsEffectCancelled: false, HitCount: > 0, CanDelete: true } skill)
                foreach (var (old, _) in skill.ChangeMap)
                    if (old != skill) old.TryDelete(true);
    }

    /// <summary>A courier with a second skill goes on with it in the next pass.</summary>
    void LeaveRemainingSkill(SkillPieceModel skill)
    {
        if (skill is RemainingSkillPieceModel || skill.Type != PieceType.CharaSkill || skill.MainSkills.Count < 2 || skill.IsHandedOver)
            return;
        Pieces.Add(SecondSkillOf(skill));
    }

    /// <summary>Replaces the pieces that a skill changes. The new ones stay hidden until the skill's animation shows them.</summary>
    void TakeChangedPieces(SkillPieceModel skill)
    {
        // If another piece has taken over the skill, ChangeMap is out of date: it was filled when the player was shown the skill's range.
        if (!skill.ChangesPieces || skill.IsEffectCancelled) return;
        foreach (var (old, changed) in skill.ChangeMap)
        {
            // The skill's own piece has fired, and counts as removed.
            if (old != skill) old.TryDelete(true);
            Pieces.Remove(old);
            if (PieceAt(changed.Cell) is not null) continue;
            changed.SetAppearDelay(LongestSkillSeconds);
            Pieces.Add(changed);
        }
    }
}
