/*
 * Fills the gift list and either keeps the scroll position or starts at the top.
 */
using Ostra.Stores;

namespace Ostra.OutGame.UI.Popup;

public sealed class GiftBoxController : SelectableScrollListView.AnimationController<GiftBoxCellData, GiftBoxCellView>
{
    /// <summary>The number of rows that fit without scrolling.</summary>
    int _showDataCountFirstView = 4;

    protected override float CellViewSize => 126;

    public void SetUp(IReadOnlyList<GiftBoxCellData> gifts, bool keepsPosition)
    {
        var position = keepsPosition && gifts.Count > _showDataCountFirstView ? _scroller.Position : 0;
        Open(gifts, isNew: !keepsPosition);
        // Collecting a gift can shorten the list, so the old position is capped at the new end.
        _scroller.Position = Math.Min(position, _scroller.ScrollSize);
    }
}
