namespace Ostra;

/// <summary>How the player last sorted and filtered the lists of the hideout.</summary>
public static class HideoutListSettingsAPI
{
    static PlayerHideoutConditionalRecord? Saved => Player.PlayerHideoutConditional;

    public static FurnitureListCondition BuildSettings(IEnumerable<OwnedResource> items)
    {
        string[] tags = [.. items.Select(item => item.Tag).Distinct()];
        if (Saved is not { } saved) return new(SortOrder.Ascending, FurnitureSortType.Acquisition, [], tags, []);
        var sizes = SplitFilter(saved.SizeFilterOn).Select(EnumConvert.ToSizeClass).Where(size => size != FurnitureSize.Non).Distinct();
        // Leave out tags that were stored in another language: they would match nothing, and the list would be empty.
        var series = DataContainers.Instance.Outgame.HideoutObjectSeriesList.OrEmpty().Select(row => row.SeriesName);
        var chosenTags = SplitFilter(saved.SeriesTagFilterOn).Intersect(series);
        return new((SortOrder)saved.FurnitureOrderType, (FurnitureSortType)saved.SortType, [.. sizes], tags, [.. chosenTags]);
    }

    public static SortOrder GetBackgroundOrder() => (SortOrder)(Saved?.BackGroundOrderType ?? 0);

    static IEnumerable<string> SplitFilter(string text) => text.Split(',', StringSplitOptions.RemoveEmptyEntries).Distinct();
}
