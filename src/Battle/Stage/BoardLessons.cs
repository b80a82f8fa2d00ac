namespace Ostra.InGame;

/// <summary>
/// Finds the lessons that explain a board. The roads introduce obstacles and gimmicks one after another, but the player may first meet them on another board.
/// </summary>
public static class BoardLessons
{
    /// <summary>The id of each lesson, and whether a board needs it.</summary>
    static readonly (int Id, Func<StageSetup, bool> IsNeeded)[] All =
    [
        (5, board => Has(board, piece => piece is WoodenBoxPieceModel { TrapColor: PieceColor.None })),
        (7, board => Has(board, piece => piece.HasStatuses)),
        (8, board => Has(board, IsPlainDrum)),
        (11, board => Has(board, GimmickType.Plate)),
        (12, board => Has(board, piece => piece.Type == PieceType.TrapCone)),
        (14, board => Has(board, piece => piece is ColoredTrapPieceModel { TrapColor: not PieceColor.None })),
        (15, board => Has(board, piece => piece.Type == PieceType.TrapSmoke)),
        (16, board => Has(board, GimmickType.Pipe)),
        (21, board => Has(board, GimmickType.FallPieceRemove)),
        (22, board => Has(board, GimmickType.SteelFrame)),
        (23, board => Has(board, GimmickType.Warp)),
        (25, board => Has(board, GimmickType.Rail)),
        (27, board => Has(board, GimmickType.Paint)),
        (31, board => Has(board, piece => piece.Type == PieceType.TrapTaiyakiMaker)),
    ];

    static bool IsPlainDrum(PieceModel piece) => piece.Type == PieceType.TrapLargeDrumCell
        || piece is ColoredTrapPieceModel { Type: PieceType.TrapDrum, TrapColor: PieceColor.None };

    static bool Has(StageSetup board, Func<PieceModel, bool> isMeant) => board.Pieces.Any(isMeant);
    static bool Has(StageSetup board, GimmickType type) => board.Gimmicks.Any(gimmick => gimmick.Type == type);

    /// <returns>The ids of the lessons that explain this board.</returns>
    public static HashSet<int> Of(StageSetup board) => [.. All.Where(lesson => lesson.IsNeeded(board)).Select(lesson => lesson.Id)];
}
