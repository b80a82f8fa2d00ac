namespace Ostra.InGame;

/// <summary>One match. A swap of special pieces has exactly two entries, either of which may be null.</summary>
public sealed class MatchRecord(MatchShape shape, IReadOnlyList<PieceModel?> pieces)
{
    public MatchShape Shape => shape;
    public IReadOnlyList<PieceModel?> Pieces => pieces;
    /// <summary>The swap that would make this match; only set when searching for a hint.</summary>
    public (BoardCell From, BoardCell To) Swap { get; set; }
    /// <summary>The score of the first of its pieces to be removed; 0 until then.</summary>
    public long Score { get; set; }

    public bool Contains(PieceModel piece)
    {
        for (var i = 0; i < pieces.Count; i++)
            if (pieces[i] == piece) return true;
        return false;
    }
}
