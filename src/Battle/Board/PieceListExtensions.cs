namespace Ostra.InGame;

static class PieceListExtensions
{
    /// <summary>Returns the piece on a cell, unless it is leaving through a warp or a rail.</summary>
    public static PieceModel? At(this ObservableList<PieceModel> pieces, BoardCell cell)
    {
        foreach (var piece in pieces)
            if (piece.Cell == cell && piece.State != PieceState.EffectDelete) return piece;
        return null;
    }
}
