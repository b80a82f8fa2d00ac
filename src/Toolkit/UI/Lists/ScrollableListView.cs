namespace Shared.UI;

/// <summary>A list with one item in each cell.</summary>
public static class ScrollableListView
{
    public abstract class CellView<TData> : Cell
    {
        /// <summary>Shows an item. If it is null, the cell is hidden.</summary>
        public virtual void SetData(TData? data) => Node.Active = data is not null;
    }

    public abstract class Controller<TData, TCellView> : AbstractController<TData> where TCellView : CellView<TData>
    {
        protected Template _cellViewPrefab = null!;

        /// <summary>Every cell that has been used so far, in that order.</summary>
        protected readonly List<TCellView> _cells = [];

        protected override int GetNumberOfCells() => _data.Count;

        /// <summary>Override this if items need different templates.</summary>
        protected virtual Template TemplateOf(int dataIndex) => _cellViewPrefab;

        protected override Cell GetCellView(int dataIndex, int cellIndex)
        {
            var cell = (TCellView)_scroller.RentCell(TemplateOf(dataIndex));
            cell.Node.Name = $"Cell {dataIndex}";
            cell.SetData(_data[dataIndex]);
            if (!_cells.Contains(cell))
            {
                _cells.Add(cell);
                BindEvent(cell);
            }
            return cell;
        }

        /// <summary>Called once for each cell, when it is used for the first time.</summary>
        protected virtual void BindEvent(TCellView cell) { }
    }

    [Needs(typeof(CanvasGroup))]
    public abstract class AnimationCellView<TData> : CellView<TData>, IAnimatedRow
    {
        public CellAnimation Animation => field ??= new(this);

        public virtual void SetAlpha(float alpha) => Animation.SetAlpha(alpha);

        public void Show()
        {
            SetAlpha(1);
            Animation.PlayShow();
        }

        public void Hide() => Animation.Hide();
    }

    /// <summary>Lets its cells appear one after another. After Setup, they stay hidden until Show; Open does both.</summary>
    public abstract class AnimationController<TData, TCellView> : Controller<TData, TCellView> where TCellView : AnimationCellView<TData>
    {
        protected float _delayAnimationSecond = .1f;
        protected bool _useAnimation = true;

        Stagger Stagger => field ??= new(this);

        public override void Setup()
        {
            base.Setup();
            Stagger.Prepare(_scroller, _cells, isHidden: _useAnimation);
        }

        /// <summary>Shows these rows. New ones appear one after another; if they have only changed, they are shown at once.</summary>
        public void Open(IEnumerable<TData> rows, bool isNew = true)
        {
            _useAnimation = isNew;
            Setup(rows);
            if (isNew) Node.Run(Show);
        }

        protected override Cell GetCellView(int dataIndex, int cellIndex)
        {
            var cell = (TCellView)base.GetCellView(dataIndex, cellIndex);
            Stagger.PrepareRow(cell);
            return cell;
        }

        public Task Show() =>
            Stagger.WithoutDragging(_scroller,
                () => Stagger.Enter(_cells, () => _delayAnimationSecond, cell => cell.Show()));

        public Task Hide() => Stagger.Leave(_cells, () => _delayAnimationSecond);
    }
}
