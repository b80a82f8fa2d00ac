namespace Ostra.OutGame.Hideout;

/// <summary>Sorts the elements of the room back to front. The order of an element is the number of those behind it.</summary>
public sealed class LayoutRenderSorter
{
    readonly List<LayoutElementRender> _targets = [];

    public void Add(LayoutElementRender render) => _targets.Add(render);
    public void Remove(LayoutElementRender render) => _targets.Remove(render);

    public void Sort()
    {
        foreach (var target in _targets) target.ViewOrder = 0;
        // Master data can switch back to the old way of sorting.
        var isOldOrder = CommonConstants.GetInt("enable_hideout_layout_sorting_v2", 1) != 1;
        foreach (var group in _targets.Where(target => !target.IsSelect).GroupBy(target => target.GroupId))
        {
            LayoutElementRender[] all = isOldOrder ? [.. group.OrderBy(target => target.Min.Y - target.Min.X)] : [.. group];
            for (var i = 0; i < all.Length; i++)
                for (var j = i + 1; j < all.Length; j++)
                {
                    var isBehind = isOldOrder ? IsBehindInOldOrder(all[i], all[j]) : IsBehind(all[i], all[j]);
                    var nearer = isBehind ? all[j] : all[i];
                    nearer.ViewOrder++;
                }
        }
        if (_targets.Find(target => target.IsSelect) is { } selected) selected.ViewOrder = 1 + _targets.Max(target => target.ViewOrder);
        foreach (var target in _targets) target.ApplyOrder();
    }

    /// <summary>Whether a is behind b. If they share a row, the one further right is in front, otherwise the nearer one.</summary>
    static bool IsBehind(LayoutElementRender a, LayoutElementRender b)
    {
        var front = b.Max.Y;
        var back = b.Min.Y;
        if (a.Min.Y >= front && a.Min.Y <= back) return a.Max.X < b.Max.X;
        return a.Max.Y >= front && (a.Max.Y > back || a.Max.X < b.Max.X);
    }

    static bool IsBehindInOldOrder(LayoutElementRender a, LayoutElementRender b) => a.Min.X <= b.Max.X && a.Min.Y >= b.Max.Y;
}
