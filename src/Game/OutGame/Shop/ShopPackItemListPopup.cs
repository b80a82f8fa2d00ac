namespace Ostra.OutGame.UI.Popup;

/// <summary>All items in a pack, with their descriptions.</summary>
public sealed class ShopPackItemListPopup : ClosePopup
{
    Text _name = null!;
    Node _listContent = null!;

    public void Setup(string name, IReadOnlyList<(ThumbnailDto Thumbnail, int Amount)> contents)
    {
        _name.Value = name;
        var cell = ResourceLoader.LoadRewardItemDetailCellTemplate();
        foreach (var (thumbnail, amount) in contents) cell?.Create<RewardItemDetailCellView>(_listContent).Setup(thumbnail, amount);
        Setup(useDefaultButtonSE: true);
    }
}

/// <summary>An item of the pack.</summary>
public sealed class RewardItemDetailCellView : Component
{
    RewardItemThumbView _thumbView = null!;
    Text _name = null!, _description = null!;

    public void Setup(ThumbnailDto reward, int amount)
    {
        _thumbView.Setup(reward, amount);
        _name.Value = RewardLookup.GetName(reward.ItemType, reward.ItemId);
        _description.Value = RewardLookup.GetDescription(reward.ItemType, reward.ItemId);
    }
}
