namespace Ostra.InGame;

/// <summary>
/// A drum or a crate. If it has a colour, it is only damaged by pieces of that colour, pieces without a colour (such as sparks), kicks and punches.
/// A kick of another colour damages a drum only if it reaches the drum's cell, not if it is removed beside it.
/// </summary>
public abstract class ColoredTrapPieceModel(PieceType type, BoardCell cell, int strength, PieceColor color, bool playSpawn)
    : TrapPieceModel(type, cell, strength, playSpawn), IStrengthPieceModel
{
    /// <summary>The colour of the pieces that damage the trap; None for a plain one.</summary>
    public PieceColor TrapColor => color;

    protected override bool CanBeDamagedBy(IPieceModel source, bool fromNeighbour) =>
        CurrentStrength > 0 && CanColorDamage(TrapColor, source, fromNeighbour);

    internal static bool CanColorDamage(PieceColor trapColor, IPieceModel source, bool fromNeighbour)
    {
        var isOtherColor = trapColor != PieceColor.None && source.Color != PieceColor.None && source.Color != trapColor;
        if (isOtherColor && !IsKickOrPunch(source)) return false;
        return source is SkillPieceModel ? !fromNeighbour : !WasTriggered(source);
    }
}
