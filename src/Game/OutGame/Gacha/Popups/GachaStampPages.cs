namespace Ostra.OutGame.Gacha;

/// <summary>One place of a stamp card.</summary>
public sealed record StampPageItem(GachaStampRewardDto Reward, int Phase);

/// <summary>What one page shows: up to twelve places of one phase.</summary>
public sealed record StampPage(int Phase, IReadOnlyList<StampPageItem> Places);

/// <summary>The pages of all phases, in a row. Opens the page with the newest or the next stamp.</summary>
public sealed class GachaStampHorizontalScrollerController : ScrollableListView.Controller<StampPage, GachaStampHorizontalCellView>
{
    public const int PlacesPerPage = 12;

    readonly Subject<(int Page, int Phase)> _current = new();

    protected override float CellViewSize => 576;

    public int CellCount => _data.Count;
    public Observable<(int Page, int Phase)> CurrentCellIndexAndPhase => _current;

    public void Setup(IReadOnlyList<StampPageItem> items)
    {
        _data = [.. items.GroupBy(item => item.Phase)
            .SelectMany(phase => phase.Chunk(PlacesPerPage).Select(places => new StampPage(phase.Key, places)))];
        Setup();
        // Pages are only changed as a whole, so the list can't be scrolled freely.
        _scroller.Scroll.Enabled = false;
        var focus = FocusOf(items);
        Open(Math.Max(0, _data.FindIndex(page => page.Places.Contains(focus))));
    }

    /// <summary>Returns the stamp that is being added, otherwise the next one to get, otherwise the last one received.</summary>
    static StampPageItem? FocusOf(IReadOnlyList<StampPageItem> items)
    {
        if (items.FirstOrDefault(item => item.Reward.IsStampedNow) is { } added) return added;
        if (items.Where(item => item.Reward.IsNext).MaxBy(item => item.Reward.Number) is { } next) return next;
        var received = items.Where(item => item.Reward.IsStamped).OrderBy(item => item.Phase).ThenBy(item => item.Reward.Number);
        return received.LastOrDefault() ?? items.FirstOrDefault();
    }

    public void MovePage(int offset)
    {
        var mask = _scroller.Scroll.Get<ClipBox>()!;
        if (_scroller.VisibleCells.Cast<GachaStampHorizontalCellView>().MaxBy(page => page.CountMaskedContent(mask)) is not { } shown)
            return;
        var target = shown.Index + offset;
        if (offset != 0 && target >= 0 && target < CellCount) Open(target);
    }

    void Open(int page)
    {
        if (CellCount == 0) return;
        _scroller.JumpTo(page);
        _current.OnNext((page, _data[page].Phase));
    }
}

public sealed class GachaStampHorizontalCellView : ScrollableListView.CellView<StampPage>
{
    GachaStampHorizontalInnerCellView[] _innerCells = [];
    MaskedContentCounter _counter = null!;

    /// <summary>Returns how many of the page's places are completely inside the mask, and so visible.</summary>
    public int CountMaskedContent(ClipBox mask)
    {
        _counter.Setup(mask, [.. _innerCells.Where(cell => cell.Node.Active).Select(cell => cell.Box)]);
        return _counter.GetMaskedCount().Count;
    }

    public override void SetData(StampPage? page)
    {
        base.SetData(page);
        for (var i = 0; i < _innerCells.Length; i++) _innerCells[i].SetData(page?.Places.ElementAtOrDefault(i)?.Reward);
    }
}

public sealed class GachaStampHorizontalInnerCellView : Component
{
    const string Thumbnail = "Prefab/Common/Thumb/ProgressRewadThumb";

    Place _thumbParent = null!;

    public void SetData(GachaStampRewardDto? reward)
    {
        Node.Active = reward is not null;
        if (reward is null) return;
        foreach (var child in _thumbParent.Node.Children.ToArray()) child.Destroy();
        ResourceLoader.LoadTemplate(Thumbnail)?.Create<ProgressRewadThumbView>(_thumbParent.Node).Setup(reward);
    }
}
