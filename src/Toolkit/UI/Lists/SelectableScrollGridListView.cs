/*
 * Adds taps to a scrolling grid and, in the animated variant, an entrance row by row. An item view
 * remembers the data it was last given and offers streams that pair the view with that data. The
 * controller binds the items of each row to one shared selection, so a screen can subscribe there
 * instead of to recycled views. AnimationController passes its rows to a Stagger: Setup prepares
 * them and starts the sequence, and GetCellView brings a reused row into the state the sequence
 * needs at that moment.
 */
namespace Shared.UI;

/// <summary>A grid whose items can be tapped.</summary>
public static class SelectableScrollGridListView
{
    /// <summary>The item view that was tapped and what it showed then.</summary>
    public sealed record SelectRowCellView<TData, TRowCellView>(TRowCellView View, TData Data);

    public abstract class RowCellView<TData, TRowCellView>
        : ScrollableGridListView.RowCellView<TData>, ISelectable<SelectRowCellView<TData, TRowCellView>>
        where TRowCellView : RowCellView<TData, TRowCellView>
    {
        protected Button _input = null!;
        LongTapTrigger? _longTapTrigger;
        protected TData? _data;
        CellSelection<SelectRowCellView<TData, TRowCellView>>? _selection;

        /// <summary>
        /// Created when a stream is first read, so _input has to be set by then. The function reads
        /// _data when it is called, so a recycled view reports its present item and not the one it
        /// had at subscription.
        /// </summary>
        CellSelection<SelectRowCellView<TData, TRowCellView>> Selection =>
            _selection ??= new(_input, _longTapTrigger, () => new((TRowCellView)this, _data!));

        public virtual Observable<SelectRowCellView<TData, TRowCellView>> OnSelect => Selection.OnSelect;
        public virtual Observable<SelectRowCellView<TData, TRowCellView>> OnSelectDefendChattering => Selection.OnSelectDefendChattering;
        public virtual Observable<SelectRowCellView<TData, TRowCellView>> OnSelectOnce => Selection.OnSelectOnce;
        public virtual Observable<SelectRowCellView<TData, TRowCellView>> OnSelectByLongTap => Selection.OnSelectByLongTap;

        public override void SetData(TData? data)
        {
            base.SetData(data);
            _data = data;
        }
    }

    public abstract class CellView<TData, TRowCellView> : ScrollableGridListView.CellView<TData, TRowCellView>
        where TRowCellView : RowCellView<TData, TRowCellView>
    {
        /// <summary>Unlike the base class, keeps views visible whose item is null.</summary>
        public override void SetData(IReadOnlyList<TData> source, int startIndex)
        {
            base.SetData(source, startIndex);
            // Goes by position, not by value: with 4 views, startIndex 8 and 10 items, views 0 and
            // 1 are active and views 2 and 3 are not. Has to follow the base call, whose choice it
            // overrides.
            for (var i = 0; i < _rawCellViews.Count; i++) _rawCellViews[i].Node.Active = startIndex + i < source.Count;
        }
    }

    public abstract class Controller<TData, TCellView, TRowCellView> : ScrollableGridListView.Controller<TData, TCellView, TRowCellView>
        where TCellView : CellView<TData, TRowCellView> where TRowCellView : RowCellView<TData, TRowCellView>
    {
        readonly ListSelection<SelectRowCellView<TData, TRowCellView>> _selection = new();

        public virtual Observable<SelectRowCellView<TData, TRowCellView>> OnSelect => _selection.OnSelect;
        public virtual Observable<SelectRowCellView<TData, TRowCellView>> OnSelectDefendChattering => _selection.OnSelectDefendChattering;
        public virtual Observable<SelectRowCellView<TData, TRowCellView>> OnSelectOnce => _selection.OnSelectOnce;
        public virtual Observable<SelectRowCellView<TData, TRowCellView>> OnSelectByLongTap => _selection.OnSelectByLongTap;

        /// <summary>The item views of all rows that have been used so far.</summary>
        public List<TRowCellView> GetCells() => [.. _cells.SelectMany(row => row.GetCells())];

        protected override void BindEvent(TCellView row)
        {
            // Taps come from the items, not from the row, so each item is bound by itself.
            foreach (var cell in row.GetCells()) _selection.Bind(cell, this);
        }
    }

    public abstract class AnimationRowCellView<TData, TRowCellView> : RowCellView<TData, TRowCellView>
        where TRowCellView : AnimationRowCellView<TData, TRowCellView>;

    [Needs(typeof(CanvasGroup))]
    public abstract class AnimationCellView<TData, TRowCellView> : CellView<TData, TRowCellView>, IAnimatedRow
        where TRowCellView : RowCellView<TData, TRowCellView>
    {
        public CellAnimation Animation => field ??= new(this);
    }

    /// <summary>Lets its rows appear one after another, as soon as it is set up.</summary>
    public abstract class AnimationController<TData, TCellView, TRowCellView> : Controller<TData, TCellView, TRowCellView>
        where TCellView : AnimationCellView<TData, TRowCellView> where TRowCellView : AnimationRowCellView<TData, TRowCellView>
    {
        /// <summary>
        /// Seconds before each row, including the first. It is read anew for each one, so a change
        /// takes effect during a sequence.
        /// </summary>
        protected float _delayAnimationSecond = .02f;
        protected bool _useAnimation = true;

        Stagger Stagger => field ??= new(this);

        public override void Setup()
        {
            base.Setup();
            // Has to precede Show: Prepare raises the content version that Enter remembers, and
            // raising it later would end the new sequence at once.
            Stagger.Prepare(_scroller, _cells, isHidden: _useAnimation);
            if (_useAnimation) Node.Run(Show);
        }

        /// <summary>
        /// If the grid is filled again meanwhile, Enter returns false and this sequence no longer
        /// touches dragging, which then belongs to the newer content.
        /// </summary>
        Task Show() =>
            Stagger.WithoutDragging(_scroller,
                () => Stagger.Enter(_cells, () => _delayAnimationSecond, row => row.Animation.Appear()));

        public Task Hide() => Stagger.Leave(_cells, () => _delayAnimationSecond);

        protected override Cell GetCellView(int dataIndex, int cellIndex)
        {
            var row = (TCellView)base.GetCellView(dataIndex, cellIndex);
            // During the entrance a reused row becomes transparent and waits for its turn;
            // otherwise it is settled at alpha 1.
            Stagger.PrepareRow(row);
            return row;
        }
    }
}
