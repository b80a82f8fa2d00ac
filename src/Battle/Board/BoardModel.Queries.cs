using Shared.Extension;

namespace Ostra.InGame;

/// <summary>This part: answers questions about the board and the stage.</summary>
public sealed partial class BoardModel
{
    /// <summary>Returns the pieces by cell, without those that are leaving through a warp or a rail.</summary>
    public BoardGrid Snapshot() => new(Pieces);

    public PieceModel? PieceAt(BoardCell cell) => Pieces.At(cell);

    public List<MatchRecord> FindAllMatches(BoardGrid grid, bool stopAtFirst = false) => MatchFinder.FindMatches(new(Gimmicks), grid, stopAtFirst);

    /// <inheritdoc cref="SwapRules.EvaluateSwap"/>
    public List<MatchRecord> EvaluateSwap(BoardCell from, BoardCell to, BoardGrid grid, bool simulate, bool stopAtFirst) =>
        SwapRules.EvaluateSwap(from, to, grid, new(Gimmicks), simulate, stopAtFirst);

    /// <inheritdoc cref="SwapRules.TryCombine"/>
    public static bool TryCombine(PieceModel? first, PieceModel? second, bool simulate) => SwapRules.TryCombine(first, second, simulate);

    /// <summary>Whether swapping two cells is a move that counts.</summary>
    public bool IsMatchingSwap(BoardCell from, BoardCell to, BoardGrid grid) => new MoveSearch(grid, new(Gimmicks)).IsMatching(from, to);

    /// <summary>Returns the first piece that can be moved to make a match; null if the board is stuck.</summary>
    public PieceModel? FindMovablePiece(BoardGrid grid) => new MoveSearch(grid, new(Gimmicks)).FindMoves().FirstOrDefault().Piece;

    /// <summary>Returns the move that the hint shows; null if the board is stuck.</summary>
    public MatchRecord? FindSuggestedMove()
    {
        var isFirstLesson = _isTutorialPlay && Setup.StageId == FirstTutorialStageId;
        return MoveSuggestion.Find(Snapshot(), new(Gimmicks), Targets, isFirstLesson);
    }

    /// <summary>Picks movable pieces in random order, at most <paramref name="count"/> (all if negative). Sparks and skill pieces fit any colour.</summary>
    public List<PieceModel> PickPieces(int count, IReadOnlyList<PieceColor> colors, PieceTypeSet types, bool withoutStatuses)
    {
        var picked = new List<PieceModel>();
        if (count == 0) return picked;
        var grid = Snapshot();
        var cells = new List<BoardCell>(BoardConstants.Columns * BoardConstants.Rows);
        for (var x = 0; x < BoardConstants.Columns; x++)
            for (var y = 0; y < BoardConstants.Rows; y++) cells.Add(new(x, y));

        foreach (var cell in cells.Shuffle())
        {
            if (grid[cell] is not { CanMove: true } piece || !types.Contains(piece.Type)) continue;
            if (withoutStatuses && piece.HasStatuses) continue;
            if (piece.Type is not (PieceType.Fire or PieceType.CharaSkill) && !colors.Contains(piece.Color)) continue;
            picked.Add(piece);
            if (picked.Count == count) break;
        }
        return picked;
    }

    /// <summary>Picks plain pieces without a chain, in random order and of any colour, at most <paramref name="count"/>.</summary>
    public List<PieceModel> PickPlainPieces(int count) => PickPieces(count, InGameConst.PieceColors, [PieceType.Normal], withoutStatuses: true);

    public List<PieceModel> PickPiecesByType(int count, PieceTypeSet types) => PickInOrder(count, piece => types.Contains(piece.Type));

    public List<PieceModel> PickPiecesByStatus(int count, PieceStatusType status) =>
        PickInOrder(count, piece => piece.HasStatuses && piece.Statuses.Any(held => held.Type == status));

    List<PieceModel> PickInOrder(int count, Func<PieceModel, bool> isWanted)
    {
        var picked = new List<PieceModel>();
        if (count == 0) return picked;
        foreach (var piece in Snapshot().Cells)
        {
            if (piece is null || !isWanted(piece)) continue;
            picked.Add(piece);
            if (picked.Count == count) break;
        }
        return picked;
    }

    public int RemainingTargetCount(PieceType type) => Targets.RemainingCount(type);

    /// <summary>Whether the player is offered a booster this time. Each call draws again.</summary>
    public bool HasBoosterChance() => StageMasterAPI.RollBoosterChance(StageRecord);

    /// <summary>The event's own sounds and effects; null if it has none, or if there is no event.</summary>
    public EditionBaseEntity? CurrentEventMaster =>
        field ??= LimitedEditionAPI.GetCurrentEditionOf(Setup.StageType, StageKind.Of(Setup.StageType).LimitedEditionId(Setup.Key));
}
