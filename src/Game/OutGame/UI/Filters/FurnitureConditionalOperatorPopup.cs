namespace Ostra.OutGame.UI;

/// <summary>Sorts and filters of the list of furniture.</summary>
public sealed class FurnitureConditionalOperatorPopup : ConditionalOperatorPopup<FurnitureListCondition>
{
    FilterTogglesView _sizes = null!;
    TagFilterRowView _seriesTags = null!;

    protected override FilterTiming Timing => FilterTiming.AtOnce;

    protected override void Fill(FurnitureListCondition wanted)
    {
        SortKey = (int)wanted.SortType;
        _sizes.SetChosen(wanted.SizeFilters.Select(size => (int)size));
        _seriesTags.SetData(LocalizedText.Get("furniture-conditional-filter-controller-series-tags-title"), wanted.SeriesTags,
            wanted.SelectedSeriesTags);
    }

    protected override FurnitureListCondition Read(FurnitureListCondition before) => before with
    {
        SortType = (FurnitureSortType)SortKey,
        SizeFilters = [.. _sizes.Chosen.Select(size => (FurnitureSize)size)],
        SelectedSeriesTags = _seriesTags.Selected,
    };

    protected override FurnitureListCondition Cleared(FurnitureListCondition wanted) =>
        wanted with { SortType = FurnitureSortType.Acquisition, SizeFilters = [], SelectedSeriesTags = [] };
}
