namespace Ostra.InGame;

/// <summary>Which pieces can be swapped, and what a swap makes. A swap counts if it makes a line, or if the two pieces need none.</summary>
public static class SwapRules
{
    public static bool CanSwap(BoardCell from, BoardCell to, BoardGrid grid, BarMap bars)
    {
        if (!BoardConstants.IsInside(to) || grid[from] is { CanMove: false } || grid[to] is { CanMove: false }) return false;
        // A spark takes its colour from the piece it is swapped with.
        if (grid[from] is { Type: PieceType.Fire } && grid[to] is null) return false;
        return !bars.HasBarBetween(from, to);
    }

    /// <summary>
    /// Returns the matches that swapping two cells would make. Unless <paramref name="simulate"/>, two
    /// special pieces also turn into their combination, and a spark gets the colour that it will remove.
    /// </summary>
    public static List<MatchRecord> EvaluateSwap(BoardCell from, BoardCell to, BoardGrid grid, BarMap bars, bool simulate, bool stopAtFirst)
    {
        if (!CanSwap(from, to, grid, bars)) return [];
        if (FireSwap(grid[from], grid[to], simulate) is { } fired) return [fired];
        grid.Swap(from, to);
        var matches = MatchFinder.FindMatches(bars, grid, stopAtFirst);
        grid.Swap(from, to);
        return matches;
    }

    /// <summary>
    /// Returns a match for a swap that needs no line: of a skill piece, of a spark with
    /// a coloured piece, or of two special pieces that combine. Otherwise returns null.
    /// </summary>
    public static MatchRecord? FireSwap(PieceModel? moved, PieceModel? other, bool simulate)
    {
        var isCombined = TryCombine(moved, other, simulate);
        if (IsFire(moved) && IsEmptyOrColored(other))
        {
            var color = moved!.Color != PieceColor.None ? moved.Color : other?.Color ?? PieceColor.None;
            if (!simulate && color != PieceColor.None) AimAt(color);
            return new(MatchShape.None, [moved, other]);
        }
        if (IsFire(other) && IsEmptyOrColored(moved))
        {
            if (!simulate && moved is not null) AimAt(moved.Color);
            return new(MatchShape.None, [moved, other]);
        }
        var needsNoLine = isCombined || IsSkill(moved) || IsSkill(other);
        return needsNoLine ? new(MatchShape.None, [moved, other]) : null;

        static bool IsFire(PieceModel? piece) => piece is not null && InGameConst.FirePieceTypes.Contains(piece.Type);
        static bool IsSkill(PieceModel? piece) => piece is not null && InGameConst.CharaSkillPieceTypes.Contains(piece.Type);
        static bool IsEmptyOrColored(PieceModel? piece) => piece is null or { Color: not PieceColor.None };

        void AimAt(PieceColor color)
        {
            PieceColor[] colors = [color];
            moved?.SetTargetColors(colors);
            other?.SetTargetColors(colors);
        }
    }

    /// <summary>
    /// Whether two special pieces combine into a stronger one. Unless <paramref name="simulate"/>, one of them
    /// becomes it (a skill piece if there is one, else the moved piece), and the other goes without effect.
    /// </summary>
    public static bool TryCombine(PieceModel? first, PieceModel? second, bool simulate)
    {
        if (first is null || second is null) return false;
        if (InGameConst.CombinationOf(first.Type, second.Type) is not { } combined) return false;
        if (simulate) return true;

        var isSameColumn = first.Cell.X == second.Cell.X;
        if (combined == PieceType.PunchPunchHorizontal && !isSameColumn) combined = PieceType.PunchPunchVertical;
        var isOnlySecondSkill = second is SkillPieceModel && first is not SkillPieceModel;
        var (stays, goes) = isOnlySecondSkill ? (second, first) : (first, second);
        goes.Trigger(false);
        if (stays is SkillPieceModel skill)
        {
            // Two skill pieces of the same courier fire from every piece of its colour.
            var isSameCharacter = goes is SkillPieceModel other && other.CharacterUniqId == skill.CharacterUniqId;
            skill.SetPartner(goes, isSameColumn, mergeSkills: !isSameCharacter);
            if (isSameCharacter) combined = PieceType.FireCharaSkill;
        }
        stays.SetType(combined);
        return true;
    }
}
