namespace Ostra.Stores;

/// <summary>An element of the hideout, with what the grid has to know about it.</summary>
public interface ILayoutElement
{
    /// <summary>Identifies the element within the room.</summary>
    string LayoutId { get; }

    /// <summary>The group of cells on which it stands.</summary>
    string OnGroupId { get; }

    CellIndex AnchorIndex { get; }

    /// <summary>The cells that the element needs, relative to its anchor.</summary>
    IReadOnlyList<CellIndex> NeedCellIndexes { get; }

    /// <summary>Whether the element lies on the floor like a rug, so that others can stand on it.</summary>
    bool IsFlat => false;
}

/// <summary>An element with its category and resource.</summary>
public interface ILayoutElementView : ILayoutElement
{
    LayoutElementCategory Category { get; }
    int ResourceId { get; }
}

/// <summary>An element that adds triggers to the room: furniture for its seats, couriers for their group actions.</summary>
public interface IConditionalElement : ILayoutElement
{
    IReadOnlyList<IActionTrigger> Conditionals { get; }
}

/// <summary>Furniture with seats, each of which is a group of cells.</summary>
public interface IFurnitureLayoutElement : ILayoutElement
{
    CellGroup[] IncludeGroups { get; }
}

/// <summary>A courier, in the usual clothes or another costume.</summary>
public interface IPoseElement : ILayoutElementView
{
    /// <summary>The name of the courier's pose. It is saved with the layout.</summary>
    string PoseState { get; }

    /// <summary>
    /// Returns the action that the courier is doing now, or null. Only one participant of a group action returns it: the courier to which it belongs.
    /// </summary>
    HideoutAction? FetchCurrentAction();

    /// <summary>Whether the courier has an unlocked action of this type.</summary>
    bool HasReleasedActionSet(HideoutActionType type);
}

public static class LayoutElementCells
{
    /// <summary>The cells on which the element stands.</summary>
    public static CellIndex[] Footprint(this ILayoutElement element) => element.At(element.NeedCellIndexes);

    /// <param name="offsets">Cells relative to the element's anchor.</param>
    public static CellIndex[] At(this ILayoutElement element, IReadOnlyList<CellIndex> offsets)
    {
        var cells = new CellIndex[offsets.Count];
        for (var i = 0; i < cells.Length; i++) cells[i] = element.AnchorIndex + offsets[i];
        return cells;
    }
}
