using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.UI;

/// <summary>
/// The player's couriers or keepsakes, with buttons for sorting and filtering them. These settings are saved. A long tap shows the details of an item.
/// </summary>
public sealed class InventoryListView : Component
{
    readonly Subject<CharacterInventoryItemDto> _selected = new();

    Text _sortLabel = null!, _countText = null!;
    Node _nothingText = null!, _ascendingOrderObject = null!, _descendingOrderObject = null!;
    InventoryListController _controller = null!;
    CommonButton _sortButton = null!;
    Toggle _orderToggle = null!;
    Noti _filterNoti = null!;
    ItemType _kind;
    bool _isForAwakening, _waitsForFirst;
    /// <summary>The conditions of a stage. They only apply to this list, and only until the player changes the filters.</summary>
    IReadOnlyList<LimitDetailEntity> _limits = [];
    IReadOnlyList<CharacterInventoryItemDto> _items = [];
    List<CharacterInventoryItemDto> _shown = [];
    CharacterListConditional? _couriers;
    SupportCardSortConditional? _keepsakes;

    /// <inheritdoc cref="InventoryListController.IsSelectable"/>
    public bool IsSelectable { set => _controller.IsSelectable = value; }

    /// <summary>0 if nothing is selected.</summary>
    public int SelectedUniqId => _controller.SelectedUniqId;

    /// <summary>The item that was selected by a tap, or by <see cref="Select"/>.</summary>
    public Observable<CharacterInventoryItemDto> Selected => _selected;

    /// <param name="limits">The conditions of a stage. The list starts with the couriers that meet them.</param>
    public void Setup(ItemType kind, params IReadOnlyList<LimitDetailEntity> limits)
    {
        _kind = kind;
        _controller.Setup(kind, []);
        _controller.OnSelect.Subscribe(cell => _selected.OnNext(cell.Data)).AddTo(this);
        _controller.OnSelectByLongTap.WithSe(SoundCatalogue.Se.Pop)
            .Subscribe(cell => ItemDetails.ShowOwned(kind, cell.Data.Thumbnail.ItemId)).AddTo(this);
        _limits = limits;
        FollowConditions();
        BindOrder();
    }

    /// <summary>Sets up the list for couriers who can awaken, which has sort keys and filters of its own.</summary>
    public void SetupForAwakening()
    {
        _isForAwakening = true;
        Setup(ItemType.Character);
    }

    public void Show(IReadOnlyList<CharacterInventoryItemDto> items)
    {
        _items = items;
        Refresh();
    }

    /// <summary>Selects this item, or the first one if the filters hide it. If they hide all items, the first one that appears later is selected.</summary>
    public void Select(int uniqId)
    {
        var found = _shown.Find(item => item.Thumbnail.ItemId == uniqId) ?? _shown.FirstOrDefault();
        _waitsForFirst = found is null;
        if (found is not { } chosen) return;
        _controller.Select(chosen.Thumbnail.ItemId);
        _selected.OnNext(chosen);
    }

    void FollowConditions()
    {
        if (_kind != ItemType.Character)
        {
            SupportCardListStore.Instance.Conditional.WhereNotNull().Subscribe(wanted =>
            {
                _keepsakes = wanted;
                Refresh();
            }).AddTo(this);
            return;
        }
        var conditions = _isForAwakening ? CharacterAwakeningStore.Instance.Conditional : CharacterStore.Instance.SelectCharacterConditional;
        conditions.WhereNotNull().Subscribe(wanted =>
        {
            _couriers = wanted.For(_limits);
            Refresh();
        }).AddTo(this);
    }

    void BindOrder()
    {
        _orderToggle.Changed.WithSe(SoundCatalogue.Se.Select).Subscribe(isRising =>
        {
            if (_isForAwakening) EventBus.Instance.Publish(new SaveAwakeningSortOrderAction(isRising));
            else if (_kind == ItemType.Character) EventBus.Instance.Publish(new SaveSelectCharacterConditionalSortOrderAction(isRising));
            else EventBus.Instance.Publish(new SetSupportCardSortOrderAction(isRising));
        }).AddTo(this);
        _sortButton.WhenTapped(OpenFilters);
    }

    SortOrder Order => _couriers?.OrderType ?? _keepsakes?.Order ?? SortOrder.Ascending;

    void OpenFilters()
    {
        if (_couriers is not null)
        {
            var popup = AppServices.PopupProvider.Provide<CharaConditionalOperatorPopup>(PopupPaths.InventoryCharaOperatePopup);
            if (_isForAwakening) popup.SetUpForAwakening(_couriers);
            else popup.SetUp(_couriers);
            popup.Decided.Subscribe(chosen =>
            {
                _limits = [];
                if (_isForAwakening) EventBus.Instance.Publish(new SaveAwakeningConditionalAction(chosen));
                else EventBus.Instance.Publish(new SaveSelectCharacterConditionalAction(chosen));
            }).AddTo(popup);
        }
        else if (_keepsakes is not null)
        {
            var popup = AppServices.PopupProvider.Provide<SupportCardConditionalOperatorPopup>();
            popup.SetUp(_keepsakes);
            popup.Decided.Subscribe(chosen => EventBus.Instance.Publish(new SaveSupportCardConditionalAction(chosen))).AddTo(popup);
        }
    }

    void Refresh()
    {
        _shown = _couriers?.Apply(_items) ?? _keepsakes?.Apply(_items) ?? [];
        _controller.ReloadData(_shown);
        _nothingText.Active = _shown.Count == 0;
        _countText.Value = _shown.Count == _items.Count ? $"{_items.Count}" : $"{_shown.Count} / {_items.Count}";
        // The list for awakening sets these filters itself, so they don't count as the player's choice.
        var couriers = _isForAwakening ? _couriers! with { Rarities = [], HasAwakening = false } : _couriers;
        _filterNoti.SetNoti(couriers?.CountFilters() ?? _keepsakes?.CountFilters() ?? 0);
        var sortLabel = _couriers is not null ? CharaConditionalOperatorPopup.LabelOf(_couriers.SortType)
            : SupportCardConditionalOperatorPopup.LabelOf(_keepsakes!.SortKey);
        _sortLabel.Value = LocalizedText.Get(sortLabel);
        var isRising = Order == SortOrder.Ascending;
        _orderToggle.SetSilently(isRising);
        _ascendingOrderObject.Active = isRising;
        _descendingOrderObject.Active = !isRising;
        if (_waitsForFirst && SelectedUniqId == 0 && _shown.Count > 0) Select(_shown[0].Thumbnail.ItemId);
    }
}
