namespace Ostra.OutGame.UI;

/// <summary>A courier or keepsake in a list. The template has the thumbnail for one of the two.</summary>
public sealed class InventoryCellView : SelectableScrollGridListView.AnimationRowCellView<CharacterInventoryItemDto, InventoryCellView>
{
    ISelectThumbnail? _thumbnail;

    ISelectThumbnail Thumbnail =>
        _thumbnail ??= Node.Below<ISelectThumbnail>(inactive: true) ?? throw new InvalidOperationException($"{Node.Name} has no thumbnail");

    public override void SetData(CharacterInventoryItemDto? item)
    {
        base.SetData(item);
        if (item is null) return;
        Thumbnail.Setup(item);
        _input.Interactable = item.IsEnabled;
    }

    public void ShowSkillLevel(bool isShown) => Thumbnail.ShowSkillLevel(isShown);

    public void MarkSelected(int uniqId)
    {
        if (_data?.Thumbnail.ItemId == uniqId) Thumbnail.ShowSelect();
        else Thumbnail.ResetSelected();
    }
}

public sealed class InventoryListCellView : SelectableScrollGridListView.AnimationCellView<CharacterInventoryItemDto, InventoryCellView>;

/// <summary>
/// A grid of what the player owns, from which one is chosen. Only the rows that can be seen exist, however many there are.
/// </summary>
public sealed class InventoryListController
    : SelectableScrollGridListView.AnimationController<CharacterInventoryItemDto, InventoryListCellView, InventoryCellView>
{
    const int Columns = 5;
    const float RowHeight = 128;

    Template _charaRow = null!, _supportRow = null!;
    bool _showsSkillLevel;

    /// <summary>Whether a tap selects an item and marks it. If false, the player can only look at the items.</summary>
    public bool IsSelectable { get; set; } = true;

    protected override int NumberOfCellsPerRow => Columns;

    // The level of a skill is below the picture.
    protected override float CellViewSize => _showsSkillLevel ? 150 : RowHeight;

    /// <summary>The height of a list with this many items, without skill levels.</summary>
    public static float HeightOf(int count) => (count + Columns - 1) / Columns * RowHeight;

    /// <summary>0 if nothing is selected.</summary>
    public int SelectedUniqId { get; private set; }

    public void Setup(ItemType kind, IEnumerable<CharacterInventoryItemDto> items)
    {
        _cellViewPrefab = kind == ItemType.Character ? _charaRow : _supportRow;
        _data = [.. items];
        base.Setup();
        OnSelect.Where(_ => IsSelectable).Subscribe(cell => Select(cell.Data.Thumbnail.ItemId)).AddTo(this);
    }

    /// <summary>Shows the list after it was sorted or filtered. The selected item stays in view.</summary>
    public void ReloadData(List<CharacterInventoryItemDto> items)
    {
        _data = items;
        var chosen = SelectedUniqId == 0 ? -1 : items.FindIndex(item => item.Thumbnail.ItemId == SelectedUniqId);
        // Only the first items appear with an animation.
        if (_cells.Count == 0) base.Setup();
        else _scroller.Reload();
        if (chosen >= Columns) _scroller.JumpTo(chosen / Columns);
    }

    protected override Cell GetCellView(int dataIndex, int cellIndex)
    {
        var row = (InventoryListCellView)base.GetCellView(dataIndex, cellIndex);
        foreach (var cell in row.GetCells())
        {
            cell.MarkSelected(SelectedUniqId);
            if (_showsSkillLevel) cell.ShowSkillLevel(true);
        }
        return row;
    }

    public void Select(int uniqId)
    {
        SelectedUniqId = uniqId;
        foreach (var cell in GetCells()) cell.MarkSelected(uniqId);
    }
}
