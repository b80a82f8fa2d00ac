namespace Ostra.Stores;

/// <summary>What the editor shows on a cell.</summary>
public enum CellViewState
{
    Default,
    CanLayout,
    CanNotLayout,
    Layouted,
    /// <summary>The element in hand would take part in something here.</summary>
    CanSetAnimation,
    /// <summary>It would, if nobody else stood there.</summary>
    SetAnimationBlock,
    SetAnimationReady,
    CanOnFurnitureAnimation,
    CanOnGroundAnimation,
    CanAlwaysAnimation,
}

/// <summary>
/// The marks on all cells: what is taken, where the element in hand may stand, and where its actions would begin. They are
/// made anew for every change, later ones over earlier ones.
/// </summary>
public sealed class CellMarks
{
    readonly Dictionary<(string Group, CellIndex Cell), CellViewState> _states = [];

    static IHideoutStore Store => HideoutServices.Store;

    public CellViewState this[string groupId, CellIndex cell] => _states.GetValueOrDefault((groupId, cell));

    public static CellMarks Of(ILayoutElementView? inHand)
    {
        var marks = new CellMarks();
        // A rug isn't in anybody's way but another rug's.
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
        var (courier, focused, check) = (element as IPoseElement, Store.FocusedTriggers.CurrentValue, Store.CheckedPlacement.CurrentValue);
        if (courier is not null && focused is not null) MarkInvitations(courier, focused);
        if (!check.IsOk) Mark(element.OnGroupId, element.Footprint(), CellViewState.CanNotLayout);
        else
        {
            Mark(check.ValidCells, CellViewState.CanLayout);
            if (courier is not null && focused is not null) MarkActions(courier, focused, check.ValidCells!);
        }
    }

    /// <summary>Seats and places beside others, wherever the courier is now.</summary>
    void MarkInvitations(IPoseElement courier, ActionTriggerSet focused)
    {
        if (courier.HasReleasedActionSet(HideoutActionType.OnFurniture))
            foreach (var seat in focused.OnFurniture)
                Mark(seat.Group.Id, [.. seat.Group.Cells.Where(cell => cell.Occupant is null).Select(cell => cell.Index)],
                    CellViewState.CanOnFurnitureAnimation);
        foreach (var scene in focused.Sets)
        {
            if (scene.GetMemberCells(courier.LayoutId) is not { } place || Store.FindCellGroup(place.Id) is not { } group) continue;
            foreach (var cell in place.Cells.Select(group.GetCell).OfType<Cell>())
                _states[(place.Id, cell.Index)] = cell.Occupant is not { } other ? CellViewState.CanSetAnimation
                    : scene.Keys.Contains(other.LayoutId) ? CellViewState.Layouted : CellViewState.SetAnimationBlock;
        }
    }

    /// <summary>What the courier would do where it is.</summary>
    void MarkActions(IPoseElement courier, ActionTriggerSet focused, CellSelection here)
    {
        if (focused.OnFurniture.Any(seat => seat.Group.Id == here.Id) && courier.HasReleasedActionSet(HideoutActionType.OnFurniture))
            Mark(here, CellViewState.CanOnFurnitureAnimation);
        if (focused.OnGround.Any(floor => floor.Group.Id == here.Id) && courier.HasReleasedActionSet(HideoutActionType.OnGround))
            Mark(here, CellViewState.CanOnGroundAnimation);
        if (courier.HasReleasedActionSet(HideoutActionType.Always)) Mark(here, CellViewState.CanAlwaysAnimation);
        foreach (var scene in focused.Sets)
        {
            if (scene.GetMemberCells(courier.LayoutId) is not { } place || place.Id != here.Id
                || !place.Cells.ToHashSet().SetEquals(here.Cells)) continue;
            Mark(here, CellViewState.CanSetAnimation);
            foreach (var other in scene.GetPlacesOfOthers(courier.LayoutId)) Mark(other, CellViewState.SetAnimationReady);
        }
    }
}
