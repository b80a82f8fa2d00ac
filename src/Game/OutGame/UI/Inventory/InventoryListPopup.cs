using Ostra.Stores;
using Ostra.UI;
using Shared.Audio;

namespace Ostra.OutGame.UI;

/// <summary>
/// Choose one of your couriers or keepsakes. The list is sorted and filtered as the player left it, and keeps what is changed here.
/// A long tap tells more about one.
/// </summary>
public sealed class InventoryListPopup : BasePopup
{
    const int TapGuard = 1000;

    Text _headerTitle = null!, _sortLabel = null!, _countText = null!;
    Node _nothingText = null!, _ascendingOrderObject = null!, _descendingOrderObject = null!;
    InventoryListController _controller = null!;
    CommonButton _yesButton = null!, _closeButton = null!, _removeButton = null!, _sortButton = null!;
    Toggle _orderToggle = null!;
    Noti _filterNoti = null!;
    ItemType _kind;
    IReadOnlyList<CharacterInventoryItemDto> _items = [];
    CharacterListConditional? _couriers;
    SupportCardSortConditional? _keepsakes;

    public override IButtonInput YesButtonInput => _yesButton;
    public override IButtonInput CloseButtonInput => _closeButton;
    public IButtonInput RemoveButtonInput => _removeButton;

    /// <summary>0 for nothing yet.</summary>
    public int SelectedUniqId => _controller.SelectedUniqId;

    /// <param name="limits">What a stage asks of couriers; the list starts with those who meet it.</param>
    /// <param name="showRemove">The place may also be left empty.</param>
    public void SetupSelect(ItemType kind, IReadOnlyList<CharacterInventoryItemDto> items, IReadOnlyList<LimitDetailEntity> limits, bool showRemove)
    {
        (_kind, _items) = (kind, items);
        _headerTitle.Value = LocalizedText.Get(kind == ItemType.Character ? "inventory-list-popup-character-select-title" : "inventory-list-popup-support-card-select-title");
        _yesButton.Setup(SoundCatalogue.Se.Collect, TapGuard);
        _closeButton.Setup(SoundCatalogue.Se.Close, TapGuard);
        _removeButton.Setup(SoundCatalogue.Se.Collect, TapGuard);
        _removeButton.Node.Active = showRemove;
        _removeButton.OnClickOnce.Subscribe(_ => Hide()).AddTo(this);
        _controller.Setup(kind, []);
        _controller.OnSelectByLongTap.Subscribe(cell => ItemDetails.ShowOwned(kind, cell.Data.Thumbnail.ItemId)).AddTo(this);
        FollowConditions(limits);
        BindOrder();
        Setup(useDefaultButtonSE: false);
    }

    /// <summary>The stage's conditions only count in here, until the player sets filters of their own.</summary>
    void FollowConditions(IReadOnlyList<LimitDetailEntity> limits)
    {
        if (_kind == ItemType.Character)
            CharacterStore.Instance.SelectCharacterConditional.WhereNotNull().Index().Subscribe(change =>
            {
                _couriers = change.Index == 0 ? change.Item.For(limits) : change.Item;
                Refresh();
            }).AddTo(this);
        else SupportCardListStore.Instance.Conditional.WhereNotNull().Subscribe(wanted =>
        {
            _keepsakes = wanted;
            Refresh();
        }).AddTo(this);
    }

    void BindOrder()
    {
        _orderToggle.SetSilently(Order == SortOrder.Ascending);
        _orderToggle.Changed.WithSe(SoundCatalogue.Se.Select).Subscribe(isRising =>
        {
            if (_kind == ItemType.Character) EventBus.Instance.Publish(new SaveSelectCharacterConditionalSortOrderAction(isRising));
            else EventBus.Instance.Publish(new SetSupportCardSortOrderAction(isRising));
        }).AddTo(this);
        _sortButton.Setup("", TapGuard);
        _sortButton.OnClickDefendChattering.Subscribe(_ => OpenFilters()).AddTo(this);
    }

    SortOrder Order => _couriers?.OrderType ?? _keepsakes?.Order ?? SortOrder.Ascending;

    void OpenFilters()
    {
        if (_couriers is not null)
        {
            var popup = AppServices.PopupProvider.Provide<CharaConditionalOperatorPopup>("Prefab/Popup/InventoryCharaOperatePopup");
            popup.SetUp(_couriers);
            popup.Decided.Subscribe(chosen => EventBus.Instance.Publish(new SaveSelectCharacterConditionalAction(chosen))).AddTo(popup);
        }
        else if (_keepsakes is not null)
        {
            var popup = AppServices.PopupProvider.Provide<SupportCardConditionalOperatorPopup>("Prefab/Popup/InventoryCardOperatePopup");
            popup.SetUp(_keepsakes);
            popup.Decided.Subscribe(chosen => EventBus.Instance.Publish(new SaveSupportCardConditionalAction(chosen))).AddTo(popup);
        }
    }

    void Refresh()
    {
        var shown = _couriers?.Apply(_items) ?? _keepsakes?.Apply(_items) ?? [];
        _controller.ReloadData(shown);
        _nothingText.Active = shown.Count == 0;
        _countText.Value = shown.Count == _items.Count ? $"{_items.Count}" : $"{shown.Count} / {_items.Count}";
        _filterNoti.SetNoti(_couriers?.CountFilters() ?? _keepsakes?.CountFilters() ?? 0);
        _sortLabel.Value = LocalizedText.Get(_couriers is not null ? CharaConditionalOperatorPopup.LabelOf(_couriers.SortType) : SupportCardConditionalOperatorPopup.LabelOf(_keepsakes!.SortKey));
        (_ascendingOrderObject.Active, _descendingOrderObject.Active) = (Order == SortOrder.Ascending, Order != SortOrder.Ascending);
    }
}
