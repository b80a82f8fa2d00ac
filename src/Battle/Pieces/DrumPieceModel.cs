namespace Ostra.InGame;

public sealed class DrumPieceModel(BoardCell cell, int strength, PieceColor color, bool playSpawn)
    : ColoredTrapPieceModel(PieceType.TrapDrum, cell, strength, color, playSpawn)
{
    public override bool TakeNeighbourHit(PieceModel neighbour) =>
        !IsKickOfOtherColor(TrapColor, neighbour) && base.TakeNeighbourHit(neighbour);

    /// <summary>Whether a piece removed beside a coloured drum is a kick of another colour. Like a plain piece, it then does no damage.</summary>
    internal static bool IsKickOfOtherColor(PieceColor trapColor, PieceModel neighbour) =>
        trapColor != PieceColor.None && neighbour.Color != trapColor && InGameConst.KickPieceTypes.Contains(neighbour.Type);

    public override PieceModel CreateCopy(BoardCell generatePosition) =>
        WithStatuses(new DrumPieceModel(Cell, CurrentViewStrength.CurrentValue, TrapColor, playSpawn: false));
}
