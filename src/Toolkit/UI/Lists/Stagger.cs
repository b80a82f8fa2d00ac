namespace Shared.UI;

/// <summary>Lets the rows of a list appear or go one after another. Filling the list anew ends what was still under way.</summary>
sealed class Stagger(Component list)
{
    int _filling;

    /// <summary>The list has new content: hidden for an entrance, or there at once.</summary>
    public void Prepare(RecyclingList scroller, IEnumerable<IAnimatedRow> rows, bool isHidden, float shownAlpha = 1)
    {
        _filling++;
        scroller.Scroll.Enabled = true;
        foreach (var row in rows)
        {
            if (!isHidden) row.Animation.Settle();
            row.SetAlpha(isHidden ? 0 : shownAlpha);
        }
    }

    /// <summary>From the start of the list, whichever cells it uses again for that. Those that nothing is shown in come last.</summary>
    public static T[] InOrder<T>(IEnumerable<T> cells) where T : Cell =>
        [.. cells.OrderBy(cell => cell.IsAlive() && cell.Node.Active ? cell.Index : int.MaxValue)];

    /// <param name="step">Asked at each wait, so that a screen can hurry.</param>
    /// <returns>False if the list was filled anew meanwhile.</returns>
    public async Task<bool> Run<T>(IEnumerable<T> rows, Func<float> step, Action<T> action, bool waitsFirst = true) where T : Component
    {
        var filling = _filling;
        foreach (var row in rows)
        {
            if (waitsFirst) await Wait.Seconds(step(), list.Node.Life);
            if (filling != _filling) return false;
            if (row.IsAlive()) action(row);
            if (!waitsFirst) await Wait.Seconds(step(), list.Node.Life);
        }
        return filling == _filling;
    }

    /// <summary>Keeps the list from being dragged meanwhile, or for good.</summary>
    public async Task WithoutDragging(RecyclingList scroller, Func<Task<bool>> sequence, bool staysFixed = false)
    {
        scroller.Scroll.Enabled = false;
        if (await sequence() && scroller.IsAlive()) scroller.Scroll.Enabled = !staysFixed;
    }
}
