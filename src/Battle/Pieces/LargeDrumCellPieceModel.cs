namespace Ostra.InGame;

/// <summary>One of the four cells of a large drum: whatever happens to it happens to the drum.</summary>
public sealed class LargeDrumCellPieceModel(BoardCell cell) : PieceModel(PieceColor.None, PieceType.TrapLargeDrumCell, cell), IStrengthPieceModel
{
    /// <summary>Set by the drum when it is made.</summary>
    public LargeDrumPieceModel Drum { get; internal set; } = null!;

    public int CurrentStrength => Drum.CurrentViewStrength.CurrentValue;
    public override bool CanMove => false;
    public override bool CanDelete => Drum.CanDelete;
    public override bool TryDelete(bool force) => Drum.TryDelete(force);
    public override void AddHit(IPieceModel? source, int delay) => Drum.AddHit(source, delay);
    public override void SetWaitingEffect(bool isWaiting) => Drum.SetWaitingEffect(isWaiting);
    public override void SetStrength(int strength) => Drum.SetStrength(strength);
    public override void ResetPass() => Drum.ResetPass();
    public override void OnPieceDeleted(IPieceModel source) => Drum.OnPieceDeleted(source);

    public override bool TakeNeighbourHit(PieceModel neighbour)
    {
        if (!Drum.TakeNeighbourHit(neighbour)) return false;
        Drum.Trigger();
        return true;
    }

    public override void SetFocus(bool isFocused)
    {
        base.SetFocus(isFocused);
        Drum.RefreshFocus();
    }
}
