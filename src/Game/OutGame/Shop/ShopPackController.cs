using Ostra.Stores;

namespace Ostra.OutGame.Shop;

public sealed class ShopPackController : ScrollableListView.AnimationController<ShopPackCell, ShopPackCellBaseView>
{
    int _columNumberOneRow = 6;
    float _cellViewSize = 270, _addHeightDetailRow = 61;

    /// <inheritdoc cref="ShopItemController.SetUp"/>
    public void SetUp(IReadOnlyList<ShopPackCell> packs, int packId, bool keepsPosition)
    {
        var position = keepsPosition ? _scroller.Position : 0;
        Open(packs, isNew: !keepsPosition);
        if (packId > 0) _scroller.JumpTo(Math.Max(0, _data.FindIndex(pack => pack.ShopPackId == packId)));
        else _scroller.Position = Math.Min(position, _scroller.ScrollSize);
    }

    /// <summary>Two rows of items fit into a cell; it grows with each further row.</summary>
    protected override float GetCellViewSize(int dataIndex)
    {
        var rows = (_data[dataIndex].Contents.Count + _columNumberOneRow - 1) / _columNumberOneRow;
        return _cellViewSize + _addHeightDetailRow * Math.Max(0, rows - 2);
    }
}
