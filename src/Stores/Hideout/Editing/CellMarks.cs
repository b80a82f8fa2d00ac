namespace Ostra.Stores;

/// <summary>What the editor shows on a cell.</summary>
public enum CellViewState
{
    Default,
    CanLayout,
    CanNotLayout,
    Layouted,
    /// <summary>The element in hand can take part in a group action here.</summary>
    CanSetAnimation,
    /// <summary>Like CanSetAnimation, but another element is in the way.</summary>
    SetAnimationBlock,
    SetAnimationReady,
    CanOnFurnitureAnimation,
    CanOnGroundAnimation,
    CanAlwaysAnimation,
}

/// <summary>
/// The marks on all cells: which are occupied, where the element in hand can stand, and where
/// its actions would start. Rebuilt after every change; later marks replace earlier ones.
/// </summary>
public sealed class CellMarks
{
    readonly Dictionary<(string Group, CellIndex Cell), CellViewState> _states = [];

    static IHideoutStore Store => HideoutServices.Store;

    public CellViewState this[string groupId, CellIndex cell] => _states.GetValueOrDefault((groupId, cell));

    public static CellMarks Of(ILayoutElementView? inHand)
    {
        var marks = new CellMarks();
        // Rugs and other elements don't block each other.
        foreach (var placed in Store.PlacedElements.Values.SelectMany(elements => elements).Select(placed => placed.View))
            if (inHand is null || placed.IsFlat == inHand.IsFlat) marks.Mark(placed.OnGroupId, placed.Footprint(), CellViewState.Layouted);
        foreach (var scene in Store.GetSetTriggers().Distinct())
            foreach (var member in scene.Keys) marks.Mark(scene.GetMemberCells(member), CellViewState.SetAnimationReady);
        if (inHand is not null) marks.MarkPlaces(inHand);
        return marks;
    }

    void Mark(CellSelection? selection, CellViewState state)
    {
        if (selection is not null) Mark(selection.Id, selection.Cells, state);
    }

    void Mark(string groupId, IReadOnlyList<CellIndex> cells, CellViewState state)
    {
        foreach (var cell in cells) _states[(groupId, cell)] = state;
    }

    void MarkPlaces(ILayoutElementView element)
    {
        HideoutServices.ActionCreator.FocusElement(element);
        HideoutServices.ActionCreator.CheckPlacement(element);
        var courier = element as IPoseElement;
        var focused = Store.FocusedTriggers.CurrentValue;
        var check = Store.CheckedPlacement.CurrentValue;
        if (courier is not null && focused is not null) MarkInvitations(courier, focused);
        if (!check.IsOk) Mark(element.OnGroupId, element.Footprint(), CellViewState.CanNotLayout);
        else
        {
            Mark(check.ValidCells, CellViewState.CanLayout);
            if (courier is not null && focused is not null) MarkActions(courier, focused, check.ValidCells!);
        }
    }

    /// <summary>Marks free seats, and places where the courier could join a group action, wherever the courier is now.</summary>
    void MarkInvitations(IPoseElement courier, ActionTriggerSet focused)
    {
        if (courier.HasReleasedActionSet(HideoutActionType.OnFurniture))
            foreach (var seat in focused.OnFurniture)
            {
                var free = seat.Group.Cells.Where(cell => cell.Occupant is null);
                Mark(seat.Group.Id, [.. free.Select(cell => cell.Index)], CellViewState.CanOnFurnitureAnimation);
            }
        foreach (var scene in focused.Sets)
        {
            if (scene.GetMemberCells(courier.LayoutId) is not { } place || Store.FindCellGroup(place.Id) is not { } group) continue;
            foreach (var cell in place.Cells.Select(group.GetCell).OfType<Cell>()) _states[(place.Id, cell.Index)] = StateFor(scene, cell);
        }
    }

    static CellViewState StateFor(SetActionTrigger scene, Cell cell)
    {
        if (cell.Occupant is not { } occupant) return CellViewState.CanSetAnimation;
        return scene.Keys.Contains(occupant.LayoutId) ? CellViewState.Layouted : CellViewState.SetAnimationBlock;
    }

    /// <summary>Marks the actions that are possible at the courier's current position.</summary>
    void MarkActions(IPoseElement courier, ActionTriggerSet focused, CellSelection here)
    {
        if (focused.OnFurniture.Any(seat => seat.Group.Id == here.Id) && courier.HasReleasedActionSet(HideoutActionType.OnFurniture))
            Mark(here, CellViewState.CanOnFurnitureAnimation);
        if (focused.OnGround.Any(floor => floor.Group.Id == here.Id) && courier.HasReleasedActionSet(HideoutActionType.OnGround))
            Mark(here, CellViewState.CanOnGroundAnimation);
        if (courier.HasReleasedActionSet(HideoutActionType.Always)) Mark(here, CellViewState.CanAlwaysAnimation);
        foreach (var scene in focused.Sets)
        {
            if (scene.GetMemberCells(courier.LayoutId) is not { } place || place.Id != here.Id) continue;
            if (!place.Cells.ToHashSet().SetEquals(here.Cells)) continue;
            Mark(here, CellViewState.CanSetAnimation);
            foreach (var other in scene.GetPlacesOfOthers(courier.LayoutId)) Mark(other, CellViewState.SetAnimationReady);
        }
    }
}
