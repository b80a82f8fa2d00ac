using SharedOutGame.LoginBonus;

namespace Ostra.OutGame.LoginBonus;

/// <summary>A row of the calendar. A last day that would be alone in its row is shown in a wide cell.</summary>
public sealed class OstraLoginBonusCellView : LoginBonusCellView
{
    public override void SetData(IReadOnlyList<LoginBonusDay> days, ILoginBonusResourceProvider resourceProvider, int startIndex)
    {
        var isAlone = startIndex == days.Count - 1;
        base.SetData(isAlone ? [] : days, resourceProvider, startIndex);
        InnerCellViews[^1].SetData(isAlone ? days[startIndex] : null, resourceProvider);
    }
}
