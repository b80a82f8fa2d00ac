namespace Shared.UI;

/// <summary>Lets the rows of a list appear or disappear one after another. Filling the list again ends a sequence that is still running.</summary>
sealed class Stagger(Component list)
{
    int _contentVersion;

    /// <summary>Whether rows are still appearing. Each stays hidden until its turn, even if it only comes into view meanwhile.</summary>
    public bool IsEntering { get; private set; }

    /// <summary>Call this when the list has new content. Its rows are hidden until <see cref="Enter"/>, or shown at once.</summary>
    public void Prepare(RecyclingList scroller, IEnumerable<IAnimatedRow> rows, bool isHidden)
    {
        _contentVersion++;
        IsEntering = isHidden;
        scroller.Scroll.Enabled = true;
        foreach (var row in rows) PrepareRow(row);
    }

    /// <summary>Call this when a cell shows another row, as it may still be transparent or moving because of the previous one.</summary>
    public void PrepareRow(IAnimatedRow row)
    {
        if (IsEntering) row.Animation.Wait();
        else row.Animation.Settle();
        row.SetAlpha(IsEntering ? 0 : 1);
    }

    /// <param name="step">The seconds between two rows. It is called for each, so that a screen can speed up.</param>
    /// <returns>False if the list has been filled again meanwhile.</returns>
    public async Task<bool> Enter<T>(IReadOnlyCollection<T> rows, Func<float> step, Action<T> show, bool waitsFirst = true) where T : Cell, IAnimatedRow
    {
        var version = _contentVersion;
        foreach (var row in rows) row.Animation.IsWaiting = true;
        if (Display.Hides(list.Node)) await Wait.Until(() => !Display.Hides(list.Node), list.Node.Life);
        while (InOrder(rows).Any(row => row.Animation.IsWaiting))
        {
            if (waitsFirst) await Wait.Seconds(step(), list.Node.Life);
            if (version != _contentVersion) return false;
            if (InOrder(rows).FirstOrDefault(row => row.Animation.IsWaiting) is { } next) show(next);
            if (!waitsFirst) await Wait.Seconds(step(), list.Node.Life);
        }
        IsEntering = false;
        return version == _contentVersion;
    }

    /// <summary>Hides the rows one after another, from the end of the list.</summary>
    public async Task Leave<T>(IReadOnlyCollection<T> rows, Func<float> step, bool waitsFirst = true) where T : Cell, IAnimatedRow
    {
        var version = _contentVersion;
        foreach (var row in InOrder(rows).Reverse().ToArray())
        {
            if (waitsFirst) await Wait.Seconds(step(), list.Node.Life);
            if (version != _contentVersion) return;
            if (row.IsAlive()) row.Animation.Hide();
            if (!waitsFirst) await Wait.Seconds(step(), list.Node.Life);
        }
    }

    /// <summary>Prevents the list from being dragged during a sequence, or permanently.</summary>
    public async Task WithoutDragging(RecyclingList scroller, Func<Task<bool>> sequence, bool staysFixed = false)
    {
        scroller.Scroll.Enabled = false;
        if (await sequence() && scroller.IsAlive()) scroller.Scroll.Enabled = !staysFixed;
    }

    /// <summary>Returns the visible rows in the order of the list. Cells are reused, so they may be in another order.</summary>
    static IEnumerable<T> InOrder<T>(IEnumerable<T> rows) where T : Cell =>
        rows.Where(row => row.IsAlive() && row.Node.Active).OrderBy(row => row.Index);
}
