namespace Ostra.Stores;

/// <summary>Something that stands in the hideout, as its cells see it.</summary>
public interface ILayoutElement
{
    /// <summary>Names this one in the room.</summary>
    string LayoutId { get; }

    /// <summary>The group of cells on which it stands.</summary>
    string OnGroupId { get; }

    CellIndex AnchorIndex { get; }

    /// <summary>The cells it takes, seen from its anchor.</summary>
    IReadOnlyList<CellIndex> NeedCellIndexes { get; }

    /// <summary>Lies on the floor like a rug: everything else can stand on it.</summary>
    bool IsFlat => false;
}

/// <summary>The same with what it is.</summary>
public interface ILayoutElementView : ILayoutElement
{
    LayoutElementCategory Category { get; }
    int ResourceId { get; }
}

/// <summary>Brings rules by which actions begin: furniture its seats, couriers what they do together.</summary>
public interface IConditionalElement : ILayoutElement
{
    IReadOnlyList<IActionTrigger> Conditionals { get; }
}

/// <summary>Furniture with seats, each of which is a group of cells.</summary>
public interface IFurnitureLayoutElement : ILayoutElement
{
    CellGroup[] IncludeGroups { get; }
}

/// <summary>A courier, in whatever clothes.</summary>
public interface IPoseElement : ILayoutElementView
{
    /// <summary>Stored with the layout.</summary>
    string PoseState { get; }

    /// <summary>What the courier is doing now, if it is anything special.</summary>
    HideoutAction? FetchCurrentAction();

    /// <summary>The player has such an action for it, and it has been drawn.</summary>
    bool HasReleasedActionSet(HideoutActionType type);
}

public static class LayoutElementCells
{
    /// <summary>The cells on which the element stands.</summary>
    public static CellIndex[] Footprint(this ILayoutElement element) => element.At(element.NeedCellIndexes);

    /// <param name="offsets">Seen from the element's anchor.</param>
    public static CellIndex[] At(this ILayoutElement element, IReadOnlyList<CellIndex> offsets)
    {
        var cells = new CellIndex[offsets.Count];
        for (var i = 0; i < cells.Length; i++) cells[i] = element.AnchorIndex + offsets[i];
        return cells;
    }
}
