namespace Ostra.InGame;

/// <summary>The waffle iron makes one waffle in each pass that hits it, while the stage still asks for waffles. It never leaves.</summary>
public sealed class TaiyakiMakerPieceModel(BoardCell cell, int strength, bool playSpawn)
    : TrapPieceModel(PieceType.TrapTaiyakiMaker, cell, strength, playSpawn)
{
    static bool IsWanted => BoardModel.Instance.RemainingTargetCount(PieceType.TrapTaiyakiMaker) > 0;

    public override bool CanDelete => false;
    public override void SetStrength(int strength) { }

    protected override bool CanBeDamagedBy(IPieceModel source, bool fromNeighbour) => !WasTriggered(source);

    protected override bool ApplyDamage(IPieceModel source)
    {
        if (!IsWanted) return false;
        NoteHit();
        AddHit(new HitRecord(source, HitKind.None, 0));
        JoinTargetsOfFire(source);
        return Produce();
    }

    /// <summary>Makes a waffle, at most one in each pass. The view is notified of a deletion, and shows a waffle instead.</summary>
    bool Produce() => HitCount > 0 && !IsDeleted && TakeHit(force: false, canDelete: true);

    public override bool TryDelete(bool force)
    {
        if (!IsWanted || (!force && HitCount == 0)) return false;
        if (!IsDeleteBlocked && PrimaryHit().Source is { } source && TakesDamageFrom(source)) ApplyDamage(source);
        Produce();
        return false;
    }

    public override bool TakeNeighbourHit(PieceModel neighbour) => IsWanted && base.TakeNeighbourHit(neighbour);

    public override void FinishDelete() => SetState(IsWanted ? PieceState.Stay : PieceState.Delete);

    public override PieceModel CreateCopy(BoardCell generatePosition) =>
        WithStatuses(new TaiyakiMakerPieceModel(Cell, CurrentStrength, playSpawn: false));
}
