namespace Shared.UI;

/// <summary>Lets the rows of a list appear or go one after another. Filling the list anew ends what was still under way.</summary>
sealed class Stagger(Component list)
{
    int _filling;

    /// <summary>Rows are still coming in: each stays hidden until its turn, also those that only now come into view.</summary>
    public bool IsEntering { get; private set; }

    /// <summary>The list has new content: hidden for an entrance, or there at once.</summary>
    public void Prepare(RecyclingList scroller, IEnumerable<IAnimatedRow> rows, bool isHidden)
    {
        _filling++;
        IsEntering = isHidden;
        scroller.Scroll.Enabled = true;
        foreach (var row in rows) Admit(row);
    }

    /// <summary>A cell shows another row, and may have been pale or on its way for the one before.</summary>
    public void Admit(IAnimatedRow row)
    {
        if (IsEntering) row.Animation.Wait();
        else row.Animation.Settle();
        row.SetAlpha(IsEntering ? 0 : 1);
    }

    /// <param name="step">Asked at each wait, so that a screen can hurry.</param>
    /// <returns>False if the list was filled anew meanwhile.</returns>
    public async Task<bool> Enter<T>(IReadOnlyCollection<T> rows, Func<float> step, Action<T> show, bool waitsFirst = true) where T : Cell, IAnimatedRow
    {
        var filling = _filling;
        foreach (var row in rows) row.Animation.IsWaiting = true;
        if (Display.Hides(list.Node)) await Wait.Until(() => !Display.Hides(list.Node), list.Node.Life);
        while (InOrder(rows).Any(row => row.Animation.IsWaiting))
        {
            if (waitsFirst) await Wait.Seconds(step(), list.Node.Life);
            if (filling != _filling) return false;
            if (InOrder(rows).FirstOrDefault(row => row.Animation.IsWaiting) is { } next) show(next);
            if (!waitsFirst) await Wait.Seconds(step(), list.Node.Life);
        }
        IsEntering = false;
        return filling == _filling;
    }

    /// <summary>From the end of the list.</summary>
    public async Task Leave<T>(IReadOnlyCollection<T> rows, Func<float> step, bool waitsFirst = true) where T : Cell, IAnimatedRow
    {
        var filling = _filling;
        foreach (var row in InOrder(rows).Reverse().ToArray())
        {
            if (waitsFirst) await Wait.Seconds(step(), list.Node.Life);
            if (filling != _filling) return;
            if (row.IsAlive()) row.Animation.Hide();
            if (!waitsFirst) await Wait.Seconds(step(), list.Node.Life);
        }
    }

    /// <summary>Keeps the list from being dragged meanwhile, or for good.</summary>
    public async Task WithoutDragging(RecyclingList scroller, Func<Task<bool>> sequence, bool staysFixed = false)
    {
        scroller.Scroll.Enabled = false;
        if (await sequence() && scroller.IsAlive()) scroller.Scroll.Enabled = !staysFixed;
    }

    /// <summary>Those in view, from the start of the list, whichever cells it uses again for that.</summary>
    static IEnumerable<T> InOrder<T>(IEnumerable<T> rows) where T : Cell =>
        rows.Where(row => row.IsAlive() && row.Node.Active).OrderBy(row => row.Index);
}
