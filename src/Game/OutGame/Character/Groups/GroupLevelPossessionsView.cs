/*
 * Writes two totals from the DTO as they are, and two titles whose text formats receive the
 * colour's name.
 */
namespace Ostra.OutGame.Character;

/// <summary>The number of couriers in a group, and the sum of their levels.</summary>
public sealed class GroupLevelPossessionsView : Component
{
    Text _totalCharaText = null!, _totalCharaTitleText = null!, _totalCharaLevelText = null!, _totalCharaLevelTitleText = null!;

    public void Setup(GroupPossessionDto possessions, PieceColor color)
    {
        // Fetched first, so a colour without a name throws before any of the texts has changed.
        var name = GroupLevelDetailView.GetColorText(color);
        _totalCharaText.Value = $"{possessions.OwnedCount}";
        _totalCharaLevelText.Value = $"{possessions.TotalLevel}";
        _totalCharaTitleText.Value = LocalizedText.Format("group-level-possessions-view-total-num", name);
        _totalCharaLevelTitleText.Value = LocalizedText.Format("group-level-possessions-view-total-level", name);
    }
}
