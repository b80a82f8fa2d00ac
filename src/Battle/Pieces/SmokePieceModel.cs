/*
 * Models a trap that can grow from strength 1 to 2 through Thicken and loses strength through the
 * base class's damage; SetStrength is emptied, so calls to it change nothing.
 */
namespace Ostra.InGame;

/// <summary>Smoke spreads and thickens in every turn in which none of it is hit.</summary>
public sealed class SmokePieceModel(BoardCell cell, int strength, bool playSpawn)
    : TrapPieceModel(PieceType.TrapSmoke, cell, strength, playSpawn)
{
    const int MaxStrength = 2;

    protected override bool CanBeDamagedBy(IPieceModel source, bool fromNeighbour) => CurrentStrength > 0 && !WasTriggered(source);

    public override bool CanThicken => CurrentStrength is >= 1 and < MaxStrength;

    /// <summary>
    /// At 1, Strengthen raises the real and the shown strength to 2; at 2, nothing changes.
    /// </summary>
    public override bool Thicken()
    {
        if (CurrentStrength >= MaxStrength) return false;
        Strengthen();
        return true;
    }

    public override void SetStrength(int strength) { }

    public override PieceModel CreateCopy(BoardCell generatePosition) =>
        WithStatuses(new SmokePieceModel(Cell, CurrentStrength, playSpawn: false));
}
