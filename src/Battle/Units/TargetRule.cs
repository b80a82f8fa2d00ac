/*
 * Decides whether a piece, a large piece, a gimmick or a piece status counts towards a stage
 * target. The overload follows from the kind of object. Both piece overloads first turn down
 * targets that want a gimmick or a status, then compare traps by trap colour, and leave the rest
 * to the private Matches.
 */
namespace Ostra.InGame;

/// <summary>What counts for a target of a normal enemy.</summary>
static class TargetRule
{
    /// <summary>
    /// The guard must stay the first arm, as arms are tried in order.
    /// </summary>
    public static bool Matches(StageTargetModel target, PieceModel piece) => target.Type switch
    {
        _ when !WantsPiece(target) => false,
        PieceType.TrapWoodenBox => piece is WoodenBoxPieceModel box && box.TrapColor == target.Color,
        PieceType.TrapDrum => piece is DrumPieceModel drum && drum.TrapColor == target.Color,
        _ => Matches(target, piece.Color, piece.Type),
    };

    public static bool Matches(StageTargetModel target, ILargePieceModel piece) => target.Type switch
    {
        _ when !WantsPiece(target) => false,
        PieceType.TrapLargeDrum => piece is LargeDrumPieceModel drum && drum.TrapColor == target.Color,
        _ => Matches(target, piece.Color, piece.Type),
    };

    /// <summary>
    /// The pattern after "is" covers both types, so the equality applies to Paint too. Colour plays
    /// no part.
    /// </summary>
    public static bool Matches(StageTargetModel target, IGimmickModel gimmick) =>
        target.GimmickType == gimmick.Type && gimmick.Type is GimmickType.Plate or GimmickType.Paint;

    public static bool Matches(StageTargetModel target, IPieceStatusModel status) =>
        target.PieceStatusType == PieceStatusType.Chain && status.Type == PieceStatusType.Chain;

    static bool WantsPiece(StageTargetModel target) =>
        target.GimmickType == GimmickType.None && target.PieceStatusType == PieceStatusType.None;

    /// <summary>
    /// Combined pieces count for either part: PunchKick serves kick and punch targets. The
    /// direction of a kick is ignored, and so is colour in the last two arms.
    /// </summary>
    static bool Matches(StageTargetModel target, PieceColor color, PieceType type) => target.Type switch
    {
        // A colour is collected by whatever has it, special pieces too.
        PieceType.Normal => color == target.Color,
        PieceType.KickVertical or PieceType.KickHorizontal =>
            HasColor(target, color) && type is PieceType.KickVertical or PieceType.KickHorizontal or PieceType.PunchKick or PieceType.KickKick,
        PieceType.Punch =>
            HasColor(target, color)
            && type is PieceType.Punch or PieceType.PunchKick or PieceType.PunchPunchVertical or PieceType.PunchPunchHorizontal,
        PieceType.Fire => InGameConst.FirePieceTypes.Contains(type),
        var wanted => type == wanted,
    };

    /// <summary>
    /// A target without a colour accepts any.
    /// </summary>
    static bool HasColor(StageTargetModel target, PieceColor color) => target.Color == PieceColor.None || target.Color == color;
}
