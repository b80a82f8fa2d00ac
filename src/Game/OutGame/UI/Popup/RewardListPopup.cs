/*
 * Creates one cell from the template for each reward that passes the IsGiven filter, in the order
 * received, and then opens the popup. Setup only adds cells, so call it once per popup.
 */
using Ostra.OutGame.Stage;
using Ostra.Stores;

namespace Ostra.OutGame.UI.Popup;

/// <summary>The rewards of a stage with their descriptions.</summary>
public sealed class RewardListPopup : ClosePopup
{
    Node _listContent = null!;
    Template _cell = null!;

    public void Setup(IReadOnlyList<StageRewardDto> rewards)
    {
        foreach (var reward in rewards.Where(CollectingStore.Instance.IsGiven))
            _cell.Create<ItemDetailCellView>(_listContent).Setup(reward);
        Setup(useDefaultButtonSE: true);
    }
}

/// <summary>A reward with its description.</summary>
public sealed class ItemDetailCellView : Component
{
    StageRewardItemThumbView _thumbView = null!;
    Text _name = null!, _description = null!;

    /// <summary>
    /// Name and description come with the reward itself, without a lookup by type and id.
    /// </summary>
    public void Setup(StageRewardDto reward)
    {
        _thumbView.Setup(reward);
        _name.Value = reward.Name;
        _description.Value = reward.Description;
    }
}
