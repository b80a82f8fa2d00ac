namespace Ostra.InGame;

/// <summary>This part: which matches there are, what a swap would make, and which move to hint at.</summary>
public sealed partial class BoardModel
{
    /// <summary>If matches that make special pieces share a piece, the shape that comes first here wins.</summary>
    static readonly MatchShape[] MatchShapeOrder =
        [MatchShape.Fire, MatchShape.Punch, MatchShape.KickHorizontal, MatchShape.KickVertical, MatchShape.Horizontal, MatchShape.Vertical];

    readonly HorizontalMatchFinder _rowFinder = new();
    readonly VerticalMatchFinder _columnFinder = new();

    public List<MatchRecord> FindAllMatches(BoardGrid grid, bool stopAtFirst = false) => FindAllMatches(grid, new(Gimmicks), stopAtFirst);

    List<MatchRecord> FindAllMatches(BoardGrid grid, BarMap bars, bool stopAtFirst)
    {
        var rows = _rowFinder.FindMatches(bars, grid, stopAtFirst);
        if (stopAtFirst && rows.Count > 0) return rows;
        var columns = _columnFinder.FindMatches(bars, grid, stopAtFirst);
        if (rows.Count + columns.Count <= 1) return rows.Count > 0 ? rows : columns;
        return ChooseMatches([.. rows, .. columns, .. CrossMatchFinder.FindMatches(rows, columns)]);
    }

    /// <summary>
    /// Drops a match that would make a special piece out of pieces that another one already uses. Lines of three are all kept, as they only remove pieces.
    /// </summary>
    static List<MatchRecord> ChooseMatches(List<MatchRecord> found)
    {
        var chosen = new List<MatchRecord>(found.Count);
        foreach (var shape in MatchShapeOrder)
        {
            var isLineOfThree = shape is MatchShape.Horizontal or MatchShape.Vertical;
            foreach (var match in found)
                if (match.Shape == shape && (isLineOfThree || !SharesPiece(match, chosen))) chosen.Add(match);
        }
        return chosen;
    }

    static bool SharesPiece(MatchRecord match, List<MatchRecord> others)
    {
        foreach (var piece in match.Pieces)
            foreach (var other in others)
                if (other.Contains(piece!)) return true;
        return false;
    }

    /// <summary>
    /// Returns the matches that swapping two cells would make. Unless <paramref name="simulate"/>, two
    /// special pieces also turn into their combination, and a spark gets the colour that it will remove.
    /// </summary>
    public List<MatchRecord> EvaluateSwap(BoardCell from, BoardCell to, BoardGrid grid, bool simulate, bool stopAtFirst) =>
        EvaluateSwap(from, to, grid, new(Gimmicks), simulate, stopAtFirst);

    List<MatchRecord> EvaluateSwap(BoardCell from, BoardCell to, BoardGrid grid, BarMap bars, bool simulate, bool stopAtFirst)
    {
        if (!CanSwap(from, to, grid, bars)) return [];
        if (FireSwap(grid[from], grid[to], simulate) is { } fired) return [fired];
        grid.Swap(from, to);
        var matches = FindAllMatches(grid, bars, stopAtFirst);
        grid.Swap(from, to);
        return matches;
    }

    static bool CanSwap(BoardCell from, BoardCell to, BoardGrid grid, BarMap bars)
    {
        if (!BoardConstants.IsInside(to) || grid[from] is { CanMove: false } || grid[to] is { CanMove: false }) return false;
        // A spark takes its colour from the piece it is swapped with.
        if (grid[from] is { Type: PieceType.Fire } && grid[to] is null) return false;
        return !bars.HasBarBetween(from, to);
    }

    /// <summary>
    /// Returns a match for a swap that needs no line: of a skill piece, of a spark with
    /// a coloured piece, or of two special pieces that combine. Otherwise returns null.
    /// </summary>
    MatchRecord? FireSwap(PieceModel? moved, PieceModel? other, bool simulate)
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

    /// <summary>Whether swapping two cells is a move that counts.</summary>
    public bool IsMatchingSwap(BoardCell from, BoardCell to, BoardGrid grid) => new MoveSearch(this, grid).IsMatching(from, to);

    /// <summary>Returns the first piece that can be moved to make a match; null if the board is stuck.</summary>
    public PieceModel? FindMovablePiece(BoardGrid grid) => new MoveSearch(this, grid).FindMoves().FirstOrDefault().Piece;

    /// <summary>
    /// Returns the move worth most: with a skill piece, then with other special pieces, then one that makes
    /// a special piece, then a line in a colour that an enemy wants. Returns null if there is no move.
    /// </summary>
    public MatchRecord? FindSuggestedMove()
    {
        var grid = Snapshot();
        var search = new MoveSearch(this, grid);
        var candidates = new List<MatchRecord>();
        foreach (var (piece, target) in search.FindMoves())
            foreach (var match in EvaluateSwap(piece.Cell, target, grid, search.Bars, simulate: true, stopAtFirst: false))
            {
                match.Swap = (piece.Cell, target);
                candidates.Add(match);
            }

        if (candidates.Count == 0) return null;
        // In a lesson, the player can only touch the highlighted pieces, so suggest the largest match that consists of these.
        var highlighted = candidates.Where(match => match.Pieces.All(piece => piece is { IsFocused.CurrentValue: true }));
        if (highlighted.MaxBy(match => match.Pieces.Count) is { } largest) return largest;
        if (_isTutorialPlay && Setup.StageId == FirstTutorialStageId) return TargetColorFirst(candidates);

        var bestSkillSwap = candidates.MaxBy(RankOfSkillSwap)!;
        if (RankOfSkillSwap(bestSkillSwap) > 0) return bestSkillSwap;
        return candidates.Find(match => match.Shape == MatchShape.None)
            ?? candidates.Find(match => match.Shape == MatchShape.Fire)
            ?? candidates.Find(match => match.Shape == MatchShape.Punch)
            ?? candidates.Find(match => match.Shape is MatchShape.KickVertical or MatchShape.KickHorizontal)
            ?? TargetColorFirst(candidates);
    }

    MatchRecord TargetColorFirst(List<MatchRecord> candidates) => candidates.Find(HasTargetColor) ?? candidates[0];

    bool HasTargetColor(MatchRecord match)
    {
        if (match.Pieces is not [{ } first, ..]) return false;
        foreach (var target in Targets)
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

    /// <summary>
    /// Tries all swaps on a board. If it has no matches yet, a new one must contain one of the
    /// two swapped cells, so for most swaps it is enough to check the lines through these.
    /// </summary>
    readonly struct MoveSearch(BoardModel board, BoardGrid grid)
    {
        readonly bool _hasMatch = board.FindAllMatches(grid, stopAtFirst: true).Count > 0;

        public BarMap Bars { get; } = new(board.Gimmicks);

        /// <summary>Every piece with each cell that it can be moved to for a match.</summary>
        public IEnumerable<(PieceModel Piece, BoardCell Target)> FindMoves()
        {
            for (var i = 0; i < grid.Cells.Length; i++)
            {
                if (grid.Cells[i] is not { CanMove: true } piece) continue;
                foreach (var offset in InGameConst.NeighbourOffsets)
                    if (IsMatching(piece.Cell, piece.Cell + offset)) yield return (piece, piece.Cell + offset);
            }
        }

        public bool IsMatching(BoardCell from, BoardCell to)
        {
            if (!CanSwap(from, to, grid, Bars)) return false;
            if (board.FireSwap(grid[from], grid[to], simulate: true) is not null || _hasMatch) return true;
            if (grid[from]?.Color == grid[to]?.Color) return false;
            grid.Swap(from, to);
            var isMatching = HasMatchThrough(from) || HasMatchThrough(to);
            grid.Swap(from, to);
            return isMatching;
        }

        bool HasMatchThrough(BoardCell cell) =>
            board._rowFinder.HasMatchOnLineOf(cell, Bars, grid) || board._columnFinder.HasMatchOnLineOf(cell, Bars, grid);
    }
}
