/*
 * Lists received items in a popup whose list grows with its rows, with a caption and a trade
 * ticket button. The list gets the merged items, while the button gets the thumbnails of the items
 * as they came in.
 */
using Ostra.OutGame.Trade;

namespace Ostra.OutGame.UI.Popup;

/// <summary>What the player has just got.</summary>
public sealed class ReceivedItemPopup : ClosePopup
{
    ReceivedItemController _controller = null!;
    Text _cautionText = null!;
    TradeTicketButton _tradeTicketButton = null!;

    public void Setup(IReadOnlyList<RewardItemDto> items, string caution)
    {
        _controller.SetUp(ItemCountMath.MergeReceived(items));
        _cautionText.Value = caution;
        _tradeTicketButton.Setup(items.Select(item => item.Thumbnail));
        Setup(useDefaultButtonSE: true);
    }
}

public sealed class ReceivedItemController : ScrollableListView.AnimationController<RewardItemDto, ReceivedItemCellView>
{
    protected override float CellViewSize => 116;

    const int MaxVisibleRows = 4;

    /// <summary>Makes the list as high as its rows, up to four, and shows them.</summary>
    public void SetUp(IReadOnlyList<RewardItemDto> items)
    {
        // With a spacing of 4, two rows give 2 * 120 = 240, and ten rows give 4 * 120 = 480 and
        // scroll. An empty list has no height.
        Box.Height = Math.Min(MaxVisibleRows, items.Count) * (CellViewSize + _scroller.Spacing);
        Open(items);
    }
}

public sealed class ReceivedItemCellView : ScrollableListView.AnimationCellView<RewardItemDto>
{
    ItemThumbView _thumb = null!;
    Text _name = null!, _receivedAmount = null!, _limitText = null!;
    Node _limitObj = null!;

    public override void SetData(RewardItemDto? item)
    {
        base.SetData(item);
        if (item is null) return;
        _thumb.Setup(item.Thumbnail.ItemType, item.Thumbnail.ItemId,
            ThumbFrames.Of(item.Thumbnail.ItemType, item.Thumbnail.BackgroundRarity));
        _name.Value = item.Name;
        _receivedAmount.Value = LocalizedText.Format("received-item-cell-view-received-count", item.Amount);
        // The label appears only for a Count above 0, so "+0" is set but not shown.
        _limitObj.Active = item.Count > 0;
        _limitText.Value = $"+{item.Count}";
    }
}
