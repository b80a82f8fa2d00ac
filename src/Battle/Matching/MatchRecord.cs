namespace Ostra.InGame;

/// <summary>One match. A swap of special pieces has exactly two entries, either of which may be missing.</summary>
public sealed class MatchRecord(MatchShape shape, IReadOnlyList<PieceModel?> pieces)
{
    public MatchShape Shape => shape;
    public IReadOnlyList<PieceModel?> Pieces => pieces;
    /// <summary>The swap that leads to it, where one was looked for.</summary>
    public (BoardCell From, BoardCell To) Swap { get; set; }
    /// <summary>What its first piece has scored; set once that is known.</summary>
    public long Score { get; set; }

    public bool Contains(PieceModel piece)
    {
        for (var i = 0; i < pieces.Count; i++)
            if (pieces[i] == piece) return true;
        return false;
    }
}
