namespace Ostra.Stores;

/// <summary>
/// How the player furnishes a room: take something from the lists or off the floor, carry it about, put it down or away. It
/// only holds the views and the element in hand; what may stand where is for the store to say. This part: the element in hand.
/// </summary>
public sealed partial class PlacementEditor(IElementViews views)
{
    const int CreationFailed = 11301;

    readonly List<IEditedElement> _elements = [];
    readonly ReactiveProperty<IEditedElement?> _selected = new();

    /// <summary>All that can be seen in the room.</summary>
    public IReadOnlyList<IEditedElement> Elements => _elements;

    /// <summary>In the player's hand.</summary>
    public ReadOnlyReactiveProperty<IEditedElement?> Selected => _selected;

    static IHideoutStore Store => HideoutServices.Store;
    static IHideoutActionCreator Creator => HideoutServices.ActionCreator;
    static CellGroup Ground => Store.FindCellGroup(LayoutModel.GroundGroupId)!;

    /// <summary>The player chooses from the lists. Another wall is there at once; everything else comes into the player's hand.</summary>
    /// <param name="middle">Of the screen: the element appears there.</param>
    /// <returns>Why not.</returns>
    /// <exception cref="HideoutResourceException">It has no view. The room is as it was.</exception>
    public StagingRejectReason Pick(OwnedLayoutElement owned, CellIndex middle)
    {
        var (category, id) = (owned.Category.ToElement(), owned.OwnedResource.ResourceId);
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

    /// <summary>The player takes something up from where it stands.</summary>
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

    /// <summary>Carries the element in hand to a cell. On the floor it stays where it can be seen.</summary>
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
    /// <returns>What it begins to do there. None when it can't stand there: then it stays in hand.</returns>
    public HideoutActionType? Determine()
    {
        if (!CanDetermine()) return null;
        var element = _selected.Value!;
        element.TempLayOuted = false;
        Creator.PlaceElement(element);
        _selected.Value = null;
        return BegunAction(element);
    }

    /// <summary>What several do together they do in any pose.</summary>
    static HideoutActionType BegunAction(IEditedElement element)
    {
        if (element is not IPoseElement courier) return HideoutActionType.Non;
        var triggers = Store.GetTriggersOf(element.LayoutId);
        return triggers.Exists(trigger => trigger is SetActionTrigger) ? HideoutActionType.Set
            : courier.PoseState is not ("OnFurniture" or "OnGround" or "Always") ? HideoutActionType.Non
            : triggers.Exists(trigger => trigger is OnFurnitureActionTrigger)
            && courier.HasReleasedActionSet(HideoutActionType.OnFurniture) ? HideoutActionType.OnFurniture
            : element.OnGroupId == LayoutModel.GroundGroupId && courier.HasReleasedActionSet(HideoutActionType.OnGround) ? HideoutActionType.OnGround
            : courier.HasReleasedActionSet(HideoutActionType.Always) ? HideoutActionType.Always
            : HideoutActionType.Non;
    }

    /// <summary>Takes the element in hand out of the room, with all who sit on it.</summary>
    public void PutAway()
    {
        if (_selected.Value is not { } element) return;
        _selected.Value = null;
        Destroy(element);
    }

    /// <summary>The player turns to something else: what is in hand stays where it is if it can, or goes.</summary>
    public void LetGo()
    {
        if (Determine() is null) PutAway();
    }

    /// <summary>Which actions the element could do somewhere, to choose from.</summary>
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

    /// <summary>Couriers are in a room once; of furniture there may be several alike.</summary>
    static string NewLayoutId(LayoutElementCategory category, int resourceId) =>
        category == LayoutElementCategory.Furniture ? $"{(int)category}_{resourceId}_{Guid.NewGuid()}" : $"{(int)category}_{resourceId}";

    static CellIndex SizeOf(ILayoutElement element) =>
        (element.NeedCellIndexes.Max(cell => cell.X) + 1, element.NeedCellIndexes.Max(cell => cell.Y) + 1);
}
