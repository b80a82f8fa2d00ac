namespace Ostra.Stores;

/// <summary>
/// Lets the player furnish a room: take an element from the lists or the floor, move it, and put it down or remove it. This
/// class only holds the views and the element in hand; the store decides what can stand where. This part: the element in hand.
/// </summary>
public sealed partial class PlacementEditor(IElementViews views)
{
    const int CreationErrorCode = 11301;

    readonly List<IEditedElement> _elements = [];
    readonly ReactiveProperty<IEditedElement?> _selected = new();

    /// <summary>The views of all elements in the room, including the one in hand.</summary>
    public IReadOnlyList<IEditedElement> Elements => _elements;

    /// <summary>The element in the player's hand, or null.</summary>
    public ReadOnlyReactiveProperty<IEditedElement?> Selected => _selected;

    static IHideoutStore Store => HideoutServices.Store;
    static IHideoutActionCreator Creator => HideoutServices.ActionCreator;
    static CellGroup Ground => Store.FindCellGroup(LayoutModel.GroundGroupId)!;

    /// <summary>Takes what the player has chosen from the lists. A background is applied at once; anything else is put into the player's hand.</summary>
    /// <param name="middle">The cell in the middle of the screen, where the element appears.</param>
    /// <returns>Why the element can't be added, or None.</returns>
    /// <exception cref="HideoutResourceException">The view can't be created. No element was added.</exception>
    public StagingRejectReason Pick(OwnedLayoutElement owned, CellIndex middle)
    {
        var category = owned.Category.ToElement();
        var id = owned.OwnedResource.ResourceId;
        if (owned.Category == HideoutResourceCategory.Background)
        {
            Creator.ChangeBackground(id);
            return StagingRejectReason.None;
        }
        if (_selected.Value is { } held && held.Category == category && held.ResourceId == id) return StagingRejectReason.None;
        LetGo();
        Creator.CheckStaging(owned);
        if (Store.LastStagingCheck.CurrentValue is { IsOk: false } refused) return refused.Reason;

        var element = Create(new(NewLayoutId(category, id), owned), FollowUpAction.Through);
        var size = SizeOf(element);
        element.MoveTo(Ground, GridCoordinates.KeepInView(middle - (size.X / 2, size.Y / 2), size));
        _elements.Add(element);
        Take(element);
        return StagingRejectReason.None;
    }

    /// <summary>Picks up an element of the room.</summary>
    public void Select(IEditedElement element)
    {
        if (_selected.Value == element) return;
        LetGo();
        Creator.RemoveElement(element);
        Take(element);
    }

    void Take(IEditedElement element)
    {
        element.TempLayOuted = true;
        Creator.StageElement(element);
        _selected.Value = element;
    }

    /// <summary>Moves the element in hand to a cell. On the floor, it is kept within the visible part.</summary>
    public void Drag(CellGroup group, CellIndex anchor)
    {
        if (_selected.Value is { } element)
            element.MoveTo(group, group.Id == LayoutModel.GroundGroupId ? GridCoordinates.KeepInView(anchor, SizeOf(element)) : anchor);
    }

    public bool CanDetermine()
    {
        if (_selected.Value is not { } element) return false;
        Creator.CheckPlacement(element);
        return Store.CheckedPlacement.CurrentValue.IsOk;
    }

    /// <summary>Puts the element in hand down where it is.</summary>
    /// <returns>The action that the element starts there. Null if it can't stand there: it stays in the player's hand.</returns>
    public HideoutActionType? Determine()
    {
        if (!CanDetermine()) return null;
        var element = _selected.Value!;
        element.TempLayOuted = false;
        Creator.PlaceElement(element);
        _selected.Value = null;
        return BegunAction(element);
    }

    /// <summary>
    /// Returns the action that an element starts where it was put down. A group action starts whatever the
    /// courier's pose is. Other actions only start if the player has chosen an action as the pose.
    /// </summary>
    static HideoutActionType BegunAction(IEditedElement element)
    {
        if (element is not IPoseElement courier) return HideoutActionType.Non;
        var triggers = Store.GetTriggersOf(element.LayoutId);
        if (triggers.Exists(trigger => trigger is SetActionTrigger)) return HideoutActionType.Set;
        if (courier.PoseState is not ("OnFurniture" or "OnGround" or "Always")) return HideoutActionType.Non;
        if (triggers.Exists(trigger => trigger is OnFurnitureActionTrigger) && courier.HasReleasedActionSet(HideoutActionType.OnFurniture))
            return HideoutActionType.OnFurniture;
        if (element.OnGroupId == LayoutModel.GroundGroupId && courier.HasReleasedActionSet(HideoutActionType.OnGround))
            return HideoutActionType.OnGround;
        return courier.HasReleasedActionSet(HideoutActionType.Always) ? HideoutActionType.Always : HideoutActionType.Non;
    }

    /// <summary>Removes the element in hand from the room, with everyone who sits on it.</summary>
    public void PutAway()
    {
        if (_selected.Value is not { } element) return;
        _selected.Value = null;
        Destroy(element);
    }

    /// <summary>Puts the element in hand down where it is, or removes it if it can't stand there.</summary>
    public void LetGo()
    {
        if (Determine() is null) PutAway();
    }

    /// <summary>Lists the kinds of actions that the player can choose for the element.</summary>
    public static List<HideoutActionType> PossibleActions(ILayoutElementView element)
    {
        Creator.FocusElement(element);
        var actions = new List<HideoutActionType>();
        if (Store.FocusedTriggers.CurrentValue is not { } focused) return actions;
        if (focused.OnFurniture.Any(seat => seat.Group.GetPlaceableOffsets(element).Count == element.NeedCellIndexes.Count))
            actions.Add(HideoutActionType.OnFurniture);
        if (focused.OnGround.Any(floor => floor.Group.Id == element.OnGroupId)) actions.Add(HideoutActionType.OnGround);
        if (focused.Always.Count > 0) actions.Add(HideoutActionType.Always);
        return actions;
    }

    /// <summary>Creates the id of an element in the room. Couriers can be in a room only once, but there can be several copies of the same furniture.</summary>
    static string NewLayoutId(LayoutElementCategory category, int resourceId) =>
        category == LayoutElementCategory.Furniture ? $"{(int)category}_{resourceId}_{Guid.NewGuid()}" : $"{(int)category}_{resourceId}";

    static CellIndex SizeOf(ILayoutElement element) =>
        (element.NeedCellIndexes.Max(cell => cell.X) + 1, element.NeedCellIndexes.Max(cell => cell.Y) + 1);
}
