namespace Ostra.InGame;

/// <summary>Only effects that reach its own cell damage a cone. They do so even through a chain, but the cone stays until that is broken.</summary>
public sealed class ConePieceModel(BoardCell cell, int strength) : TrapPieceModel(PieceType.TrapCone, cell, strength, playSpawn: true), IStrengthPieceModel
{
    protected override bool IsProtectedByChain => false;

    protected override bool CanBeDamagedBy(IPieceModel source, bool fromNeighbour) => CurrentStrength > 0 && !WasTriggered(source);

    protected override void JoinTargetsOfFire(IPieceModel source) { }

    public override bool TakeNeighbourHit(PieceModel neighbour) => false;

    public override PieceModel CreateCopy(BoardCell generatePosition) => WithStatuses(new ConePieceModel(generatePosition, 1));
}
