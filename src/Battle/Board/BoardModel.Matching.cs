namespace Ostra.InGame;

/// <summary>This part: answers which matches and which moves there are.</summary>
public sealed partial class BoardModel
{
    public List<MatchRecord> FindAllMatches(BoardGrid grid, bool stopAtFirst = false) => MatchFinder.FindMatches(new(Gimmicks), grid, stopAtFirst);

    /// <inheritdoc cref="SwapRules.EvaluateSwap"/>
    public List<MatchRecord> EvaluateSwap(BoardCell from, BoardCell to, BoardGrid grid, bool simulate, bool stopAtFirst) =>
        SwapRules.EvaluateSwap(from, to, grid, new(Gimmicks), simulate, stopAtFirst);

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
}
