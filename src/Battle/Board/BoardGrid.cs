namespace Ostra.InGame;

/// <summary>The pieces by cell at one moment. Changing a grid doesn't change the board.</summary>
public sealed class BoardGrid
{
    readonly PieceModel?[] _pieces = new PieceModel?[BoardConstants.Columns * BoardConstants.Rows];

    public BoardGrid() { }

    public BoardGrid(BoardGrid other) => other._pieces.CopyTo(_pieces, 0);

    public BoardGrid(ObservableList<PieceModel> pieces) => Fill(pieces);

    /// <summary>Replaces all contents by these pieces, without those that are leaving through a warp or a rail.</summary>
    public void Fill(ObservableList<PieceModel> pieces)
    {
        Array.Clear(_pieces);
        foreach (var piece in pieces)
            if (piece.State != PieceState.EffectDelete && BoardConstants.IsInside(piece.Cell)) this[piece.Cell] = piece;
    }

    public PieceModel? this[int x, int y]
    {
        get => _pieces[x * BoardConstants.Rows + y];
        set => _pieces[x * BoardConstants.Rows + y] = value;
    }

    public PieceModel? this[BoardCell cell]
    {
        get => this[cell.X, cell.Y];
        set => this[cell.X, cell.Y] = value;
    }

    /// <summary>The cells column by column, each from the top: the order in which rules walk the board.</summary>
    public ReadOnlySpan<PieceModel?> Cells => _pieces;

    public void Swap(BoardCell a, BoardCell b) => (this[a], this[b]) = (this[b], this[a]);
}
