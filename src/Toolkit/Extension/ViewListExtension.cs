namespace Shared.Extension;

public static class ViewListExtension
{
    /// <summary>Shows each item in a view of its own; views that are left over are hidden.</summary>
    public static void Fill<TView, TItem>(this IReadOnlyList<TView> views, IReadOnlyList<TItem> items, Action<TView, TItem> show) where TView : Component
    {
        for (var i = 0; i < views.Count; i++)
        {
            views[i].Node.Active = i < items.Count;
            if (i < items.Count) show(views[i], items[i]);
        }
    }
}
