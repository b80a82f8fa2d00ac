using Ostra.UI;

namespace Ostra.OutGame.UI;

/// <summary>One courier or keepsake of a list.</summary>
public sealed class InventoryCellView : SelectableScrollGridListView.RowCellView<CharacterInventoryItemDto, InventoryCellView>
{
    SelectCharaThumbnailView _chara = null!;
    SelectSupportThumbnailView _support = null!;

    ISelectThumbnail Shown => _chara.Node.Active ? _chara : _support;

    public override void SetData(CharacterInventoryItemDto? item)
    {
        base.SetData(item);
        if (item is null) return;
        _chara.Node.Active = item.Thumbnail.ItemType == ItemType.Character;
        _support.Node.Active = !_chara.Node.Active;
        Shown.Setup(item);
        _input.Interactable = item.IsEnabled;
    }

    public void MarkSelected(int uniqId)
    {
        if (_data?.Thumbnail.ItemId == uniqId) Shown.ShowSelect();
        else Shown.ResetSelected();
    }
}

public sealed class InventoryListCellView : SelectableScrollGridListView.CellView<CharacterInventoryItemDto, InventoryCellView>;

/// <summary>A grid of what the player owns, from which one is chosen.</summary>
public sealed class InventoryListController : SelectableScrollGridListView.Controller<CharacterInventoryItemDto, InventoryListCellView, InventoryCellView>
{
    protected override int NumberOfCellsPerRow => 4;
    protected override float CellViewSize => 142;

    /// <summary>0 for nothing yet.</summary>
    public int SelectedId { get; private set; }

    public void Setup(IEnumerable<CharacterInventoryItemDto> items)
    {
        _data = [.. items];
        base.Setup();
        OnSelect.Subscribe(cell => Select(cell.Data.Thumbnail.ItemId)).AddTo(this);
    }

    protected override Cell GetCellView(int dataIndex, int cellIndex)
    {
        var row = (InventoryListCellView)base.GetCellView(dataIndex, cellIndex);
        foreach (var cell in row.GetCells().Where(cell => cell.Node.Active)) cell.MarkSelected(SelectedId);
        return row;
    }

    void Select(int uniqId)
    {
        SelectedId = uniqId;
        foreach (var cell in GetCells().Where(cell => cell.Node.IsActive)) cell.MarkSelected(uniqId);
    }
}
