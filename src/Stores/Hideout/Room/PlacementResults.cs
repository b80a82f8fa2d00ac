namespace Ostra.Stores;

public enum PlacementFailure
{
    Non = 0,
    /// <summary>The room has no such cells.</summary>
    InvalidCellGroup = 1,
    /// <summary>Part of it would be outside or on something else.</summary>
    ContainsCannotLayoutCell = 2,
    /// <summary>Furniture doesn't stand on furniture.</summary>
    FurnitureOnInnerCell = 3,
}

/// <summary>Whether an element may stand where it is.</summary>
public readonly record struct PlacementCheck(bool IsOk, CellSelection? ValidCells, ILayoutElement? Element, PlacementFailure Failure,
    CellSelection? InvalidCells);

/// <summary>An element has been put down. Nothing when it couldn't.</summary>
public readonly record struct PlacementResult(CellSelection? Cells, ILayoutElement? Element);

/// <summary>An element was taken up. Nothing when it couldn't.</summary>
public readonly record struct RemovalResult(CellSelection? Cells, ILayoutElement? Element);

/// <summary>An element in the room.</summary>
public sealed record PlacedElement(OwnedLayoutElement OwnedLayoutElement, ILayoutElementView View);

/// <summary>What the element in hand could do, by kind.</summary>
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
