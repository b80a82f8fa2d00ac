/*
 * Manages the list from which the player picks elements for the room. The open tab decides which
 * elements, order and filter popup apply, and Show rebuilds all cells from LayoutElementLists.
 * Changes to the filter or order are stored first and then read back by Show, so the stores hold
 * the state and this view keeps only its cells. A tap goes through Pick to the designer, and a
 * long tap opens the details.
 */
using Ostra.Stores;

namespace Ostra.OutGame.Hideout;

/// <summary>All that the player can put into the room: couriers, furniture and backdrops, each on a page of its own.</summary>
public sealed class LayoutElementSelectUIView : SimpleViewBase
{
    /// <summary>
    /// The values are used as indices of the tabs and of the new icons, so all three must keep the
    /// same order.
    /// </summary>
    enum Page { Couriers, Furniture, Backgrounds }

    TabStrip _tabs = null!;
    Node[] _newIcons = [];
    CommonButton _sortButton = null!, _order = null!;
    Node _up = null!, _down = null!, _guard = null!, _nothingText = null!;
    Noti _filterNoti = null!;
    ScrollArea _scroll = null!;
    Node _content = null!;
    Template _cellTemplate = null!;
    Designer _designer = null!;
    HideoutGestureHandler _gestures = null!;
    /// <summary>
    /// The cells of the open page only. Show destroys and replaces them.
    /// </summary>
    readonly List<LayoutElementSelectInnerCellView> _cells = [];

    static IHideoutStore Store => HideoutServices.Store;
    Page Open => (Page)_tabs.Current;

    /// <summary>
    /// Couriers without a stored condition count as ascending, so the arrow and ChangeOrder have a
    /// value to start from.
    /// </summary>
    SortOrder Order => Open switch
    {
        Page.Couriers => CharacterStore.Instance.SelectCharacterConditional.CurrentValue?.OrderType ?? SortOrder.Ascending,
        Page.Furniture => LayoutSelectFilterStore.Instance.Condition.Order,
        _ => LayoutSelectFilterStore.Instance.BackgroundOrder,
    };

    /// <summary>
    /// Couriers and costumes share a page but are separate categories in the store, so that page
    /// has two.
    /// </summary>
    static HideoutResourceCategory[] CategoriesOf(Page page) => page switch
    {
        Page.Couriers => [HideoutResourceCategory.Character, HideoutResourceCategory.AnotherCostume],
        Page.Furniture => [HideoutResourceCategory.Furniture],
        _ => [HideoutResourceCategory.Background],
    };

    public override void Setup()
    {
        _tabs.Opened.Subscribe(_ => Show(isNew: true)).AddTo(this);
        _sortButton.WhenTapped(OpenConditionalPopup);
        _order.OnClick.Subscribe(_ => ChangeOrder()).AddTo(this);
        // Block the list while the element in hand can't be placed: picking another one would put it away, together with a courier on it.
        _designer.CanSave.Subscribe(canStand => _guard.Active = !canStand).AddTo(this);
        // Counts can change without a tap in this list, so the cells follow the store as well.
        Store.OwnedCountChanged.Subscribe(_ => UpdateCounts()).AddTo(this);
    }

    /// <summary>Shows the open page, and marks its new items as seen.</summary>
    /// <param name="isNew">Whether the items appear one after another.</param>
    public void Show(bool isNew = false)
    {
        // The subscriptions made below are tied to their cells, so they end with the old cells.
        foreach (var cell in _cells) cell.Node.Destroy();
        _cells.Clear();
        var elements = Open switch
        {
            Page.Couriers => LayoutElementLists.Couriers,
            Page.Furniture => LayoutElementLists.Furniture,
            _ => LayoutElementLists.Backgrounds,
        };
        foreach (var owned in elements)
        {
            var cell = _cellTemplate.Create<LayoutElementSelectInnerCellView>(_content);
            cell.Setup(owned);
            cell.OnSelect.Subscribe(_ => Pick(owned)).AddTo(cell);
            cell.OnSelectByLongTap.Subscribe(_ => ShowDetails(owned.OwnedResource)).AddTo(cell);
            _cells.Add(cell);
        }
        _nothingText.Active = _cells.Count == 0;
        _filterNoti.SetNoti(CountFilters());
        if (isNew) _content.ShowInTurn(rowsPerStep: 5);
        // The new list may be shorter or in another order, so the old scroll position has no
        // meaning for it.
        _scroll.Offset = default;
        // The wall is shown only on the page of backdrops, and Show runs on each change of tab, so
        // this also turns it off again.
        _designer.ShowWall(Open == Page.Backgrounds);
        // Setup of a cell doesn't fill in its count, so new cells need this call.
        UpdateCounts();
        _sortButton.Node.Active = Open != Page.Backgrounds;
        _up.Active = Order == SortOrder.Ascending;
        _down.Active = Order != SortOrder.Ascending;

        // The cells have already read whether their items are new, so their icons remain. The ids
        // come from the unfiltered lists: an item that the filter hides is marked as seen too.
        HideoutServices.ActionCreator.RecognizeResources(CategoriesOf(Open).ToDictionary(category => category, IdsOf));
        // A tab is marked if any category on its page has an unseen item. The couriers' tab is
        // therefore marked for a new costume as well.
        foreach (var (i, icon) in _newIcons.Index())
            icon.Active = CategoriesOf((Page)i).SelectMany(LayoutElementLists.Owned).Any(owned => !owned.OwnedResource.IsCognized);

        static IReadOnlyList<int> IdsOf(HideoutResourceCategory category) =>
            [.. LayoutElementLists.Owned(category).Select(owned => owned.OwnedResource.ResourceId)];
    }

    int CountFilters()
    {
        if (Open == Page.Furniture) return LayoutSelectFilterStore.Instance.Condition.CountFilters();
        // The couriers here have no filter for awakenings.
        var wanted = CharacterStore.Instance.SelectCharacterConditional.CurrentValue! with { HasAwakening = false };
        return wanted.CountFilters();
    }

    /// <summary>
    /// Hands the element to the designer and refreshes the counts whatever the answer. Only a
    /// reached limit gets a notice here. An exception skips the refresh and shows its own popup.
    /// </summary>
    void Pick(OwnedLayoutElement owned)
    {
        try
        {
            if (_designer.Pick(owned) == StagingRejectReason.LimitOverLayoutCount) TellFull(owned.Category);
            UpdateCounts();
        }
        catch (HideoutResourceException failure)
        {
            ErrorPopupUtility.ShowGameException(failure);
        }
    }

    /// <summary>
    /// Couriers and costumes share one limit, so every category except furniture reports
    /// MaxCharacters.
    /// </summary>
    static void TellFull(HideoutResourceCategory category)
    {
        var limits = HideoutServices.LocationData.GetLayoutCountLimits();
        Notices.TellWithClose(CommonTexts.GetText("hdeout_limit_layout_count_title", ""),
            CommonTexts.Format("hdeout_limit_layout_count_desc",
                category == HideoutResourceCategory.Furniture ? limits.MaxFurnitures : limits.MaxCharacters));
    }

    /// <summary>
    /// Couriers and costumes open the view of their moves, and everything else opens the popup with
    /// a description.
    /// </summary>
    void ShowDetails(OwnedResource owned)
    {
        if (owned is OwnedCharacterResource courier) HideoutMoves.Show(courier, _gestures);
        else
        {
            var popup = AppServices.PopupProvider.Provide<OwnedElementDetailPopup>();
            popup.Setup(owned);
            _gestures.BlockWhileOpen(popup);
        }
    }

    void OpenConditionalPopup()
    {
        // Show hides the sort button on the page of backdrops, so the other branch is meant for
        // couriers. It opens nothing while no condition is stored.
        if (Open == Page.Furniture) Ask<FurnitureConditionalOperatorPopup, FurnitureListCondition>(null,
            LayoutSelectFilterStore.Instance.Condition, LayoutSelectFilterActions.SetCondition);
        else if (CharacterStore.Instance.SelectCharacterConditional.CurrentValue is { } wanted) Ask<CharaConditionalOperatorPopup, CharacterListConditional>(
            PopupPaths.HideoutEditorViewCharaOperatePopup, wanted,
            chosen => EventBus.Instance.Publish(new SaveSelectCharacterConditionalAction(chosen)));
    }

    /// <summary>
    /// Opens a filter popup with the current condition and shows the list again when the player
    /// decides. Closing the popup without a decision saves nothing.
    /// </summary>
    void Ask<TPopup, TConditional>(string? path, TConditional wanted, Action<TConditional> save) where TPopup
        : ConditionalOperatorPopup<TConditional> where TConditional : class
    {
        var popup = AppServices.PopupProvider.Provide<TPopup>(path);
        popup.SetUp(wanted);
        popup.Decided.Subscribe(chosen =>
        {
            // Save before Show, because Show reads the condition from the stores and not from the
            // popup.
            save(chosen);
            Show();
        }).AddTo(popup);
        // The list and the room share the gesture handler, so the room must not react behind the
        // popup.
        _gestures.BlockWhileOpen(popup);
    }

    void ChangeOrder()
    {
        // Anything but ascending turns into ascending, so repeated taps alternate between the two
        // orders.
        var order = Order == SortOrder.Ascending ? SortOrder.DeAscending : SortOrder.Ascending;
        // Each page has its own stored order, and changing one leaves the others alone. For
        // couriers, the action takes a bool that is true for ascending.
        if (Open == Page.Furniture) LayoutSelectFilterActions.SetFurnitureOrder(order);
        else if (Open == Page.Backgrounds) LayoutSelectFilterActions.SetBackgroundOrder(order);
        else EventBus.Instance.Publish(new SaveSelectCharacterConditionalSortOrderAction(order == SortOrder.Ascending));
        Show();
    }

    void UpdateCounts()
    {
        foreach (var cell in _cells) cell.UpdateCount();
    }
}
