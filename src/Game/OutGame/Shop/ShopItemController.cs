/*
 * Fills the scroll list of shop items and decides where it stands afterwards: at a wanted item, at
 * the old position or at the top. Rows for the hideout get a larger cell and their own template.
 */
namespace Ostra.OutGame.Shop;

public sealed class ShopItemController : SelectableScrollListView.AnimationController<ShopItemDto, ShopItemCellView>
{
    Template _furnitureCellViewPrefab = null!;
    float _itemCellSize = 126, _furnitureCellSize = 140;

    /// <param name="itemId">The item to scroll to; 0 for none.</param>
    public void SetUp(IReadOnlyList<ShopItemDto> items, int itemId, bool keepsPosition)
    {
        // Read before Open, because refilling the list may move it.
        var position = keepsPosition ? _scroller.Position : 0;
        Open(items, isNew: !keepsPosition);
        // An id that is not in the list gives -1, which is raised to 0, the first row. Without an
        // id, the old position is capped because the new list may be shorter: 900 becomes 600 if
        // ScrollSize is 600.
        if (itemId > 0) _scroller.JumpTo(Math.Max(0, _data.FindIndex(item => item.ShopItemId == itemId)));
        else _scroller.Position = Math.Min(position, _scroller.ScrollSize);
    }

    /// <summary>
    /// Size and template both depend on this test, so a row's height fits the template it is made
    /// from.
    /// </summary>
    static bool IsForHideout(ShopItemDto item) => item.Thumbnail.ItemType is ItemType.Furniture or ItemType.HideoutBackGround;

    protected override float GetCellViewSize(int dataIndex) => IsForHideout(_data[dataIndex]) ? _furnitureCellSize : _itemCellSize;
    protected override Template TemplateOf(int dataIndex) => IsForHideout(_data[dataIndex]) ? _furnitureCellViewPrefab : _cellViewPrefab;
}
