namespace Ostra.InGame;

/// <summary>The end of a pass: removes everything that was hit, with its effects on what lies beside and below.</summary>
sealed class PieceRemoval(BoardGrid grid, PaintSpread paint, ObservableList<PieceModel> pieces, ObservableList<IGimmickModel> gimmicks)
{
    /// <summary>Upper limit for the animation of a skill, including its cut-in or that of the skill which has set it off.</summary>
    const float LongestSkillSeconds = 3.5f;

    public void RemoveHitPieces(bool isMoveBonus)
    {
        KeepChangedPieces();
        var bars = new BarMap(gimmicks);
        foreach (var piece in grid.Cells)
        {
            if (piece is null || !piece.TryDelete(false)) continue;
            var skill = piece as SkillPieceModel;
            if (skill is not null) FinishSkill(skill, isMoveBonus);

            HitNeighbours(piece, skill, bars);
            foreach (var gimmick in gimmicks) gimmick.TryDelete(piece, false);
            pieces.Remove(piece);
        }
    }

    /// <summary>Makes sure that pieces which a skill changes don't count as removed: nothing under or beside them is hit.</summary>
    void KeepChangedPieces()
    {
        foreach (var piece in grid.Cells)
            if (piece is SkillPieceModel { ChangesPieces: true, IsEffectCancelled: false, HitCount: > 0, CanDelete: true } skill)
                foreach (var (old, _) in skill.ChangeMap)
                    if (old != skill) old.TryDelete(true);
    }

    void FinishSkill(SkillPieceModel skill, bool isMoveBonus)
    {
        skill.AffectEnemies();
        // In the move bonus, apply it now and not when the view has removed the piece: the score must be the same if the player skips the bonus.
        if (isMoveBonus && !skill.IsEffectCancelled) skill.ApplySubSkill();
        if (SkillHandover.AfterRemoval(skill) is { } next) pieces.Add(next);
        TakeChangedPieces(skill);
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
            pieces.Remove(old);
            if (pieces.At(changed.Cell) is not null) continue;
            changed.SetAppearDelay(LongestSkillSeconds);
            pieces.Add(changed);
        }
    }

    /// <summary>Hits the pieces beside a removed one, and removes those whose strength is used up.</summary>
    void HitNeighbours(PieceModel piece, SkillPieceModel? skill, BarMap bars)
    {
        foreach (var offset in InGameConst.NeighbourOffsets)
        {
            var cell = piece.Cell + offset;
            if (!BoardConstants.IsInside(cell) || bars.HasBarBetween(piece.Cell, cell)) continue;
            if (grid[cell] is not { IsEmpty: false } neighbour) continue;
            if (!neighbour.TakeNeighbourHit(piece) || !neighbour.TryDelete(false)) continue;
            pieces.Remove(neighbour);
            paint.At(cell)?.TryDelete(neighbour, false);
            skill?.AddAffectedPiece(neighbour);
        }
    }
}
