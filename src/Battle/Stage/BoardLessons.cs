namespace Ostra.InGame;

/// <summary>
/// What the roads teach one after the other lies on other boards, too: whoever meets it there first has it explained there.
/// </summary>
public static class BoardLessons
{
    /// <summary>With the number of the lesson.</summary>
    static readonly (int Id, Func<StageSetup, bool> IsNeeded)[] All =
    [
        (5, board => Has(board, piece => piece is WoodenBoxPieceModel { TrapColor: PieceColor.None })),
        (7, board => Has(board, piece => piece.HasStatuses)),
        (8, board => Has(board, piece => piece.Type == PieceType.TrapLargeDrumCell
            || piece is ColoredTrapPieceModel { Type: PieceType.TrapDrum, TrapColor: PieceColor.None })),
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

    static bool Has(StageSetup board, Func<PieceModel, bool> isMeant) => board.Pieces.Any(isMeant);
    static bool Has(StageSetup board, GimmickType type) => board.Gimmicks.Any(gimmick => gimmick.Type == type);

    /// <returns>The numbers of what explains this board.</returns>
    public static HashSet<int> Of(StageSetup board) => [.. All.Where(lesson => lesson.IsNeeded(board)).Select(lesson => lesson.Id)];
}
