namespace Ostra.Stores;

public sealed class Cell(CellIndex index)
{
    public CellIndex Index { get; } = index;
    public ILayoutElement? Occupant { get; private set; }

    /// <summary>The rug on this cell. Other elements can stand on it.</summary>
    public ILayoutElement? Rug { get; private set; }

    public ILayoutElement? InTheWayOf(ILayoutElement element) => element.IsFlat ? Rug : Occupant;

    public void Fill(ILayoutElement element, ILayoutElement? occupant)
    {
        if (element.IsFlat) Rug = occupant;
        else Occupant = occupant;
    }
}

/// <summary>A grid of cells: the floor of the room, or a seat on a piece of furniture.</summary>
/// <param name="excluded">Cells that the grid doesn't have.</param>
public sealed class CellGroup(string id, CellIndex size, params IEnumerable<CellIndex> excluded)
{
    readonly HashSet<CellIndex> _excluded = [.. excluded];
    readonly Cell[,] _cells = Create(size);

    public string Id { get; } = id;

    /// <summary>All cells, column by column, including the excluded ones.</summary>
    public IEnumerable<Cell> Cells => _cells.Cast<Cell>();

    static Cell[,] Create(CellIndex size)
    {
        var cells = new Cell[size.X, size.Y];
        for (var x = 0; x < size.X; x++)
            for (var y = 0; y < size.Y; y++) cells[x, y] = new((x, y));
        return cells;
    }

    public bool Contains(CellIndex index) => index.X >= 0 && index.Y >= 0 && index.X < _cells.GetLength(0) && index.Y < _cells.GetLength(1);
    public Cell? GetCell(CellIndex index) => Contains(index) && !_excluded.Contains(index) ? _cells[index.X, index.Y] : null;

    /// <summary>Returns the nearest anchor at which the element stays within the grid.</summary>
    public CellIndex KeepInside(CellIndex anchor, ILayoutElement element) => new(
        Math.Clamp(anchor.X, 0, Math.Max(0, _cells.GetLength(0) - 1 - element.NeedCellIndexes.Max(cell => cell.X))),
        Math.Clamp(anchor.Y, 0, Math.Max(0, _cells.GetLength(1) - 1 - element.NeedCellIndexes.Max(cell => cell.Y))));

    /// <summary>Returns which of the cells that the element needs are free. Those that it occupies itself count as free.</summary>
    public List<CellIndex> GetPlaceableOffsets(ILayoutElement element)
    {
        var offsets = new List<CellIndex>(element.NeedCellIndexes.Count);
        foreach (var offset in element.NeedCellIndexes)
        {
            if (GetCell(element.AnchorIndex + offset) is not { } cell) continue;
            var other = cell.InTheWayOf(element);
            if (other is null || ReferenceEquals(other, element)) offsets.Add(offset);
        }
        return offsets;
    }

    /// <summary>Marks the element's cells as occupied. They must be free.</summary>
    public void Occupy(ILayoutElement element) => Fill(element, element);

    /// <summary>Marks the element's cells as free. Call this before the element moves.</summary>
    public void Vacate(ILayoutElement element) => Fill(element, null);

    void Fill(ILayoutElement element, ILayoutElement? occupant)
    {
        foreach (var offset in element.NeedCellIndexes)
            if (GetCell(element.AnchorIndex + offset) is { } cell) cell.Fill(element, occupant);
    }

    /// <summary>Whether the element with this id occupies all of the cells.</summary>
    public bool IsOccupiedBy(IEnumerable<CellIndex> cells, string layoutId) =>
        cells.All(index => GetCell(index)?.Occupant?.LayoutId == layoutId);
}

/// <summary>Cells of one group.</summary>
public sealed record CellSelection(IReadOnlyList<CellIndex> Cells, string Id);
