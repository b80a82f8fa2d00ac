/*
 * Adds taps to a scrolling list and, in the animated variant, an entrance cell by cell during
 * which taps and dragging are off. Cells pair themselves with their current data, and the
 * controller gathers their taps in one selection. In AnimationController, Setup brings the cells
 * into their starting state, Show runs the sequence through Stagger, and GetCellView gives reused
 * cells the state that fits its progress. Filling the list again makes a running sequence stop
 * without changing taps or dragging, as these then follow the newer content.
 */
namespace Shared.UI;

/// <summary>A list whose cells can be tapped.</summary>
public static class SelectableScrollListView
{
    /// <summary>The cell that was tapped and what it showed then.</summary>
    public sealed record SelectCellView<TData, TCellView>(TCellView View, TData Data);

    public abstract class CellView<TData, TCellView> : ScrollableListView.CellView<TData>, ISelectable<SelectCellView<TData, TCellView>>
        where TCellView : CellView<TData, TCellView>
    {
        protected Button _input = null!;
        LongTapTrigger? _longTapTrigger;
        protected TData? _data;
        CellSelection<SelectCellView<TData, TCellView>>? _selection;

        /// <summary>
        /// Built on first use from the _input and _longTapTrigger of that moment, so a later change
        /// of these fields has no effect on it. The data, in contrast, is looked up whenever the
        /// function runs.
        /// </summary>
        CellSelection<SelectCellView<TData, TCellView>> Selection =>
            _selection ??= new(_input, _longTapTrigger, () => new((TCellView)this, _data!));

        public virtual Observable<SelectCellView<TData, TCellView>> OnSelect => Selection.OnSelect;
        public virtual Observable<SelectCellView<TData, TCellView>> OnSelectDefendChattering => Selection.OnSelectDefendChattering;
        public virtual Observable<SelectCellView<TData, TCellView>> OnSelectOnce => Selection.OnSelectOnce;
        public virtual Observable<SelectCellView<TData, TCellView>> OnSelectByLongTap => Selection.OnSelectByLongTap;

        public override void SetData(TData? data)
        {
            base.SetData(data);
            _data = data;
        }
    }

    public abstract class Controller<TData, TCellView> : ScrollableListView.Controller<TData, TCellView>
        where TCellView : CellView<TData, TCellView>
    {
        readonly ListSelection<SelectCellView<TData, TCellView>> _selection = new();

        public virtual Observable<SelectCellView<TData, TCellView>> OnSelect => _selection.OnSelect;
        public virtual Observable<SelectCellView<TData, TCellView>> OnSelectDefendChattering => _selection.OnSelectDefendChattering;
        public virtual Observable<SelectCellView<TData, TCellView>> OnSelectOnce => _selection.OnSelectOnce;
        public virtual Observable<SelectCellView<TData, TCellView>> OnSelectByLongTap => _selection.OnSelectByLongTap;

        protected override void BindEvent(TCellView cell) => _selection.Bind(cell, this);
    }

    [Needs(typeof(CanvasGroup))]
    public abstract class AnimationCellView<TData, TCellView> : CellView<TData, TCellView>, IAnimatedRow
        where TCellView : AnimationCellView<TData, TCellView>
    {
        public CellAnimation Animation => field ??= new(this);

        public virtual void Show(float alpha)
        {
            // Undoes the alpha of 0 that PrepareRow gave the cell while it waited.
            SetAlpha(alpha);
            Animation.PlayShow();
        }

        /// <summary>Sets whether the cell reports taps.</summary>
        public virtual void SetEnabled(bool enabled) => _input.Enabled = enabled;
        public virtual void SetAlpha(float alpha) => Animation.SetAlpha(alpha);
        public void Hide() => Animation.Hide();
    }

    /// <summary>
    /// Lets its cells appear one after another. After Setup, they stay hidden until Show; Open does both. They accept taps once all have appeared.
    /// </summary>
    public abstract class AnimationController<TData, TCellView> : Controller<TData, TCellView>
        where TCellView : AnimationCellView<TData, TCellView>
    {
        protected float _delayAnimationSecond = .1f;
        protected bool _useAnimation = true;

        Stagger Stagger => field ??= new(this);

        /// <summary>A list of fewer items can't be dragged.</summary>
        protected virtual int FewestToScroll => 0;

        public override void Setup()
        {
            base.Setup();
            // Comes after base.Setup so that it also corrects cells which GetCellView enabled or
            // disabled by the state of the previous content.
            SetCellsEnabled(!_useAnimation);
            Stagger.Prepare(_scroller, _cells, isHidden: _useAnimation);
        }

        /// <summary>Shows these rows. New ones appear one after another; if they have only changed, they are shown at once.</summary>
        public void Open(IEnumerable<TData> rows, bool isNew = true)
        {
            // Has to be set before Setup, which reads it to choose between hidden, disabled cells
            // and visible, enabled ones. The value stays for later calls of Setup.
            _useAnimation = isNew;
            Setup(rows);
            if (isNew) Node.Run(() => Show(isSetEnabled: true));
        }

        /// <summary>Also enables or disables the cell, which may still have the state of another row.</summary>
        protected override Cell GetCellView(int dataIndex, int cellIndex)
        {
            var cell = (TCellView)base.GetCellView(dataIndex, cellIndex);
            Stagger.PrepareRow(cell);
            // IsEntering turns false when the last waiting cell has been shown, so a cell that
            // scrolls into view after that takes taps at once.
            cell.SetEnabled(!Stagger.IsEntering);
            return cell;
        }

        /// <summary>
        /// Needs a preceding Setup, which marks the cells as entering. The item count is compared
        /// when Show is called: if FewestToScroll is 5, a list of 4 stays fixed after the sequence,
        /// while one of 5 can be dragged again. The default of 0 fixes no list.
        /// </summary>
        public Task Show(bool isSetEnabled) => Stagger.WithoutDragging(_scroller, async () =>
        {
            var isWhole = await Stagger.Enter(_cells, () => _delayAnimationSecond, cell => cell.Show(1));
            // After a refill isWhole is false. Enabling the cells then would let them take taps
            // while the newer sequence still hides them.
            if (isWhole && isSetEnabled) SetCellsEnabled(true);
            return isWhole;
        }, staysFixed: _data.Count < FewestToScroll);

        public Task Hide() => Stagger.Leave(_cells, () => _delayAnimationSecond);

        void SetCellsEnabled(bool enabled)
        {
            foreach (var cell in _cells) cell.SetEnabled(enabled);
        }
    }
}
