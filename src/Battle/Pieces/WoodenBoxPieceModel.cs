namespace Ostra.InGame;

/// <summary>A crate falls and can be swapped like a piece.</summary>
public sealed class WoodenBoxPieceModel(BoardCell cell, int strength, PieceColor color, bool playSpawn)
    : ColoredTrapPieceModel(PieceType.TrapWoodenBox, cell, strength, color, playSpawn)
{
    public override bool CanMove => !IsMoveBlocked;

    public override PieceModel CreateCopy(BoardCell generatePosition) =>
        WithStatuses(new WoodenBoxPieceModel(Cell, CurrentStrength, TrapColor, playSpawn: false));
}
