namespace Ostra.Nuts.InGame.SortPuzzle;

/// <summary>
/// The colours with which a bolt can be completed. Normal: any colour. UnableClear: none, as the bolt only
/// offers room. Match: colours of which the stage has exactly as many nuts as fit on the bolt.
/// </summary>
public enum ContainerClearType { Normal = 0, UnableClear = 1, Match = 2 }

/// <summary>A bolt with its nuts, the lowest first.</summary>
/// <param name="clearLength">The number of nuts on the completed bolt.</param>
/// <param name="matchColorIds">The colours with which the bolt can be completed, for <see cref="ContainerClearType.Match"/>.</param>
public sealed class PieceContainerModel(int capacity, int clearLength, ContainerClearType clearType, IReadOnlyCollection<int> matchColorIds)
{
    readonly List<PieceModel> _pieces = [];

    public IReadOnlyList<PieceModel> Pieces => _pieces;

    /// <summary>0 for the extra bolt until it is added; then it grows by one each time.</summary>
    public int Capacity { get; private set; } = capacity;
    public int ClearLength => clearLength;
    public PieceModel? Top => _pieces.Count > 0 ? _pieces[^1] : null;
    public bool IsFull => _pieces.Count >= Capacity;

    /// <summary>Whether the bolt can be completed with this colour. If not, the nuts have to move on.</summary>
    public bool CanComplete(int colorId) => Capacity >= clearLength && clearType switch
    {
        ContainerClearType.Normal => true,
        ContainerClearType.Match => matchColorIds.Contains(colorId),
        _ => false,
    };

    public bool IsComplete
    {
        get
        {
            if (Top is not { } top || _pieces.Count != clearLength || !CanComplete(top.ColorId)) return false;
            return _pieces.TrueForAll(piece => !piece.IsHidden && piece.ColorId == top.ColorId);
        }
    }

    public PieceModel? Pop()
    {
        if (Top is not { } top) return null;
        _pieces.RemoveAt(_pieces.Count - 1);
        return top;
    }

    public void Push(PieceModel piece)
    {
        if (!IsFull) _pieces.Add(piece);
    }

    /// <summary>Puts a nut back where it was, even if there is no room for it any more.</summary>
    internal void Restore(PieceModel piece) => _pieces.Add(piece);
    internal void Remove(PieceModel piece) => _pieces.Remove(piece);

    public void SetCapacity(int capacity) => Capacity = capacity;

    public void ReplacePieces(IEnumerable<PieceModel> pieces)
    {
        _pieces.Clear();
        _pieces.AddRange(pieces);
    }

    public void RevealAll()
    {
        foreach (var piece in _pieces) piece.SetHidden(false, animate: true);
    }
}
