namespace Ostra.InGame;

/// <summary>Chooses the move that the hint shows.</summary>
public static class MoveSuggestion
{
    /// <summary>The shapes that are worth more than a line of three, the best first. A kick is worth the same either way.</summary>
    static readonly MatchShape[][] ShapesByWorth =
        [[MatchShape.None], [MatchShape.Fire], [MatchShape.Punch], [MatchShape.KickVertical, MatchShape.KickHorizontal]];

    /// <summary>
    /// Returns the move worth most: with a skill piece, then with other special pieces, then one that makes
    /// a special piece, then a line in a colour that an enemy wants. Returns null if there is no move.
    /// </summary>
    /// <param name="isFirstLesson">Whether to take the first line in a colour that an enemy wants, whatever else there is.</param>
    public static MatchRecord? Find(BoardGrid grid, BarMap bars, ObservableList<StageTargetModel> targets, bool isFirstLesson)
    {
        var candidates = FindCandidates(grid, bars);
        if (candidates.Count == 0) return null;
        // In a lesson, the player can only touch the highlighted pieces, so suggest the largest match that consists of these.
        var highlighted = candidates.Where(match => match.Pieces.All(piece => piece is { IsFocused.CurrentValue: true }));
        if (highlighted.MaxBy(match => match.Pieces.Count) is { } largest) return largest;
        if (isFirstLesson) return TargetColorFirst(candidates, targets);

        var bestSkillSwap = candidates.MaxBy(RankOfSkillSwap)!;
        if (RankOfSkillSwap(bestSkillSwap) > 0) return bestSkillSwap;
        foreach (var shapes in ShapesByWorth)
            if (candidates.Find(match => shapes.Contains(match.Shape)) is { } best) return best;
        return TargetColorFirst(candidates, targets);
    }

    static List<MatchRecord> FindCandidates(BoardGrid grid, BarMap bars)
    {
        var candidates = new List<MatchRecord>();
        foreach (var (piece, target) in new MoveSearch(grid, bars).FindMoves())
            foreach (var match in SwapRules.EvaluateSwap(piece.Cell, target, grid, bars, simulate: true, stopAtFirst: false))
            {
                match.Swap = (piece.Cell, target);
                candidates.Add(match);
            }
        return candidates;
    }

    static MatchRecord TargetColorFirst(List<MatchRecord> candidates, ObservableList<StageTargetModel> targets) =>
        candidates.Find(match => HasTargetColor(match, targets)) ?? candidates[0];

    static bool HasTargetColor(MatchRecord match, ObservableList<StageTargetModel> targets)
    {
        if (match.Pieces is not [{ } first, ..]) return false;
        foreach (var target in targets)
            if (target.Remaining.CurrentValue > 0 && target.Color == first.Color) return true;
        return false;
    }

    /// <summary>How good a swap with a skill piece is, 0 for every other move.</summary>
    static int RankOfSkillSwap(MatchRecord match)
    {
        if (match is not { Shape: MatchShape.None, Pieces: [var a, var b] }) return 0;
        if (a?.Type != PieceType.CharaSkill && b?.Type != PieceType.CharaSkill) return 0;
        if (a is SkillPieceModel first && b is SkillPieceModel second) return first.CharacterUniqId == second.CharacterUniqId ? 5 : 4;
        var other = a?.Type == PieceType.CharaSkill ? b : a;
        return other?.Type switch
        {
            PieceType.Fire => 3,
            PieceType.KickVertical or PieceType.KickHorizontal or PieceType.Punch => 2,
            _ => 1,
        };
    }
}
