using Engine;

namespace Shared.UI;

/// <summary>A list with one item in each cell.</summary>
public static class ScrollableListView
{
    public abstract class CellView<TData> : Cell
    {
        /// <summary>Without an item the cell is hidden.</summary>
        public virtual void SetData(TData? data) => Node.Active = data is not null;
    }

    public abstract class Controller<TData, TCellView> : AbstractController<TData> where TCellView : CellView<TData>
    {
        protected Template _cellViewPrefab = null!;

        /// <summary>Every cell that was ever handed out, in that order.</summary>
        protected readonly List<TCellView> _cells = [];

        protected override int GetNumberOfCells() => _data.Count;

        /// <summary>For lists whose items look different.</summary>
        protected virtual Template TemplateOf(int dataIndex) => _cellViewPrefab;

        protected override Cell GetCellView(int dataIndex, int cellIndex)
        {
            var cell = (TCellView)_scroller.Take(TemplateOf(dataIndex));
            cell.Node.Name = $"Cell {dataIndex}";
            cell.SetData(_data[dataIndex]);
            if (!_cells.Contains(cell))
            {
                _cells.Add(cell);
                BindEvent(cell);
            }
            return cell;
        }

        /// <summary>Once for each cell, when it is handed out for the first time.</summary>
        protected virtual void BindEvent(TCellView cell) { }
    }

    [Needs(typeof(CanvasGroup))]
    public abstract class AnimationCellView<TData> : CellView<TData>
    {
        CellAnimation? _animation;
        CellAnimation Animation => _animation ??= new(this);

        public virtual void SetAlpha(float alpha) => Animation.SetAlpha(alpha);

        public void Show()
        {
            SetAlpha(1);
            Animation.PlayShow();
        }

        public void Hide() => Animation.Hide();
    }

    /// <summary>Reveals its cells one after another.</summary>
    public abstract class AnimationController<TData, TCellView> : Controller<TData, TCellView> where TCellView : AnimationCellView<TData>
    {
        protected float _delayAnimationSecond = .1f;
        protected bool _useAnimation = true;

        public override void Setup()
        {
            base.Setup();
            foreach (var cell in _cells) cell.SetAlpha(_useAnimation ? 0 : 1);
        }

        public Task Show() => Stagger.WithoutDragging(_scroller, () => Stagger.Run([.. _cells], () => _delayAnimationSecond, cell => cell.Show(), Node.Life));

        public Task Hide() => Stagger.Run(_cells.AsEnumerable().Reverse().ToArray(), () => _delayAnimationSecond, cell => cell.Hide(), Node.Life);
    }
}
