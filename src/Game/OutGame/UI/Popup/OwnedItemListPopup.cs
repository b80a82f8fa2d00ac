/*
 * Lists what the player owns, filtered by tab, and opens a detail popup for a tapped cell.
 * OwnedItemListPopup.Setup collects the items once; ShowTab then filters that list and hands the
 * result to the controller, which shows it in rows of cells. Counts that change while the popup is
 * open don't appear until Setup runs again.
 */
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.UI.Popup;

/// <summary>The player's tickets, upgrade items and some others, in three categories. A tap shows the details of an item.</summary>
public sealed class OwnedItemListPopup : ClosePopup
{
    /// <summary>
    /// The position is the tab's index, so the order must match that of the tabs in the strip.
    /// </summary>
    static readonly OwnedItemCategory[] TabCategories = [OwnedItemCategory.Ticket, OwnedItemCategory.Powerup, OwnedItemCategory.Other];

    TabStrip _categoryTabs = null!;
    Node _noItemText = null!;
    OwnedItemListController _controller = null!;
    IReadOnlyList<ItemAmountLabel> _items = [];

    public void Setup()
    {
        // Gacha tickets are counted in the currency wallet, not in the item inventory, so both
        // sources are joined into one list.
        _items = [.. ItemCountMath.OwnedItems(ItemInventoryAPI.GetOwnedItems()),
            .. ItemCountMath.OwnedGachaTickets(CurrencyWalletStore.Instance.TicketCounts)];
        _categoryTabs.Opened.Subscribe(ShowTab).AddTo(this);
        _controller.OnSelectDefendChattering.Subscribe(cell =>
            AppServices.PopupProvider.Provide<OwnedItemDetailPopup>().Setup(cell.Data)).AddTo(this);
        // Starts with the tickets. It has to come after _items is filled, as ShowTab filters that
        // list and would otherwise show the text for no items.
        ShowTab(0);
        Setup(useDefaultButtonSE: true);
    }

    void ShowTab(int tab)
    {
        var items = ItemCountMath.ItemsOfCategory(_items, TabCategories[tab]);
        _noItemText.Active = items.Count == 0;
        _controller.Setup(items);
    }
}

/// <summary>An item in the list.</summary>
public sealed class OwnedItemDetailCellView : SelectableScrollGridListView.AnimationRowCellView<ItemAmountLabel, OwnedItemDetailCellView>
{
    Thumb _thumb = null!;
    Text _name = null!, _quantity = null!;

    public override void SetData(ItemAmountLabel? item)
    {
        base.SetData(item);
        // For null only the base class acts; the thumbnail and texts keep their former values.
        if (item is null) return;
        var type = item.ItemDto.Type;
        var id = item.ItemDto.Id;
        _thumb.Setup(type, id, ThumbFrames.Of(type, RewardLookup.GetRarity(type, id)));
        _name.Value = RewardLookup.GetName(type, id);
        _quantity.Value = $"x{item.ItemDto.Amount:N0}";
    }
}

/// <summary>
/// Adds nothing to its base, but gives the controller a concrete row type.
/// </summary>
public sealed class OwnedItemRowView : SelectableScrollGridListView.AnimationCellView<ItemAmountLabel, OwnedItemDetailCellView>;

public sealed class OwnedItemListController
    : SelectableScrollGridListView.AnimationController<ItemAmountLabel, OwnedItemRowView, OwnedItemDetailCellView>
{
    /// <summary>
    /// With three cells to a row, seven items take three rows, the last with one item.
    /// </summary>
    protected override int NumberOfCellsPerRow => 3;
    protected override float CellViewSize => 176;
}

/// <summary>What a thing is for, and until when it can be used.</summary>
public sealed class OwnedItemDetailPopup : ClosePopup
{
    Thumb _thumb = null!;
    Text _name = null!, _description = null!, _quantity = null!, _itemLimit = null!;

    public void Setup(ItemAmountLabel item)
    {
        var type = item.ItemDto.Type;
        var id = item.ItemDto.Id;
        _thumb.Setup(type, id, ThumbFrames.Of(type, RewardLookup.GetRarity(type, id)));
        _name.Value = RewardLookup.GetName(type, id);
        _description.Value = RewardLookup.GetDescription(type, id);
        _quantity.Value = $"x{item.ItemDto.Amount:N0}";
        // An empty EndDate means no time limit and gets its own text; otherwise the date is shown
        // with its time zone.
        _itemLimit.Value = LocalizedText.Get("owned-item-detail-popup-term-label")
            + (item.EndDate.Length == 0 ? LocalizedText.Get("owned-item-detail-popup-no-term") : TimeUtility.FormatDateTime(item.EndDate, withZone: true));
        _closeButton.Setup(SoundCatalogue.Se.Close);
        Setup(useDefaultButtonSE: true);
    }
}
