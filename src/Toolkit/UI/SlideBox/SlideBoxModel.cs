using Shared.Utility;

namespace Shared.UI;

/// <summary>One page of a slide box. Equal ids are the same item.</summary>
public interface ISlideBoxContent
{
    int Id { get; }
}

/// <summary>Moves the view at an index from one slot to another; immediate = without animation.</summary>
public readonly record struct SlideMoveEvent(int ViewIndex, int From, int To, bool Immediate);

/// <summary>
/// Decides what a carousel shows: five slots from -2 to 2 with the current item in the middle. After the last item comes the
/// first again, and a list of two to four items is repeated so that the slots hold five different views.
/// </summary>
public abstract class SlideBoxModel<TData> where TData : class, ISlideBoxContent
{
    const int FarLeftSlot = -2, LeftSlot = -1, CenterSlot = 0, RightSlot = 1, FarRightSlot = 2;

    readonly ReactiveProperty<int> _currentIndex = new(), _indicatorIndex = new();
    readonly Subject<Unit> _show = new(), _refresh = new(), _reload = new();
    readonly Subject<SlideMoveEvent> _slide = new();
    readonly Subject<TData> _tap = new();
    readonly OneShotTimer _autoSlideTimer = new();

    /// <summary>The items as the screen gave them.</summary>
    public List<TData> SourceItems { get; protected set; } = [];

    /// <summary>The items in the order of the views.</summary>
    public List<TData> DisplayItems { get; protected set; } = [];

    public ReadOnlyReactiveProperty<int> CurrentIndex => _currentIndex;
    public ReadOnlyReactiveProperty<int> IndicatorIndex => _indicatorIndex;
    public Observable<Unit> OnShow => _show;
    public Observable<Unit> OnRefresh => _refresh;
    public Observable<Unit> OnReload => _reload;
    public Observable<SlideMoveEvent> OnSlide => _slide;
    public Observable<TData> OnTap => _tap;
    public bool CanPage => DisplayItems.Count > 1;

    protected virtual bool IsAutoSlide => false;
    protected virtual float AutoSlideInterval => 5;
    protected virtual List<TData> CreateItems() => [];

    public virtual void ShowItems()
    {
        StopAutoSlide();
        RebuildItems();
        _show.OnNext(Unit.Default);
    }

    /// <summary>Shows the current items in new views, as their number may have changed.</summary>
    public virtual void RefreshItems()
    {
        StopAutoSlide();
        RebuildItems();
        _refresh.OnNext(Unit.Default);
    }

    /// <summary>Shows the current items in the same views. Their number must not have changed.</summary>
    public virtual void ReloadItems()
    {
        RebuildItems();
        _reload.OnNext(Unit.Default);
    }

    public void SetCurrentIndex(int index) => _currentIndex.Value = index;
    public virtual void Tap(TData item) => _tap.OnNext(item);
    public virtual void Next() => Page(_currentIndex.Value + 1 >= DisplayItems.Count ? 0 : _currentIndex.Value + 1);
    public virtual void Prev() => Page(_currentIndex.Value <= 0 ? DisplayItems.Count - 1 : _currentIndex.Value - 1);

    public void MoveTo(int target, bool immediate)
    {
        var n = DisplayItems.Count;
        if (target < 0 || target >= n) return;
        if (n == 1)
        {
            Send(0, CenterSlot, CenterSlot);
            _currentIndex.Value = _indicatorIndex.Value = 0;
            return;
        }
        var next = (target + 1) % n;
        var nextNext = (target + 2) % n;
        var prev = (target + n - 1) % n;
        var prevPrev = (target + n - 2) % n;
        var current = _currentIndex.Value;
        var fromLastToFirst = current == n - 1 && target == 0;
        var fromFirstToLast = current == 0 && target == n - 1;
        var forward = fromLastToFirst || current < target && !fromFirstToLast;
        if (forward)
        {
            Send(prevPrev, LeftSlot, FarLeftSlot);
            Send(prev, CenterSlot, LeftSlot);
            Send(target, RightSlot, CenterSlot);
            Send(next, FarRightSlot, RightSlot);
            Send(nextNext, FarRightSlot, FarRightSlot);
        }
        else
        {
            Send(prevPrev, FarLeftSlot, FarLeftSlot);
            Send(prev, FarLeftSlot, LeftSlot);
            Send(target, LeftSlot, CenterSlot);
            Send(next, CenterSlot, RightSlot);
            Send(nextNext, RightSlot, FarRightSlot);
        }
        _currentIndex.Value = target;
        _indicatorIndex.Value = Math.Max(0, SourceItems.FindIndex(item => item.Id == DisplayItems[target].Id));

        void Send(int view, int from, int to) => _slide.OnNext(new(view, from, to, immediate));
    }

    public void StartAutoSlide()
    {
        if (CanPage && IsAutoSlide) _autoSlideTimer.Start(AutoSlideInterval, Next);
    }

    public void StopAutoSlide() => _autoSlideTimer.Stop();

    void Page(int target)
    {
        if (!CanPage) return;
        MoveTo(target, immediate: false);
        StopAutoSlide();
        StartAutoSlide();
    }

    void RebuildItems()
    {
        SourceItems = CreateItems();
        List<TData> shown = [.. SourceItems];
        if (SourceItems.Count == 2) shown.AddRange([.. SourceItems, .. SourceItems]);
        else if (SourceItems.Count is 3 or 4) shown.AddRange(SourceItems);
        DisplayItems = shown;
    }
}
