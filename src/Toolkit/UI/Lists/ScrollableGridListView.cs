namespace Shared.UI;

/// <summary>A list of rows with the same number of items in each.</summary>
public static class ScrollableGridListView
{
    /// <summary>One item of a row.</summary>
    public abstract class RowCellView<TData> : Component
    {
        /// <summary>Shows an item. If it is null, the view is hidden.</summary>
        public virtual void SetData(TData? data) => Node.Active = data is not null;
    }

    /// <summary>One row.</summary>
    public abstract class CellView<TData, TRowCellView> : Cell where TRowCellView : RowCellView<TData>
    {
        protected List<TRowCellView> _rawCellViews = [];

        public List<TRowCellView> GetCells() => _rawCellViews;

        /// <summary>Shows the items from this index on; places beyond the end stay empty.</summary>
        public virtual void SetData(IReadOnlyList<TData> source, int startIndex)
        {
            for (var i = 0; i < _rawCellViews.Count; i++)
                _rawCellViews[i].SetData(startIndex + i < source.Count ? source[startIndex + i] : default);
        }
    }

    public abstract class Controller<TData, TCellView, TRowCellView> : AbstractController<TData>
        where TCellView : CellView<TData, TRowCellView> where TRowCellView : RowCellView<TData>
    {
        protected Template _cellViewPrefab = null!;

        /// <summary>Every row that has been used so far, in that order.</summary>
        protected readonly List<TCellView> _cells = [];

        protected virtual int NumberOfCellsPerRow => 1;

        protected override int GetNumberOfCells() => (_data.Count + NumberOfCellsPerRow - 1) / NumberOfCellsPerRow;

        protected override Cell GetCellView(int dataIndex, int cellIndex)
        {
            var row = (TCellView)_scroller.RentCell(_cellViewPrefab);
            var first = dataIndex * NumberOfCellsPerRow;
            row.Node.Name = $"Cell {first}to{first + NumberOfCellsPerRow - 1}";
            row.SetData(_data, first);
            if (!_cells.Contains(row))
            {
                _cells.Add(row);
                BindEvent(row);
            }
            return row;
        }

        /// <summary>Called once for each row, when it is used for the first time.</summary>
        protected virtual void BindEvent(TCellView row) { }
    }

    public abstract class AnimationRowCellView<TData> : RowCellView<TData>;

    [Needs(typeof(CanvasGroup))]
    public abstract class AnimationCellView<TData, TRowCellView> : CellView<TData, TRowCellView>, IAnimatedRow
        where TRowCellView : RowCellView<TData>
    {
        public CellAnimation Animation => field ??= new(this);
    }

    /// <summary>If <c>_useAnimation</c> is on, its rows appear one after another as soon as it is set up, the first at once.</summary>
    public abstract class AnimationController<TData, TCellView, TRowCellView> : Controller<TData, TCellView, TRowCellView>
        where TCellView : AnimationCellView<TData, TRowCellView> where TRowCellView : AnimationRowCellView<TData>
    {
        protected float _delayAnimationSecond = .02f;
        protected bool _useAnimation;

        Stagger Stagger => field ??= new(this);

        public override void Setup()
        {
            base.Setup();
            Stagger.Prepare(_scroller, _cells, isHidden: _useAnimation);
            if (_useAnimation) Node.Run(Show);
        }

        Task Show() =>
            Stagger.WithoutDragging(_scroller,
                () => Stagger.Enter(_cells, () => _delayAnimationSecond, row => row.Animation.Appear(), waitsFirst: false));

        public Task Hide() => Stagger.Leave(_cells, () => _delayAnimationSecond, waitsFirst: false);

        protected override Cell GetCellView(int dataIndex, int cellIndex)
        {
            var row = (TCellView)base.GetCellView(dataIndex, cellIndex);
            Stagger.PrepareRow(row);
            return row;
        }
    }
}
