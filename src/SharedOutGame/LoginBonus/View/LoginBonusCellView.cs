using Shared.UI;

namespace SharedOutGame.LoginBonus;

/// <summary>A row of the calendar.</summary>
public class LoginBonusCellView : SelectableScrollGridListView.CellView<LoginBonusDay, LoginBonusInnerCellView>
{
    public List<LoginBonusInnerCellView> InnerCellViews => _rawCellViews;

    /// <summary>Shows the days from this index on; cells beyond the last day stay empty.</summary>
    public virtual void SetData(IReadOnlyList<LoginBonusDay> days, ILoginBonusResourceProvider resourceProvider, int startIndex)
    {
        foreach (var (i, cell) in InnerCellViews.Index())
            cell.SetData(startIndex + i < days.Count ? days[startIndex + i] : null, resourceProvider);
    }
}
