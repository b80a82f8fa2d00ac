namespace Ostra.Stores;

public enum PlacementFailure
{
    Non = 0,
    /// <summary>The room has no such group of cells.</summary>
    InvalidCellGroup = 1,
    /// <summary>Part of the element would be outside the grid, or on another element.</summary>
    ContainsCannotLayoutCell = 2,
    /// <summary>Furniture can't stand on furniture.</summary>
    FurnitureOnInnerCell = 3,
}

/// <summary>Whether an element may stand where it is.</summary>
public readonly record struct PlacementCheck(bool IsOk, CellSelection? ValidCells, ILayoutElement? Element, PlacementFailure Failure,
    CellSelection? InvalidCells);

/// <summary>The element that was put down, and its cells. Both are null if the room lacks what it stands on (the floor or furniture).</summary>
public readonly record struct PlacementResult(CellSelection? Cells, ILayoutElement? Element);

/// <summary>The element that was removed, and its cells. Both are null if its group of cells doesn't exist.</summary>
public readonly record struct RemovalResult(CellSelection? Cells, ILayoutElement? Element);

/// <summary>An element in the room.</summary>
public sealed record PlacedElement(OwnedLayoutElement OwnedLayoutElement, ILayoutElementView View);

/// <summary>The triggers that apply to an element, by type.</summary>
public sealed record ActionTriggerSet(IReadOnlyList<OnFurnitureActionTrigger> OnFurniture, IReadOnlyList<OnGroundActionTrigger> OnGround,
    IReadOnlyList<AlwaysActionTrigger> Always, IReadOnlyList<SetActionTrigger> Sets)
{
    public static ActionTriggerSet Of(IEnumerable<IActionTrigger> triggers)
    {
        IActionTrigger[] all = [.. triggers];
        return new([.. all.OfType<OnFurnitureActionTrigger>()], [.. all.OfType<OnGroundActionTrigger>()],
            [.. all.OfType<AlwaysActionTrigger>()], [.. all.OfType<SetActionTrigger>()]);
    }
}
