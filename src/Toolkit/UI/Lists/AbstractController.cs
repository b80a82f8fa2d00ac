namespace Shared.UI;

/// <summary>Connects a screen's data with the list that shows it.</summary>
public abstract class AbstractController<TData> : Component, IListSource
{
    protected RecyclingList _scroller = null!;
    protected List<TData> _data = [];

    /// <summary>The length of a cell, or of a row in a grid.</summary>
    protected virtual float CellViewSize => 100;

    int IListSource.Count => GetNumberOfCells();
    float IListSource.SizeOf(int index) => GetCellViewSize(index);
    Cell IListSource.CellFor(RecyclingList list, int index, int cellIndex) => GetCellView(index, cellIndex);

    public virtual void Setup()
    {
        _scroller.Source = this;
        LoadData();
        _scroller.Reload();
    }

    public void Setup(IEnumerable<TData> data)
    {
        _data = [.. data];
        Setup();
    }

    public virtual void Sort(int index, int count, IComparer<TData> comparer)
    {
        _data.Sort(index, count, comparer);
        _scroller.Reload();
    }

    public virtual void Sort(IComparer<TData> comparer)
    {
        _data.Sort(comparer);
        _scroller.Reload();
    }

    /// <summary>Fills the data, for lists that fetch it themselves.</summary>
    protected virtual void LoadData() { }

    protected abstract int GetNumberOfCells();
    protected virtual float GetCellViewSize(int dataIndex) => CellViewSize;
    protected abstract Cell GetCellView(int dataIndex, int cellIndex);
}
