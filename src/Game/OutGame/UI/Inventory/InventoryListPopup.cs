using Shared.Audio;

namespace Ostra.OutGame.UI;

/// <summary>All couriers or keepsakes of the player, either to look at or to choose one.</summary>
public sealed class InventoryListPopup : ChoicePopup
{
    Text _headerTitle = null!;
    InventoryListView _list = null!;
    CommonButton _removeButton = null!;

    public IButtonInput RemoveButtonInput => _removeButton;

    /// <summary>0 if nothing is selected.</summary>
    public int SelectedUniqId => _list.SelectedUniqId;

    protected override void OnCreate() => TakesEnter = true;

    /// <summary>Opens the list to look at. A tap shows the details of an item.</summary>
    public void SetupList(ItemType kind, IReadOnlyList<CharacterInventoryItemDto> items)
    {
        Open(kind, items, [],
            kind == ItemType.Character ? "inventory-list-popup-character-list-title" : "inventory-list-popup-support-card-list-title");
        _yesButton.Node.Active = _removeButton.Node.Active = _list.IsSelectable = false;
        _list.Selected.Subscribe(item => ItemDetails.ShowOwned(kind, item.Thumbnail.ItemId)).AddTo(this);
    }

    /// <param name="limits">The conditions of a stage. The list starts with the couriers that meet them.</param>
    /// <param name="showRemove">Whether the player can also leave the slot empty.</param>
    public void SetupSelect(ItemType kind, IReadOnlyList<CharacterInventoryItemDto> items, IReadOnlyList<LimitDetailEntity> limits,
        bool showRemove)
    {
        Open(kind, items, limits,
            kind == ItemType.Character ? "inventory-list-popup-character-select-title" : "inventory-list-popup-support-card-select-title");
        _removeButton.Node.Active = showRemove;
        _removeButton.OnClickOnce.Subscribe(_ => Hide()).AddTo(this);
    }

    void Open(ItemType kind, IReadOnlyList<CharacterInventoryItemDto> items, IReadOnlyList<LimitDetailEntity> limits, string title)
    {
        _headerTitle.Value = LocalizedText.Get(title);
        _yesButton.Setup(SoundCatalogue.Se.Collect);
        _closeButton.Setup(SoundCatalogue.Se.Close);
        _removeButton.Setup(SoundCatalogue.Se.Collect);
        _list.Setup(kind, limits);
        _list.Show(items);
        Setup(useDefaultButtonSE: true);
    }
}
